import { Injectable, signal } from '@angular/core';

/**
 * What was read before the last save may be out of date. Each tab has its own, which its pages get with `inject`: what is
 * saved in another, such as a chat message, leaves a record as it was.
 */
@Injectable({ providedIn: 'root' })
export class Saves {
  /** How many have reached the server, or may have. */
  readonly count = signal(0);

  note(): void {
    this.count.update((count) => count + 1);
  }
}
