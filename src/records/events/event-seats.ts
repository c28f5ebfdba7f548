import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { EventRecord } from './event.fields';
import { EventUnlimitedPipe } from '../../ui/pipes/selection-pipes';
import { hasSeat } from './event-facts';

/** How many come to an event, how many can, and whether the user is among them. */
@Component({
  selector: 'dl[app-event-seats]',
  imports: [EventUnlimitedPipe, TranslatePipe],
  template: `
    @let event = record();
    <div [class.mine]="attends()">
      <dt>{{ (attends() ? 'EVENT_SEATS_ME_TOO' : 'EVENT_SEATS') | translate }}</dt>
      <dd>{{ event.registration_ids.length }}</dd>
    </div>
    <div [class.mine]="confirmed()">
      <dt>{{ (confirmed() ? 'EVENT_CONFIRMED_ME_TOO' : 'EVENT_FILTER_CONFIRMED') | translate }}</dt>
      <dd>{{ event.seats_reserved }}</dd>
    </div>
    <div>
      <dt>{{ 'EVENT_MINIMUM_ATTENDEES' | translate }}</dt>
      <dd>{{ event.seats_min }}</dd>
    </div>
    <div>
      <dt>{{ 'EVENT_MAXIMUM_ATTENDEES' | translate }}</dt>
      <dd>{{ event.seats_max | eventUnlimited }}</dd>
    </div>
  `,
  styles: '.mine dt { color: var(--ion-color-tertiary); font-weight: 600; }',
  host: { class: 'counts' },
})
export class EventSeats {
  readonly record = input.required<EventRecord>();
  /** The user's own. */
  readonly partner = input(0);

  protected readonly attends = computed(() => hasSeat(this.record(), this.partner(), 'draft'));
  protected readonly confirmed = computed(() => hasSeat(this.record(), this.partner(), 'open'));
}
