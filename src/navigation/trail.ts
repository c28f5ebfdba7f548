import { Injectable, inject } from '@angular/core';
import { addressOf } from './address';
import { Stacks } from './stacks';

/** Something that the browser's Back takes back: a page on a stack, a change of tab, an overlay, the open menu. */
export interface Step {
  undo(): unknown;
  /** Whether it lies in front of this stack of pages. */
  covers?(stack: Element): boolean;
  /** It stays when a page opens beneath it: it has pages of its own, or only tells something. */
  stays?(): boolean;
}

/** Chrome takes these keys for no touch, and Back by the keyboard begins with one of them. */
const NO_TOUCH = /^(Alt|AltGraph|CapsLock|Control|Escape|Meta|Shift)$/;

/**
 * Keeps the browser's history in step with the app: there are as many entries as there are steps, whatever address each
 * had. A step that the app takes back itself (an arrow, a swipe, a closed window) removes one entry again.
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
  /**
   * Since the user last went back. An entry that is added before that would make Chrome's own Back leave the site: it
   * waits for the next touch.
   */
  private touched = true;
  /** What the user has gone back from. An overlay that closes by itself, as by a tap in it, is none of them. */
  private readonly left = new WeakSet<Step>();

  constructor() {
    history.replaceState({ step: 0 }, '');
    addEventListener('popstate', (event) => this.onPopState(event));
    for (const touch of ['pointerup', 'keydown', 'click'])
      addEventListener(touch, (event) => this.onTouch(event), { capture: true });
  }

  forward(step: Step): void {
    this.steps.push(step);
    this.follow();
  }

  /** A page opens on this stack, beneath what stays in front. */
  open(page: Step, stack: Element): void {
    void this.uncover(stack);
    const inFront = this.steps.findIndex((step) => step.covers?.(stack));
    this.steps.splice(inFront < 0 ? this.steps.length : inFront, 0, page);
    this.follow();
  }

  /** Closes what lies in front of this stack: nothing asks any more on behalf of a page that was left. */
  async uncover(stack: Element): Promise<void> {
    const gone = this.steps.filter((step) => step.covers?.(stack) && !step.stays?.());
    this.forget(gone);
    await Promise.all(gone.map((step) => step.undo()));
  }

  /** The app took these steps back by itself. */
  forget(steps: readonly Step[]): void {
    const gone = steps.filter((step) => this.steps.includes(step));
    for (const step of gone) {
      this.steps.splice(this.steps.indexOf(step), 1);
      if (!step.covers) this.left.add(step);
    }
    this.follow();
  }

  /** Tells later whether the user is still where something was asked for, or has gone on from there. */
  place(): () => boolean {
    const steps = [...this.steps];
    return () => !steps.some((step) => this.left.has(step));
  }

  /** Takes the last step back as the browser's Back would; false when there is none. */
  undo(): boolean {
    const step = this.steps.at(-1);
    if (!step) return false;
    this.left.add(step);
    this.forget([step]);
    step.undo();
    return true;
  }

  /** Another page is in front, or the steps are others: the browser follows. */
  follow(): void {
    this.queue = this.queue.then(() => this.keepUp()).catch(logged);
  }

  private async keepUp(): Promise<void> {
    await this.back(this.at - this.steps.length);
    while (this.touched && this.at < this.steps.length) {
      history.pushState({ step: this.at + 1 }, '');
      this.at++;
      this.ahead = 0;
    }
    const { top } = this.stacks;
    history.replaceState({ step: this.at }, '', top ? `/${addressOf(top)}` : undefined);
  }

  /** Browsers keep some fifty entries, and never answer when asked to go beyond them. */
  private async back(entries: number): Promise<void> {
    if (entries <= 0) return;
    const kept = Math.min(entries, history.length - 1 - this.ahead);
    this.at -= entries;
    if (kept <= 0) return;
    this.ahead += kept;
    await new Promise<void>((resolve) => {
      this.returned = resolve;
      history.go(-kept);
    });
  }

  /** What a screen reader presses sends no more than a click. */
  private onTouch({ key }: Partial<KeyboardEvent>): void {
    if (this.touched || (key && NO_TOUCH.test(key))) return;
    this.touched = true;
    this.follow();
  }

  private onPopState(event: PopStateEvent): void {
    if (this.returned) {
      this.returned();
      this.returned = null;
      return;
    }
    this.touched = false;
    const moved = ((event.state as { step?: number } | null)?.step ?? 0) - this.at;
    this.at += moved;
    this.ahead -= moved;
    for (const step of moved < 0 ? this.steps.splice(moved).reverse() : []) {
      this.left.add(step);
      step.undo();
    }
    this.follow(); // what was taken back cannot be done again
  }
}

/** Safari refuses more than some hundred changes in a short time: the next one makes up for it. */
function logged(error: unknown): void {
  console.warn('The history does not follow:', error);
}
