import { Injectable } from '@angular/core';

/** Something that the browser's Back takes back: a page on a stack, a window, a change of tab. */
export interface Step {
  undo(): void;
}

/**
 * Keeps the browser's history in step with the app. Every step forward is one entry there; a step that the app
 * takes back itself (an arrow, a swipe, a closed window) removes one entry again, whatever address that had.
 */
@Injectable({ providedIn: 'root' })
export class Trail {
  private readonly steps: Step[] = [];
  private queue = Promise.resolve();
  private returned: (() => void) | null = null;
  private address = location.pathname + location.search;

  constructor() {
    history.replaceState({ step: 0 }, '');
    addEventListener('popstate', (event) => this.onPopState(event));
  }

  forward(step: Step): void {
    this.steps.push(step);
    const count = this.steps.length;
    this.enqueue(() => history.pushState({ step: count }, '', this.address));
  }

  /** The app took these steps back by itself. */
  forget(steps: readonly Step[]): void {
    const gone = steps.filter((step) => this.steps.includes(step));
    for (const step of gone) this.steps.splice(this.steps.indexOf(step), 1);
    if (gone.length) this.enqueue(() => this.go(-gone.length));
  }

  showAddress(address: string): void {
    this.address = address;
    this.enqueue(() => history.replaceState(history.state, '', this.address));
  }

  private enqueue(change: () => void | Promise<void>): void {
    this.queue = this.queue.then(change);
  }

  private go(entries: number): Promise<void> {
    return new Promise((resolve) => {
      this.returned = resolve;
      history.go(entries);
    });
  }

  private onPopState(event: PopStateEvent): void {
    if (this.returned) {
      this.returned();
      this.returned = null;
      return;
    }
    const target = (event.state as { step?: number } | null)?.step ?? 0;
    if (target > this.steps.length) {
      this.enqueue(() => this.go(this.steps.length - target)); // what was taken back cannot be done again
      return;
    }
    while (this.steps.length > target) this.steps.pop()?.undo();
  }
}
