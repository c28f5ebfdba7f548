import { Component, input } from '@angular/core';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import { crmMeetingListModel, type Meeting } from '../../records/crm/crm.fields';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { noFalse, trueFalse } from '../../ui/pipes/value-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';

/** The meetings about a lead or an opportunity, or with a partner. */
@Component({
  selector: 'app-meeting',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class MeetingPage {
  readonly data = input<number>();
  /** The partner's name. */
  readonly client = input<string>();

  protected readonly list = new OfficeList<Meeting>({
    title: 'CRM_MEETING_TITLE',
    needs: () => this.data() ?? this.client(),
    model: 'calendar.event',
    fields: crmMeetingListModel,
    domain: () => [this.data() ? ['opportunity_id', '=', this.data()] : ['partner_ids', 'ilike', this.client()]],
    search: ['name'],
    searchFirst: true,
    searchContext: { show_sale: true, bin_size: true },
    row: ({ name, start, stop, duration, allday }, translate) => ({
      title: { icon: 'calendar-outline', value: name },
      lines: [
        { label: 'CRM_MEETING_DATE_START', value: dataUtcToLocalStandard(translate, start) },
        { label: 'CRM_MEETING_DATE_END', value: dataUtcToLocalStandard(translate, stop) },
        { label: 'CRM_MEETING_DURATION', value: noFalse(duration) },
        { label: 'CRM_MEETING_ALLDAY', value: trueFalse(translate, allday) },
      ],
    }),
  });

  constructor() {
    addIcons({ calendarOutline });
  }
}
