/* eslint-disable @angular-eslint/use-pipe-transform-interface -- each is a typed function under a name */
import { Pipe, signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import type { Dayjs } from 'dayjs';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import { dayjs } from '../../dates';
import { translated } from './translated';

dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);

export type DateValue = string | number | Date | false | null | undefined;
type Read = (value: Exclude<DateValue, false>) => Dayjs;

const local: Read = (value) => dayjs(value);
const utc: Read = (value) => dayjs.utc(value);
/** A date without a time is a calendar day, the same in every zone. */
const utcToLocal: Read = (value) => (/^\d{4}-\d\d-\d\d$/.test(String(value)) ? dayjs(value) : dayjs.utc(value).local());

/** `show` is a pattern or makes the phrase; `empty` is the key of the text for no date. */
/* @__NO_SIDE_EFFECTS__ */ // leaves what no page uses out of the bundle
function dateForm<R = string>(
  read: Read,
  show: string | ((date: Dayjs, translate: TranslateService) => R),
  empty?: string,
) {
  return (translate: TranslateService, value: DateValue): R | string => {
    const date = value ? read(value).locale(translate.currentLang() ?? dayjs.locale()) : undefined;
    if (!date?.isValid()) return empty ? (translate.instant(empty) as string) : '--';
    return typeof show === 'string' ? date.format(show) : show(date, translate);
  };
}

const minute = signal(0);
let clock: ReturnType<typeof setInterval> | undefined;

/** Moves on by itself on a screen that stays open. */
function fromNow(date: Dayjs): string {
  clock ??= setInterval(() => minute.update((count) => count + 1), 60_000);
  minute();
  return date.fromNow();
}
/** Days are counted in UTC, where each has 24 hours. */
const day = (date: Dayjs) => dayjs.utc(date.format('YYYY-MM-DD'));

const yearsToToday = (date: Dayjs) => day(dayjs()).diff(day(date), 'year');

function daysFromToday(date: Dayjs, translate: TranslateService): string {
  const days = day(date).diff(day(dayjs()), 'day');
  const ahead = days === 1 ? 'COMUN_DATE_IN_DAY' : 'COMUN_DATE_IN_DAYS';
  const past = days === -1 ? 'COMUN_DATE_DAY_BEFORE' : 'COMUN_DATE_DAYS_BEFORE';
  return translate.instant(days > 0 ? ahead : days < 0 ? past : 'COMUN_DATE_THIS_DAY', {
    DAYS_VAR: Math.abs(days),
  }) as string;
}

export const dateUtcToLocal = dateForm(utcToLocal, 'DD/MM/YYYY hh:mm A');
export const dateUtcToLocalOnlyHours = dateForm(utcToLocal, 'hh:mm A');
export const dataUtcToLocalStandard = dateForm(utcToLocal, 'YYYY-MM-DD hh:mm A');
/** The same form for a plain day, which has neither a time nor a zone. */
export const standardDay = dateForm(local, 'YYYY-MM-DD');
export const dateUtcToLocalFromNow = dateForm(utcToLocal, fromNow);
export const dateOnlyHours = dateForm(utc, 'hh:mm A');
export const dateListTop = dateForm(utc, 'DD MMMM YYYY');
export const dataUtcToLocalNoHours = dateForm(utc, 'DD-MM-YYYY');
export const dateYear = dateForm(local, 'DD/MM/YYYY');
export const standardDateFormat = dateForm(local, 'DD/MM/YYYY hh:mm A');
export const standardDateFormatNohour = dateForm(local, 'DD/MM/YYYY');
export const profileDob = dateForm(local, 'll');
export const tournamentDate = dateForm(local, 'dddd, D MMMM');
export const dateFromNow = dateForm(local, fromNow, 'COMUN_NEVER');
export const dateAge = dateForm(local, yearsToToday);
export const dateDaysUntilToday = dateForm(utcToLocal, daysFromToday, 'COMUN_DATE_THIS_DAY');

