import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import type { Side } from '../../records/invoices/invoice-view';
import { type Domain, nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { person } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { standardDay } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { accountingOrders, SIDES } from './accounting';
import { type Payment, PaymentListModel } from './accounting.fields';

/** The payments of customers, or those to vendors. */
@Component({
  selector: 'app-payment',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class PaymentPage {
  readonly payment_type = input<Side>('sales');
  /** In place of all payments of that side. */
  readonly client = input<Domain>();

  private readonly pages = inject(Pages);

  protected readonly list = new OfficeList<Payment>({
    title: () => SIDES[this.payment_type()].payments,
    menu: true,
    buttons: () => [addButton(() => this.pages.push('PaymentEditPage', { payment_type: this.payment_type() }))],
    model: 'account.payment',
    fields: PaymentListModel,
    domain: () => this.client() ?? [['partner_type', '=', SIDES[this.payment_type()].partner_type]],
    alert: 'short',
    search: ['name'],
    orders: accountingOrders('payment_date'),
    usualOrder: 'payment_date desc,name desc', // drafts of a day all have the same name
    filters: [
      { name: 'ACCOUTING_PAYABLE', domain: [['payment_type', '=', 'outbound']] },
      { name: 'ACCOUTING_RECEIVABLE', domain: [['payment_type', '=', 'inbound']] },
      { name: 'ACCOUTING_TRANSFERS', domain: [['payment_type', '=', 'transfer']] },
      { name: 'ACCOUTING_DRAFT', domain: [['state', '=', 'draft']] },
      { name: 'ACCOUTING_POSTED', domain: [['state', '=', 'posted']] },
      {
        name: 'ACCOUTING_CHECKTOPRINT',
        domain: [
          ['payment_method_id.code', '=', 'check_printing'],
          ['state', '=', 'posted'],
        ],
      },
      { name: 'ACCOUTING_SENT', domain: [['state', '=', 'sent']] },
      { name: 'ACCOUTING_RECONCILED', domain: [['state', '=', 'reconciled']] },
      ...dateFilters('payment_date', 'date'),
    ],
    groups: {
      kind: 'payment',
      hideEmpty: true,
      by: [
        { name: 'JOURNALENTRIES_PARTNER', parameter: 'partner_id' },
        { name: 'ACCOUNTING_PAYMENTJOURNAL', parameter: 'journal_id' },
        { name: 'SALE_VIEW_LABEL_PAYMENTMETHOD', parameter: 'payment_method_id' },
        { name: 'TASK_STAGE', parameter: 'state' },
        { name: 'MENU_LABEL_COMPANY', parameter: 'company_id' },
        { name: 'JOURNALENTRIES_REFERENCE', parameter: 'communication' },
        { name: 'COMUN_DATE', parameter: 'payment_date' },
      ],
      // prettier-ignore
      fields: [
        'payment_date', 'name', 'partner_id', 'journal_id', 'payment_method_id', 'communication', 'amount', 'state',
        'company_id',
      ],
    },
    row: ({ name, partner_id, journal_id, amount, payment_date }, translate) => ({
      title: name,
      lines: [person(partner_id), journal_id && { label: 'ACCOUNTING_PAYMENTJOURNAL', value: nameOf(journal_id) }],
      amount,
      note: standardDay(translate, payment_date),
    }),
    totals: [{ label: 'PAYMENT_AMOUNT', sum: 'amount' }],
    open: (data, itemsPages) =>
      this.pages.push('PaymentViewPage', { data, payment_type: this.payment_type(), itemsPages }),
    leadsTo: 'PaymentViewPage',
  });
}
