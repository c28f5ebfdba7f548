import { Component, inject, input } from '@angular/core';
import { addIcons } from 'ionicons';
import { ellipsisVertical } from 'ionicons/icons';
import { Pages } from '../../navigation/pages';
import { crmReading } from '../../records/crm/crm';
import type { CrmRecord } from '../../records/crm/crm.fields';
import { nameOf } from '../../server/types';
import { storageKeyFlag_CRMDetailUpdate } from '../../storage/local-config';
import { ActionSheet } from '../../ui/page/action-sheet';
import { editButton } from '../../ui/page/page-bar';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { CrmFacts, crmHead, isClosed } from './crm-facts';
import { CrmOutcome } from './crm-outcome';

@Component({
  selector: 'app-crm-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class CrmViewPage {
  readonly data = input<CrmRecord>();

  private readonly facts = inject(CrmFacts);
  private readonly pages = inject(Pages);
  private readonly sheet = inject(ActionSheet);

  protected readonly record = new RecordView<CrmRecord>({
    title: 'CRM_VIEW_TITLE',
    buttons: (data) => [
      {
        label: 'CRM_VIEW_BUTTON_TITLE',
        icon: 'ellipsis-vertical',
        show: !!data.stage_id && !isClosed(data),
        tap: () => this.onClick_Action(),
      },
      editButton(
        () => this.pages.push('CrmEditPage', { data }),
        data.active && !!data.stage_id && nameOf(data.stage_id) !== 'Lost',
      ),
    ],
    data: this.data,
    reading: crmReading,
    reread: { flag: storageKeyFlag_CRMDetailUpdate },
    alert: 'short',
    head: crmHead,
    rows: (lead, translate) => {
      const {
        meetings,
        quotations,
        customer,
        product,
        email,
        phone,
        nextActivity,
        closing,
        salesperson,
        rating,
        tags,
        notes,
      } = this.facts.rows(lead, translate);
      return [
        meetings,
        quotations,
        { ...customer, tap: undefined, show: !!lead.partner_id },
        { ...product, tap: undefined },
        { ...email, tap: undefined },
        phone,
        nextActivity,
        closing,
        { ...salesperson, label: 'INVOICES_SALEPERSON', show: !!lead.user_id },
        { label: 'INVOICES_SALETEAM', value: nameOf(lead.team_id), show: !!lead.team_id },
        rating,
        { ...tags, tags: tags.tags?.map(({ display_name }) => display_name) },
        { ...notes, label: 'WALL_COMMENT' },
      ];
    },
  });
  private readonly outcome: CrmOutcome = new CrmOutcome(this.record);

  constructor() {
    addIcons({ ellipsisVertical });
  }

  private onClick_Action(): Promise<void> {
    return this.sheet.show('CRM_VIEW_BUTTON_TITLE', [
      { text: 'CRM_VIEW_BUTTON_WON', handler: () => this.outcome.onClick_MarkWon() },
      { text: 'CRM_VIEW_BUTTON_LOST', role: 'destructive', handler: () => this.outcome.onClick_MarkLost() },
    ]);
  }
}
