import { SERVER_DATETIME, dayjs } from '../dates';
import type { Domain } from '../server/types';
import { dateFilters } from '../ui/list/date-tool';

export interface EventFilter {
  readonly name: string;
  readonly domain: Domain;
}

/** In force until another is chosen. */
export const COMING = 'EVENT_FILTER_NEXT';
export const MINE = 'EVENT_IATTEND';

export const eventOrders = [
  { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
  { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date_begin DESC' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date_begin ASC' },
];

/** As of this moment. Only who is known as a partner can ask for the events that he attends. */
export function eventFilters(partner: number): EventFilter[] {
  const now = dayjs.utc().format(SERVER_DATETIME);
  return [
    { name: COMING, domain: ['&', ['state', '!=', 'cancel'], ['date_end', '>', now]] },
    ...(partner ? [{ name: MINE, domain: [['registration_ids.partner_id', 'in', [partner]]] as Domain }] : []),
    ...dateFilters('date_end', 'datetime'),
    { name: 'EVENT_FILTER_NOCONFIRMED', domain: [['state', '=', 'draft']] },
    { name: 'EVENT_FILTER_CONFIRMED', domain: [['state', '=', 'confirm']] },
    { name: 'EVENT_FILTER_ARCHIVED', domain: [['active', '=', false]] },
  ];
}
