import { Component, input, output } from '@angular/core';
import { DateUtcToLocalMultiFormatPipe } from '../ui/pipes/date-pipes';
import { EventStatePipe } from '../ui/pipes/selection-pipes';
import type { EventRow } from './home-lists';

const TONES: Partial<Record<string, string>> = { draft: 'warning', confirm: 'success', done: 'info', cancel: 'danger' };

/** An event on a narrow card: the day leads. */
@Component({
  selector: 'app-event-slide',
  imports: [DateUtcToLocalMultiFormatPipe, EventStatePipe],
  template: `
    @let event = record();
    <button type="button" class="plain" (click)="opened.emit()">
      <span class="day">
        <b>{{ event.date_begin | dateUtcToLocalMultiFormat: 'DD' }}</b>&ngsp;
        <span class="tiny"
          >{{ event.date_begin | dateUtcToLocalMultiFormat: 'MMM YYYY' }}<br />{{
            event.date_begin | dateUtcToLocalMultiFormat: 'h:mm A'
          }}</span
        >
      </span>
      <span class="name">{{ event.name }}</span>
      <span class="tiny one-line">{{ event.user_id ? event.user_id[1] : '--' }}</span>
      <span class="state" [class]="tones[event.state]">{{ event.state | eventState }}</span>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      margin: 0;
      scroll-snap-align: start;
    }
    .plain {
      display: flex;
      flex-direction: column;
      padding: 12px;
      border-radius: var(--radius);
    }
    .day {
      display: flex;
      align-items: center;
      gap: 8px;
      b {
        font-size: 1.5rem;
        line-height: 1;
      }
    }
    .name {
      display: -webkit-box;
      margin-top: 8px;
      overflow: hidden;
      font-size: 0.875rem;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
    .state {
      align-self: start;
      margin-top: 8px;
    }
  `,
  host: { class: 'card' },
})
export class EventSlide {
  readonly record = input.required<EventRow>();
  readonly opened = output();
  protected readonly tones = TONES;
}