interface MultiFormat {
  (translate: TranslateService, value: DateValue, pattern: string): string;
  /** Without a pattern, the date itself. */
  (translate: TranslateService, value: DateValue, pattern?: string): string | Dayjs;
}

/* @__NO_SIDE_EFFECTS__ */
function multiFormat(read: Read): MultiFormat {
  return ((translate: TranslateService, value: DateValue, pattern?: string) =>
    dateForm(read, pattern || ((date) => date))(translate, value)) as MultiFormat;
}

export const dateUtcToLocalMultiFormat = multiFormat(utcToLocal);
export const dateMultiFormat = multiFormat(utc);

/** Hours as hours and minutes: 26.5 is 26:30. */
export function duration(hours: number | string | false | null | undefined): string {
  const span = Math.round(Number(hours) * 3_600_000);
  const minutes = Math.trunc(span / 60_000);
  return span ? `${Math.trunc(minutes / 60)}:${minutes % 60}` : '--';
}

@Pipe({ name: 'dateUtcToLocal', pure: false })
export class DateUtcToLocalPipe {
  readonly transform = translated(dateUtcToLocal);
}

@Pipe({ name: 'dateUtcToLocalOnlyHours', pure: false })
export class DateUtcToLocalOnlyHoursPipe {
  readonly transform = translated(dateUtcToLocalOnlyHours);
}

@Pipe({ name: 'dataUtcToLocalStandard', pure: false })
export class DataUtcToLocalStandardPipe {
  readonly transform = translated(dataUtcToLocalStandard);
}

@Pipe({ name: 'dateUtcToLocalFromNow', pure: false })
export class DateUtcToLocalFromNowPipe {
  readonly transform = translated(dateUtcToLocalFromNow);
}

@Pipe({ name: 'dateOnlyHours', pure: false })
export class DateOnlyHoursPipe {
  readonly transform = translated(dateOnlyHours);
}

@Pipe({ name: 'dateListTop', pure: false })
export class DateListTopPipe {
  readonly transform = translated(dateListTop);
}

@Pipe({ name: 'dataUtcToLocalNoHours', pure: false })
export class DataUtcToLocalNoHoursPipe {
  readonly transform = translated(dataUtcToLocalNoHours);
}

@Pipe({ name: 'dateYear', pure: false })
export class DateYearPipe {
  readonly transform = translated(dateYear);
}

@Pipe({ name: 'standardDateFormat', pure: false })
export class StandardDateFormatPipe {
  readonly transform = translated(standardDateFormat);
}

@Pipe({ name: 'standardDateFormatNohour', pure: false })
export class StandardDateFormatNohourPipe {
  readonly transform = translated(standardDateFormatNohour);
}

@Pipe({ name: 'profileDob', pure: false })
export class ProfileDobPipe {
  readonly transform = translated(profileDob);
}

@Pipe({ name: 'tournamentDate', pure: false })
export class TournamentDatePipe {
  readonly transform = translated(tournamentDate);
}

@Pipe({ name: 'dateFromNow', pure: false })
export class DateFromNowPipe {
  readonly transform = translated(dateFromNow);
}

@Pipe({ name: 'dateAge', pure: false })
export class DateAgePipe {
  readonly transform = translated(dateAge);
}

@Pipe({ name: 'dateDaysUntilToday', pure: false })
export class DateDaysUntilTodayPipe {
  readonly transform = translated(dateDaysUntilToday);
}

@Pipe({ name: 'dateUtcToLocalMultiFormat', pure: false })
export class DateUtcToLocalMultiFormatPipe {
  readonly transform = translated(dateUtcToLocalMultiFormat);
}

@Pipe({ name: 'dateMultiFormat', pure: false })
export class DateMultiFormatPipe {
  readonly transform = translated(dateMultiFormat);
}

@Pipe({ name: 'duration' })
export class DurationPipe {
  readonly transform = duration;
}
