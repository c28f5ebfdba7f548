import { Component, inject } from '@angular/core';
import { SERVER_DATETIME, dayjs } from '../../dates';
import { Pages } from '../../navigation/pages';
import { type EventERPRecord, eventERPViewModel } from '../../records/events/events';
import { nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { addButton } from '../../ui/page/page-bar';
import { dateUtcToLocalMultiFormat } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';

@Component({
  selector: 'app-event',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class EventPage {
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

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
        domain: ['&', ['state', '!=', 'cancel'], ['date_begin', '>=', dayjs.utc().format(SERVER_DATETIME)]],
      },
      { name: 'EVENT_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      ...dateFilters('date_end'),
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
      title: event.name,
      lines: [
        nameOf(event.country_id),
        { label: 'EVENT_DATE_TO', value: dateUtcToLocalMultiFormat(translate, event.date_end, 'DD MMM YYYY, h:mm A') },
        { label: 'EVENT_SEATS_EXPECTED', value: event.seats_expected },
        { label: 'EVENT_SEATS_RESERVED', value: event.seats_reserved },
      ],
      note: dateUtcToLocalMultiFormat(translate, event.date_begin, 'DD MMM YYYY, h:mm A'),
      state: event.website_published
        ? { text: translate.instant('EVENT_LABEL_STATUS_PUBLIC_ON') as string, tone: 'success' }
        : { text: translate.instant('EVENT_LABEL_STATUS_PUBLIC_OFF') as string, tone: 'danger' },
    }),
    open: (data, itemsPages) => this.pages.push('EventViewPage', { data, itemsPages }),
  });
}
