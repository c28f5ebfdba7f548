import { Injectable, inject } from '@angular/core';
import type { FieldList } from '../../server/controller-form';
import { OdooProvider } from '../../server/odoo-provider';
import type { Answer } from '../../server/types';
import { AS_ADMIN } from '../reads';

export interface Community {
  readonly id: number;
  readonly display_name: string;
  follow_me: boolean;
  follow_me_count: number;
  views: number;
}

export interface CommunitySearch {
  readonly fields?: { readonly items: FieldList; readonly pager?: readonly [] };
  readonly name?: string;
  /** Counts from 1; 0 asks for the first page, too. */
  readonly page?: number;
  readonly sorting?: string;
  /** Only those whom the user follows. */
  readonly follow?: true;
  /** Conditions as JSON text. */
  readonly search?: string;
}

interface CommunityReply<T> {
  readonly items: T[];
  readonly pager?: { readonly total: number; readonly page_count: number };
}

/** Partners as communities, and who follows them. */
@Injectable({ providedIn: 'root' })
export class getDataFollow {
  private readonly odoo = inject(OdooProvider);

  getCommunitys<T = Community>(search: CommunitySearch): Promise<Answer<CommunityReply<T>>> {
    return this.odoo.readRequest('/website/app/search/follow', search);
  }

  /**
   * Follows each of them or no more. The server turns round what it has, which is not what the phone knows when a list is
   * old or the answer to a former save was lost: so it is asked first.
   */
  async setFollowed(wanted: ReadonlyMap<number, boolean>): Promise<void> {
    const args = [[...wanted.keys()], ['follow_me']];
    const now = await this.odoo.callCreate<Community[]>('res.partner', 'read', args, {}, AS_ADMIN);
    const ids = now.flatMap(({ id, follow_me }) => (follow_me === wanted.get(id) ? [] : id));
    if (ids.length) await this.setFanCommunity(ids);
  }

  /** Turns round whether the user follows each of them. */
  setFanCommunity(ids: readonly number[]): Promise<unknown> {
    return this.odoo.sendRequest('/website/app/toggle_follow', { ids });
  }
}
