import { inject, signal } from '@angular/core';
import { Loadings } from '../../navigation/loadings';
import { ThisPage } from '../../navigation/this-page';
import { syncdateOf } from '../../server/types';
import { moment, noteAsked } from './asked-at';
import { RecordGone } from './record-gone';
import type { Coming } from './record-opener';
import { RecordStep } from './record-step';

/**
 * The record of a page that opens at once: first what its opener had of it, then the whole record, and again whenever
 * the page comes back into view. An answer for a record that the page has left meanwhile is dropped.
 * Make one where `inject` may be called.
 */
export class ShownRecord<T extends { readonly id: number }> {
  readonly record = signal<T | undefined>(undefined);
  readonly state = signal<'loading' | 'whole' | 'failed'>('loading');
  /** The record on screen is being read. */
  readonly reading = signal(false);
  /** The neighbours are still being read. */
  readonly stepsComing = signal(false);
  readonly step: RecordStep<T>;
  private readonly loadings = inject(Loadings);
  private readonly page = inject(ThisPage);
  private coming: Coming<T> | undefined;
  private readings = 0;

  constructor(private readonly read: (id: number, shown?: T) => Promise<T | undefined>) {
    this.step = new RecordStep(
      (id) => read(id, this.record()),
      (record) => this.show(record),
    );
  }

  /** Without `coming`, the record is whole or has to be read here. */
  open(
    record: T,
    ids: readonly number[],
    { coming, whole = false }: { coming?: Coming<T>; whole?: boolean } = {},
  ): void {
    this.record.set(record);
    this.step.start(record.id, ids);
    if (coming) this.follow(coming);
    else if (whole) this.state.set('whole');
    else this.again();
  }

  /** Reads the record once more. One that is whole stays on screen, also when that fails. */
  again(): void {
    if (this.coming) this.follow(this.coming.again());
    else void this.fill(this.read(this.step.id(), this.record()));
  }

  /** What an opener has begun to read, it reads to the end: the list of neighbours belongs to it. */
  private follow(coming: Coming<T>): void {
    this.coming = coming;
    void this.fill(coming.record);
    this.stepsComing.set(true);
    void coming.itemsPages.then((ids) => {
      if (ids.length) this.step.ids.set(ids);
      this.stepsComing.set(false);
    });
  }

  /** There is no such record. One that is whole stays on screen all the same. */
  private async leave(): Promise<undefined> {
    if (this.state() !== 'whole' && (await this.page.close())) await this.loadings.showError(new RecordGone());
  }

  private async fill(reading: Promise<T | undefined>): Promise<void> {
    const [id, asked, turn] = [this.step.id(), moment(), ++this.readings];
    this.reading.set(true);
    if (this.state() === 'failed') this.state.set('loading');
    const record = await reading
      .then((found) => found ?? this.leave())
      .catch((error: unknown) => console.warn('ShownRecord:', error));
    noteAsked([record], asked, syncdateOf(record));
    if (turn === this.readings) this.reading.set(false);
    if (this.step.id() !== id) return;
    if (record) this.show(record);
    else if (this.state() === 'loading') this.state.set('failed');
  }

  private show(record: T): void {
    this.coming = undefined;
    this.record.set(record);
    this.state.set('whole');
  }
}
