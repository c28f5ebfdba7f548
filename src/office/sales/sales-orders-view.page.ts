import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import type { Sale } from '../../records/sales/sales.fields';
import { nameOf } from '../../server/types';
import { dateUtcToLocal } from '../../ui/pipes/date-pipes';
import { WaitingRecordScreen } from '../blocks/waiting-screens';
import { Workflow, about } from '../blocks/workflow';
import { SALE_ORDER, SaleRecord, isIn, origin } from './sale-record';

const invoicingFields = [
  'count',
  'product_id',
  'deposit_taxes_id',
  'advance_payment_method',
  'amount',
  'deposit_account_id',
  'display_name',
  '__last_update',
];

@Component({
  selector: 'app-sales-orders-view',
  imports: [WaitingRecordScreen],
  template: '<app-waiting-record model="sale.order" [record]="record" />',
})
export class SalesOrdersViewPage {
  readonly sale = input<Sale>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record: SaleRecord = new SaleRecord({
    title: 'SALE_VIEW_TITLE_ONE',
    data: this.sale,
    itemsPages: this.itemsPages,
    rows: (sale, translate) => [
      {
        label: 'SALE_VIEW_LABEL_INVOICES',
        count: sale.invoice_count,
        show: sale.invoice_count > 0,
        tap: () => this.pages.push('InvoicesPage', { invoice_type: 'sales', dataid: sale.id, datamodel: SALE_ORDER }),
      },
      this.record.customer(sale),
      {
        label: 'SALE_VIEW_LABEL_ORDERDATE',
        value: dateUtcToLocal(translate, sale.date_order),
        show: !!sale.date_order,
      },
      { label: 'SALE_VIEW_LABEL_COMPANY', value: nameOf(sale.company_id), show: !!sale.company_id },
      origin(sale),
    ],
    actions: (sale) => [
      {
        text: 'SALE_VIEW_BUTTON_CREATEINV',
        show: isIn(sale, 'sale') && (sale.invoice_status === 'to invoice' || sale.invoice_status === 'no'),
        handler: () => this.record.act(({ id }) => this.createInvoice(id), { rereadOnFailure: true }),
      },
      {
        text: 'SALE_VIEW_BUTTON_CANCEL',
        show: isIn(sale, 'draft', 'sent', 'sale'),
        role: 'destructive',
        handler: () => this.record.act(this.record.method('action_cancel'), { done: { state: 'cancel' } }),
      },
      {
        text: 'SALE_VIEW_BUTTON_DONE',
        show: isIn(sale, 'sale'),
        handler: () =>
          this.record.act(this.record.method('action_done', { needsLines: true }), {
            falseFails: true,
            done: { state: 'done' },
          }),
      },
    ],
  });

  /** Of all that can be invoiced. */
  private createInvoice(id: number): Promise<unknown> {
    const order = about(SALE_ORDER, id);
    return this.workflow.run({
      model: 'sale.advance.payment.inv',
      values: {
        advance_payment_method: 'all',
        product_id: false,
        amount: 0,
        deposit_account_id: false,
        deposit_taxes_id: [],
      },
      createContext: order,
      readBack: invoicingFields,
      button: 'create_invoices',
      context: { params: { id, model: 'data.order', _push_me: false }, ...order },
    });
  }
}
