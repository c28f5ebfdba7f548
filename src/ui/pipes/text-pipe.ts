import { type Signal, computed, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/**
 * The pipe of a function whose result depends on the language: it works again only for other arguments or another language.
 * Declare such a pipe with `pure: false`, or Angular keeps the first language's text.
 */
export function textPipe<A extends unknown[], R>(show: (translate: TranslateService, ...args: A) => R) {
  return class {
    private readonly translate = inject(TranslateService);
    private args: A | undefined;
    private shown!: Signal<R>;

    transform(...args: A): R {
      if (!this.args || args.some((arg, index) => !Object.is(arg, this.args?.[index]))) {
        this.args = args;
        this.shown = computed(() => show(this.translate, ...args));
      }
      return this.shown();
    }
  };
}
