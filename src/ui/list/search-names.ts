import { Directive, ElementRef, effect, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** Ionic names a search bar's field and its clear mark in English, and has no input for either. */
@Directive({ selector: 'ion-searchbar' })
export class SearchNames {
  constructor() {
    const bar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;
    const translate = inject(TranslateService);
    const [search, clear] = [translate.translate('COMUN_SEARCH'), translate.translate('COMUN_SEARCH_CLEAR')];
    effect(() => {
      const names = { field: search() as string, mark: clear() as string };
      void bar.getInputElement().then((field) => {
        field.ariaLabel = names.field;
        bar.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', names.mark);
      });
    });
  }
}
