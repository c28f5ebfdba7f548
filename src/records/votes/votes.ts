import { Injectable, type WritableSignal, inject, signal } from '@angular/core';
import { askedAt, isStored, moment } from '../../ui/record/asked-at';
import { Loadings } from '../../navigation/loadings';
import { mayHaveBeenWritten } from '../../server/failures';
import { AppEvents } from '../../session/app-events';
import { type Vote, VotesProvider } from './get-data-votes';

/** A record that can be voted on. Posts of the wall spell one's own vote "im", all others "iam". */
export interface Voted {
  readonly id: number;
  likes: number;
  dislikes: number;
  views?: number;
  iam_like?: boolean;
  iam_dislike?: boolean;
  im_like?: boolean;
  im_dislike?: boolean;
}

export interface Followed {
  readonly id: number;
  follow_me: boolean;
  follow_me_count: number;
}

interface Change {
  readonly values: Record<string, unknown>;
  at: number;
  /** The answer to a tap was lost, and nobody on the phone knows what the server has. */
  doubtful: boolean;
}

/** A tap: what it makes of a record, and what tells whether the server has it so already. */
interface Tap<T> {
  readonly kind: string;
  readonly turned: (record: T) => Partial<T>;
  readonly flag: keyof T;
  readonly send: () => Promise<Partial<T>>;
  /** Where the server keeps it. */
  readonly model: string;
  readonly id?: number;
}

/** A firm or a service that can be followed. */
export interface Fanned {
  readonly id: number;
  fan?: boolean;
  fan_count?: number;
}

const FOLLOW = 'follow';

/**
 * Likes, dislikes and following. A tap shows at once and is taken back when it fails. The server turns round what it
 * has, so that a record takes the next tap only when it has answered the last one; when that answer was lost, or the
 * record comes from the phone, the next tap asks first what there is. A list and the page opened from it hold the same
 * record apart: what is voted on one shows on the other, and on what a read that was under way, or the phone in place of
 * the server, brings.
 */
@Injectable({ providedIn: 'root' })
export class Votes {
  private readonly loadings = inject(Loadings);
  private readonly server = inject(VotesProvider);
  private changes = new Map<string, WritableSignal<Change | undefined>>();
  private readonly sending = new Set<string>();

  constructor() {
    inject(AppEvents).on('session:ended', () => (this.changes = new Map()));
  }

  /** The record with its votes as they are by now; a template that reads it through this follows them. */
  watch<T extends { readonly id: number }>(record: T, model: string): T {
    const key = `${model} ${record.id}`;
    const change = this.changeOf(key)();
    const since = askedAt(record);
    if (!change) return record;
    if (change.at > since || this.sending.has(key)) return Object.assign(record, change.values);
    // Read later: that holds from now on, also over what the phone has stored.
    for (const name in change.values) if (name in record) change.values[name] = record[name as keyof T];
    Object.assign(change, { at: since, doubtful: false });
    return record;
  }

  watchFollow<T extends Followed>(record: T): T {
    return this.watch(record, FOLLOW);
  }

  setVote(record: Voted, type: Vote, model: string): Promise<void> {
    const [own, other] = type === 'like' ? (['like', 'dislike'] as const) : (['dislike', 'like'] as const);
    const word = 'im_like' in record ? 'im' : 'iam';
    const flag = `${word}_${own}` as const;
    const turned = (from: Voted): Partial<Voted> => ({
      [`${own}s`]: from[`${own}s`] + (from[flag] ? -1 : 1),
      [`${other}s`]: from[`${other}s`] - (from[`${word}_${other}`] ? 1 : 0),
      [flag]: !from[flag],
      [`${word}_${other}`]: false,
    });
    const send = async () => {
      const { likes, dislikes } = await this.server.setVotes(record.id, type, model);
      return { likes, dislikes };
    };
    return this.tap(record, { kind: model, turned, flag, send, model });
  }

  setFollow(record: Followed, partner = record.id): Promise<void> {
    const turned = ({ follow_me, follow_me_count }: Followed) => ({
      follow_me: !follow_me,
      follow_me_count: follow_me_count + (follow_me ? -1 : 1),
    });
    const send = async () => {
      await this.server.setFollow(partner);
      return {};
    };
    return this.tap(record, { kind: FOLLOW, turned, flag: 'follow_me', send, model: 'res.partner', id: partner });
  }

  /** No card has a button for it yet. */
  setFan(record: Fanned, model: string): Promise<void> {
    const turned = ({ fan, fan_count = 0 }: Fanned) => ({ fan: !fan, fan_count: fan_count + (fan ? -1 : 1) });
    const send = async () => {
      await this.server.setFans(record.id, model);
      return {};
    };
    return this.tap(record, { kind: `fan ${model}`, turned, flag: 'fan', send, model });
  }

  private async tap<T extends { readonly id: number }>(record: T, tap: Tap<T>): Promise<void> {
    const key = `${tap.kind} ${record.id}`;
    if (this.sending.has(key)) return;
    this.sending.add(key);
    const names = Object.keys(tap.turned(record));
    const of = (from: T) => Object.fromEntries(names.map((name) => [name, from[name as keyof T]])) as Partial<T>;
    const change = this.changeOf(key);
    const read = async () => {
      const now = of(await this.server.read<T>(tap.model, tap.id ?? record.id, names));
      if (change !== this.changes.get(key)) throw new Error('The session has ended'); // the next user has votes of their own
      return now;
    };
    const before = of(record);
    const doubtful = !!change()?.doubtful || isStored(record, change()?.at);
    let values = tap.turned(record);
    show(change, record, values, doubtful);
    try {
      if (doubtful) {
        const now = await read();
        const done = now[tap.flag] === values[tap.flag];
        values = done ? now : tap.turned({ ...record, ...now });
        if (done) return show(change, record, values);
      }
      show(change, record, { ...values, ...(await tap.send()) });
    } catch (error) {
      const lost = mayHaveBeenWritten(error);
      show(change, record, before, lost || doubtful);
      if (change !== this.changes.get(key)) return;
      void this.loadings.showError(error);
      if (lost) await read().then((now) => show(change, record, now), logged);
    } finally {
      this.sending.delete(key);
    }
  }

  private changeOf(key: string): WritableSignal<Change | undefined> {
    const change = this.changes.get(key) ?? signal<Change | undefined>(undefined);
    this.changes.set(key, change);
    return change;
  }
}

function show(change: WritableSignal<Change | undefined>, record: object, values: object, doubtful = false): void {
  Object.assign(record, values);
  change.set({ values: { ...values }, at: moment(), doubtful });
}

function logged(error: unknown): void {
  console.warn('Votes:', error);
}
