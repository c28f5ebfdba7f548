import { DestroyRef, computed, inject, signal } from '@angular/core';
import { Loadings } from '../../navigation/loadings';
import { PagsTool } from './pags-tool';
import { RecordGone } from './record-gone';

/**
 * Previous and next on a record that was opened from a list. The neighbour is read first; id, position and record
 * change together when the read has succeeded, so that an action never hits a record that is not on screen.
 * A neighbour that is gone is passed at once; one that cannot be read is told, and passed when it fails again.
 * Make one where `inject` may be called.
 */
export class RecordStep<T> {
  readonly ids = signal<readonly number[]>([]);
  readonly id = signal(0);
  readonly position = computed(() => PagsTool.getPositionList(this.ids(), this.id()));
  readonly busy = signal(false);

  private readonly loadings = inject(Loadings);
  private readonly page = inject(DestroyRef);
  /** The records whose failure the user has heard of. */
  private readonly told = new Set<number>();

  constructor(
    private readonly read: (id: number) => Promise<T | undefined>,
    private readonly show: (record: T) => void,
    private readonly tell = (error: unknown) => this.loadings.showError(error),
  ) {}

  start(id: number, ids: readonly number[] | null | undefined): void {
    this.id.set(id);
    this.ids.set(ids ?? []);
  }

  /** Nothing is sent, so nobody has to wait: the overlay closes at a tap, and goes with the page. Back ends the step. */
  async step(forward: boolean): Promise<void> {
    if (this.busy() || !this.neighbour(forward)) return;
    this.busy.set(true);
    let over = false;
    const end = (): void => {
      over = true;
      this.busy.set(false);
    };
    const overlay = this.loadings.showLoading('COMUN_LOADING_DATA', true, end);
    const dismiss = async () => this.loadings.dismissLoading(await overlay);
    const forget = this.page.onDestroy(() => {
      end();
      void dismiss();
    });
    const failure = await this.move(forward, () => over).then(
      () => undefined,
      (error: unknown) => ({ error }),
    );
    if (!this.page.destroyed) forget();
    if (over) return;
    this.busy.set(false);
    await dismiss();
    if (failure) await this.tell(failure.error);
  }

  /** `beyond` is the last record that was passed. */
  private async move(forward: boolean, isOver: () => boolean, beyond = this.id()): Promise<void> {
    const id = this.neighbour(forward, beyond);
    if (!id) throw new RecordGone(); // as are all that follow
    let record: T | undefined;
    try {
      record = await this.read(id);
    } catch (error) {
      if (isOver()) return;
      if (this.told.has(id) && this.neighbour(forward, id)) return this.move(forward, isOver, id);
      this.told.add(id);
      throw error;
    }
    if (isOver()) return;
    if (!record) {
      this.ids.update((ids) => ids.filter((other) => other !== id));
      return this.move(forward, isOver, beyond);
    }
    this.id.set(id);
    this.show(record);
  }

  private neighbour(forward: boolean, of = this.id()): number | undefined {
    return forward ? PagsTool.getNextId(this.ids(), of) : PagsTool.getBeforeId(this.ids(), of);
  }
}
