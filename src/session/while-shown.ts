import { DestroyRef, ElementRef, inject } from '@angular/core';
import { type AppEventMap, AppEvents } from './app-events';

/** Runs on each such event while the page is in view, and on no other page's behalf. Call it where the page is made. */
export function whileShown(name: keyof AppEventMap, run: () => unknown): void {
  const events = inject(AppEvents);
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let drop: (() => void) | undefined;
  const leave = (): void => {
    drop?.();
    drop = undefined;
  };
  page.addEventListener('ionViewWillEnter', () => (drop ??= events.on(name, run)));
  page.addEventListener('ionViewWillLeave', leave);
  inject(DestroyRef).onDestroy(leave);
}
