import { computed, inject, signal } from '@angular/core';
import { SignIn } from '../../session/sign-in';
import { User } from '../../session/user';
import { isFirstPage } from '../../navigation/first-page';
import { leadsTo } from '../../navigation/leads-to';
import { Loadings } from '../../navigation/loadings';
import { onEnter } from '../../navigation/on-enter';
import type { PageName, PageParams } from '../../navigation/page-names';
import { syncdateOf } from '../../server/types';
import type { Users } from '../../storage/users';
import { OfficeUser } from './office-user';

type Target = { [N in PageName]: { readonly page: N; readonly params?: PageParams<N> } }[PageName];
type Counts = Readonly<Partial<Record<string, number>>>;

/** A way into one area or list. */
export type Tile = Target & {
  readonly title: string;
  readonly icon: string;
  /** Shown to whoever has any of them, or to any user whom the phone knows; without groups, to everybody. */
  readonly groups?: readonly string[] | 'any user';
  /** The name of its number among the hub's `counts`. */
  readonly count?: string;
};

export interface HubOptions {
  readonly title: string;
  /** Two tiles to a row; one that stands alone takes the row. */
  readonly rows: readonly (readonly Tile[])[];
  /**
   * Reads that give numbers by name, and a `syncdate` with those of the phone. They go side by side, once; one that the
   * server has not answered goes again at the next showing.
   */
  readonly counts?: readonly (() => Promise<object>)[];
  /** A plain menu: it neither signs in nor reads the user. */
  readonly local?: boolean;
}

/** Tiles that lead on. Make one as a field of the page and show it with `<app-tile-hub [hub]="hub" />`. */
export class TileHub {
  readonly rows = computed(() =>
    this.options.rows.map((row) => row.filter((tile) => this.isOpen(tile))).filter((row) => row.length),
  );
  readonly state = computed(() => (this.rows().length ? 'rows' : this.progress()));
  readonly counts = signal<Counts>({});
  /** Set when some of them come from the phone. */
  readonly syncdate = signal('');

  private readonly account = inject(User);
  private readonly loadings = inject(Loadings);
  private readonly office = inject(OfficeUser);
  private readonly session = inject(SignIn);
  private readonly user = signal<Users | null>(null);
  private readonly progress = signal<'loading' | 'failed' | 'empty'>('loading');
  private readonly uncounted: (() => Promise<object>)[];
  private signedIn = !isFirstPage();

  constructor(readonly options: HubOptions) {
    this.uncounted = [...(options.counts ?? [])];
    if (!options.local) onEnter(() => this.load());
    leadsTo(() => this.rows().flatMap((row) => row.map(({ page }) => page)));
  }

  /** The groups may have changed since the last time. */
  async load(): Promise<void> {
    this.progress.set('loading');
    this.signedIn ||= await this.session.again();
    if (!this.signedIn) return this.progress.set('failed');
    void this.count();
    this.user.set(await this.office.stored()); // what the phone knows shows at once
    this.user.set(await this.office.refresh());
    this.progress.set('empty');
  }

  private async count(): Promise<void> {
    const reads = this.uncounted.splice(0).map(async (read) => {
      const found = await read().catch((error: unknown) => {
        console.warn('The tiles could not be counted:', error);
        return undefined;
      });
      const syncdate = syncdateOf(found);
      if (syncdate) this.syncdate.set(syncdate);
      if (syncdate || !found) this.uncounted.push(read);
      this.counts.update((counts) => ({ ...counts, ...found }));
      return found;
    });
    const found = await Promise.all(reads);
    if (reads.length && !this.uncounted.length) this.syncdate.set('');
    if (found.includes(undefined)) await this.loadings.showError();
  }

  private isOpen({ groups }: Tile): boolean {
    if (groups === 'any user') return !!this.user();
    return !groups || groups.some((group) => this.account.belongsGroup(this.user(), group));
  }
}
