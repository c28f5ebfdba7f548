import { Component, inject, input } from '@angular/core';
import type { CrmRecord } from '../../records/crm/crm.fields';
import { storageKeyFlag_CRMDetailUpdate } from '../../storage/local-config';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser, partnersOf } from '../blocks/office-user';
import { CRMTool } from './crm-tool';
import { getDataCRM } from './get-data-crm';

@Component({
  selector: 'app-crm-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class CrmEditPage {
  readonly data = input<CrmRecord>();
  /** "lead" or "opportunity". Without it the server decides what a new record is, by the user's settings. */
  readonly type = input<string>();

  private readonly crm = inject(getDataCRM);
  private readonly user = inject(OfficeUser);

  protected readonly editor = new OfficeEditor<CrmRecord>({
    title: () => (this.data() ? 'CRM_EDIT_TITLE' : 'COMUN_NEW'),
    model: 'crm.lead',
    data: this.data,
    start: () => ({ planned_revenue: '0.00', ...(this.type() && { type: this.type() }) }),
    repair: CRMTool.repairToSave,
    alert: 'short',
    flag: storageKeyFlag_CRMDetailUpdate,
    // the address and the number of a former customer must not stay: the form has no field for them
    extra: (values) =>
      'partner_id' in values && this.data()?.partner_id ? this.crm.getContact(values.partner_id as number | false) : {},
    fields: [
      { name: 'name', label: 'CRM_EDIT_LABEL_NAME', control: 'text', required: true },
      {
        name: 'planned_revenue',
        label: 'CRM_EDIT_LABEL_REVENUE',
        control: 'number',
        placeholder: 'CRM_EDIT_LABEL_REVENUE_PH',
      },
      { name: 'probability', label: 'CRM_LABEL_PROBABILITY', control: 'number', unit: '%' },
      {
        name: 'partner_id',
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        control: 'choice',
        options: {
          model: 'res.partner',
          args: async () => [['customer', '=', true], ...partnersOf(await this.company())],
          limit: 0,
        },
      },
      {
        name: 'user_id',
        label: 'CRM_SALESPERSON',
        control: 'choice',
        options: this.crm.getSalesPersonList(this.user.uid, () => this.company()),
      },
      {
        name: 'tag_ids',
        label: 'CLIENT_TAG',
        control: 'choices',
        options: { model: 'crm.lead.tag' },
        known: ({ ids }) => ids?.tagsIds ?? [],
      },
      {
        name: 'date_deadline',
        label: 'CRM_VIEW_LABEL_EXPCLOSING',
        control: 'date',
        show: () => this.type() !== 'lead',
      },
      { name: 'description', label: 'CRM_VIEW_LABEL_NOTES', control: 'notes', placeholder: 'CRM_VIEW_LABEL_NOTES_PH' },
    ],
  });

  /** Without it there are no customers or colleagues to offer. */
  private async company(): Promise<number> {
    const company = await this.user.company();
    if (!company) throw new Error('The phone does not know the user');
    return company;
  }
}
