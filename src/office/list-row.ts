/*
 * Draws one record of a list as an item that can be tapped, without knowing what kind of record it
 * is. The parent supplies the record and a `show` function that turns it into a `ListRow`; two
 * computed signals derive the row and its lines, and the template prints them. A tap is reported
 * through `open`, leaving the navigation to the parent.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { personOutline } from 'ionicons/icons';
import { type Many2one, nameOf } from '../server/types';
import { type Face, Picture } from '../ui/picture';

/** A text, or a value behind its label or the icon of a person. */
export type Line = string | { readonly label?: string; readonly person?: boolean; readonly value: string | number | false | null | undefined };

/** What a list shows of a record: words at the start, figures at the end. */
export interface ListRow {
  readonly picture?: Face;
  /**
   * An empty field may be passed as it comes from the server: `false` leaves out the heading.
   */
  readonly title?: string | false;
  /** Whatever is false is left out. */
  readonly lines?: readonly (Line | false | undefined)[];
  /** Money. */
  readonly amount?: number | false;
  readonly note?: string | false;
  /** Addresses of small pictures below the figures. */
  readonly icons?: readonly string[];
}

/**
 * Yields a line even without a partner, so the icon stays and the template decides what stands for
 * the missing name.
 */
export const person = (partner: Many2one | undefined): Line => ({ person: true, value: nameOf(partner) });

/**
 * A line with the value 0 prints 0, while false, null, undefined and an empty text print `--`. An
 * `amount` that is undefined leaves the figure out, but `false` is shown as zero money, since the
 * pipe is applied after `|| 0`.
 */
@Component({
  selector: 'app-list-row',
  imports: [CurrencyPipe, IonIcon, IonItem, Picture, TranslatePipe],
  template: `
    @let row = shown();
    <ion-item button class="row" lines="full" [detail]="false" (click)="open.emit()">
      @if (row.picture) {
        <app-picture slot="start" [src]="row.picture.src" [person]="!!row.picture.person" [name]="row.title || ''" />
      }
      <div class="text">
        @if (row.title) {
          <h2 class="name">{{ row.title }}</h2>
        }
        @for (line of lines(); track $index) {
          <p class="note">
            @if (line.person) {
              <ion-icon name="person-outline" aria-hidden="true" />&ngsp;
            }
            @if (line.label) {
              {{ line.label | translate }}:&ngsp;
            }
            {{ line.value || line.value === 0 ? line.value : '--' }}
          </p>
        }
      </div>
      <div class="numbers">
        @if (row.amount !== undefined) {
          <div class="amount">{{ row.amount || 0 | currency }}</div>
        }
        @if (row.note) {
          <div class="note">{{ row.note }}</div>
        }
        @for (icon of row.icons; track icon) {
          <img [src]="icon" alt="" loading="lazy" />
        }
      </div>
    </ion-item>
  `,
  styles: 'img { height: 1.25rem }',
})
export class ListRowItem<T> {
  readonly record = input.required<T>();
  readonly show = input.required<(record: T, translate: TranslateService, grouped: boolean) => ListRow>();
  readonly grouped = input(false);
  /**
   * Carries no value, since the parent has bound the record itself.
   */
  readonly open = output();

  private readonly translate = inject(TranslateService);
  /**
   * Runs `show` again when the record, the function or `grouped` changes, so `show` should be
   * quick and free of side effects.
   */
  protected readonly shown = computed(() => this.show()(this.record(), this.translate, this.grouped()));
  /**
   * Brings lines to one form: a text becomes `{ value }`, an object stays, and false or undefined
   * vanishes. So `['A', false, { label: 'X', value: 0 }]` gives two lines. The text is tested
   * first, so an empty string is kept and shows as `--`.
   */
  protected readonly lines = computed<Exclude<Line, string>[]>(() => (this.shown().lines ?? []).flatMap((line) => (typeof line === 'string' ? { value: line } : line || [])));

  constructor() {
    // The template asks for `person-outline` by name, which works once the icon is registered.
    addIcons({ personOutline });
  }
}
