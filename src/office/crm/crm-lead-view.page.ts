import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { crmReading } from '../../records/crm/crm';
import type { CrmRecord } from '../../records/crm/crm.fields';
import { nameOf } from '../../server/types';
import {
  LocalConfigProvider,
  storageKeyFlag_CRMDetailUpdate,
  storageKeyObject_CRMLead_LoadOpportunity,
} from '../../storage/local-config';
import { editButton } from '../../ui/page/page-bar';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { CrmFacts, crmHead } from './crm-facts';
import { getDataCRM } from './get-data-crm';

@Component({
  selector: 'app-crm-lead-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class CrmLeadViewPage {
  readonly data = input<CrmRecord>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly config = inject(LocalConfigProvider);
  private readonly crm = inject(getDataCRM);
  private readonly facts = inject(CrmFacts);
  private readonly pages = inject(Pages);

  protected readonly record = new RecordView<CrmRecord>({
    title: 'CRM_LEAD_VIEW_TITLE',
    buttons: (data) => [
      editButton(
        () => this.pages.push('CrmEditPage', { data, type: 'lead' }),
        data.active && !!data.stage_id && nameOf(data.stage_id) !== 'Lost',
      ),
    ],
    data: this.data,
    itemsPages: this.itemsPages,
    reading: crmReading,
    reread: { flag: storageKeyFlag_CRMDetailUpdate },
    messages: { model: 'crm.lead', reader: 'message_format' },
    head: crmHead,
    rows: (lead, translate) => {
      const facts = this.facts.rows(lead, translate);
      return [
        facts.meetings,
        facts.quotations,
        facts.customer,
        facts.email,
        facts.phone,
        facts.nextActivity,
        facts.product,
        facts.salesperson,
        facts.rating,
        facts.tags,
        facts.notes,
      ];
    },
    actions: () => [{ text: 'CRM_LEAD_VIEW_ACTION_BUTTON1', handler: () => this.onClick_CHANGEOPPORTINITY() }],
  });

  /** The list beneath opens the opportunity that the lead has become. */
  private async onClick_CHANGEOPPORTINITY(): Promise<void> {
    const convert = async ({ id }: CrmRecord) => {
      await this.crm.convert(id);
      this.config.setObject(storageKeyObject_CRMLead_LoadOpportunity, String(id));
    };
    await this.record.act(convert, { done: 'close' });
    // the list has opened it by now, unless the user went back before: then it must not open later, over something else
    this.config.removeObject(storageKeyObject_CRMLead_LoadOpportunity);
  }
}
