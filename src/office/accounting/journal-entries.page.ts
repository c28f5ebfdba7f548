import { Component, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { person } from '../../ui/list/list-row';
import { standardDay } from '../../ui/pipes/date-pipes';
import type { Filter } from '../blocks/list-query';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { accountingOrders, entryName } from './accounting';
import { JournalEntriesModel, type JournalEntryRow } from './accounting.fields';

const GROUP_FIELDS = [
  'date',
  'tipo_comprobante',
  'no_comp',
  'name',
  'partner_id',
  'ref',
  'journal_id',
  'amount',
  'state',
];
const WITH_COMPANY = [...GROUP_FIELDS, 'company_id'];

const journals = (name: string, type: string): Filter => ({ name, domain: [['journal_id.type', '=', type]] });

@Component({
  selector: 'app-journal-entries',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class JournalEntriesPage {
  private readonly pages = inject(Pages);

  protected readonly list = new OfficeList<JournalEntryRow>({
    title: 'ACCOUTING_JOURNALENTRIES',
    model: 'account.move',
    fields: JournalEntriesModel,
    domain: [],
    alert: 'short',
    search: ['name'],
    orders: accountingOrders('date'),
    filters: [
      journals('FILTER_MISCELLANEOSOP', 'general'),
      { name: 'FILTER_UNPOSTED', domain: [['state', '=', 'draft']] },
      { name: 'FILTER_POSTED', domain: [['state', '=', 'posted']] },
      journals('CRM_DASHBOARD_TITLE', 'sale'),
      journals('PURCHASE_TITLE', 'purchase'),
      journals('FILTER_BANKOP', 'bank'),
      journals('FILTER_CASHOP', 'cash'),
      ...dateFilters('date', 'date'),
    ],
    filtered: ['FILTER_MISCELLANEOSOP'],
    groups: {
      kind: 'payment',
      hideEmpty: true,
      by: [
        { name: 'JOURNALENTRIES_PARTNER', parameter: 'partner_id' },
        { name: 'JOURNALENTRIES_TRANSACTIONTYPE', parameter: 'journal_id' },
        { name: 'JOURNALENTRIES_VOUCHERTYPE', parameter: 'tipo_comprobante' },
        { name: 'MENU_LABEL_COMPANY', parameter: 'company_id' },
        { name: 'TASK_STAGE', parameter: 'state', fields: WITH_COMPANY },
        { name: 'COMUN_DATE', parameter: 'date', fields: WITH_COMPANY },
      ],
      fields: GROUP_FIELDS,
    },
    row: ({ name, partner_id, journal_id, no_comp, amount, date }, translate) => ({
      title: entryName(name, translate),
      lines: [
        partner_id && person(partner_id),
        journal_id && { label: 'JOURNALENTRIES_TYPE', value: nameOf(journal_id) },
        no_comp && { label: 'JOURNALENTRIES_COMP', value: no_comp },
      ],
      amount,
      note: standardDay(translate, date),
    }),
    totals: [{ label: 'ACCOUNTING_AMOUNT', sum: 'amount' }],
    open: (data, itemsPages) => this.pages.push('JournalEntriesViewPage', { data, itemsPages }),
    leadsTo: 'JournalEntriesViewPage',
  });
}
