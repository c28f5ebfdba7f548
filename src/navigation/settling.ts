import { Injectable, signal } from '@angular/core';

/** Longer than anyone takes to tap a second time. */
const MOMENT = 1000;
/** Until then, the buttons have heard of it. */
const DRAWN = 100;

/**
 * What a write brings into view stays disabled for a moment: a second tap that comes late would press whatever has come
 * to stand under the finger, such as "Cancel" in the place of "Confirm". The blocks that show buttons ask `settling`.
 */
@Injectable({ providedIn: 'root' })
export class Settling {
  readonly settling = signal(false);
  private end: ReturnType<typeof setTimeout> | undefined;
  private after: (() => void) | undefined;

  /** Begins the moment, or begins it anew. `after` runs once the buttons can be pressed again. */
  begin(after = this.after): void {
    clearTimeout(this.end);
    this.after = after;
    this.settling.set(true);
    this.end = setTimeout(() => {
      this.settling.set(false);
      this.after = undefined;
      if (after) this.end = setTimeout(after, DRAWN);
    }, MOMENT);
  }

  /** For what a write leads to, such as a record's next reading: the moment begins anew when that is over. */
  async through<T>(work: () => Promise<T>): Promise<T> {
    const follows = this.settling();
    try {
      return await work();
    } finally {
      if (follows) this.begin();
    }
  }
}
