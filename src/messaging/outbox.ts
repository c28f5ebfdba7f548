import { Injectable, type WritableSignal, inject, signal } from '@angular/core';
import { AppEvents } from '../session/app-events';
import { type Account, LocalConfigProvider } from '../storage/local-config';
import { type UnsentMessages, keepUnsent, unsentMessages } from '../storage/unsent-messages';

/** Written here, and not yet known to be on the server. */
export interface Draft {
  readonly text: string;
  readonly date: number;
  /** The newest message on the server when this first went out. Without it, this cannot be there yet. */
  after?: number;
  readonly failed: WritableSignal<boolean>;
}

/** How long anybody waits for the phone to store a message, in ms: a data base that is stuck never answers. */
const PATIENCE = 1000;

interface Box {
  readonly account: Account;
  readonly conversation: string;
  readonly drafts: WritableSignal<readonly Draft[]>;
  /** Which draft each message is known, or taken, to have come from; none for those of an earlier run. */
  readonly delivered: Map<number, Draft | undefined>;
  /** Where the phone has what was taken over from earlier runs. */
  readonly former: UnsentMessages['id'][];
  /** Ends when that is here, also where the phone cannot be read. */
  readonly restored: Promise<void>;
}

/**
 * What is on its way in each conversation. It outlives the page and, where the phone can store it, the app: what could not
 * be sent is still there on the next visit. It goes with the session.
 */
@Injectable({ providedIn: 'root' })
export class Outbox {
  private readonly config = inject(LocalConfigProvider);
  private readonly boxes = new Map<string, Box>();
  /** Only pages from https or localhost have locks. */
  private readonly locks = navigator.locks as LockManager | undefined;
  /** The lock that this browser tab holds until it is closed: no other one shows or sends what it has. */
  private readonly tab = `outbox ${Math.random()}`;

  constructor() {
    this.locks?.request(this.tab, () => new Promise(() => undefined)).catch(logged);
    inject(AppEvents).on('session:ended', () => {
      for (const { drafts } of this.boxes.values()) drafts.set([]);
      this.boxes.clear();
    });
  }

  of(channel: number): Box {
    const account = this.config.getAccount();
    const conversation = JSON.stringify([account, channel]);
    const known = this.boxes.get(conversation);
    if (known) return known;
    const box: Box = {
      account,
      conversation,
      drafts: signal<readonly Draft[]>([]),
      delivered: new Map(),
      former: [],
      restored: Promise.resolve().then(() => this.restore(box).catch(logged)),
    };
    this.boxes.set(conversation, box);
    return box;
  }

  /** Stores the box as it is by now. A phone that cannot do so has it in memory. */
  async keep(box: Box): Promise<void> {
    const stored = box.restored.then(() => this.store(box)).catch(logged);
    await Promise.race([stored, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
  }

  private async restore(box: Box): Promise<void> {
    const tabs = (await this.locks?.query())?.held?.map(({ name }) => name) ?? [];
    const all = await unsentMessages(box.conversation);
    const left = all.filter(({ id: [, tab] }) => tab === this.tab || !tabs.includes(tab));
    if (!left.length || !this.holds(box)) return;
    box.former.push(...left.map(({ id }) => id));
    for (const id of left.flatMap(({ delivered }) => delivered)) box.delivered.set(id, undefined);
    const drafts = left.flatMap(({ drafts }) => drafts).sort((a, b) => a.date - b.date);
    box.drafts.update((written) => [...drafts.map((draft) => ({ ...draft, failed: signal(true) })), ...written]);
    await this.store(box);
  }

  /** What belongs to a session that has ended must not come back. */
  private async store(box: Box): Promise<void> {
    if (!this.holds(box)) return;
    const drafts = box.drafts().map(({ text, date, after }) => ({ text, date, after }));
    await keepUnsent({ id: [box.conversation, this.tab], drafts, delivered: [...box.delivered.keys()] }, box.former);
  }

  private holds(box: Box): boolean {
    return this.boxes.get(box.conversation) === box && this.config.isCurrent(box.account);
  }
}

function logged(error: unknown): void {
  console.warn('Outbox:', error);
}
