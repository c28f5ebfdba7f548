import { dayjs } from '../../dates';
import { DateTool, dateFilters, todayFilter } from './date-tool';

const at = (moment: string) => vi.useFakeTimers({ toFake: ['Date'], now: dayjs(moment).toDate() });
const between = (from: string, to: string, operator = '<=') => [
  ['date_order', '>=', from],
  ['date_order', operator, to],
];
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
  dayjs.locale('es');
});

it('writes moments in the time of the phone', () => {
  at('2020-05-13 23:30:00');
  expect([DateTool.getThisDay(), DateTool.getThisDayNoHour()]).toEqual(['2020-05-13 23:30:00', '2020-05-13']);
  expect(DateTool.getTomorrow()).toBe('2020-05-14 23:30:00');
  expect([DateTool.getStartWeek(), DateTool.getEndMonth()]).toEqual(['2020-05-11 00:00:00', '2020-05-31 23:59:59']);
});

it.each<[string, string, keyof typeof DateTool & `getDomain_${string}`, string, string, string?]>([
  ['2020-05-13 09:05', 'es', 'getDomain_Today', '2020-05-13', '2020-05-14', '<'],
  ['2020-05-13 09:05', 'es', 'getDomain_ThisWeek', '2020-05-11', '2020-05-17'],
  ['2020-05-13 09:05', 'en', 'getDomain_ThisWeek', '2020-05-10', '2020-05-16'],
  ['2020-05-17 09:05', 'es', 'getDomain_ThisWeek', '2020-05-11', '2020-05-17'],
  ['2020-05-17 09:05', 'en', 'getDomain_ThisWeek', '2020-05-17', '2020-05-23'],
  ['2020-05-13 09:05', 'es', 'getDomain_LastWeek', '2020-05-04', '2020-05-10'],
  ['2020-05-13 09:05', 'es', 'getDomain_Last7Day', '2020-05-06', '2020-05-13'],
  ['2020-05-13 09:05', 'es', 'getDomain_ThisMonth', '2020-05-01', '2020-05-31'],
  ['2020-03-31 09:05', 'es', 'getDomain_LastMonth', '2020-02-01', '2020-02-29'],
  ['2020-05-13 09:05', 'es', 'getDomain_Last30Day', '2020-04-13', '2020-05-13'],
  ['2020-05-13 09:05', 'es', 'getDomain_ThisYear', '2020-01-01', '2020-12-31'],
  ['2020-02-29 09:05', 'es', 'getDomain_LastYear', '2019-01-01', '2019-12-31'],
  ['2020-05-13 09:05', 'es', 'getDomain_Last365Day', '2019-05-14', '2020-05-13'],
])('%s (%s) %s: %s to %s', (now, lang, range, from, to, operator = '<=') => {
  at(now);
  dayjs.locale(lang);
  expect(DateTool[range]('date_order')).toEqual(between(from, to, operator));
});

it('offers each range once as a filter', () => {
  at('2020-05-13 09:05:00');
  const filters = dateFilters('date', 'date');
  expect(new Set(filters.map(({ domain }) => JSON.stringify(domain))).size).toBe(9);
  const today = todayFilter('date', 'date');
  at('2020-05-14 00:01:00'); // the page has stayed open
  expect(today.domain).toEqual([
    ['date', '>=', '2020-05-14'],
    ['date', '<', '2020-05-15'],
  ]);
});

it("asks a field with a time for the phone's whole days, in UTC, whatever the time of day", () => {
  vi.stubEnv('TZ', 'America/Guayaquil'); // five hours behind
  const ranges = () =>
    [todayFilter('date_order', 'datetime'), ...dateFilters('date_order', 'datetime')].map(({ domain }) => domain);
  at('2020-11-30 21:00:00'); // on the server it is December
  const evening = ranges();
  expect(evening.slice(0, 5)).toEqual([
    between('2020-11-30 05:00:00', '2020-12-01 05:00:00', '<'),
    between('2020-11-30 05:00:00', '2020-12-07 04:59:59'),
    between('2020-11-23 05:00:00', '2020-11-30 04:59:59'),
    between('2020-11-23 05:00:00', '2020-12-01 04:59:59'),
    between('2020-11-01 05:00:00', '2020-12-01 04:59:59'),
  ]);
  at('2020-11-30 08:15:30');
  expect(ranges()).toEqual(evening);
});
