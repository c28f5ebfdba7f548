import { DestroyRef, ElementRef, Injectable, inject } from '@angular/core';
import { onEnter } from './on-enter';

/** Back does not wait for a save: the page below may have read its data before the server had the change. */
@Injectable({ providedIn: 'root' })
export class LateSaves {
  readonly listeners = new Set<() => unknown>();

  /** A save has succeeded after its page was left. */
  announce(): void {
    for (const listener of this.listeners) listener();
  }
}

/** As `onEnter`, and again for a late save while the page is in view. */
export function onEnterOrLateSave(run: () => unknown): void {
  const { listeners } = inject(LateSaves);
  const stop = () => listeners.delete(run);
  onEnter(run);
  onEnter(() => listeners.add(run));
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewWillLeave', stop);
  inject(DestroyRef).onDestroy(stop);
}
