import { Injectable, Injector, effect, inject, signal, untracked } from '@angular/core';
import { NotificationProvider } from '../session/notification-provider';
import { SignIn } from '../session/sign-in';
import { TabBar } from '../shell/tab-bar';
import { onBackKey } from '../device/back-key';
import { badgeState, setBadge } from '../device/badge';
import { onDeepLink } from '../device/deep-links';
import { onPhone, ready } from '../device/platform';
import { startPush } from '../device/push';
import { hideSplashScreen } from '../device/splash-screen';
import { styleStatusBar } from '../device/status-bar';
import { reckonWithTextZoom } from '../device/text-zoom';
import { injectOverlays } from '../navigation/inject-overlays';
import { Loadings } from '../navigation/loadings';
import { followOverlays, isSaving } from '../navigation/overlay-steps';
import type { PageName } from '../navigation/page-names';
import { Pages } from '../navigation/pages';
import { Trail } from '../navigation/trail';
import type { OnClickEvents } from '../records/link-router';

/** Most visits of a browser begin at an address of the app's own, such as "/" or "/term", which names no record. */
const OWN_ADDRESS = /^\/(?!web$)[\w-]*$/;

const recordLink = ({ pathname, search, hash }: URL) => pathname + search + hash;

const logged = (what: string) => (error: Error) => console.warn(`${what}: ${error.message}`);

/** The start's sign-in, links, and the phone's part of the start. A browser goes without what it lacks. */
@Injectable({ providedIn: 'root' })
export class StartUp {
  private readonly injector = inject(Injector);
  private readonly loadings = inject(Loadings);
  private readonly notifications = inject(NotificationProvider);
  private readonly pages = inject(Pages);
  private readonly overlays = injectOverlays();
  private readonly signIn = inject(SignIn);
  private readonly tabs = inject(TabBar);
  private readonly trail = inject(Trail);
  /** The start's sign-in has had its answer, and whoever was refused is signed out. */
  private readonly resumed = signal(false);
  /** A link to a record, or a page that an address has named, until there is a signed-in app to open it in. */
  readonly waiting = signal<URL | PageName | null>(null);

  constructor() {
    effect(() => {
      const link = this.waiting();
      if (!link || !this.resumed() || !this.tabs.ready()) return;
      this.waiting.set(null);
      if (typeof link === 'string') return void untracked(() => this.pages.push(link));
      untracked(() => this.records())
        .then((records) => records.onClick_Component({ url: recordLink(link) }))
        .catch(logged('The link'));
    });
  }

  async run(): Promise<void> {
    reckonWithTextZoom();
    const resuming = this.signIn.resume().then(() => this.resumed.set(true)); // while menu, tabs and wall load
    // At once: a browser's address changes as soon as the first page is there.
    onDeepLink((link) => this.open(link, resuming)).catch(logged('Deep links'));
    followOverlays(this.trail);
    onBackKey(() => isSaving() || this.trail.undo());
    addEventListener('beforeunload', (event) => isSaving() && event.preventDefault()); // the browser asks
    addEventListener('storage', () => void this.signIn.follow()); // comes from the browser's other tabs
    await ready();
    void styleStatusBar();
    void hideSplashScreen();
    this.overlays().catch(logged('Overlays')); // now, so that an alert can still be shown when the line is gone
    badgeState().then(({ supported }) => console.log('App icon badge:', supported), logged('App icon badge'));
    if (onPhone()) this.startPush().catch(logged('Push messages'));
  }

  private open(link: URL, resuming: Promise<void>): void {
    if (link.pathname === '/web/reset_password') {
      const token = link.searchParams.get('token') ?? '';
      void resuming.then(() => this.pages.pushOverAll('ResetPasswordPage', { token })); // a sign-out would take it away
    } else if (onPhone() || !OWN_ADDRESS.test(link.pathname)) {
      this.keep(link).catch(logged('The link'));
    }
  }

  /** A phone hands over more than can be opened: of the server's own screens the system only sees "/web". */
  private async keep(link: URL): Promise<void> {
    const records = await this.records();
    if (records.knows(recordLink(link))) {
      this.waiting.set(link);
      return;
    }
    console.error(`Nobody knows the link "${link.pathname}"`);
    if (onPhone()) await this.loadings.alert('COMUN_LINK_UNKNOWN');
  }

  /** What opens records is needed seldom enough to be loaded then. */
  private async records(): Promise<OnClickEvents> {
    const { OnClickEvents } = await import('../records/link-router');
    return this.injector.get(OnClickEvents);
  }

  private async startPush(): Promise<void> {
    await startPush({
      token: (token) => void this.notifications.setNotificatiosToken(token),
      message: (message) => this.notifications.processOnNotificationOnline(message),
    });
    void setBadge();
  }
}
