import { Injectable, type WritableSignal, inject, signal } from '@angular/core';
import { type Vote, VotesProvider } from '../server/votes';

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

/**
 * Likes, dislikes and following. A tap shows at once and is taken back when it fails. The server turns round what it
 * has, so that a record takes the next tap only when it has answered the last one.
 */
@Injectable({ providedIn: 'root' })
export class Votes {
  private readonly server = inject(VotesProvider);
  private readonly changes = new WeakMap<object, WritableSignal<number>>();
  private readonly sending = new Set<string>();

  /** The record itself; a template that reads it through this follows its votes. */
  watch<T extends object>(record: T): T {
    this.changesOf(record)();
    return record;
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
    return this.change(`${model} ${record.id}`, record, values, async () => {
      const { likes, dislikes } = await this.server.setVotes(record.id, type, model);
      return { likes, dislikes };
    });
  }

  setFollow(record: Followed): Promise<void> {
    const { follow_me, follow_me_count } = record;
    const values = { follow_me: !follow_me, follow_me_count: follow_me_count + (follow_me ? -1 : 1) };
    return this.change(`follow ${record.id}`, record, values, async () => {
      await this.server.setFollow(record.id);
      return {};
    });
  }

  private async change<T extends object>(key: string, record: T, values: Partial<T>, send: () => Promise<Partial<T>>): Promise<void> {
    if (this.sending.has(key)) return;
    this.sending.add(key);
    const before = Object.fromEntries(Object.keys(values).map((name) => [name, record[name as keyof T]])) as Partial<T>;
    this.show(record, values);
    try {
      this.show(record, await send());
    } catch (error) {
      console.warn('Votes:', error);
      this.show(record, before);
    } finally {
      this.sending.delete(key);
    }
  }

  private show<T extends object>(record: T, values: Partial<T>): void {
    Object.assign(record, values);
    this.changesOf(record).update((count) => count + 1);
  }

  private changesOf(record: object): WritableSignal<number> {
    const changes = this.changes.get(record) ?? signal(0);
    this.changes.set(record, changes);
    return changes;
  }
}
