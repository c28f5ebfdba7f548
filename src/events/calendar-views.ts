import { Component, Directive, input, output } from '@angular/core';
import type { Dayjs } from 'dayjs';

export interface DayEntry {
  /** The date as text. */
  readonly key: string;
  readonly date: Dayjs;
  readonly events: readonly unknown[];
  /** It is today. */
  readonly current: boolean;
  readonly disabled: boolean;
  /** It belongs to the month before or after the one on screen. */
  readonly outside: boolean;
}

/** Days in rows of seven, each with the number of its events. */
@Directive()
abstract class DayGrid {
  readonly dates = input.required<readonly DayEntry[]>();
  /** The key of the chosen day. */
  readonly selected = input('');
  readonly timeSelected = output<DayEntry>();

  protected countEvent({ events: { length } }: DayEntry): string | number {
    return length > 10 ? '10+' : length || '';
  }
}

@Component({ selector: 'monthview', templateUrl: './calendar-views.html', styleUrl: './calendar-views.scss' })
export class MonthViewComponent extends DayGrid {
  protected marks({ events, outside }: DayEntry): string {
    if (outside) return events.length ? 'outside secondary' : 'outside';
    return events.length ? 'primary' : '';
  }
}

@Component({ selector: 'weekview', templateUrl: './calendar-views.html', styleUrl: './calendar-views.scss' })
export class WeekViewComponent extends DayGrid {
  /** Seven counts are taken in at a glance. */
  protected readonly marks: (day: DayEntry) => string = () => '';
}
