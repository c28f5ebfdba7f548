import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ListState } from '../../ui/list/list-state';
import { EventCard } from './event-card';
import type { EventListRecord } from './event.fields';
import { ownPartner } from './own-partner';

/** The cards of events that a page holds already. */
@Component({
  selector: 'event-list',
  imports: [EventCard, ListState, TranslatePipe],
  template: `
    @for (event of items(); track event.id) {
      <app-event-card [record]="event" [partner]="partner()" />
    } @empty {
      @if (hasLoadList()) {
        <app-list-state state="empty" />
      }
    }
    @if (accordeon() && itemsList().length > max2see) {
      <button type="button" class="tap" [attr.aria-expanded]="!seeMore()" (click)="seeMore.set(!seeMore())">
        {{ (seeMore() ? 'COMUN_SEE_MORE' : 'COMUN_SEE_LESS') | translate }}
      </button>
    }
  `,
  styles: '.tap { margin: 0 auto 16px }',
})
export class EventListComponent {
  readonly itemsList = input<readonly EventListRecord[]>([]);
  /** Only then does an empty list say that it is empty. */
  readonly hasLoadList = input(false);
  /** Begins with the first events alone. */
  readonly accordeon = input(false);

  protected readonly max2see = 5;
  protected readonly seeMore = signal(true);
  protected readonly items = computed(() =>
    this.accordeon() && this.seeMore() ? this.itemsList().slice(0, this.max2see) : this.itemsList(),
  );
  protected readonly partner = ownPartner();
}
