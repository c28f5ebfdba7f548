import { DestroyRef, ElementRef, type Signal, inject, signal } from '@angular/core';

/** Runs each time the page comes into view, the first time included. Call it where the page is made. */
export function onEnter(run: () => unknown): void {
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewWillEnter', run);
}

/** Whether the page is in view: no other lies over it, and its tab is chosen. Call it where the page is made. */
export function whetherInView(): Signal<boolean> {
  const inView = signal(false);
  onEnter(() => inView.set(true));
  const leave = () => inView.set(false);
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('ionViewWillLeave', leave);
  inject(DestroyRef).onDestroy(leave);
  return inView;
}

/** Runs when the phone is online again while the page is in view. Call it where the page is made. */
export function onOnline(run: () => unknown): void {
  const inView = whetherInView();
  const back = () => inView() && run();
  addEventListener('online', back);
  inject(DestroyRef).onDestroy(() => removeEventListener('online', back));
}
