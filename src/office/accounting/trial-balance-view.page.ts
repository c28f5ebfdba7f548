import { Component } from '@angular/core';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { DISPLAYED_ACCOUNTS, PERIOD, reportForm, TARGET_MOVES } from './report-form';

@Component({
  selector: 'app-trial-balance-view',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class TrialBalanceViewPage {
  protected readonly editor = reportForm({
    title: 'FINANCIAL_REPORTS_TRIAL_BALANCE',
    wizard: 'account.balance.report',
    start: { display_account: 'movement' },
    fields: [TARGET_MOVES, DISPLAYED_ACCOUNTS, ...PERIOD],
  });
}
