import { Component, computed, inject, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronBackOutline, chevronForwardOutline } from 'ionicons/icons';
import { dayjs } from '../dates';
import type { EventListRecord } from '../records/events/event.fields';
import { nameOf } from '../server/types';
import { type ListRow, ListRowItem } from '../ui/list/list-row';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { colorTone } from '../ui/record/state-tone';
import { type DayEntry, MonthViewComponent, WeekViewComponent } from './calendar-views';

type CalendarEvent = EventListRecord & { readonly allDay?: boolean };

const DAY = 'YYYY-MM-DD';
const ALL_DAY = 'AllDay';
/** A shorter way across the screen is no swipe, in px. */
const SWIPE = 50;

/** Whoever types the year 9999 must not stall the calendar for everybody. */
const MOST_DAYS = 3660;

/** The days on which an event takes place here: one that ends at midnight has none of the day that begins. */
function daysOf({ date_begin, date_end }: EventListRecord): string[] {
  if (!date_begin) return [];
  const end = dayjs.utc(date_end || date_begin).local();
  let day = dayjs.utc(date_begin).local().startOf('day');
  const days: string[] = [];
  do {
    days.push(day.format(DAY));
    day = day.add(1, 'day');
  } while (day.isBefore(end) && days.length < MOST_DAYS);
  return days;
}

/** A month or a week with the number of events on each day, and below it those of the chosen day by the hour. */
@Component({
  selector: 'app-event-calendar',
  imports: [IonIcon, IonList, ListRowItem, MonthViewComponent, TranslatePipe, WeekViewComponent],
  templateUrl: './event-calendar.html',
  styleUrl: './event-calendar.scss',
})
export class EventCalendar {
  readonly events = input.required<readonly CalendarEvent[]>();
  /** Which days cannot be chosen. */
  readonly markDisabled = input<(day: Date) => boolean>();
  /** All events are there: a day without any has none. */
  readonly complete = input(true);
  readonly opened = output<EventListRecord>();

  protected readonly mode = signal<'month' | 'week'>('month');
  protected readonly modes = [
    { value: 'month', label: 'EVENT_CALENDAR_MONTH' },
    { value: 'week', label: 'EVENT_CALENDAR_WEEK' },
  ] as const;
  protected readonly chosen = signal(dayjs().format(DAY));
  /** The day whose events are listed: the chosen one, or one that was tapped though it cannot be chosen. */
  private readonly listed = signal(this.chosen());
  /** Some day of the month or the week on screen. */
  private readonly shown = signal(this.chosen());

  private readonly translate = inject(TranslateService);
  private readonly language = computed(() => this.translate.currentLang() ?? dayjs.locale());

  private readonly byDay = computed(() => {
    const days = new Map<string, CalendarEvent[]>();
    for (const event of this.events()) {
      for (const day of daysOf(event)) days.set(day, [...(days.get(day) ?? []), event]);
    }
    return days;
  });

  protected readonly period = computed(() => {
    const shown = dayjs(this.shown()).locale(this.language());
    const month = this.mode() === 'month';
    const first = (month ? shown.startOf('month') : shown).startOf('week');
    const days = Array.from({ length: month ? 42 : 7 }, (_, index) => first.add(index, 'day'));
    return {
      title: month ? shown.format('MMMM YYYY') : `${first.format('D MMM')} – ${days[6]!.format('D MMM YYYY')}`,
      dates: days.map((date): DayEntry => ({
        key: date.format(DAY),
        date,
        events: this.byDay().get(date.format(DAY)) ?? [],
        current: date.isSame(dayjs(), 'day'),
        disabled: !!this.markDisabled()?.(date.toDate()),
        outside: date.month() !== shown.month(),
      })),
    };
  });

  protected readonly listedTitle = computed(() => dayjs(this.listed()).locale(this.language()).format('dddd, D MMMM'));
  /** Those that last all day first, then the hours as their first events come. */
  protected readonly hours = computed(() => {
    const hours = new Map<string, CalendarEvent[]>([[ALL_DAY, []]]);
    for (const event of this.byDay().get(this.listed()) ?? []) {
      const hour = event.allDay ? ALL_DAY : this.begin(event, 'hh:00 a');
      hours.set(hour, [...(hours.get(hour) ?? []), event]);
    }
    return [...hours].map(([time, events]) => ({ time, events })).filter(({ events }) => events.length);
  });
  protected readonly row = (event: CalendarEvent): ListRow => ({
    title: event.name,
    lines: [nameOf(event.organizer_id)],
    note: !event.allDay && this.begin(event, 'hh:mm a'),
  });
  protected readonly colorTone = colorTone;

  private touched = { x: 0, y: 0 };

  constructor() {
    addIcons({ chevronBackOutline, chevronForwardOutline });
  }

  /** From week to month and back, the chosen day stays in view. */
  protected show(mode: 'month' | 'week'): void {
    this.mode.set(mode);
    this.shown.set(this.chosen());
  }

  protected selectDay({ key, disabled }: DayEntry): void {
    if (!disabled) this.chosen.set(key);
    this.listed.set(key);
  }

  protected move(periods: number): void {
    this.shown.update((day) => dayjs(day).add(periods, this.mode()).format(DAY));
  }

  /** On its later days an event says on which it began, or its hour would be taken for one of theirs. */
  private begin({ date_begin }: CalendarEvent, time: string): string {
    const begins = (pattern: string) => dateUtcToLocalMultiFormat(this.translate, date_begin, pattern);
    return begins(begins(DAY) === this.listed() ? time : `D MMM, ${time}`);
  }

  protected touchStart({ changedTouches: [touch] }: TouchEvent): void {
    if (touch) this.touched = { x: touch.clientX, y: touch.clientY };
  }

  protected touchEnd({ changedTouches: [touch] }: TouchEvent): void {
    if (!touch) return;
    const way = touch.clientX - this.touched.x;
    if (Math.abs(way) > SWIPE && Math.abs(way) > 2 * Math.abs(touch.clientY - this.touched.y))
      this.move(way < 0 ? 1 : -1);
  }
}
