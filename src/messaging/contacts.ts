import { inject, signal } from '@angular/core';
import { OdooProvider } from '../server/odoo-provider';
import type { Domain, Many2one } from '../server/types';
import { PagedRows, type RowsPage, type RowsPlace } from '../ui/list/paged-rows';

export type Presence = 'online' | 'away' | 'offline';

export interface ChatUser {
  readonly id: number;
  readonly name: string;
  readonly image: string | false;
  readonly im_user_status: Presence | false;
  readonly display_name: string;
  readonly login_date: string | false;
  readonly partner_id?: Many2one;
}

const PAGE = 25;

export const userListModel = ['name', 'image', 'im_user_status', 'display_name', 'login_date'];

/** People to write to, page by page. Make one where `inject` may be called. */
export class Contacts {
  readonly search = signal('');
  readonly list = new PagedRows<ChatUser>((place) => this.read(place));
  private readonly odoo = inject(OdooProvider);

  constructor(
    private readonly fields: readonly string[],
    /** Whom a search offers, or whom the list holds without one. */
    private readonly condition: (search: string) => Domain,
  ) {}

  find(text: string): void {
    if (text === this.search()) return;
    this.search.set(text);
    void this.list.restart();
  }

  private async read({ offset, shown = 0 }: RowsPlace): Promise<RowsPage<ChatUser>> {
    const limit = Math.max(PAGE, shown);
    const { records, length, syncdate } = await this.odoo.searchRead4List<ChatUser>(
      'res.users',
      this.condition(this.search()),
      this.fields,
      {},
      '',
      offset,
      limit,
    );
    return { rows: records, total: length, last: !records.length || offset + records.length >= length, syncdate };
  }
}
