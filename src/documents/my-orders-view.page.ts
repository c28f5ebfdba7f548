import { Component, input } from '@angular/core';
import { myOrderReading } from '../records/sales/sales';
import type { Sale, SaleOrder, SaleOrderLine } from '../records/sales/sales.fields';
import { nameOf } from '../server/types';
import { storageKeyFlag_QuotationDetailUpdate } from '../storage/local-config';
import { Download } from '../ui/page/download';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { RecordView } from '../ui/record/record-view';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { paymentRow, saleLineRow, saleState } from '../records/sales/sale-view';
import { totals } from '../records/totals';
import { documentLinks } from './document-facts';

type Shown = 'id' | 'state' | 'amount_untaxed' | 'amount_tax' | 'amount_total' | 'payment_acquirer_id' | 'note';

/** An order as the list of procedures has it, with its lines, or as it is read on its own, with their ids. */
export type ClientOrder = Pick<Sale, Shown | 'ids' | 'syncdate'> &
  Partial<
    Pick<SaleOrder, 'name' | 'display_name' | 'create_date' | 'partner_invoice_id' | 'partner_shipping_id' | 'user_id'>
  > & { order_line?: readonly (number | SaleOrderLine)[] | false };

const nameOfOrder = ({ display_name, name = '' }: ClientOrder): string => display_name || name;
const linesOf = ({ ids, order_line }: ClientOrder) =>
  ids?.orderLines ?? (order_line || []).filter((line) => typeof line === 'object');

@Component({
  selector: 'app-my-orders-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class MyOrdersViewPage {
  readonly sale = input<ClientOrder>();

  private readonly links = documentLinks();
  private readonly download = new Download();

  protected readonly record = new RecordView<ClientOrder>({
    title: 'MYACCOUNT_ORDER_TITLE',
    data: this.sale,
    reading: myOrderReading,
    reread: { flag: storageKeyFlag_QuotationDetailUpdate },
    head: (order, translate) => ({
      ...saleState(order.state, translate),
      name: `${translate.instant('MYACCOUNT_ORDER_TITLE') as string} ${nameOfOrder(order)}`,
      detail: order.create_date && dateUtcToLocalMultiFormat(translate, order.create_date, 'DD/MM/YYYY'),
    }),
    rows: (order) => [
      {
        label: 'MY_PROCEDURES_INVOICING_ADDRESS',
        value: nameOf(order.partner_invoice_id),
        show: !!order.partner_invoice_id,
        tap: this.links.partner(order.partner_invoice_id),
      },
      {
        label: 'MY_PROCEDURES_SHIPPING_ADDRESS',
        value: nameOf(order.partner_shipping_id),
        show: !!order.partner_shipping_id,
        tap: this.links.partner(order.partner_shipping_id),
      },
      { label: 'INFO_LABEL_CONTACT', value: nameOf(order.user_id), show: !!order.user_id },
      ...totals(order),
      paymentRow(order),
    ],
    segments: [
      {
        title: 'PRODUCT_TITLE',
        sections: [
          {
            rows: (order) =>
              linesOf(order).map((line) => ({
                ...saleLineRow(line, { onOrder: true }),
                tap: this.links.service(line.product_id),
              })),
          },
        ],
      },
      { title: 'WALL_COMMENT', items: ({ note }) => (note ? [[{ label: 'WALL_COMMENT', text: note }]] : []) },
    ],
    actions: (order) => [{ text: 'COMUN_PRINT', harmless: true, handler: () => this.onClick_Print(order) }],
  });

  private onClick_Print(order: ClientOrder): Promise<void> {
    return this.download.report('sale.report_saleorder', order.id, nameOfOrder(order), 60_000);
  }
}
