import { inject } from '@angular/core';
import { isFirstPage } from '../../navigation/first-page';
import type { Domain } from '../../server/types';
import { type DocumentRule, OfficeUser } from './office-user';

export interface ScopeOptions {
  /**
   * The conditions of every query, also of the groups'. A function is asked once, when the page is first shown. It may
   * ask the server: nothing is listed until it has answered, and its failure is told.
   */
  readonly domain: Domain | (() => Domain | Promise<Domain>);
  /** Who sees only his own documents. A function gives no rule where the page's parameters lift it. */
  readonly own?: DocumentRule | (() => DocumentRule | undefined);
  /** Refreshes the user beside the first read, as a list with a rule does anyway. */
  readonly refreshesUser?: boolean;
  /** Signs in before the first read when no page lies beneath. */
  readonly signsIn?: boolean;
}

interface Listener {
  /** The server's groups give the user other documents than the stored ones did. */
  changed(): void;
  failed(error: unknown): void;
}

/** Which records a list is about, before any filter or search. Make one where the page is made. */
export class ListScope {
  private readonly user = inject(OfficeUser);
  private readonly isFirst = isFirstPage();
  private base: Promise<Domain> | undefined;
  private own: Domain = [];

  constructor(
    private readonly options: ScopeOptions,
    private readonly listener: Listener,
  ) {}

  /** What failed is asked again. */
  async domain(): Promise<Domain> {
    const base = await (this.base ??= this.ask().catch((error: unknown) => {
      this.base = undefined;
      throw error;
    }));
    return [...base, ...this.own];
  }

  private async ask(): Promise<Domain> {
    const { domain, own, refreshesUser, signsIn } = this.options;
    if (signsIn && this.isFirst) await this.user.signInAgain();
    const rule = typeof own === 'function' ? own() : own;
    if (rule) await this.restrict(rule);
    else if (refreshesUser) void this.user.refresh();
    try {
      return await (typeof domain === 'function' ? domain() : domain);
    } catch (error) {
      this.listener.failed(error);
      throw error;
    }
  }

  /** The list does not wait for the server's groups, unless the phone knows none. */
  private async restrict(rule: DocumentRule): Promise<void> {
    const stored = await this.user.stored();
    const fresh = this.user.refresh();
    this.own = this.user.ownDocuments(rule, stored?.grups ? stored : await fresh);
    void fresh.then((user) => {
      const own = this.user.ownDocuments(rule, user);
      if (!user || own.length === this.own.length) return;
      this.own = own;
      this.listener.changed();
    });
  }
}
