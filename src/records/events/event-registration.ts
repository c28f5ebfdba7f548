// Registering for an event, and the staff's list of events. No screen uses this yet, and no start loads it.
import { dayjs } from '../../dates';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import type { EventRecord } from './event.fields';

// prettier-ignore
export const eventERPListModel = [
  'id', 'twitter_hashtag', 'message_ids', 'description', 'address_id', 'event_type_id', 'organizer_id', 'state', 'color',
  'date_end', 'date_begin', 'seats_reserved', 'seats_expected', 'name', 'country_id', 'seats_used', 'user_id',
  'seats_unconfirmed',
];

/** The route takes every value as JSON, texts too. */
export function eventsRegistration(server: OdooProvider, event: number, params: Values): Promise<unknown> {
  const form = Object.fromEntries(Object.entries(params).map(([key, value]) => [key, JSON.stringify(value)]));
  return server.sendRequestNormal(`/app/event/${event}/registration/confirm`, form);
}

/** Those that are still to come or under way. */
export function eventFilterNexts<T extends Pick<EventRecord, 'date_begin' | 'date_end'>>(events: readonly T[]): T[] {
  const isAhead = (time: string | false) => !!time && dayjs.utc(time).isAfter(dayjs());
  return events.filter(({ date_begin, date_end }) => isAhead(date_begin) || isAhead(date_end));
}
