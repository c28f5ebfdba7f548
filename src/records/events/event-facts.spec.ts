import { SERVER_DATETIME, dayjs } from '../../dates';
import { eventStatus } from './event-facts';

const ME = 7;
const inHours = (hours: number): string => dayjs.utc().add(hours, 'hour').format(SERVER_DATETIME);
const seat = (state: string, partner = ME) => ({ partner_id: [partner, 'Somebody'] as [number, string], state });

it.each([
  ['before it begins', 1, 2, 'confirm', [], 'COMINGSOON'],
  ['while it takes place', -1, 1, 'confirm', [], 'INPROCESS'],
  ['with a seat asked for', 1, 2, 'confirm', [seat('draft')], 'IWILLATTEND'],
  ['with a confirmed seat, during the event', -1, 1, 'confirm', [seat('open')], 'IWILLATTEND'],
  ["with another's seat or a cancelled one", 1, 2, 'confirm', [seat('open', 8), seat('cancel')], 'COMINGSOON'],
  ['when it is over, with or without a seat', -2, -1, 'done', [seat('open')], 'COMPLETED'],
  ['when it was called off', 1, 2, 'cancel', [seat('open')], 'EVENT_STATE_CANCEL'],
])('says how an event stands %s', (_, begin, end, state, registration_ids, status) => {
  const event = { date_begin: inHours(begin), date_end: inHours(end), state, registration_ids };
  expect(eventStatus(event, ME).label).toBe(status.replace(/^(?!EVENT_)/, 'EVENT_LABEL_STATUS_'));
});
