import { Injectable, type WritableSignal, inject, signal } from '@angular/core';
import { LocalConfigProvider } from '../storage/local-config';

/** Written here, and not yet known to be on the server. */
export interface Draft {
  readonly text: string;
  readonly date: number;
  /** The newest message on the server when this first went out. Without it, this cannot be there yet. */
  after?: number;
  readonly failed: WritableSignal<boolean>;
}

interface Box {
  readonly drafts: WritableSignal<readonly Draft[]>;
  /** Which draft each message is known, or taken, to have come from. */
  readonly delivered: Map<number, Draft>;
}

/** What is on its way in each conversation. It outlives the page: what could not be sent is still there on the next visit. */
@Injectable({ providedIn: 'root' })
export class Outbox {
  private readonly config = inject(LocalConfigProvider);
  private readonly boxes = new Map<string, Box>();

  of(channel: number): Box {
    const key = JSON.stringify([this.config.getServer(), this.config.getUser(), channel]);
    const box = this.boxes.get(key) ?? { drafts: signal<readonly Draft[]>([]), delivered: new Map() };
    this.boxes.set(key, box);
    return box;
  }
}
