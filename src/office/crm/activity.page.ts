import { Component, input } from '@angular/core';
import { addIcons } from 'ionicons';
import { timeOutline } from 'ionicons/icons';
import { type Activity, crmActivityListModel } from '../../records/crm/crm.fields';
import { nameOf } from '../../server/types';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';

/** What was done about a lead or an opportunity, or for a partner. */
@Component({
  selector: 'app-activity',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class ActivityPage {
  readonly data = input<number>();
  /** The partner's id. */
  readonly client = input<number>();

  protected readonly list = new OfficeList<Activity>({
    title: 'CRM_ACTIVITIES_TITLE',
    needs: () => this.data() ?? this.client(),
    model: 'crm.activity.report',
    fields: crmActivityListModel,
    domain: () => [this.data() ? ['opportunity_id', '=', this.data()] : ['partner_id', '=', this.client()]],
    search: ['subtype_id', 'subject'],
    searchFirst: true,
    searchContext: { bin_size: true },
    row: ({ subtype_id, author_id, date, subject }, translate) => ({
      title: subtype_id && { icon: 'time-outline', label: 'CRM_ACTIVITY_TITLE', value: nameOf(subtype_id) },
      lines: [
        author_id && { label: 'CRM_ACTIVITY_CREATEDBY', value: nameOf(author_id) },
        !!date && { label: 'COMUN_DATE', value: dataUtcToLocalStandard(translate, date) },
        !!subject && { label: 'CRM_ACTIVITY_SUBJECT', value: subject },
      ],
    }),
  });

  constructor() {
    addIcons({ timeOutline });
  }
}
