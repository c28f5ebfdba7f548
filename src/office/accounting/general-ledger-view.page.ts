import { Component, inject } from '@angular/core';
import { readRecords } from '../../records/reads';
import { OdooProvider } from '../../server/odoo-provider';
import type { Offered } from '../blocks/editor-field';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { DISPLAYED_ACCOUNTS, PERIOD, reportForm, TARGET_MOVES } from './report-form';

const WIZARD = 'account.report.general.ledger';

interface Defaults {
  readonly journal_ids?: readonly (readonly [command: number, unused: unknown, ids: number[]])[];
}

@Component({
  selector: 'app-general-ledger-view',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class GeneralLedgerViewPage {
  private readonly odoo = inject(OdooProvider);

  protected readonly editor = reportForm({
    title: 'FINANCIAL_REPORTS_GENERAL_LEDGER',
    wizard: WIZARD,
    start: { display_account: 'movement', sortby: 'sort_journal_partner', initial_balance: false },
    fields: [
      TARGET_MOVES,
      DISPLAYED_ACCOUNTS,
      {
        name: 'sortby',
        label: 'RPT_ORDER_BY',
        control: 'radio',
        options: [
          ['sort_date', 'RPT_ORDER_BY_DATE'],
          ['sort_journal_partner', 'RPT_ORDER_BY_JOURNAL_PARTNER'],
        ],
      },
      ...PERIOD,
      {
        name: 'journal_ids',
        label: 'RPT_JOURNALS',
        control: 'choices',
        placeholder: 'BRENK_SELECTOR_SELECT_DIALOG',
        allChosen: true,
        early: true,
        options: { read: () => this.getReportData(), alert: true },
      },
    ],
  });

  /** The journals that the server's own form begins with. It names them in a command. */
  private async getReportData(): Promise<Offered[]> {
    const { journal_ids } = await this.odoo.call<Defaults>(WIZARD, 'default_get', [['journal_ids']], {});
    return readRecords(this.odoo, 'account.journal', journal_ids?.[0]?.[2] ?? [], ['display_name', 'name']);
  }
}
