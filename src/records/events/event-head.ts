import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { EventRecord } from './event.fields';
import { nameOf } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import { DateUtcToLocalMultiFormatPipe } from '../../ui/pipes/date-pipes';
import { eventStatus } from './event-facts';
import { GetDataEvent } from './get-data-event';
import { PictureSource } from '../../ui/page/picture-source';

/** The day of an event leads; then how it stands, its name and kind, and its picture if it has one. */
@Component({
  selector: 'app-event-head',
  imports: [DateUtcToLocalMultiFormatPipe, PictureSource, TranslatePipe],
  template: `
    @let event = record();
    <span class="day">
      <b>{{ event.date_begin | dateUtcToLocalMultiFormat: 'DD' }}</b>
      <span class="tiny">{{ event.date_begin | dateUtcToLocalMultiFormat: 'MMM' }}</span>
    </span>
    <span class="text">
      <span class="state {{ status().tone }}">{{ status().label | translate }}</span>
      <span class="name">{{ event.name }}</span>
      <span class="note">{{ kind() }}</span>
      <ng-content />
    </span>
    @if (banner()) {
      <img class="pic" [appSrc]="banner()" alt="" (error)="banner.set('')" />
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 12px;
    }
    .day {
      flex: none;
      display: grid;
      align-content: start;
      justify-items: center;
      min-width: 40px;
      b {
        font-size: 1.5rem;
        line-height: 1.2;
      }
    }
    .text {
      flex: 1;
      display: grid;
      justify-items: start;
      gap: 4px;
      min-width: 0;
    }
    .pic {
      width: 64px;
      height: 64px;
    }
  `,
})
export class EventHead {
  readonly record = input.required<EventRecord>();
  /** The user's own. */
  readonly partner = input(0);

  private readonly config = inject(LocalConfigProvider);
  protected readonly status = computed(() => eventStatus(this.record(), this.partner()));
  protected readonly kind = computed(() => nameOf(this.record().event_type_id));
  protected readonly banner = linkedSignal(() => GetDataEvent.getEventImg(this.config, this.record().id, 140, 0));
}
