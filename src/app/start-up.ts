import { Injectable, Injector, inject } from '@angular/core';
import { NotificationProvider } from '../account/notification-provider';
import { badgeState } from '../device/badge';
import { onPhone, ready } from '../device/platform';
import { startPush } from '../device/push';
import { hideSplashScreen } from '../device/splash-screen';
import { styleStatusBar } from '../device/status-bar';
import { DeepLinks } from '../navigation/deep-links';
import { Pages } from '../navigation/pages';

const logged = (what: string) => (error: Error) => console.warn(`${what}: ${error.message}`);

/** The phone's part of the start. A browser goes without what it lacks. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly links = inject(DeepLinks);
  private readonly injector = inject(Injector);
  private readonly notifications = inject(NotificationProvider);
  private readonly pages = inject(Pages);

  async run(): Promise<void> {
    // First of all: a browser's address changes as soon as the first page is there.
    this.links.on('/web/reset_password', (link) =>
      this.pages.pushOverAll('ResetPasswordPage', { token: link.searchParams.get('token') ?? '' }),
    );
    this.links.on(/./, (link) => this.openRecord(link).catch(logged('The link')));
    this.links.listen().catch(logged('Deep links'));
    await ready();
    void styleStatusBar();
    void hideSplashScreen();
    badgeState().then(({ supported }) => console.log('App icon badge:', supported), logged('App icon badge'));
    if (onPhone()) this.startPush().catch(logged('Push messages'));
  }

  /** Any other link may name a record. What opens those is needed seldom enough to be loaded then. */
  private async openRecord({ pathname, search, hash }: URL): Promise<void> {
    const { OnClickEvents } = await import('../navigation/link-router');
    await this.injector.get(OnClickEvents).onClick_Component({ url: pathname + search + hash });
  }

  private startPush(): Promise<void> {
    return startPush({
      token: (token) => void this.notifications.setNotificatiosToken(token),
      message: (message) => this.notifications.processOnNotificationOnline(message),
    });
  }
}
