import { computed, signal } from '@angular/core';
import { OneAtATime } from '../../navigation/one-at-a-time';
import { PagsTool } from './pags-tool';

/**
 * Previous and next on a record that was opened from a list. The neighbour is read first; id, position and record
 * change together when the read has succeeded, so that an action never hits a record that is not on screen.
 * Make one where `inject` may be called.
 */
export class RecordStep<T> {
  readonly ids = signal<readonly number[]>([]);
  readonly id = signal(0);
  readonly position = computed(() => PagsTool.getPositionList(this.ids(), this.id()));
  private readonly reading = new OneAtATime();

  constructor(
    private readonly read: (id: number) => Promise<T | undefined>,
    private readonly show: (record: T) => void,
  ) {}

  start(id: number, ids: readonly number[] | null | undefined): void {
    this.id.set(id);
    this.ids.set(ids ?? []);
  }

  async step(forward: boolean): Promise<void> {
    const id = forward ? PagsTool.getNextId(this.ids(), this.id()) : PagsTool.getBeforeId(this.ids(), this.id());
    if (!id || !this.position()) return;
    const answer = await this.reading.run(async () => ({ record: await this.read(id) }));
    if (answer?.record) {
      this.id.set(id);
      this.show(answer.record);
    } else if (answer) {
      // deleted since the list was read: on to the one behind it
      this.ids.update((ids) => ids.filter((other) => other !== id));
      await this.step(forward);
    }
  }
}
