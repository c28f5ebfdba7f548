import { Injectable, inject } from '@angular/core';
import { dayjs } from '../dates';
import type { PushMessage } from '../device/push';
import { isUnreachable } from '../server/failures';
import { OdooProvider } from '../server/odoo-provider';
import { OdooRPCService } from '../server/odoo-rpc';
import { LocalConfigProvider, storageKeyObject_NotificationsPushToken as TOKEN } from '../storage/local-config';
import { NotificationPush } from '../storage/notification-push';
import { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { AppEvents } from './app-events';

const REGISTRATION = 'objectnotificationpushregistration';

/** Whom the server sends this phone's push messages to. */
interface Registration {
  server: string;
  partner_id: number;
  token: string;
}

/** Push messages: who gets them on this phone, and what happens when one arrives. */
@Injectable({ providedIn: 'root' })
export class NotificationProvider {
  private readonly config = inject(LocalConfigProvider);
  private readonly events = inject(AppEvents);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly rpc = inject(OdooRPCService);
  /** Outlives the stored one, which goes at sign-out: whoever signs in next gets it. */
  private token = this.config.getObject<string>(TOKEN);
  private last: Promise<unknown> = Promise.resolve();

  /** The phone names its token, at each start and whenever it changes. */
  setNotificatiosToken(token: string): Promise<void> {
    this.token = token;
    this.config.setObject(TOKEN, token);
    return this.inTurn(() => this.register(false));
  }

  /** Registers the phone's token for whoever is signed in now. Call it after every sign-in, once name, password and row are stored. */
  updateToken(): Promise<void> {
    if (this.token) this.config.setObject(TOKEN, this.token);
    return this.inTurn(() => this.register(true));
  }

  /**
   * Withdraws the token of whoever is signed in, through `client`, which may still speak for them once they have left: 1
   * when the server took it, else -1. Never fails.
   */
  deleteToken(client = this.rpc): Promise<1 | -1> {
    const token = this.config.getObject<string>(TOKEN);
    this.config.removeObject(TOKEN);
    const owner = this.partner().catch(() => undefined); // now: a sign-out empties the phone
    return this.inTurn(async () => {
      try {
        const partner_id = await owner;
        if (!partner_id) return -1;
        await this.send(partner_id, token, false, client);
        this.config.removeObject(REGISTRATION);
        return 1;
      } catch {
        return -1;
      }
    });
  }

  /** Android hands over a tapped notice without its texts: whoever tapped it has read them. */
  processOnNotificationOnline(message: PushMessage): void {
    if (message.title || message.body) this.alert(message);
    this.events.publish('notification:update', { update: true });
  }

  /** As `processOnNotificationOnline`, and keeps the message on the phone. */
  processOnNotificationLocal({ title, body, data }: PushMessage): void {
    const notice = Object.assign(new NotificationPush(title), {
      body,
      type: parseInt(String(data.type), 10),
      idevent: parseInt(String(data.idevent), 10),
      date: dayjs.utc(String(data.date)).local().format('YYYY-MM-DD HH:mm a'),
      read: 0,
    });
    notice.save().catch((error: unknown) => console.warn('NotificationProvider:', error));
    this.processOnNotificationOnline({ title, body, data });
  }

  alert({ title, body }: Pick<PushMessage, 'title' | 'body'>): void {
    void this.loadings.alert(body, title, 'COMUN_BTN_OK');
  }

  /** How many social notifications are unread. */
  getNewsCount(): Promise<number> {
    return this.odoo.sendRequest('/website_social_notification/inbox/news_count', {});
  }

  /** Unless `again`, what the server has taken already is not sent a second time. */
  private async register(again: boolean): Promise<void> {
    const { token } = this;
    if (!token || !this.config.isLogin() || !this.config.getNotifications()) return;
    try {
      const partner_id = await this.partner();
      if (!partner_id) return;
      const server = this.config.getServer();
      const former = this.config.getObject<Registration>(REGISTRATION);
      const here = former?.server === server;
      if (here && former.partner_id === partner_id && former.token === token && !again) return;
      if (here && former.partner_id !== partner_id) await this.withdraw(former);
      await this.send(partner_id, token, true);
      this.config.setObject(REGISTRATION, { server, partner_id, token } satisfies Registration);
    } catch (error) {
      console.warn('The push token is not registered:', error);
    }
  }

  /** A server that refuses has answered; one that is out of reach is asked again with the next registration. */
  private async withdraw({ partner_id, token }: Registration): Promise<void> {
    try {
      await this.send(partner_id, token, false);
    } catch (error) {
      if (isUnreachable(error)) throw error;
    }
  }

  private send(partner_id: number, token: string | null, add: boolean, client = this.rpc): Promise<unknown> {
    return client.call('res.partner', 'set_token', [partner_id], { token, lan: this.config.getLang(), add });
  }

  private async partner(): Promise<number | undefined> {
    return (await Users.getByUsername(this.config.getUser()))?.partner_id;
  }

  /** One after another, so that a withdrawal never overtakes the registration before it. */
  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    const result = this.last.then(work);
    this.last = result;
    return result;
  }
}
