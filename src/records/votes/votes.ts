import { Injectable, type WritableSignal, inject, signal } from '@angular/core';
import { askedAt, moment } from '../../ui/record/asked-at';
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
  readonly values: object;
  readonly at: number;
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
 * has, so that a record takes the next tap only when it has answered the last one. A list and the page opened from it
 * hold the same record apart: what is voted on one shows on the other, and on what a read that was under way brings.
 */
@Injectable({ providedIn: 'root' })
export class Votes {
  private readonly server = inject(VotesProvider);
  private readonly changes = new Map<string, WritableSignal<Change | undefined>>();
  private readonly sending = new Set<string>();

  /** The record with its votes as they are by now; a template that reads it through this follows them. */
  watch<T extends { readonly id: number }>(record: T, model: string): T {
    const key = `${model} ${record.id}`;
    const change = this.changeOf(key)();
    const since = askedAt(record);
    if (change && (change.at > since || this.sending.has(key))) Object.assign(record, change.values);
    return record;
  }

  watchFollow<T extends Followed>(record: T): T {
    return this.watch(record, FOLLOW);
  }

  setVote(record: Voted, type: Vote, model: string): Promise<void> {
    const [own, other] = type === 'like' ? (['like', 'dislike'] as const) : (['dislike', 'like'] as const);
    const flag = 'im_like' in record ? 'im' : 'iam';
    const voted = record[`${flag}_${own}`];
    const values: Partial<Voted> = {
      [`${own}s`]: record[`${own}s`] + (voted ? -1 : 1),
      [`${other}s`]: record[`${other}s`] - (record[`${flag}_${other}`] ? 1 : 0),
      [`${flag}_${own}`]: !voted,
      [`${flag}_${other}`]: false,
    };
    return this.change(model, record, values, async () => {
      const { likes, dislikes } = await this.server.setVotes(record.id, type, model);
      return { likes, dislikes };
    });
  }

  setFollow(record: Followed, partner = record.id): Promise<void> {
    const { follow_me, follow_me_count } = record;
    const values = { follow_me: !follow_me, follow_me_count: follow_me_count + (follow_me ? -1 : 1) };
    return this.change(FOLLOW, record, values, async () => {
      await this.server.setFollow(partner);
      return {};
    });
  }

  /** No card has a button for it yet. */
  setFan(record: Fanned, model: string): Promise<void> {
    const { fan, fan_count = 0 } = record;
    return this.change(`fan ${model}`, record, { fan: !fan, fan_count: fan_count + (fan ? -1 : 1) }, async () => {
      await this.server.setFans(record.id, model);
      return {};
    });
  }

  private async change<T extends { readonly id: number }>(
    kind: string,
    record: T,
    values: Partial<T>,
    send: () => Promise<Partial<T>>,
  ): Promise<void> {
    const key = `${kind} ${record.id}`;
    if (this.sending.has(key)) return;
    this.sending.add(key);
    const before = Object.fromEntries(Object.keys(values).map((name) => [name, record[name as keyof T]])) as Partial<T>;
    this.show(key, record, values);
    try {
      this.show(key, record, { ...values, ...(await send()) });
    } catch (error) {
      console.warn('Votes:', error);
      this.show(key, record, before);
    } finally {
      this.sending.delete(key);
    }
  }

  private show(key: string, record: object, values: object): void {
    Object.assign(record, values);
    this.changeOf(key).set({ values, at: moment() });
  }

  private changeOf(key: string): WritableSignal<Change | undefined> {
    const change = this.changes.get(key) ?? signal<Change | undefined>(undefined);
    this.changes.set(key, change);
    return change;
  }
}
