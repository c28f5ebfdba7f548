import { computed, inject, signal } from '@angular/core';
import { SignIn } from '../../session/sign-in';
import { User } from '../../session/user';
import { isFirstPage } from '../../navigation/first-page';
import { onEnter } from '../../navigation/on-enter';
import type { PageName, PageParams } from '../../navigation/page-names';
import type { Users } from '../../storage/users';
import { OfficeUser } from './office-user';

type Target = { [N in PageName]: { readonly page: N; readonly params?: PageParams<N> } }[PageName];

/** A way into one area or list. */
export type Tile = Target & {
  readonly title: string;
  readonly icon: string;
  /** Shown to whoever has any of them; without groups, to everybody. */
  readonly groups?: readonly string[];
};

export interface HubOptions {
  readonly title: string;
  /** Two tiles to a row; one that stands alone takes the row. */
  readonly rows: readonly (readonly Tile[])[];
}

/** Tiles that lead on. Make one as a field of the page and show it with `<app-tile-hub [hub]="hub" />`. */
export class TileHub {
  readonly rows = computed(() =>
    this.options.rows.map((row) => row.filter((tile) => this.isOpen(tile))).filter((row) => row.length),
  );
  readonly state = computed(() => (this.rows().length ? 'rows' : this.progress()));

  private readonly account = inject(User);
  private readonly office = inject(OfficeUser);
  private readonly session = inject(SignIn);
  private readonly user = signal<Users | null>(null);
  private readonly progress = signal<'loading' | 'failed' | 'empty'>('loading');
  private signedIn = !isFirstPage();

  constructor(readonly options: HubOptions) {
    onEnter(() => this.load());
  }

  /** The groups may have changed since the last time. */
  async load(): Promise<void> {
    this.progress.set('loading');
    this.signedIn ||= await this.session.again();
    if (!this.signedIn) return this.progress.set('failed');
    this.user.set(await this.account.loadLocalUserInfo().catch(() => null)); // what the phone knows shows at once
    this.user.set(await this.office.load());
    this.progress.set('empty');
  }

  private isOpen({ groups }: Tile): boolean {
    return !groups || groups.some((group) => this.account.belongsGroup(this.user(), group));
  }
}
