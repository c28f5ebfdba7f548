import { Component, inject, input } from '@angular/core';
import { DateTool } from '../../ui/list/date-tool';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser } from '../blocks/office-user';
import { CONTRACT, type ShownContract } from './contract.fields';
import { GetDataContract } from './get-data-contract';

@Component({
  selector: 'app-contract-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class ContractEditPage {
  readonly data = input<ShownContract>();

  private readonly user = inject(OfficeUser);
  private readonly asUser = () => ({ uid: this.user.uid });

  protected readonly editor = new OfficeEditor<ShownContract>({
    title: () => (this.data() ? 'SALES_CONTRACT_EDIT_TITLE' : 'SALES_CONTRACT_ADD_TITLE'),
    model: CONTRACT,
    data: this.data,
    start: () => ({
      // without these two it would be missing from the list of contracts
      type: 'contract',
      user_id: this.user.uid,
      state: 'draft',
      active: true,
      use_tasks: false,
      use_issues: false,
      project_manager_id: this.user.uid,
      date_start: DateTool.getThisDay(),
      tag_ids: [],
      hours_contracted: 0,
      hour_cost: 0,
      allow_more_billable_hours: false,
    }),
    fields: [
      { name: 'name', label: 'CRM_EDIT_LABEL_NAME_PH', control: 'text', required: true },
      { name: 'code', label: 'JOURNALENTRIES_REFERENCE', control: 'text', required: true },
      {
        name: 'partner_id',
        label: 'CLIENT_VIEW_TITLE',
        control: 'choice',
        required: true,
        early: true,
        options: { model: 'res.partner', limit: 0, context: this.asUser },
      },
      {
        name: 'project_manager_id',
        label: 'SALES_CONTRACT_MANAGER',
        control: 'choice',
        early: true,
        options: { model: 'res.users', limit: 0, context: this.asUser },
      },
      { name: 'date_start', label: 'RPT_START_DATE', control: 'date', readonly: () => !!this.data(), always: true },
      { name: 'date_end', label: 'SALES_CONTRACT_VALIDITYDATE', control: 'date', required: true, always: true },
      {
        name: 'project_type_id',
        label: 'PROJECT_TYPE',
        control: 'choice',
        required: true,
        early: true,
        options: { model: 'project.type', limit: 0 },
      },
      {
        name: 'tag_ids',
        label: 'CLIENT_TAG',
        control: 'choices',
        options: { model: 'account.analytic.tag', limit: 0 },
      },
      { name: 'hours_contracted', label: 'SALES_CONTRACT_CONTRACTED_HOURS', control: 'number' },
      { name: 'hour_cost', label: 'SALES_CONTRACT_COSTHOUR', control: 'number' },
      { name: 'allow_more_billable_hours', label: 'SALES_CONTRACT_ALLOWMORE_BILLABLEHOURS', control: 'check' },
    ],
    repair: GetDataContract.repairContractsToSave,
  });
}
