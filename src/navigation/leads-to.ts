import { ElementRef, effect, inject, signal } from '@angular/core';
import type { PageName } from './page-names';
import { Pages } from './pages';

/** Loads the code of the pages that a tap here may open, once this page stands. Call it where the page is made. */
export function leadsTo(names: () => readonly PageName[]): void {
  const pages = inject(Pages);
  const stands = signal(false);
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewDidEnter', () => stands.set(true));
  effect(() => {
    if (stands()) pages.prepare(...names());
  });
}
