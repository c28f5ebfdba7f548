import { Component } from '@angular/core';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { statementForm } from './report-form';

@Component({
  selector: 'app-financial-reports-view',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class FinancialReportsViewPage {
  protected readonly editor = statementForm({
    title: 'RPT_FINANCIAL_REPORT',
    start: { type_balance: 'bg' },
    fields: [
      {
        name: 'account_report_id',
        label: 'RPT_FINANCIAL_REPORT',
        control: 'choice',
        placeholder: 'BRENK_SELECTOR_SELECT_DIALOG',
        required: true,
        clearable: false,
        early: true,
        options: {
          model: 'account.financial.report',
          args: [
            ['parent_id', '=', false],
            ['have_menu', '!=', true],
          ],
          alert: true,
        },
      },
    ],
    keeps: ['account_report_id'],
    fileFields: ['filename', 'display_name'],
  });
}
