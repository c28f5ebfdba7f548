import { Component, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';

/** One fact of a record. What it shows is the first given of `count`, `tags`, `html` (from the server) and `value`. */
export interface InfoRow {
  readonly label: string;
  readonly value?: string | number | false | null;
  /** A count, or the sum of what was counted, opens the list behind it. */
  readonly count?: number | string;
  readonly tags?: readonly string[];
  readonly html?: string | false;
  readonly tap?: () => unknown;
  /** Another thing to do with the value, behind an icon. */
  readonly also?: { readonly label: string; readonly icon: string; readonly tap: () => unknown };
  /** Rows that say nothing about this record are left out. */
  readonly show?: boolean;
}

@Component({
  selector: 'app-info-rows',
  imports: [IonBadge, IonIcon, IonItem, IonList, TranslatePipe],
  template: `
    <ion-list>
      @for (row of rows(); track row.label) {
        @if (row.show !== false) {
          <ion-item
            class="facts"
            lines="full"
            [button]="!!row.tap && !row.also"
            [detail]="!!row.tap && row.count !== undefined"
            (click)="!row.also && row.tap?.()"
          >
            <div class="pair">
              <span class="label">{{ row.label | translate }}</span>
              @if (row.count !== undefined) {
                <ion-badge color="light">{{ row.count }}</ion-badge>
              } @else if (row.tags?.length) {
                <span class="tags">
                  @for (tag of row.tags; track $index) {
                    <span class="state">{{ tag }}</span>
                  }
                </span>
              } @else if (row.html) {
                <div class="long written" [innerHTML]="row.html"></div>
              } @else if (row.also) {
                <span class="both">
                  <button type="button" class="tap value link" (click)="row.tap?.()">{{ row.value }}</button>
                  <button
                    type="button"
                    class="tap link"
                    [attr.aria-label]="row.also.label | translate"
                    (click)="row.also.tap()"
                  >
                    <ion-icon [name]="row.also.icon" aria-hidden="true" />
                  </button>
                </span>
              } @else {
                <span class="value" [class.link]="row.tap && row.value">{{
                  row.value || row.value === 0 ? row.value : '--'
                }}</span>
              }
            </div>
          </ion-item>
        }
      }
    </ion-list>
  `,
  styles: `
    ion-badge {
      align-self: center;
    }
    .both {
      display: flex;
      margin: -12px -12px -12px 0;
    }
    .value.tap {
      padding: 0;
      font-size: inherit;
    }
  `,
})
export class InfoRows {
  readonly rows = input.required<readonly InfoRow[]>();
}
