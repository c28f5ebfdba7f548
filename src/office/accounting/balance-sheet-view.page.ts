import { Component } from '@angular/core';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { statementForm } from './report-form';

@Component({
  selector: 'app-balance-sheet-view',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class BalanceSheetViewPage {
  protected readonly editor = statementForm({
    title: 'FINANCIAL_REPORTS_BALANCE_SHEET',
    start: { account_report_id: 4, type_balance: 'bg' },
  });
}
