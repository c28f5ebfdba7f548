import { DestroyRef, ElementRef, Injectable, inject } from '@angular/core';
import { onEnter } from './on-enter';

/** Back does not wait for a save: the page below may have read its data before the server had the change. */
@Injectable({ providedIn: 'root' })
export class LateSaves {
  readonly listeners = new Set<(away: boolean) => unknown>();

  /** A save has succeeded after its page was left. With `away`, the app was out of view so long that all on screen is old. */
  announce(away = false): void {
    for (const listener of this.listeners) listener(away);
  }
}

/** As `onEnter`, and again for a late save while the page is in view, or after a while away: `comeBack`, if given. */
export function onEnterOrLateSave(run: () => unknown, comeBack = run): void {
  const { listeners } = inject(LateSaves);
  const listener = (away: boolean) => (away ? comeBack() : run());
  const stop = () => listeners.delete(listener);
  onEnter(run);
  onEnter(() => listeners.add(listener));
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewWillLeave', stop);
  inject(DestroyRef).onDestroy(stop);
}
