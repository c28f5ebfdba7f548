import { Component } from '@angular/core';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { statementForm } from './report-form';

@Component({
  selector: 'app-profit-and-loss-view',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class ProfitAndLossViewPage {
  protected readonly editor = statementForm({
    title: 'FINANCIAL_REPORTS_PROFIT_AND_LOSS',
    start: { account_report_id: 1, type_balance: 'pyg' },
  });
}
