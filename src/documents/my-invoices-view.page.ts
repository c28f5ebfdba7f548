import { Component, input } from '@angular/core';
import { invoiceFacts, invoiceHead, invoiceLineRow } from '../records/invoices/invoice-view';
import { invoiceReading } from '../records/invoices/invoices';
import type { InvoiceRecord } from '../records/invoices/invoices.fields';
import { storageKeyFlag_InvoiceDetailUpdate } from '../storage/local-config';
import { RecordView } from '../ui/record/record-view';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { totals } from '../records/totals';
import { documentLinks } from './document-facts';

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
    head: (invoice, translate) => ({
      ...invoiceHead(invoice, translate),
      name: (!invoice.type.endsWith('_refund') && invoice.origin) || invoice.number || invoice.display_name,
    }),
    rows: (invoice) => invoiceFacts(invoice, this.links.partner(invoice.partner_id)),
    sections: [
      {
        title: 'SALE_VIEW_LABEL_ORDENLINE',
        of: 'orderLines',
        rows: ({ ids }) =>
          (ids?.orderLines ?? []).map((line) => ({
            ...invoiceLineRow(line),
            tap: this.links.service(line.product_id),
          })),
      },
      { facts: totals },
    ],
  });
}
