import { inject, signal } from '@angular/core';
import { Saves } from '../../navigation/saves';
import { FRESH } from './asked-at';
import type { RecordData } from './record-options';

type Shown = Pick<RecordData, 'id' | 'syncdate'>;

interface Answer {
  /** What `Saves.count` was when it was asked for. */
  readonly saved: number;
  /** When it came. */
  readonly at: number;
}

/** How old the server's last own answers about a page's records are. Make one where `inject` may be called. */
export class Freshness {
  private readonly saves = inject(Saves);
  /** By the record's id. */
  private readonly answers = signal<ReadonlyMap<number, Answer>>(new Map());
  private readonly asked = new WeakMap<object, number>();

  /** Something was saved since the record was asked for. */
  isOutdated(id = 0): boolean {
    return this.saves.count() > (this.answers().get(id)?.saved ?? Infinity);
  }

  /** The server itself has just given it. */
  isRecent(record: Shown | undefined): boolean {
    return !!record && !record.syncdate && Date.now() - (this.answers().get(record.id)?.at ?? 0) <= FRESH;
  }

  /** Notes what had been saved when the record was asked for. */
  async ask<T extends object>(read: () => Promise<T | undefined>): Promise<T | undefined> {
    const saved = this.saves.count();
    const record = await read();
    if (record) this.asked.set(record, saved);
    return record;
  }

  /** A record comes on screen, in place of the one with the id `before`. What the phone has stored is no news. */
  show(record: Shown, before?: number): void {
    const answers = new Map(this.answers());
    // what is saved from now on is not about the record that leaves the screen
    if (before !== undefined && before !== record.id && !this.isOutdated(before)) answers.delete(before);
    if (!record.syncdate || !answers.has(record.id))
      answers.set(record.id, { saved: this.asked.get(record) ?? this.saves.count(), at: Date.now() });
    this.answers.set(answers);
  }

  /** What was saved last shows on the record already. */
  keepUp(id: number): void {
    const answer = this.answers().get(id);
    if (answer) this.answers.update((all) => new Map(all).set(id, { ...answer, saved: this.saves.count() }));
  }
}
