import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import {
  CUSTOMER_INVOICES,
  invoiceFilters,
  invoiceGroupFields,
  invoiceGroupings,
  viewInvoiceContext,
} from '../../records/invoices/invoice-list';
import { type Invoice, invoiceOkListModel } from '../../records/invoices/invoices.fields';
import { type Domain, nameOf } from '../../server/types';
import { person } from '../../ui/list/list-row';
import { dateYear } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { NO_RECORDS, type ServerAction, Workflow, actionDomain } from '../blocks/workflow';

type Row = Pick<Invoice, 'id' | (typeof invoiceOkListModel)[number]>;

/** Customers' invoices as sales sees them; the books have their own list, `InvoicesPage`. */
@Component({
  selector: 'app-invoice',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class InvoicePage {
  /** A record of `datamodel`: only its invoices are listed. */
  readonly dataid = input<number>();
  readonly datamodel = input('');

  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly list = new OfficeList<Row>({
    title: 'INVOICES_TITLE',
    menu: true,
    model: 'account.invoice',
    fields: invoiceOkListModel,
    domain: () => this.domain(),
    reload: (first) => first || !this.dataid(),
    alert: 'short',
    search: ['partner_id', 'number'], // the server cannot search by display_name: every invoice would match
    orders: [
      { name: 'CRM_ORDERBY_LABEL_CLIENTAZ', orderby: 'partner_id ASC' },
      { name: 'CRM_ORDERBY_LABEL_CLIENTZA', orderby: 'partner_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_SALEPERSONAZ', orderby: 'user_id ASC' },
      { name: 'CRM_ORDERBY_LABEL_SALEPERSONZA', orderby: 'user_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
      { name: 'CRM_ORDERBY_LABEL_TOTALAZ', orderby: 'amount_total DESC' },
      { name: 'CRM_ORDERBY_LABEL_TOTALZA', orderby: 'amount_total ASC' },
    ],
    filters: invoiceFilters(this.workflow.uid, CUSTOMER_INVOICES),
    groups: {
      kind: 'invoices',
      hideEmpty: true,
      by: invoiceGroupings({ type: 'APPROVAL_TYPE', state: 'TASK_STAGE' }),
      fields: invoiceGroupFields,
    },
    row: ({ partner_id, display_name, name, user_id, amount_total_signed, date_invoice }, translate) => ({
      title: person(partner_id),
      lines: [
        !!(display_name || name) && { label: 'INVOICES_ORDER_NUMBER', value: display_name || name },
        user_id && { label: 'INVOICES_SALESPERSON', value: nameOf(user_id) },
      ],
      amount: amount_total_signed,
      note: date_invoice && dateYear(translate, date_invoice),
    }),
    totals: [
      { label: 'SALE_VIEW_LABEL_TOTAL', sum: 'amount_total_signed' },
      { label: 'SALE_VIEW_LABEL_AMOUNT_DUE', sum: 'residual_signed' },
    ],
    totalsOf: 'rows',
    open: (sale, itemsPages) => this.pages.push('InvoiceViewPage', { sale, itemsPages }),
    leadsTo: 'InvoiceViewPage',
  });

  private async domain(): Promise<Domain> {
    const [id, model] = [this.dataid(), this.datamodel()];
    if (!id) return CUSTOMER_INVOICES;
    const answer = await this.workflow.press<ServerAction | false>(
      model,
      'action_view_invoice',
      id,
      viewInvoiceContext(model),
    );
    const named = actionDomain(answer) ?? NO_RECORDS;
    return named.length ? named : CUSTOMER_INVOICES;
  }
}
