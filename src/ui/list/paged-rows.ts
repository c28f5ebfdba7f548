import { computed, signal } from '@angular/core';

export interface RowsPage<T> {
  readonly rows: readonly T[];
  /** How many records match in all, when the server tells. */
  readonly total?: number;
  /** Nothing follows. */
  readonly last: boolean;
  /** Set when the rows come from the phone: when they were stored there. */
  readonly syncdate?: string;
  /** How many pages the rows stand for, when they are more than the one asked for. */
  readonly pages?: number;
}

export interface RowsPlace {
  /** Counts from 1. */
  readonly page: number;
  /** Rows read so far. */
  readonly offset: number;
  /** When a list that stays on screen is read again: how many rows it shows, and how many pages they came in. */
  readonly shown?: number;
  readonly pages?: number;
}

/**
 * The rows of a list that is read page by page. Only one page is read at a time; answers that arrive after a restart
 * are dropped; a page that fails leaves the rows and can be tried again.
 */
export class PagedRows<T> {
  readonly rows = signal<readonly T[]>([]);
  readonly total = signal(0);
  readonly syncdate = signal('');
  readonly loading = signal(false);
  readonly failed = signal(false);
  /** A further page may follow. */
  readonly more = signal(true);
  readonly state = computed(() => {
    if (this.rows().length) return 'rows';
    if (this.failed()) return 'failed';
    return this.loading() || this.more() ? 'loading' : 'empty';
  });

  private run = 0;
  private page = 0;
  /** How many pages are on screen: while the list is read again, those of before. */
  private pages = 0;

  constructor(private readonly read: (place: RowsPlace) => Promise<RowsPage<T>>) {}

  /** Reads the list anew. With `keep`, the present rows stay until the new ones are there. */
  restart({ keep = false } = {}): Promise<void> {
    const shown = keep ? this.rows().length : 0;
    if (!shown) this.rows.set([]);
    this.page = 0;
    this.more.set(true);
    return this.load({ page: 1, offset: 0, ...(shown && { shown, pages: this.pages }) });
  }

  /** Reads the next page, or the one that failed once more. */
  async next(): Promise<void> {
    if (this.loading() || !this.more()) return;
    await this.load({ page: this.page + 1, offset: this.page ? this.rows().length : 0 });
  }

  private async load(place: RowsPlace): Promise<void> {
    const run = ++this.run;
    this.loading.set(true);
    this.failed.set(false);
    try {
      const { rows, total, last, syncdate = '', pages = place.page } = await this.read(place);
      if (run !== this.run) return;
      this.rows.update((shown) => (place.page === 1 ? rows : [...shown, ...rows]));
      if (total !== undefined) this.total.set(total);
      this.syncdate.set(syncdate);
      this.more.set(!last);
      this.page = this.pages = pages;
    } catch (error) {
      if (run !== this.run) return;
      console.error('A page of rows could not be read', error);
      this.failed.set(true);
    }
    this.loading.set(false);
  }
}
