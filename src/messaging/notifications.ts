import { inject, signal } from '@angular/core';
import { AppEvents } from '../session/app-events';
import { CommunicationProvider } from '../session/communication-provider';
import { User } from '../session/user';
import { BaseOnClickEvents } from '../records/link-router';
import { OdooProvider } from '../server/odoo-provider';
import type { Many2one } from '../server/types';
import type { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { PagedRows, type RowsPage, type RowsPlace, steady } from '../ui/list/paged-rows';

export interface Notification {
  readonly id: number;
  /** Unread. */
  readonly needaction: boolean;
  readonly author_id: Many2one;
  readonly body: string | false;
  readonly date: string;
  /** Leads to the record that the notification is about. */
  readonly url: string | false;
}

/** What the list shows and does, whether its rows are the server's or the phone's. */
export interface NotificationSource {
  readonly list: PagedRows<Notification>;
  refresh(): Promise<void>;
  itemSelected(row: Notification): unknown;
  showConfirmUnreadAll(): Promise<void>;
  showConfirmDeleteAll?(): Promise<void>;
}

export const notificationModel = ['needaction', 'create_date', 'author_id', 'body', 'date', 'subject', 'url'];

const PAGE = 25;

/**
 * What the network has told the user, unread first.
 * Make one as a field of the page and show it with `<app-notification-list [notifications]="notifications" />`.
 */
export class Notifications implements NotificationSource {
  readonly list = new PagedRows<Notification>((place) => this.read(place));
  /** Unread messages of the direct chats, as `countChatBadge` found them. */
  readonly msgBadge = signal(0);

  private readonly account = inject(User);
  private readonly communication = inject(CommunicationProvider);
  private readonly events = inject(AppEvents);
  private readonly links = inject(BaseOnClickEvents);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly marking = new OneAtATime();
  private subtype: Promise<number> | undefined;
  /** Where the next page begins on the server. */
  private next = 0;

  /** When the page comes into view. The rows do not wait for the user's own data, and stay where they are. */
  async enter(): Promise<void> {
    if (!(await this.user())) return this.list.more.set(false); // nobody has signed in here
    if (!this.list.rows().length) await this.list.restart();
    // Some thirty requests: on a weak line, the rows would wait behind them. Somebody else may have signed in meanwhile.
    const user = await this.user();
    if (user) void this.account.getUserInfo(user);
  }

  async refresh(): Promise<void> {
    this.publish();
    await this.list.restart({ keep: true });
  }

  /** Opens what the notification is about, which also counts as having read it. */
  itemSelected(row: Notification): void {
    void this.markRead(row);
    if (row.url) void this.links.onClick_Component({ url: row.url });
  }

  /** Those that are not loaded yet stay unread, and come first then. */
  async showConfirmUnreadAll(): Promise<void> {
    if (!(await this.loadings.confirm('NOTIFICATION_ALERT_UNREAD_MSJ'))) return;
    const done = await this.marking.run(async () => {
      await this.mark(this.getIdsNeedaction());
      return true;
    });
    if (done) await this.refresh();
  }

  /** No screen shows this count yet. */
  async countChatBadge(): Promise<void> {
    try {
      this.msgBadge.set(await this.communication.countChats());
      this.events.publish('notification:update:msg', { update: true });
    } catch (error) {
      console.warn('Notifications.countChatBadge:', error);
    }
  }

  private user(): Promise<Users | undefined> {
    return this.account.loadLocalUserInfo().catch(() => undefined);
  }

  private getIdsNeedaction(): number[] {
    return this.list.rows().flatMap(({ id, needaction }) => (needaction ? id : []));
  }

  /** Shows at once, and is put back when it fails. */
  private async markRead(row: Notification): Promise<void> {
    this.show(row, false);
    try {
      await this.mark(row.id);
      if (row.needaction && this.next) this.next--; // those behind it have moved up
      this.publish();
    } catch (error) {
      this.show(row, row.needaction);
      await this.loadings.showError(error);
    }
  }

  private show({ id }: Notification, needaction: boolean): void {
    this.list.rows.update((rows) => rows.map((row) => (row.id === id ? { ...row, needaction } : row)));
  }

  private mark(ids: number | readonly number[]): Promise<unknown> {
    return this.odoo.call('mail.message', 'mark_all_as_read', [null, [['id', '=', ids]]], {});
  }

  private publish(): void {
    this.events.publish('notification:update', { update: true });
  }

  private async read({ page, shown = 0 }: RowsPlace): Promise<RowsPage<Notification>> {
    const [{ partner_id }, subtype] = await Promise.all([this.account.loadLocalUserInfo(), this.getXmlRef()]);
    const domain = [
      ['subtype_id', '=', subtype],
      ['message_type', '=', 'notification'],
      ['partner_ids', '=', partner_id],
    ] as const;
    const offset = page === 1 ? 0 : this.next;
    const { records, length, syncdate } = await this.odoo.searchRead4List<Notification>(
      'mail.message',
      domain,
      notificationModel,
      {},
      steady('needaction desc, create_date desc'),
      offset,
      Math.max(PAGE, shown),
    );
    this.next = offset + records.length;
    return { rows: records, last: !records.length || this.next >= length, syncdate };
  }

  /** Which kind of message a notification is; asked again when that failed. */
  private getXmlRef(): Promise<number> {
    return (this.subtype ??= this.odoo
      .getXmlId('website_social_notification.mt_social_notify')
      .catch((error: unknown) => {
        this.subtype = undefined;
        throw error;
      }));
  }
}
