import { computed, signal } from '@angular/core';
import { isRightMissing, isServersOwn } from '../../server/failures';
import { afterPaint } from '../page/after-paint';
import { moment, noteAsked } from '../record/asked-at';
import type { FAILURES } from './list-state';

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

/** The server adds no tie-break to an order: without one, rows that tie come twice in its pages, or never. */
export const steady = (order: string): string => (!order || /(^|,)\s*id\b/.test(order) ? order : `${order},id`);

/** For a route that is asked by page number: the pages that were on screen are read again together. */
export async function readPages<T>(
  { page: first, pages = first }: RowsPlace,
  read: (page: number) => Promise<RowsPage<T>>,
): Promise<RowsPage<T>> {
  let page = first;
  let answer = await read(page);
  const rows = [...answer.rows];
  while (page < pages && !answer.last) {
    answer = await read(++page);
    rows.push(...answer.rows);
  }
  return { ...answer, rows, pages: page };
}

/** How many rows a slow phone can add in one frame without a jerk. */
const FEW = 3;

/**
 * The rows of a list that is read page by page. Only one page is read at a time; answers that arrive after a restart
 * are dropped; a page that fails leaves the rows and can be tried again. A record shows once, also when the server's
 * list has moved between two pages.
 */
export class PagedRows<T> {
  readonly rows = signal<readonly T[]>([]);
  /** The rows for a template: first a screenful, then a few each frame, so that they show early and scrolling goes on. */
  readonly drawn = computed(() =>
    this.limit() < this.rows().length ? this.rows().slice(0, this.limit()) : this.rows(),
  );
  /** 0 when the server does not tell. */
  readonly total = signal(0);
  readonly syncdate = signal('');
  readonly loading = signal(false);
  readonly failed = signal(false);
  /** Why it failed. */
  readonly failure = signal<keyof typeof FAILURES>('failed');
  /** The rows are those of before: they could not be read anew. */
  readonly stale = signal(false);
  /** The user has changed something since the server last answered: what acts on a row waits until it does. */
  readonly outdated = signal(false);
  /** A further page may follow. */
  readonly more = signal(true);
  readonly state = computed(() => {
    if (this.rows().length) return 'rows';
    if (this.failed()) return this.failure();
    return this.loading() || this.more() ? 'loading' : 'empty';
  });

  private readonly limit = signal(Infinity);
  private run = 0;
  private page = 0;
  /** How many pages are on screen: while the list is read again, those of before. */
  private pages = 0;
  /** How many rows came a second time. */
  private repeated = 0;

  /** `screenful` is about as many rows as fit on a phone. */
  constructor(
    private readonly read: (place: RowsPlace) => Promise<RowsPage<T>>,
    private readonly screenful = 9,
  ) {}

  /**
   * Reads the list anew. With `keep`, the present rows stay until the new ones are there. `changed` is for after a
   * write: what the phone has stored is older, and so no news.
   */
  restart({ keep = false, changed = false } = {}): Promise<void> {
    if (changed) this.outdated.set(true);
    const shown = keep ? this.rows().length : 0;
    if (!shown) this.rows.set([]);
    this.page = 0;
    this.more.set(true);
    return this.load({ page: 1, offset: 0, ...(shown && { shown, pages: this.pages }) });
  }

  /** Reads the next page, or what failed once more. */
  async next(): Promise<void> {
    if (this.loading() || !this.more()) return;
    if (!this.page) return this.restart({ keep: true });
    await this.load({ page: this.page + 1, offset: this.rows().length + this.repeated });
  }

  /** Draws the rows bit by bit. Rows that were read before their list comes on screen begin anew with it. */
  draw(limit = this.screenful): void {
    const all = limit >= this.rows().length;
    this.limit.set(all ? Infinity : limit);
    if (!all) afterPaint(() => this.limit() === limit && this.draw(limit + FEW));
  }

  private async load(place: RowsPlace): Promise<void> {
    const run = ++this.run;
    const asked = moment();
    this.loading.set(true);
    this.failed.set(false);
    this.stale.set(false);
    try {
      const answer = await this.read(place);
      if (run !== this.run) return;
      if (answer.syncdate && this.outdated() && place.shown) throw new Error('Only the phone has answered');
      noteAsked(answer.rows, asked, answer.syncdate);
      this.take(answer, place);
    } catch (error) {
      if (run !== this.run) return;
      console.error('A page of rows could not be read', error);
      this.failed.set(true);
      this.failure.set(isRightMissing(error) ? 'refused' : isServersOwn(error) ? 'faulty' : 'failed');
      this.stale.set(!!place.shown);
    }
    this.loading.set(false);
  }

  private take({ rows, total, last, syncdate = '', pages }: RowsPage<T>, { page }: RowsPlace): void {
    const first = page === 1;
    const before = first ? [] : this.rows();
    const fresh = unseen(rows, before);
    const drawn = this.drawn().length;
    this.rows.set([...before, ...fresh]);
    this.draw(drawn ? drawn + FEW : this.screenful);
    this.repeated = (first ? 0 : this.repeated) + rows.length - fresh.length;
    // Past the end, the server counts nothing.
    if (first || total) this.total.set(total ?? 0);
    this.syncdate.set(syncdate);
    if (first && !syncdate) this.outdated.set(false);
    this.stale.set(this.outdated());
    this.more.set(!last && fresh.length > 0); // a server that ignores the page would be asked for ever
    this.page = this.pages = pages ?? page;
  }
}

/** Rows without an id are all different. */
function unseen<T>(rows: readonly T[], shown: readonly T[]): T[] {
  const idOf = (row: T) => (row as { id?: unknown } | null)?.id;
  const ids = new Set(shown.map(idOf));
  return rows.filter((row) => idOf(row) === undefined || (!ids.has(idOf(row)) && ids.add(idOf(row))));
}
