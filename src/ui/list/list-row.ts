import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { personOutline } from 'ionicons/icons';
import { Settling } from '../../navigation/settling';
import { type Many2one, nameOf } from '../../server/types';
import { addLightIcons } from '../page/light-icons';
import { type Face, Picture } from '../page/picture';
import type { Tone } from '../record/state-tone';
import { PictureSource } from '../page/picture-source';

interface Fact {
  /** The name of an icon that the page has registered with `addIcons`; that of a person needs no registering. */
  readonly icon?: string;
  readonly label?: string;
  readonly value: string | number | false | null | undefined;
  /** The value is the figure that matters. */
  readonly strong?: boolean;
  /** The value is a badge. */
  readonly badge?: { readonly tone?: Tone };
}

/** A text, or a value behind its icon and its label. */
export type Line = string | Fact;

/** A date as a leaf of a calendar. */
export interface DateBox {
  readonly day: string;
  readonly month: string;
  readonly time?: string;
}

/** A date pipe for the field, given a pattern. */
type Format = (pattern: string) => string;

/** For a plain day, which has no time. */
export const dayBox = (format: Format): DateBox => ({ day: format('DD'), month: format('MMM YYYY') });
export const dateBox = (format: Format): DateBox => ({ ...dayBox(format), time: format('h:mm A') });

export interface RowButton {
  readonly label: string;
  /** The name of an icon that the page has registered with `addIcons`. */
  readonly icon: string;
  readonly tap: () => unknown;
}

/** What a list shows of a record: words at the start, figures at the end. */
export interface ListRow {
  readonly picture?: Face;
  /** In the place of a picture. */
  readonly date?: DateBox;
  readonly title?: Line | false;
  /** Whatever is false is left out. */
  readonly lines?: readonly (Line | false | undefined)[];
  /** Below the lines. */
  readonly period?: readonly [from: DateBox, to: DateBox];
  /** Money. */
  readonly amount?: number | false;
  /** More money, below the first. */
  readonly second?: { readonly label: string; readonly amount: number | false };
  /** A large number over what it counts. */
  readonly count?: { readonly value: number | string; readonly label: string };
  readonly note?: Line | false | readonly (Line | false)[];
  readonly state?: { readonly text: string; readonly tone?: Tone };
  /** Addresses of small pictures below the figures. */
  readonly icons?: readonly string[];
  /** Below the row; they do not open it. */
  readonly buttons?: readonly RowButton[];
}

export const person = (partner: Many2one | undefined): Line => ({ icon: 'person-outline', value: nameOf(partner) });

const factOf = (line: Line | false | undefined): Fact | undefined =>
  line ? (typeof line === 'string' ? { value: line } : line) : undefined;

const factsOf = (lines: readonly (Line | false | undefined)[]) => lines.flatMap((line) => factOf(line) ?? []);

/** In lines of text, without the notes. */
const heightOfFigures = ({ amount, second, count, state, date, icons }: ListRow) =>
  [amount !== undefined, second, state?.text && !date, icons?.length].filter(Boolean).length + (count ? 3 : 0);

addLightIcons({ personOutline });

/** Stands in an ion-list. */
@Component({
  selector: 'app-list-row',
  host: { role: 'listitem' },
  imports: [CurrencyPipe, IonIcon, NgTemplateOutlet, Picture, PictureSource, TranslatePipe],
  templateUrl: './list-row.html',
  styleUrl: './list-row.scss',
})
export class ListRowItem<T> {
  readonly record = input.required<T>();
  readonly show = input.required<(record: T, translate: TranslateService, grouped: boolean) => ListRow>();
  readonly grouped = input(false);
  /** Whether a tap does something. */
  readonly button = input(true);
  /** What the row shows is older than the user's last change: its buttons wait. */
  readonly outdated = input(false);
  readonly open = output();

  protected readonly settling = inject(Settling).settling;
  private readonly translate = inject(TranslateService);
  protected readonly shown = computed(() => {
    const { title, lines = [], note, ...row } = this.show()(this.record(), this.translate, this.grouped());
    const notes = factsOf([note].flat());
    const height = Math.max(1, notes.length + heightOfFigures(row));
    return {
      ...row,
      title: factOf(title),
      lines: factsOf(lines),
      notes,
      // Only the lines beside the figures give way to them: on a small phone a date takes half of the row.
      narrowLines: title ? height - 1 : height,
      besideFigures: `${'auto '.repeat(height - 1)}1fr`,
    };
  });
}
