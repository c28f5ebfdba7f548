import { Injectable, inject } from '@angular/core';
import { BaseOnClickEvents } from './link-router';
import type { PageName } from '../navigation/page-names';
import { Pages } from '../navigation/pages';
import { LocalConfigProvider } from '../storage/local-config';

const storageKeyObject_PositionRecovery = 'objectpositionrecovery';

/** A place in the app: a page, or the detail of a product. */
export type PositionRecovery = { isDirectPage: true; pageName: PageName } | { isDirectPage: false; id: number };

/** Keeps a place in the app to reopen after signing in. */
@Injectable({ providedIn: 'root' })
export class RecoveryPositionAfterLogin {
  private readonly config = inject(LocalConfigProvider);
  private readonly links = inject(BaseOnClickEvents);
  private readonly pages = inject(Pages);

  setPosition(position: PositionRecovery): void {
    this.config.setObject(storageKeyObject_PositionRecovery, position);
  }

  getPosition(): PositionRecovery | null {
    return this.config.getObject(storageKeyObject_PositionRecovery);
  }

  removePosition(): void {
    this.config.removeObject(storageKeyObject_PositionRecovery);
  }

  /** Opens the stored place, once, over the page in front. */
  doRecoveryPosition(): void {
    const position = this.getPosition();
    if (!position) return;
    console.info('doRecoveryPosition:', position);
    if (position.isDirectPage) void this.pages.push(position.pageName);
    else void this.links.onClick_Component({ url: `/product/melvaro-${position.id}` });
    this.removePosition();
  }
}
