const text = (date: Date) => date.toISOString().slice(0, 19).replace('T', ' ');
const moment = (utc: string) => Date.parse(`${utc.replace(' ', 'T')}Z`);

/** The firms of the demo are in Ecuador, and so are its days. */
export const ZONE = 'America/Guayaquil';

export const now = () => text(new Date());
export const today = () => day(0);

/** A time before now (or after it, with negative numbers), in UTC as the server writes it. */
export function ago({ days = 0, hours = 0, minutes = 0 }): string {
  return text(new Date(Date.now() - ((days * 24 + hours) * 60 + minutes) * 60_000));
}
export const hoursAfter = (start: string, hours: number) => text(new Date(moment(start) + hours * 3_600_000));
export const day = (distance: number) => inZone(ago({ days: -distance }), ZONE).slice(0, 10);

const clocks = new Map<string, Intl.DateTimeFormat>();

/** What the clocks of a time zone show at a time in UTC. */
export function inZone(utc: string, timeZone: string): string {
  const clock =
    clocks.get(timeZone) ?? new Intl.DateTimeFormat('sv', { dateStyle: 'short', timeStyle: 'medium', timeZone });
  clocks.set(timeZone, clock);
  return clock.format(moment(utc));
}

/** When a day begins in a time zone, in UTC. */
export function dayStart(day: string, timeZone: string): string {
  const midnight = `${day} 00:00:00`;
  const nearer = (utc: string) => text(new Date(moment(utc) + moment(midnight) - moment(inZone(utc, timeZone))));
  // twice, since summer time may begin or end between the first guess and the answer
  return nearer(nearer(midnight));
}

export type Interval = 'day' | 'week' | 'month' | 'quarter' | 'year';

/** First day of the interval that holds the date, and first day of the next one. */
export function span(value: string, interval: Interval): [string, string] {
  const date = new Date(`${value.slice(0, 10)}T00:00:00Z`);
  const [year, month] = [date.getUTCFullYear(), date.getUTCMonth()];
  const at = (y: number, m: number, d = 1) => text(new Date(Date.UTC(y, m, d))).slice(0, 10);
  const weekday = (date.getUTCDay() + 6) % 7;
  const monday = date.getUTCDate() - weekday;
  const quarter = month - (month % 3);
  switch (interval) {
    case 'day':
      return [at(year, month, date.getUTCDate()), at(year, month, date.getUTCDate() + 1)];
    case 'week':
      return [at(year, month, monday), at(year, month, monday + 7)];
    case 'month':
      return [at(year, month), at(year, month + 1)];
    case 'quarter':
      return [at(year, quarter), at(year, quarter + 3)];
    case 'year':
      return [at(year, 0), at(year + 1, 0)];
  }
}

export function spanLabel(start: string, interval: Interval, lang: string): string {
  const date = new Date(`${start}T00:00:00Z`);
  const part = (options: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat(lang.replace('_', '-'), { ...options, timeZone: 'UTC' }).format(date);
  const year = start.slice(0, 4);
  switch (interval) {
    case 'day':
      return `${start.slice(8)} ${part({ month: 'short' })}${lang.startsWith('es') ? '.' : ''} ${year}`;
    case 'week': {
      const thursday = new Date(date.getTime() + 3 * 86_400_000);
      const first = Date.UTC(thursday.getUTCFullYear(), 0, 1);
      return `W${Math.floor((thursday.getTime() - first) / 604_800_000) + 1} ${thursday.getUTCFullYear()}`;
    }
    case 'month':
      return `${part({ month: 'long' })} ${year}`;
    case 'quarter':
      return `${lang.startsWith('es') ? 'T' : 'Q'}${Math.floor(date.getUTCMonth() / 3) + 1} ${year}`;
    case 'year':
      return year;
  }
}
