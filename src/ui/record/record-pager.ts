import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronBackOutline, chevronForwardOutline } from 'ionicons/icons';
import type { RecordStep } from './record-step';

/** Under the title of a record that was opened from a list. */
@Component({
  selector: 'app-record-pager',
  imports: [IonIcon, TranslatePipe],
  template: `
    @let count = step().ids().length;
    @let position = step().position();
    @if (count) {
      <nav class="pager" [attr.aria-label]="'COMUN_RECORDS' | translate">
        <button
          type="button"
          class="tap"
          [disabled]="position < 2"
          [attr.aria-label]="'COMUN_PREVIOUS' | translate"
          (click)="step().step(false)"
        >
          <ion-icon name="chevron-back-outline" aria-hidden="true" />
        </button>
        <span class="note" aria-live="polite">{{ position }}/{{ count }}</span>
        <button
          type="button"
          class="tap"
          [disabled]="position === count"
          [attr.aria-label]="'COMUN_NEXT' | translate"
          (click)="step().step(true)"
        >
          <ion-icon name="chevron-forward-outline" aria-hidden="true" />
        </button>
      </nav>
    }
  `,
})
export class RecordPager {
  readonly step = input.required<RecordStep<never>>();

  constructor() {
    addIcons({ chevronBackOutline, chevronForwardOutline });
  }
}
