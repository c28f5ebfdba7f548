import { type Signal, computed, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/**
 * The transform of a pipe whose result depends on the language: `show` runs again only for other arguments or another
 * language. Declare the pipe with `pure: false`, or Angular keeps the first language's text.
 */
export function translated<A extends unknown[], R>(
  show: (translate: TranslateService, ...args: A) => R,
): (...args: A) => R {
  const translate = inject(TranslateService);
  let last: A | undefined;
  let shown: Signal<R>;
  return (...args) => {
    if (!last || args.some((arg, index) => !Object.is(arg, last?.[index]))) {
      last = args;
      shown = computed(() => show(translate, ...args));
    }
    return shown();
  };
}
