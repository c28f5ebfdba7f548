/* eslint-disable @angular-eslint/use-pipe-transform-interface -- each is a typed function under a name */
import { formatCurrency, formatNumber } from '@angular/common';
import { Pipe } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { toHtml } from './to-html';
import { translated } from './translated';

type Given<V> = Exclude<V, false | null | undefined>;

/** An empty field shows "--"; the number 0 counts as empty. */
export function noFalse<V>(value: V): Given<V> | '--' {
  return value ? (value as Given<V>) : '--';
}

/** `answer` is the key of the text for an empty field. */
export function noFalseAnswer<V>(translate: TranslateService, value: V, answer?: string): Given<V> | string {
  return !value && answer ? (translate.instant(answer) as string) : noFalse(value);
}

/** As the currency pipe shows it, for rows that are data. */
export function money(amount: number | false | null | undefined): string {
  return formatCurrency(amount || 0, 'en-US', '$', 'USD');
}

/** A number that is no money, in the format of the amounts. */
export const twoDecimals = (value: number | false): string => formatNumber(value || 0, 'en-US', '1.2-2');

export function trueFalse(translate: TranslateService, value: unknown): string {
  return translate.instant(value === true ? 'COMUN_YES' : 'COMUN_NO') as string;
}

/** Address of a picture on the web, held as data or part of the app; any other address gives none. */
export function imageUnsafe(address: string | false | null | undefined): string {
  return address && /^(https?:\/\/|data:image\/|(\.?\/)?assets\/)/i.test(address) ? address : '';
}

@Pipe({ name: 'noFalse' })
export class NoFalsePipe {
  readonly transform = noFalse;
}

@Pipe({ name: 'noFalseAnswer', pure: false })
export class NoFalseAnswerPipe {
  readonly transform = translated(noFalseAnswer);
}

@Pipe({ name: 'trueFalse', pure: false })
export class TrueFalsePipe {
  readonly transform = translated(trueFalse);
}

/** Markup that shows a text with its line breaks; signs in it that look like markup stay text. */
@Pipe({ name: 'replacestr' })
export class ReplacestrPipe {
  readonly transform = toHtml;
}

@Pipe({ name: 'imageUnsafe' })
export class ImageUnsafePipe {
  readonly transform = imageUnsafe;
}

@Pipe({ name: 'unsafeI' })
export class UnsafeIPipe {
  readonly transform = imageUnsafe;
}
