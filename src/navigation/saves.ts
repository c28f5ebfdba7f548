import { Injectable, signal } from '@angular/core';

/** What was read before the last save may be out of date. */
@Injectable({ providedIn: 'root' })
export class Saves {
  /** How many have reached the server, or may have. */
  readonly count = signal(0);

  note(): void {
    this.count.update((count) => count + 1);
  }
}
