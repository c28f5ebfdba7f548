import { Component, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { globeOutline, timeOutline } from 'ionicons/icons';
import { Pages } from '../../navigation/pages';
import { type EventERPRecord, eventERPViewModel } from '../../records/events/event.fields';
import { byModel } from '../../records/reads';
import { nameOf } from '../../server/types';
import { DateTool, dateFilters, inUtc } from '../../ui/list/date-tool';
import { dateBox } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { dateUtcToLocalMultiFormat } from '../../ui/pipes/date-pipes';
import { type Opening, RecordOpener } from '../../ui/record/record-opener';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { Workflow } from '../blocks/workflow';

const EDITOR: Opening<EventERPRecord> = {
  read: byModel('event.event', eventERPViewModel),
  open: (pages, data) => pages.push('EventEditPage', { data }),
};

@Component({
  selector: 'app-event',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class EventPage {
  private readonly opener = inject(RecordOpener);
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);
  private readonly workflow = inject(Workflow);

  protected readonly list = new OfficeList<EventERPRecord>({
    title: 'EVENTS_TITLE',
    buttons: () => [addButton(() => this.pages.push('EventEditPage'))],
    model: 'event.event',
    fields: eventERPViewModel,
    domain: [],
    search: ['name'],
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date_begin DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date_begin ASC' },
    ],
    filters: [
      { name: 'CRM_FILTER_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'EVENT_FILTER_NOCONFIRMED', domain: [['state', '=', 'draft']] },
      { name: 'EVENT_FILTER_CONFIRMED', domain: [['state', '=', 'confirm']] },
      { name: 'EVENT_FILTER_MY_EVENTS', domain: [['user_id', '=', this.user.uid]] },
      {
        name: 'EVENT_FILTER_NEXT',
        // from the start of the day: the phone has no answer to a question that changes every second
        domain: () => ['&', ['state', '!=', 'cancel'], ['date_begin', '>=', inUtc(DateTool.getStartDay())]],
      },
      { name: 'EVENT_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      ...dateFilters('date_end', 'datetime'),
    ],
    filtered: ['EVENT_FILTER_NEXT'],
    groups: {
      kind: 'event',
      by: [
        { name: 'EVENT_RESPONSIBLE', parameter: 'user_id' },
        { name: 'EVENT_CATEGORY', parameter: 'event_type_id' },
        { name: 'EVENT_STATE', parameter: 'state' },
        { name: 'EVENT_MONTH_BEGIN', parameter: 'date_begin' },
      ],
      fields: [
        'color',
        'date_end',
        'date_begin',
        'seats_reserved',
        'seats_expected',
        'name',
        'country_id',
        'seats_used',
        'user_id',
        'seats_unconfirmed',
      ],
    },
    row: (event, translate) => ({
      date: dateBox((pattern) => dateUtcToLocalMultiFormat(translate, event.date_begin, pattern)),
      title: event.name,
      lines: [
        { value: nameOf(event.country_id) },
        {
          icon: 'time-outline',
          label: 'EVENT_DATE_TO',
          value: dateUtcToLocalMultiFormat(translate, event.date_end, 'MMM DD, YYYY h:mm A'),
        },
        { label: 'EVENT_SEATS_EXPECTED', value: event.seats_expected },
        { label: 'EVENT_SEATS_RESERVED', value: event.seats_reserved },
      ],
      state: event.website_published
        ? { text: translate.instant('EVENT_LABEL_STATUS_PUBLIC_ON') as string, tone: 'success' }
        : { text: translate.instant('EVENT_LABEL_STATUS_PUBLIC_OFF') as string, tone: 'danger' },
      buttons: [
        {
          label: event.website_published ? 'EVENT_LABEL_STATUS_NOPUBLIC' : 'EVENT_LABEL_STATUS_PUBLIC',
          icon: 'globe-outline',
          tap: () => this.onClick_Publish(event),
        },
        { label: 'EDITBTN', icon: 'create-outline', tap: () => this.opener.edit(EDITOR, event.id) },
      ],
    }),
    open: (data, itemsPages) => this.pages.push('EventViewPage', { data, itemsPages }),
    leadsTo: 'EventViewPage',
  });

  constructor() {
    addIcons({ globeOutline, timeOutline });
  }

  private onClick_Publish({ id }: EventERPRecord): Promise<void> {
    const publish = () => this.workflow.press('event.event', 'website_publish_button', id);
    return this.list.act(publish, 'EVENT_LIST_PERMISION_ERROR');
  }
}
