import { Component, input } from '@angular/core';
import { invoiceState } from '../records/invoices/invoice-view';
import { invoiceReading } from '../records/invoices/invoices';
import type { InvoiceLine, InvoiceRecord } from '../records/invoices/invoices.fields';
import { nameOf } from '../server/types';
import { storageKeyFlag_InvoiceDetailUpdate } from '../storage/local-config';
import type { ListRow } from '../ui/list/list-row';
import { money, noFalse } from '../ui/pipes/value-pipes';
import { RecordView } from '../ui/record/record-view';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { totals } from '../records/totals';
import { documentLinks } from './document-facts';

function lineRow({ name, quantity, price_unit, price_subtotal, ids }: InvoiceLine): ListRow {
  const tax = ids?.invoice_line_tax_ids[0];
  return {
    title: { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: name },
    lines: [
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(quantity) },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', value: money(price_unit) },
      tax && { label: 'SALE_VIEW_LABEL_ORDENLINE_TAX', value: tax.display_name },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_SUBTOTAL', value: money(price_subtotal), strong: true },
    ],
  };
}

@Component({
  selector: 'app-my-invoices-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class MyInvoicesViewPage {
  readonly sale = input<InvoiceRecord>();

  private readonly links = documentLinks();

  protected readonly record = new RecordView<InvoiceRecord>({
    title: 'MYACCOUNT_INVOICE_TITLE',
    data: this.sale,
    reading: invoiceReading,
    reread: { flag: storageKeyFlag_InvoiceDetailUpdate },
    head: ({ state, origin, number, display_name }, translate) => ({
      ...invoiceState(state, translate),
      name: origin || number || display_name,
    }),
    rows: (invoice) => [
      {
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        value: nameOf(invoice.partner_id),
        show: !!invoice.partner_id,
        tap: this.links.partner(invoice.partner_id),
      },
      { label: 'INVOICES_DATEINVOICE', value: invoice.date_invoice, show: !!invoice.date_invoice },
      { label: 'INVOICES_SALEPERSON', value: nameOf(invoice.user_id), show: !!invoice.user_id },
      { label: 'INVOICES_SALETEAM', value: nameOf(invoice.team_id), show: !!invoice.team_id },
    ],
    sections: [
      {
        title: 'SALE_VIEW_LABEL_ORDENLINE',
        rows: ({ ids }) =>
          (ids?.orderLines ?? []).map((line) => ({ ...lineRow(line), tap: this.links.service(line.product_id) })),
      },
      { facts: totals },
    ],
  });
}
