/* eslint-disable @angular-eslint/use-pipe-transform-interface -- textPipe gives the transform */
import { Pipe, type PipeTransform } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { textPipe } from './text-pipe';

type Given<V> = Exclude<V, false | null | undefined>;

/** An empty field shows "--"; the number 0 counts as empty. */
export function noFalse<V>(value: V): Given<V> | '--' {
  return value ? (value as Given<V>) : '--';
}

/** `answer` is the key of the text for an empty field. */
export function noFalseAnswer<V>(translate: TranslateService, value: V, answer?: string): Given<V> | string {
  return !value && answer ? (translate.instant(answer) as string) : noFalse(value);
}

export function trueFalse(translate: TranslateService, value: unknown): string {
  return translate.instant(value === true ? 'COMUN_YES' : 'COMUN_NO') as string;
}

/** Address of a picture on the web, held as data or part of the app; any other address gives none. */
export function imageUnsafe(address: string | false | null | undefined): string {
  return address && /^(https?:\/\/|data:image\/|(\.?\/)?assets\/)/i.test(address) ? address : '';
}

@Pipe({ name: 'noFalse' })
export class NoFalsePipe implements PipeTransform {
  readonly transform = noFalse;
}

@Pipe({ name: 'noFalseAnswer', pure: false })
export class NoFalseAnswerPipe extends textPipe(noFalseAnswer) {}

@Pipe({ name: 'trueFalse', pure: false })
export class TrueFalsePipe extends textPipe(trueFalse) {}

@Pipe({ name: 'imageUnsafe' })
export class ImageUnsafePipe implements PipeTransform {
  readonly transform = imageUnsafe;
}

@Pipe({ name: 'unsafeI' })
export class UnsafeIPipe implements PipeTransform {
  readonly transform = imageUnsafe;
}
