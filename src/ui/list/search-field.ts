import { Directive, ElementRef, effect, inject, model } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

/** What is searched for in a search bar, and the names of its field and clear mark: Ionic has them in English alone. */
@Directive({
  selector: 'ion-searchbar',
  host: {
    '(ionInput)': 'typed($event.detail.value)',
    '(ionChange)': 'typed($event.detail.value)',
    '(ionClear)': 'typed()', // needs no pause
  },
})
export class SearchField {
  /** Without the blank that keyboards put behind each word that they offer: it stays in the field, for the next word. */
  readonly searchText = model('');

  /** What the field holds of it. */
  private held = '';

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
    effect(() => {
      const text = this.searchText();
      // Never what was typed there itself: by now, there may be more of it. Nor what its mark clears: Ionic does that, and
      // forgets what was typed just before only if it finds something to clear.
      if (text !== this.held) bar.value = this.held = text;
    });
  }

  protected typed(text?: string | null): void {
    this.held = (text ?? '').trim();
    this.searchText.set(this.held);
  }
}
