import { Component, computed, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { Tap } from '../page/tap';
import { Written } from '../page/written';
import { colorTone } from './state-tone';

/** A tag as the server reads it, with the number of its colour. */
export interface Tag {
  readonly display_name: string;
  readonly color?: number | false;
}

/**
 * One fact of a record. What it shows is the first given of `count`, `tags`, `html`, `text` and `value`.
 * The field's type on the server decides between `html` and `text`, never the look of what it holds.
 */
export interface InfoRow {
  /** Left out where the name of the segment says it already. */
  readonly label?: string;
  readonly value?: string | number | false | null;
  /** A count, or the sum of what was counted, opens the list behind it. */
  readonly count?: number | string;
  /** Opens a list though it has no count. */
  readonly opens?: boolean;
  readonly tags?: readonly (string | Tag)[];
  readonly html?: string | false;
  /** Typed notes: below the label, with their line breaks. */
  readonly text?: string | false;
  /** A total. */
  readonly strong?: boolean;
  readonly tap?: () => unknown;
  /** Another thing to do with the value, behind an icon. */
  readonly also?: { readonly label: string; readonly icon: string; readonly tap: () => unknown };
  /** Rows that say nothing about this record are left out. */
  readonly show?: boolean;
}

interface Separator {
  readonly separator: true;
  readonly show?: boolean;
}

/** Sets the rows that follow apart. */
export const separator = (show = true): Separator => ({ separator: true, show });

export type FactRows = readonly (InfoRow | Separator)[];

export const isShown = ({ show }: FactRows[number]): boolean => show !== false;

@Component({
  selector: 'app-info-rows',
  imports: [IonBadge, IonIcon, IonItem, IonList, Tap, TranslatePipe, Written],
  template: `
    @for (block of blocks(); track $index) {
      <ion-list>
        @for (row of block; track $index) {
          <ion-item
            class="facts"
            lines="full"
            [button]="!!row.tap && !row.also"
            [detail]="!!row.tap && (row.count !== undefined || !!row.opens)"
            (appTap)="!row.also && row.tap?.()"
          >
            <div class="pair" [class.strong]="row.strong">
              @if (row.label) {
                <span class="label">{{ row.label | translate }}</span>
              }
              @if (row.count !== undefined) {
                <ion-badge color="light">{{ row.count }}</ion-badge>
              } @else if (row.tags?.length) {
                <span class="tags">
                  @for (tag of row.tags; track $index) {
                    @if (typeof tag === 'string') {
                      <span class="state">{{ tag }}</span>
                    } @else {
                      <span class="state {{ colorTone(tag.color) }}">{{ tag.display_name }}</span>
                    }
                  }
                </span>
              } @else if (row.html) {
                <app-written class="long" [html]="row.html" />
              } @else if (row.text) {
                <span class="long value">{{ row.text }}</span>
              } @else if (row.also) {
                <span class="both">
                  <button type="button" class="tap value link" (appTap)="row.tap?.()">{{ row.value }}</button>
                  <button
                    type="button"
                    class="tap link"
                    [attr.aria-label]="row.also.label | translate"
                    (click)="row.also.tap()"
                  >
                    <ion-icon [name]="row.also.icon" aria-hidden="true" />
                  </button>
                </span>
              } @else if (!row.opens) {
                <span class="value" [class.link]="row.tap && row.value">{{
                  row.value || row.value === 0 ? row.value : '--'
                }}</span>
              }
            </div>
          </ion-item>
        }
      </ion-list>
    }
  `,
  styles: `
    ion-badge {
      align-self: center;
    }
    ion-list + ion-list {
      margin-top: 8px;
    }
    .strong,
    .strong .label {
      color: inherit;
      font-weight: 600;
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
  readonly rows = input.required<FactRows>();

  protected readonly colorTone = colorTone;
  protected readonly blocks = computed(() => {
    const blocks: InfoRow[][] = [[]];
    for (const row of this.rows().filter(isShown)) {
      if ('separator' in row) blocks.push([]);
      else blocks.at(-1)!.push(row);
    }
    return blocks.filter((block) => block.length);
  });
}
