import { SERVER_DATETIME, dayjs } from '../../dates';
import type { Domain } from '../../server/types';

const DAY = 'YYYY-MM-DD';

type Unit = 'day' | 'week' | 'month' | 'year';

/** Now, a step away from it, then the start or the end of a unit. */
interface Moment {
  readonly step?: readonly [count: number, unit: Unit];
  readonly start?: Unit;
  readonly end?: Unit;
}

const MOMENTS = {
  getThisDay: {},
  getTomorrow: { step: [1, 'day'] },
  getNext7Day: { step: [7, 'day'] },
  getNext30Day: { step: [30, 'day'] },
  getNext365Day: { step: [365, 'day'] },
  getLast7Day: { step: [-7, 'day'] },
  getLast30Day: { step: [-30, 'day'] },
  getLast365Day: { step: [-365, 'day'] },
  getStartDay: { start: 'day' },
  getEndDay: { end: 'day' },
  getStartWeek: { start: 'week' },
  getEndWeek: { end: 'week' },
  getStartLastWeek: { step: [-1, 'week'], start: 'week' },
  getEndLastWeek: { step: [-1, 'week'], end: 'week' },
  getStartMonth: { start: 'month' },
  getEndMonth: { end: 'month' },
  getStartLastMonth: { step: [-1, 'month'], start: 'month' },
  getEndLastMonth: { step: [-1, 'month'], end: 'month' },
  getStartYear: { start: 'year' },
  getEndYear: { end: 'year' },
  getStartLastYear: { step: [-1, 'year'], start: 'year' },
  getEndLastYear: { step: [-1, 'year'], end: 'year' },
} as const satisfies Record<string, Moment>;
type MomentName = keyof typeof MOMENTS;

const RANGES = {
  getDomain_Today: ['getThisDay', '<', 'getTomorrow'],
  getDomain_ThisWeek: ['getStartWeek', '<=', 'getEndWeek'],
  getDomain_LastWeek: ['getStartLastWeek', '<=', 'getEndLastWeek'],
  getDomain_Last7Day: ['getLast7Day', '<=', 'getThisDay'],
  getDomain_ThisMonth: ['getStartMonth', '<=', 'getEndMonth'],
  getDomain_LastMonth: ['getStartLastMonth', '<=', 'getEndLastMonth'],
  getDomain_Last30Day: ['getLast30Day', '<=', 'getThisDay'],
  getDomain_ThisYear: ['getStartYear', '<=', 'getEndYear'],
  getDomain_LastYear: ['getStartLastYear', '<=', 'getEndLastYear'],
  getDomain_Last365Day: ['getLast365Day', '<=', 'getThisDay'],
} as const satisfies Record<string, readonly [MomentName, string, MomentName]>;

function text(name: MomentName, pattern: string): string {
  const { step, start, end }: Moment = MOMENTS[name];
  let moment = dayjs();
  if (step) moment = moment.add(...step);
  if (start) moment = moment.startOf(start);
  if (end) moment = moment.endOf(end);
  return moment.format(pattern);
}

function domain(range: keyof typeof RANGES, field: string): Domain {
  const [from, operator, to] = RANGES[range];
  return [
    [field, '>=', text(from, DAY)],
    [field, operator, text(to, DAY)],
  ];
}

/**
 * Now and the bounds of calendar ranges as the server writes dates, in the phone's own time; the names with "NoHour" give
 * the day alone. The domains compare with plain days; for a field with a time
 * take the filters below, which compare with the moments at which those days begin and end.
 */
export const DateTool = Object.fromEntries([
  ...(Object.keys(MOMENTS) as MomentName[]).flatMap((name) => [
    [name, () => text(name, SERVER_DATETIME)] as const,
    [`${name}NoHour`, () => text(name, DAY)] as const,
  ]),
  ...(Object.keys(RANGES) as (keyof typeof RANGES)[]).map(
    (name) => [name, (field: string) => domain(name, field)] as const,
  ),
]) as Record<MomentName | `${MomentName}NoHour`, () => string> & Record<keyof typeof RANGES, (field: string) => Domain>;

/** One of the tool's moments in UTC, for comparing with a field that has a time. */
export const inUtc = (local: string): string => dayjs(local).utc().format(SERVER_DATETIME);

/** What the server holds in a field: a day, or a time in UTC. */
type FieldType = 'date' | 'datetime';

/** The same days for a field with a time: from the beginning of the first to the end of the last on the phone, in UTC. */
function domainOfTimes(range: keyof typeof RANGES, field: string): Domain {
  const [from, operator, to] = RANGES[range];
  return [
    [field, '>=', inUtc(`${text(from, DAY)} 00:00:00`)],
    [field, operator, inUtc(`${text(to, DAY)} ${operator === '<' ? '00:00:00' : '23:59:59'}`)],
  ];
}

/** Its bounds are those of the day on which it is asked, however long its page has been open. */
const rangeFilter = (name: string, range: keyof typeof RANGES, field: string, type: FieldType) => ({
  name,
  get domain(): Domain {
    return type === 'date' ? domain(range, field) : domainOfTimes(range, field);
  },
});

export const todayFilter = (field: string, type: FieldType) =>
  rangeFilter('COMUN_ORDER_TODAY', 'getDomain_Today', field, type);

const FILTERS = [
  ['COMUN_ORDER_THISWEEK', 'getDomain_ThisWeek'],
  ['COMUN_ORDER_LASTWEEK', 'getDomain_LastWeek'],
  ['COMUN_ORDER_LAST7DAY', 'getDomain_Last7Day'],
  ['COMUN_ORDER_THISMONTH', 'getDomain_ThisMonth'],
  ['COMUN_ORDER_LASTMONTH', 'getDomain_LastMonth'],
  ['COMUN_ORDER_LAST1MONTH', 'getDomain_Last30Day'],
  ['COMUN_ORDER_THISYEAR', 'getDomain_ThisYear'],
  ['COMUN_ORDER_LASTYEAR', 'getDomain_LastYear'],
  ['COMUN_ORDER_LAST1YEAR', 'getDomain_Last365Day'],
] as const;

/** The ranges that the lists of the back office offer as filters, in their order. */
export const dateFilters = (field: string, type: FieldType) =>
  FILTERS.map(([name, range]) => rangeFilter(name, range, field, type));
