import { Component, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { OnClickEvents } from '../link-router';
import type { EventListRecord } from './event.fields';
import { VoteBar } from '../votes/vote-bar';
import { ticketPrice } from './event-facts';
import { EventHead } from './event-head';
import { EventSeats } from './event-seats';

/** An event in a list. */
@Component({
  selector: 'app-event-card',
  imports: [EventHead, EventSeats, TranslatePipe, VoteBar],
  template: `
    @let event = record();
    <button type="button" class="plain" (click)="open()">
      <app-event-head [record]="event" [partner]="partner()">
        @if (event.organizer_id) {
          <span class="note">{{ 'EVENT_ORGANIZER' | translate }}: {{ event.organizer_id[1] }}</span>
        }
      </app-event-head>
      <span class="about">{{ event.website_short_description || '--' }}</span>
      <span class="tags">
        @for (ticket of event.event_ticket_ids; track $index) {
          <span class="state"
            >{{ ticket.display_name }} <b>{{ price(ticket.price) }}</b></span
          >
        }
      </span>
    </button>
    <dl app-event-seats [record]="event" [partner]="partner()"></dl>
    <app-vote-bar [record]="event" model="event.event" />
  `,
  styles: `
    .plain {
      display: grid;
      gap: 12px;
      padding: 12px 16px;
      border-radius: var(--radius) var(--radius) 0 0;
    }
  `,
  host: { class: 'card' },
})
export class EventCard {
  readonly record = input.required<EventListRecord>();
  /** The user's own: it decides who comes. */
  readonly partner = input(0);

  private readonly links = inject(OnClickEvents);
  private readonly translate = inject(TranslateService);

  protected price(price: number): string {
    return ticketPrice(this.translate, price);
  }

  protected open(): void {
    void this.links.onClick_Component({ model: this.links.onClick_accionmyevents, id: this.record().id });
  }
}
