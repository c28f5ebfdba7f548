import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { personOutline } from 'ionicons/icons';
import { type Many2one, nameOf } from '../../server/types';
import { type Face, Picture } from '../page/picture';
import type { Tone } from '../record/state-tone';

interface Fact {
  /** One that the page has added; the person's is there already. */
  readonly icon?: string;
  readonly label?: string;
  readonly value: string | number | false | null | undefined;
}

/** A text, or a value behind its icon and its label. */
export type Line = string | Fact;

/** What a list shows of a record: words at the start, figures at the end. */
export interface ListRow {
  readonly picture?: Face;
  readonly title?: Line | false;
  /** Whatever is false is left out. */
  readonly lines?: readonly (Line | false | undefined)[];
  /** Money. */
  readonly amount?: number | false;
  readonly note?: Line | false;
  readonly state?: { readonly text: string; readonly tone?: Tone };
  /** Addresses of small pictures below the figures. */
  readonly icons?: readonly string[];
}

export const person = (partner: Many2one | undefined): Line => ({ icon: 'person-outline', value: nameOf(partner) });

const factOf = (line: Line | false | undefined): Fact | undefined =>
  line ? (typeof line === 'string' ? { value: line } : line) : undefined;

@Component({
  selector: 'app-list-row',
  imports: [CurrencyPipe, IonIcon, IonItem, NgTemplateOutlet, Picture, TranslatePipe],
  template: `
    @let row = shown();
    <ion-item class="row" lines="full" [button]="button()" [detail]="false" (click)="open.emit()">
      @if (row.picture) {
        <app-picture
          slot="start"
          [src]="row.picture.src"
          [person]="!!row.picture.person"
          name="{{ row.title?.value || '' }}"
        />
      }
      <div class="text">
        @if (row.title; as title) {
          <h2 class="name">
            <ng-container [ngTemplateOutlet]="words" [ngTemplateOutletContext]="{ $implicit: title }" />
          </h2>
        }
        @for (line of row.lines; track $index) {
          <p class="note">
            <ng-container [ngTemplateOutlet]="words" [ngTemplateOutletContext]="{ $implicit: line }" />
          </p>
        }
      </div>
      <div class="numbers">
        @if (row.amount !== undefined) {
          <div class="amount">{{ row.amount || 0 | currency }}</div>
        }
        @if (row.note; as note) {
          <div class="note">
            <ng-container [ngTemplateOutlet]="words" [ngTemplateOutletContext]="{ $implicit: note }" />
          </div>
        }
        @if (row.state?.text) {
          <span class="state {{ row.state?.tone }}">{{ row.state?.text }}</span>
        }
        @for (icon of row.icons; track icon) {
          <img [src]="icon" alt="" loading="lazy" />
        }
      </div>
    </ion-item>
    <ng-template #words let-fact>
      @if (fact.icon) {
        <ion-icon [name]="fact.icon" aria-hidden="true" />&ngsp;
      }
      @if (fact.label) {
        {{ fact.label | translate }}:&ngsp;
      }
      {{ fact.value || fact.value === 0 ? fact.value : '--' }}
    </ng-template>
  `,
  styles: 'img { height: 1.25rem }',
})
export class ListRowItem<T> {
  readonly record = input.required<T>();
  readonly show = input.required<(record: T, translate: TranslateService, grouped: boolean) => ListRow>();
  readonly grouped = input(false);
  /** Whether a tap does something. */
  readonly button = input(true);
  readonly open = output();

  private readonly translate = inject(TranslateService);
  protected readonly shown = computed(() => {
    const { title, lines = [], note, ...row } = this.show()(this.record(), this.translate, this.grouped());
    return { ...row, title: factOf(title), lines: lines.flatMap((line) => factOf(line) ?? []), note: factOf(note) };
  });

  constructor() {
    addIcons({ personOutline });
  }
}
