import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cloudOfflineOutline, informationCircleOutline } from 'ionicons/icons';

/** Why it could not be read: no answer came, the user lacks the right, or the server itself answered with an error. */
export const FAILURES = {
  failed: 'COMUN_LOADING_DATA_ERROR',
  refused: 'COMUN_LOADING_DATA_ERROR_ACCESS',
  faulty: 'COMUN_SERVER_ERROR',
} as const;

/**
 * What a list shows while it has no rows: that it loads, that there are none, or why they could not be read.
 * What stands between its tags follows the words of an empty list.
 */
@Component({
  selector: 'app-list-state',
  imports: [IonButton, IonIcon, IonSkeletonText, TranslatePipe],
  templateUrl: './list-state.html',
  styles: `
    .row,
    .front {
      display: flex;
      align-items: center;
    }
    .row {
      min-height: 72px;
      padding-inline: 16px;
      border-bottom: 1px solid var(--line);
      background: var(--surface);
    }
    .front {
      gap: 16px;
      padding: 12px 16px;
    }
    .front > div {
      flex: 1;
    }
  `,
})
export class ListState {
  readonly state = input.required<'loading' | 'empty' | 'rows' | keyof typeof FAILURES>();
  /** A search or a filter is in force, so that it may be the reason for an empty list. */
  readonly narrowed = input(false);
  readonly empty = input('COMUN_LABEL_NODATALIST');
  /** The list shows cards, not rows. */
  readonly cards = input(false);
  readonly again = output();
  protected readonly failure = computed(() => {
    const state = this.state();
    return state in FAILURES ? FAILURES[state as keyof typeof FAILURES] : undefined;
  });

  constructor() {
    addIcons({ cloudOfflineOutline, informationCircleOutline });
  }
}
