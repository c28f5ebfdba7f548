import type { TranslateService } from '@ngx-translate/core';
import { dayjs } from '../../dates';
import type { EventRecord } from './event.fields';
import { idOf } from '../../server/types';
import type { Tone } from '../../ui/record/state-tone';

/** Whether a partner has a registration in this state: "draft" is a seat asked for, "open" a confirmed one. */
export function hasSeat(
  { registration_ids }: Pick<EventRecord, 'registration_ids'>,
  partner: number,
  state: 'draft' | 'open',
): boolean {
  return !!partner && registration_ids.some((seat) => seat.state === state && idOf(seat.partner_id) === partner);
}

type Timed = Pick<EventRecord, 'date_begin' | 'date_end' | 'registration_ids' | 'state'>;

/** Where an event stands by now, for this partner. */
export function eventStatus(event: Timed, partner: number): { label: string; tone: Tone } {
  const isPast = (time: string | false): boolean => !!time && dayjs().isAfter(dayjs.utc(time));
  if (event.state === 'cancel') return { label: 'EVENT_STATE_CANCEL', tone: 'danger' };
  if (isPast(event.date_end)) return { label: 'EVENT_LABEL_STATUS_COMPLETED', tone: 'danger' };
  if (hasSeat(event, partner, 'draft') || hasSeat(event, partner, 'open'))
    return { label: 'EVENT_LABEL_STATUS_IWILLATTEND', tone: 'info' };
  if (isPast(event.date_begin)) return { label: 'EVENT_LABEL_STATUS_INPROCESS', tone: 'success' };
  return { label: 'EVENT_LABEL_STATUS_COMINGSOON', tone: 'warning' };
}

const DOLLARS = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** Nothing for a price that cannot be one. */
export function ticketPrice(translate: TranslateService, price: number): string {
  if (price < 0) return '';
  return price ? DOLLARS.format(price) : (translate.instant('EVENT_FREE_TEXT') as string);
}
