import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import {
  invoiceActions,
  invoiceFacts,
  invoiceHead,
  invoiceLineRow,
  invoiceTotals,
} from '../../records/invoices/invoice-view';
import { invoiceReading } from '../../records/invoices/invoices';
import type { InvoiceLine, ShownInvoice } from '../../records/invoices/invoices.fields';
import { LocalTaxes } from '../../records/invoices/local-taxes';
import { BaseOnClickEvents } from '../../records/link-router';
import { nameOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { Workflow } from '../blocks/workflow';

/** A customer's invoice as sales sees it; the books have their own screen, `InvoicesViewPage`. */
@Component({
  selector: 'app-invoice-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class InvoiceViewPage {
  readonly sale = input<ShownInvoice>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly links = inject(BaseOnClickEvents);
  private readonly localTaxes = new LocalTaxes();
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record: RecordView<ShownInvoice> = new RecordView<ShownInvoice>({
    title: 'INVOICES_VIEW_TITLE',
    buttons: (sale) => [editButton(() => this.pages.push('InvoiceEditPage', { sale }))],
    data: this.sale,
    itemsPages: this.itemsPages,
    reading: invoiceReading,
    reread: 'shown',
    silent: true,
    alert: 'short',
    head: (invoice, translate) => ({
      ...invoiceHead(invoice, translate),
      name: invoice.display_name || invoice.name,
    }),
    rows: (invoice) => [
      ...invoiceFacts(invoice, this.links.tapOn(this.links.onClick_accionclient, invoice.partner_id)),
      ...this.localTaxes.rows(invoice),
      ...invoiceTotals(invoice),
    ],
    segments: [
      {
        title: 'CRM_FILTER_PRODUCTS',
        sections: [
          {
            title: 'SALE_VIEW_LABEL_ORDENLINE',
            of: 'orderLines',
            rows: ({ ids }) => (ids?.orderLines ?? []).map((line) => this.lineRow(line)),
          },
        ],
      },
    ],
    actionsOnceRead: true,
    actions: () => invoiceActions(this.record, this.workflow, 'sales'),
  });

  constructor() {
    void this.localTaxes.getMultiLocFields('sales');
  }

  private lineRow(line: InvoiceLine) {
    return {
      ...invoiceLineRow(line),
      ...(line.product_id && { title: { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: nameOf(line.product_id) } }),
      tap: this.links.tapOn(this.links.onClick_accionproduct, line.product_id),
    };
  }
}
