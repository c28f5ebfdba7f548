import { Injectable, inject } from '@angular/core';
import { addressOf } from './address';
import { Stacks } from './stacks';

/** Something that the browser's Back takes back: a page on a stack, a window, a change of tab. */
export interface Step {
  undo(): void;
  /** It would also cover a page that opens meanwhile, such as that of a link. */
  readonly covers?: boolean;
}

/**
 * Keeps the browser's history in step with the app. Every step forward is one entry there; a step that the app
 * takes back itself (an arrow, a swipe, a closed window) removes one entry again, whatever address that had.
 * After every change the address is that of the page in front.
 */
@Injectable({ providedIn: 'root' })
export class Trail {
  private readonly stacks = inject(Stacks);
  private readonly steps: Step[] = [];
  private queue = Promise.resolve();
  private returned: (() => void) | null = null;
  /** The number of the present entry, and how many lie ahead of it. */
  private at = 0;
  private ahead = 0;

  constructor() {
    history.replaceState({ step: 0 }, '');
    addEventListener('popstate', (event) => this.onPopState(event));
  }

  forward(step: Step): void {
    this.steps.push(step);
    this.enqueue(() => {
      history.pushState({ step: ++this.at }, '');
      this.ahead = 0;
    });
  }

  /** The app took these steps back by itself. */
  forget(steps: readonly Step[]): void {
    const gone = steps.filter((step) => this.steps.includes(step));
    for (const step of gone) this.steps.splice(this.steps.indexOf(step), 1);
    this.enqueue(() => this.back(gone.length));
  }

  /** Takes the last step back as the browser's Back would; false when there is none. */
  undo(): boolean {
    const step = this.steps.at(-1);
    if (!step) return false;
    this.forget([step]);
    step.undo();
    return true;
  }

  /** A page is about to open, and is to be seen. */
  uncover(): void {
    while (this.steps.at(-1)?.covers) this.undo();
  }

  /** Another page is in front. */
  showAddress(): void {
    this.enqueue(() => undefined);
  }

  private enqueue(change: () => void | Promise<void>): void {
    this.queue = this.queue.then(change).then(() => {
      const { top } = this.stacks;
      history.replaceState({ step: this.at }, '', top ? `/${addressOf(top)}` : undefined);
    });
  }

  /** Browsers keep some fifty entries, and never answer when asked to go beyond them. */
  private async back(entries: number): Promise<void> {
    const kept = Math.min(entries, history.length - 1 - this.ahead);
    this.at -= entries;
    if (kept <= 0) return;
    this.ahead += kept;
    await new Promise<void>((resolve) => {
      this.returned = resolve;
      history.go(-kept);
    });
  }

  private onPopState(event: PopStateEvent): void {
    if (this.returned) {
      this.returned();
      this.returned = null;
      return;
    }
    const moved = ((event.state as { step?: number } | null)?.step ?? 0) - this.at;
    this.at += moved;
    this.ahead -= moved;
    if (moved < 0) for (const step of this.steps.splice(moved).reverse()) step.undo();
    this.enqueue(() => this.back(Math.max(moved, 0))); // what was taken back cannot be done again
  }
}
