import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import type { EventERPRecord } from '../../records/events/event.fields';
import { GetDataEvent } from '../../records/events/get-data-event';
import type { Opening } from '../../ui/record/record-opener';
import { nameOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { dateUtcToLocalMultiFormat } from '../../ui/pipes/date-pipes';
import { eventState } from '../../ui/pipes/selection-pipes';
import { type RecordAction, RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import type { Tone } from '../../ui/record/state-tone';
import { Workflow } from '../blocks/workflow';

const MOMENT = 'YYYY/MM/DD HH:mm:ss';
const TONES: Partial<Record<string, Tone>> = { draft: 'warning', confirm: 'success', done: 'info', cancel: 'danger' };

@Component({
  selector: 'app-event-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class EventViewPage {
  readonly data = input<EventERPRecord>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly pages = inject(Pages);
  private readonly workflow = inject(Workflow);

  protected readonly record = new RecordView<EventERPRecord>({
    title: 'EVENT_TITLE',
    buttons: (data) => [editButton(() => this.pages.push('EventEditPage', { data }))],
    data: this.data,
    closesWithoutRecord: true,
    itemsPages: this.itemsPages,
    reading: GetDataEvent.onEventSelected as Opening<object> as Opening<EventERPRecord>,
    reread: 'shown',
    messages: { model: 'event.event', reader: 'message_format' },
    head: ({ name, state, user_id, website_published }, translate) => ({
      state: eventState(translate, state),
      tone: TONES[state],
      alert: !website_published && (translate.instant('EVENT_LABEL_STATUS_PUBLIC_OFF') as string),
      name,
      detail: `${translate.instant('EVENT_RESPONSIBLE')}: ${nameOf(user_id) || '--'}`,
    }),
    rows: (event, translate) => [
      { label: 'EVENT_LOCATION', value: nameOf(event.address_id) },
      { label: 'EVENT_ORGANIZER', value: nameOf(event.organizer_id) },
      { label: 'EVENT_TWITTER_HASHTAG', value: event.twitter_hashtag },
      { label: 'EVENT_CATEGORY', value: nameOf(event.event_type_id) },
      { label: 'EVENT_DATE_START', value: dateUtcToLocalMultiFormat(translate, event.date_begin, MOMENT) },
      { label: 'EVENT_DATE_END', value: dateUtcToLocalMultiFormat(translate, event.date_end, MOMENT) },
      { label: 'EVENT_TIMEZONE', value: event.date_tz },
    ],
    segments: [
      {
        title: 'EVENT_TAB_TICKETS',
        items: (event, translate) => [
          [
            { label: 'EVENT_MINIMUM_ATTENDEES', value: event.seats_min },
            {
              label: 'EVENT_MAXIMUM_ATTENDEES',
              value: translate.instant(
                event.seats_availability === 'limited' ? 'EVENT_LIMITED' : 'EVENT_UNLIMITED',
              ) as string,
            },
            {
              label: 'EVENT_MAXIMUM_ATTENDEES_NUMBER',
              value: event.seats_max,
              show: event.seats_availability === 'limited',
            },
            { label: 'EVENT_SEATS_EXPECTED', value: event.seats_expected },
            { label: 'EVENT_SEATS_RESERVED', value: event.seats_reserved },
          ],
        ],
      },
    ],
    actions: ({ state }) => [
      this.change('EVENT_BTN_CONFIRM', 'button_confirm', state === 'draft'),
      this.change('EVENT_BTN_FINISH', 'button_done', state === 'confirm'),
      this.change('EVENT_BTN_CANCEL', 'button_cancel', state === 'draft' || state === 'confirm'),
      this.change('EVENT_BTN_DRAFT', 'button_draft', state === 'done' || state === 'cancel'),
    ],
  });

  private change(text: string, method: string, show: boolean): RecordAction {
    return {
      text,
      show,
      handler: () =>
        this.record.act(({ id }) => this.workflow.press('event.event', method, id, { search_default_upcoming: 1 })),
    };
  }
}
