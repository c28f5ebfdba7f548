// No screen uses this yet, and no start loads it: both notification pages show the server's.
import { computed, inject } from '@angular/core';
import { SERVER_DATETIME, dayjs } from '../dates';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { NotificationPush } from '../storage/notification-push';
import { PagedRows } from '../ui/list/paged-rows';
import { toHtml } from '../ui/pipes/to-html';
import type { Notification, NotificationSource } from './notifications';

/** The push messages that this phone has kept, for `<app-notification-list>`. Make one where `inject` may be called. */
export class LocalNotifications implements NotificationSource {
  readonly list = new PagedRows(async () => ({ rows: (await NotificationPush.all()).map(rowOf), last: true }));
  readonly menuBadge = computed(() => this.list.rows().filter(({ needaction }) => needaction).length);

  private readonly loadings = inject(Loadings);
  private readonly changing = new OneAtATime();

  refresh(): Promise<void> {
    return this.list.restart({ keep: true });
  }

  itemSelected({ id }: Notification): Promise<void> {
    return this.change(async () => (await stored(id))?.markRead());
  }

  onClick_delete({ id }: Notification): Promise<void> {
    return this.change(async () => (await stored(id))?.delete());
  }

  async showConfirmUnreadAll(): Promise<void> {
    if (await this.loadings.confirm('NOTIFICATION_ALERT_UNREAD_MSJ'))
      await this.change(() => NotificationPush.markAllRead());
  }

  async showConfirmDeleteAll(): Promise<void> {
    if (await this.loadings.confirm('NOTIFICATION_ALERT_DELETE_MSJ'))
      await this.change(() => NotificationPush.deleteAll());
  }

  private async change(work: () => Promise<unknown>): Promise<void> {
    await this.changing.run(work, { text: null, reads: true, done: () => this.refresh() });
  }
}

const stored = async (id: number) => (await NotificationPush.all()).find((notice) => notice.id === id);

/** A notice is plain text, and its date is of the phone's clock, with a word behind it. */
function rowOf({ id = 0, title, body = '', date = '', read }: NotificationPush): Notification {
  const received = dayjs(date.slice(0, 'YYYY-MM-DD HH:mm'.length));
  return {
    id,
    needaction: !read,
    author_id: false,
    body: `<b>${toHtml(title)}</b><br>${toHtml(body)}`,
    date: received.isValid() ? received.utc().format(SERVER_DATETIME) : '',
    url: false,
  };
}
