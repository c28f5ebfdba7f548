import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import {
  CUSTOMER_INVOICES,
  invoiceFilters,
  invoiceGroupFields,
  invoiceGroupings,
  VENDOR_BILLS,
  viewInvoiceContext,
} from '../../records/invoices/invoice-list';
import type { Side } from '../../records/invoices/invoice-view';
import { type InvoiceRow, InvoicesListModel } from '../../records/invoices/invoices.fields';
import { byModel } from '../../records/reads';
import { OdooProvider } from '../../server/odoo-provider';
import { type Domain, nameOf } from '../../server/types';
import { person } from '../../ui/list/list-row';
import { standardDay } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { actionDomain, type ServerAction, Workflow } from '../blocks/workflow';
import { accountingOrders, SIDES } from './accounting';

const WITH_TEAM = [...invoiceGroupFields, 'team_id'];

/** The invoices to customers or the bills of vendors: all of them, those of a partner, or those of an order. */
@Component({
  selector: 'app-invoices',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class InvoicesPage {
  readonly invoice_type = input<Side>('sales');
  /** In place of all invoices of that side. */
  readonly client = input<Domain>();
  /** A record of `datamodel`, whose invoices are listed; without a model, an invoice. */
  readonly dataid = input<number>();
  readonly datamodel = input<string>();

  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly list = new OfficeList<InvoiceRow>({
    title: () => SIDES[this.invoice_type()].invoices,
    menu: true,
    model: 'account.invoice',
    fields: InvoicesListModel,
    domain: () => this.domain(),
    reload: (first) => first || !this.dataid(),
    alert: 'short',
    search: ['number', 'origin', 'reference', ['partner_id', 'child_of']],
    orders: accountingOrders('date_invoice'),
    filters: invoiceFilters(this.workflow.uid),
    groups: {
      kind: 'invoices',
      hideEmpty: true,
      by: invoiceGroupings({ type: 'JOURNALENTRIES_TYPE', state: 'COMUN_STAGE' }, WITH_TEAM),
      fields: invoiceGroupFields,
    },
    row: (invoice, translate) => ({
      title: invoice.display_name,
      lines: [
        person(invoice.partner_id),
        invoice.user_id && { label: 'INVOICES_SALESPERSON', value: nameOf(invoice.user_id) },
      ],
      amount: invoice.amount_total_signed,
      note: standardDay(translate, invoice.date_invoice),
    }),
    totals: [
      { label: () => SIDES[this.invoice_type()].due, sum: 'residual_signed' },
      { label: 'SALE_VIEW_LABEL_TOTAL', sum: 'amount_total_signed' },
    ],
    open: (data, itemsPages) =>
      this.pages.push('InvoicesViewPage', { data, invoice_type: this.invoice_type(), itemsPages }),
    leadsTo: 'InvoicesViewPage',
  });

  private domain(): Domain | Promise<Domain> {
    const [id, model] = [this.dataid(), this.datamodel()];
    if (id) return model ? this.invoicesOf(model, id) : [['id', '=', id]];
    return this.client() ?? (this.invoice_type() === 'purchases' ? VENDOR_BILLS : CUSTOMER_INVOICES);
  }

  /** A purchase order with several bills names them in source text, which only the server can read. */
  private async invoicesOf(model: string, id: number): Promise<Domain> {
    const named = actionDomain(
      await this.workflow.press<ServerAction | false>(model, 'action_view_invoice', id, viewInvoiceContext(model)),
    );
    if (named) return named;
    const order = await byModel<{ invoice_ids: number[] }>(model, ['invoice_ids'])(this.odoo, id);
    return [['id', 'in', order?.invoice_ids ?? []]];
  }
}
