import { db } from './database';
import { LocalRecord } from './local-record';

/** A push message received on this phone. */
export class NotificationPush extends LocalRecord {
  static override readonly store = 'notificationPush';

  declare body?: string;
  declare type?: number;
  declare idevent?: number;
  declare date?: string;
  declare read?: 0 | 1;

  constructor(public title: string) {
    super();
  }

  /** Newest first. */
  static async all(): Promise<NotificationPush[]> {
    return (await this.list()).reverse();
  }

  static async countUnread(): Promise<number> {
    return (await db()).countFromIndex(this.store, 'read', 0);
  }

  static async markAllRead(): Promise<1> {
    try {
      for (const notice of await this.list('read', 0)) await notice.markRead();
    } catch (error) {
      console.warn('Error Notifications markAllRead: ', error);
    }
    return 1;
  }

  static async deleteAll(): Promise<void> {
    await (await db()).clear(this.store);
  }

  async markRead(): Promise<void> {
    if (this.id === undefined) return;
    const work = (await db()).transaction(this.store, 'readwrite');
    const row = (await work.store.get(this.id)) as object | undefined;
    if (row) await work.store.put({ ...row, read: 1 });
    await work.done;
    this.read = 1;
  }
}
