import { ElementRef, inject } from '@angular/core';

/** Runs each time the page comes into view, the first time included. Call it where the page is made. */
export function onEnter(run: () => unknown): void {
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewWillEnter', run);
}
