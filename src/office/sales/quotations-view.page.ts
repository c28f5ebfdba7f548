import { Component, type OnInit, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { GetDataSales, saleReading } from '../../records/sales/sales';
import type { Sale } from '../../records/sales/sales.fields';
import { AppFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { nameOf } from '../../server/types';
import { dateUtcToLocal, dateYear } from '../../ui/pipes/date-pipes';
import { RecordOpener } from '../../ui/record/record-opener';
import { WaitingRecordScreen } from '../blocks/waiting-screens';
import { Workflow } from '../blocks/workflow';
import { SALE_ORDER, SaleRecord, isIn, origin } from './sale-record';

/** A quotation, or an offer that the firm has made on a request. */
@Component({
  selector: 'app-quotations-view',
  imports: [WaitingRecordScreen],
  template: '<app-waiting-record model="sale.order" [record]="record" />',
})
export class QuotationsViewPage implements OnInit {
  readonly sale = input<Sale>();
  readonly itemsPages = input<readonly number[] | null>();
  /** The offer has just been made: its lines and its price come first. */
  readonly fromNetworkOrderOpenRenegociate = input(false);

  private readonly odoo = inject(OdooProvider);
  private readonly opener = inject(RecordOpener);
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record: SaleRecord = new SaleRecord({
    title: 'QUOTATIONS_VIEW_TITLE',
    data: this.sale,
    itemsPages: this.itemsPages,
    rows: (sale, translate) => [
      this.record.customer(sale),
      { label: 'WALL_COMMENT', text: sale.note, show: !!sale.note },
      {
        label: 'SALE_VIEW_LABEL_CONFIRMATIONDATE',
        value: dateUtcToLocal(translate, sale.confirmation_date),
        show: !!sale.confirmation_date && !isIn(sale, 'draft', 'sent', 'cancel'),
      },
      {
        label: 'SALE_VIEW_LABEL_ORDERDATE',
        value: dateUtcToLocal(translate, sale.date_order),
        show: !!sale.date_order && !isIn(sale, 'sale', 'done', 'cancel'),
      },
      {
        label: 'SALE_VIEW_LABEL_VALIDITYDATE',
        value: dateYear(translate, sale.validity_date),
        show: !!sale.validity_date && !isIn(sale, 'sale', 'done'),
      },
      { label: 'SALE_VIEW_LABEL_PAYMENTTERM', value: nameOf(sale.payment_term_id), show: !!sale.payment_term_id },
      origin(sale),
      { label: 'PURCHASE_REQUISITION_CLIENTREFERENCE', value: sale.client_order_ref, show: !!sale.client_order_ref },
    ],
    actions: (sale) => [
      {
        text: 'SALE_VIEW_BUTTON_CONFIRM',
        show: isIn(sale, 'draft', 'sent'),
        handler: () => this.onClick_Confirm(),
      },
      {
        text: 'SALE_VIEW_BUTTON_DRAFT',
        show: isIn(sale, 'cancel'),
        handler: () => this.record.act(this.record.method('action_draft')),
      },
      {
        text: 'SALE_VIEW_BUTTON_RENEGOTIATE',
        edits: 'online',
        show: isIn(sale, 'offer', 'offer_confirm'),
        handler: () => this.pages.push('QuotationsRenegotiatePage', { data: sale }),
      },
      {
        text: 'SALE_VIEW_BUTTON_ACCEPT_OFFER',
        show: isIn(sale, 'offer_confirm'),
        handler: () => this.record.act((shown) => this.accept(shown), { rereadOnFailure: true }),
      },
      {
        text: 'SALE_VIEW_BUTTON_CANCEL',
        show: isIn(sale, 'draft', 'sent', 'sale', 'offer', 'offer_confirm'),
        role: 'destructive',
        handler: () => this.record.act(this.record.method('action_cancel')),
      },
    ],
  });

  ngOnInit(): void {
    const data = this.sale();
    if (data && this.fromNetworkOrderOpenRenegociate())
      void this.pages.push('QuotationsRenegotiatePage', { data, fromNetworkOrder: true });
  }

  /** The server makes an order of whatever is agreed by now: that has to be what stands here. */
  private async accept({ id, amount_total }: Sale): Promise<unknown> {
    const now = await saleReading.read(this.odoo, id);
    if (now?.amount_total !== amount_total) throw new AppFailure('CONTACT_OFFER_CHANGED');
    return this.workflow.press(SALE_ORDER, 'action_accept_offer', id);
  }

  /** The order opens without waiting for this page's own reading; what the phone has of it is still a quotation. */
  private onClick_Confirm(): Promise<boolean> {
    const order: typeof GetDataSales.onSaleSelected = {
      ...GetDataSales.onSaleSelected,
      open: (pages, sale) => !sale.syncdate && pages.push('SalesOrdersViewPage', { sale }),
    };
    return this.record.act(this.record.method('action_confirm', { needsLines: true }), {
      next: ({ id }) => this.opener.open(order, id, { failure: 'SALE_CONFIRMED_UNOPENED' }),
    });
  }
}
