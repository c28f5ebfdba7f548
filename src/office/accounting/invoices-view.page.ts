import { Component, inject, input, type OnInit } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { invoiceActions, invoiceHead, invoiceTotals, type Side } from '../../records/invoices/invoice-view';
import { getInvoicesIds } from '../../records/invoices/invoices';
import { type InvoiceLine, InvoicesViewModel, type ShownInvoice } from '../../records/invoices/invoices.fields';
import { LocalTaxes } from '../../records/invoices/local-taxes';
import { byModel } from '../../records/reads';
import { taxesText } from '../../records/taxes';
import { idOf, nameOf } from '../../server/types';
import type { ListRow } from '../../ui/list/list-row';
import { dateYear } from '../../ui/pipes/date-pipes';
import { money, noFalse } from '../../ui/pipes/value-pipes';
import type { InfoRow } from '../../ui/record/info-rows';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { Workflow } from '../blocks/workflow';
import { accountingLinks, SIDES } from './accounting';

const lineRow = (line: InvoiceLine): ListRow => ({
  title: { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: nameOf(line.product_id) },
  lines: [
    { label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION', value: line.name },
    { label: 'INVOICES_ACCOUNT', value: nameOf(line.account_id) },
    { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(line.quantity) },
    { label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', value: money(line.price_unit) },
    {
      label: 'SALE_VIEW_LABEL_ORDENLINE_TAX',
      value: taxesText(line.ids?.invoice_line_tax_ids.map((tax) => [tax.id, tax.display_name]) ?? []),
    },
    !!line.discount && { label: 'SALE_VIEW_LABEL_ORDENLINE_DIS', value: line.discount },
    { label: 'SALE_VIEW_LABEL_ORDENLINE_SUBTOTAL', value: money(line.price_subtotal), strong: true },
  ],
});

/** An invoice or a bill as the books have it. */
@Component({
  selector: 'app-invoices-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class InvoicesViewPage implements OnInit {
  readonly data = input<ShownInvoice>();
  readonly invoice_type = input<Side>('sales');
  readonly itemsPages = input<readonly number[] | null>();

  private readonly links = accountingLinks(this.invoice_type);
  private readonly localTaxes = new LocalTaxes();
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record: RecordView<ShownInvoice> = new RecordView<ShownInvoice>({
    title: 'INVOICE_TITLE',
    data: this.data,
    itemsPages: this.itemsPages,
    reading: { read: byModel('account.invoice', InvoicesViewModel), related: getInvoicesIds },
    reread: 'shown',
    alert: 'short',
    messages: { model: 'account.invoice', reader: 'message_format' },
    head: (invoice, translate) => ({ ...invoiceHead(invoice, translate), name: invoice.display_name }),
    rows: (invoice, translate) => [
      ...this.facts(invoice, translate).filter(({ value }) => value),
      ...this.localTaxes.rows(invoice),
      ...invoiceTotals(invoice),
    ],
    segments: [
      {
        title: 'CRM_FILTER_PRODUCTS',
        sections: [
          {
            title: 'INVOICES_LINES',
            of: 'orderLines',
            empty: 'COMUN_LABEL_NODATALIST',
            rows: ({ ids }) =>
              (ids?.orderLines ?? []).map((line) => ({ ...lineRow(line), tap: this.links.product(line.product_id) })),
          },
        ],
      },
    ],
    actions: () => invoiceActions(this.record, this.workflow, this.invoice_type()),
  });

  ngOnInit(): void {
    if (this.data()) void this.localTaxes.getMultiLocFields(this.invoice_type());
  }

  private facts({ partner_id, move_id, ...invoice }: ShownInvoice, translate: TranslateService): InfoRow[] {
    const sales = this.invoice_type() === 'sales';
    const day = (date: string | false | undefined) => date && dateYear(translate, date);
    return [
      { label: SIDES[this.invoice_type()].partner, value: nameOf(partner_id), tap: this.links.partner(partner_id) },
      { label: 'PAYMENTTRANSACTIONS_VIEW_LABEL_VENDORREFERENCE', value: invoice.reference, show: !sales },
      { label: 'PAYMENTTRANSACTIONS_VIEW_LABEL_RETENTIONNUMBER', value: invoice.num_retention, show: !sales },
      { label: 'INVOICES_PAYMENTTERMS', value: nameOf(invoice.payment_term_id), show: sales },
      { label: 'INVOICES_DATEINVOICE', value: day(invoice.date_invoice) },
      { label: 'INVOICES_DATEDUE', value: day(invoice.date_due), show: !sales },
      { label: 'INVOICES_SALESPERSON', value: nameOf(invoice.user_id), show: sales },
      { label: 'INVOICES_SALETEAM', value: nameOf(invoice.team_id), show: sales },
      {
        label: 'ACCOUTING_JOURNALENTRY',
        value: nameOf(move_id),
        tap: () => this.pages.push('JournalEntriesViewPage', { dataId: idOf(move_id) }),
      },
    ];
  }
}
