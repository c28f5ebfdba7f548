import { Injectable, inject, signal } from '@angular/core';
import { Subject, firstValueFrom, takeUntil } from 'rxjs';
import { setBadge } from '../device/badge';
import { OdooProvider } from '../server/odoo-provider';
import type { Envelope } from '../server/odoo-rpc';
import { LocalConfigProvider } from '../storage/local-config';
import { AppEvents } from './app-events';
import { NotificationProvider } from './notification-provider';
import { User } from './user';

export interface NewsCount {
  notification: number;
  chats: number;
  total: number;
}

const NO_NEWS: NewsCount = { notification: 0, chats: 0, total: 0 };

/**
 * How long a poll that has failed waits at most for its next try: less at first than later, since a server may have no bus.
 * Each app takes a random share of it, or all would ask at once when the server starts again.
 */
const SOON = 5000;
const SELDOM = 30_000;
/** A server that has no news yet holds the poll for longer than this. */
const SHORT = 1000;

/** Keeps unread counts current: one long poll on the server's bus, whose answers make every open screen count again. */
@Injectable({ providedIn: 'root' })
export class CommunicationProvider {
  private readonly config = inject(LocalConfigProvider);
  private readonly events = inject(AppEvents);
  private readonly notifications = inject(NotificationProvider);
  private readonly odoo = inject(OdooProvider);
  private readonly user = inject(User);
  /** What the last count found, for every badge on screen. */
  readonly news = signal(NO_NEWS);
  /** The highest bus notification taken so far, by server: each counts for itself. */
  private readonly last = new Map<string, number>();
  private readonly left = new Subject<void>();
  private isRunningPoll = false;
  private running: Promise<void> = Promise.resolve();
  private again: ReturnType<typeof setTimeout> | undefined;
  private pause = SOON;

  constructor() {
    addEventListener('online', () => this.wake());
    document.addEventListener('visibilitychange', () => !document.hidden && this.wake());
    // The next user sees nothing of the former one's, and needs a poll of their own at once.
    this.events.on('session:ended', () => {
      this.left.next();
      this.news.set(NO_NEWS);
      void setBadge(0);
    });
  }

  /**
   * Does nothing while a poll is running, or for a guest: whoever signs in next would hear nothing until that one ends. One
   * that ends without an answer begins again by itself after a while.
   */
  poll(): void {
    if (this.isRunningPoll || !this.config.isLogin()) return;
    clearTimeout(this.again);
    this.running = this.keepPolling();
  }

  /**
   * The phone is online again, or the app in front. A connection that broke meanwhile may not have told so, and the bus
   * forgets its news after a while: the poll begins anew, and open screens look for themselves.
   */
  private wake(): void {
    if (!this.config.isLogin()) return;
    this.left.next();
    void this.running.then(() => {
      this.pause = SOON;
      this.poll();
    });
    this.tellScreens();
  }

  /** Unread notifications and direct messages. A count that cannot be had is 0. */
  async getNewsCommunicationCount(): Promise<NewsCount | null> {
    const none = (error: unknown): number => {
      console.warn('getNewsCommunicationCount:', error);
      return 0;
    };
    const account = this.config.isLogin() && this.config.getAccount();
    const [notification, chats] = await Promise.all([
      this.notifications.getNewsCount().catch(none),
      this.countChats().catch(none),
    ]);
    if (account && !this.config.isCurrent(account)) return null; // the icon must not go on counting for somebody who has left
    const total = notification + chats;
    this.news.set({ notification, chats, total });
    try {
      if (total > 0) this.events.publish('notification:update:menu', { update: true });
      void setBadge(Math.max(total, 0));
      this.poll();
      return { notification, chats, total };
    } catch (error) {
      console.warn('Odoo.getUserInfo: ', error);
      return null;
    }
  }

  /** Unread messages of the direct chats. */
  async countChats(): Promise<number> {
    const { channel_slots } = await this.user.getUserChatInfo();
    const unread = channel_slots.channel_direct_message.map((chat) => chat.message_unread_counter);
    return unread.reduce((sum, count) => (count > 0 ? sum + count : sum), 0);
  }

  private async keepPolling(): Promise<void> {
    this.isRunningPoll = true;
    try {
      while (await this.pollOnce()) this.pause = SOON;
    } catch (error) {
      console.warn('CommunicationProvider.poll:', error);
    } finally {
      this.isRunningPoll = false;
    }
    // not behind the back of whoever looks elsewhere: `wake` begins anew for them
    this.again = setTimeout(() => !document.hidden && this.poll(), Math.random() * this.pause);
    this.pause = Math.min(2 * this.pause, SELDOM);
  }

  /** False when the server gave no list of news, or an empty one at once: a bus that does not wait is asked seldom. */
  private async pollOnce(): Promise<boolean> {
    const server = this.config.getServer();
    const last = this.last.get(server) ?? 0;
    const asked = Date.now();
    const params = { channels: [], last, options: { bus_presence_partner_ids: [], bus_inactivity: 100 } };
    const reply = this.odoo.sendRequestObservable<{ id: number }[]>('/longpolling/poll', params, 60000);
    const none: Envelope<never> = {};
    // The server is back when it holds a poll after one that failed, and may have forgotten the news since.
    const held = setTimeout(() => this.pause > SOON && this.tellScreens(), SHORT);
    const answer = firstValueFrom(reply.pipe(takeUntil(this.left)), { defaultValue: none });
    const { result } = await answer.finally(() => clearTimeout(held));
    // Never the news itself: it holds what people write to each other.
    console.debug('CommunicationProvider.poll:', Array.isArray(result) ? `${result.length} news` : 'no answer');
    if (!Array.isArray(result)) return false;
    if (!result.length && Date.now() - asked < SHORT) return false;
    this.last.set(server, Math.max(last, result.at(-1)?.id ?? 0));
    this.tellScreens();
    return true;
  }

  private tellScreens(): void {
    this.events.publish('communication:poll_update', { update: true });
    this.events.publish('notification:update', { update: true });
  }
}
