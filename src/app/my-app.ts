import { Component, afterNextRender, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { config_inicial_server_url } from '../config';
import { addressOf } from '../navigation/address';
import { START_PAGE, type PageName } from '../navigation/page-names';
import { PageStack } from '../navigation/page-stack';
import { TABS, TabBar } from '../shell/tab-bar';
import {
  LocalConfigProvider,
  applyLanguage,
  storageKeyFlag_FirstRun,
  storageKeyObject_NumberofDelayAds,
  storageKeyObject_NumberofViewAds,
} from '../storage/local-config';
import { FOR_GUESTS, PAGES } from './pages';
import { StartUp } from './start-up';

/** The menu for whoever has a password stored: it does not wait for the start's sign-in. */
export const startPage = (config: LocalConfigProvider) => (): PageName => (config.isLogin() ? 'MenuPage' : 'LoginPage');

/** Before the first screen: who is signed in, and the texts. */
export async function prepare(): Promise<void> {
  const config = inject(LocalConfigProvider);
  const texts = inject(TranslateService).setFallbackLang(applyLanguage(config.getLang()));
  await Promise.all([config.load(), firstValueFrom(texts)]);
}

const isAddressed = (name: PageName): boolean => location.pathname === `/${addressOf(name)}`;

/**
 * A page opened by its address stands alone, unless it is one of the tabs. After a reload the app begins anew, and so
 * it does where the browser comes back to a step of the app's own: what the page was handed is gone.
 */
function pageByAddress(): PageName | undefined {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const { step = 0 } = (history.state ?? {}) as { step?: number };
  if (visit?.type === 'reload' || step > 0 || isAddressed('TabsPage') || TABS.some(({ page }) => isAddressed(page)))
    return undefined;
  return (Object.keys(PAGES) as PageName[]).find(isAddressed);
}

@Component({
  selector: 'app-root',
  imports: [IonApp, PageStack],
  template: '<ion-app><app-page-stack [root]="rootPage" /></ion-app>',
})
export class MyApp {
  protected readonly rootPage: PageName;
  private readonly config = inject(LocalConfigProvider);

  constructor() {
    if (!this.config.getFlag(storageKeyFlag_FirstRun)) {
      this.config.setServer(config_inicial_server_url);
      this.config.setFlag(storageKeyFlag_FirstRun, true);
      void this.config.setPass(''); // some phones keep passwords when an app is deleted
    }
    inject(TabBar).openOn(TABS.findIndex(({ page }) => isAddressed(page)));
    const named = pageByAddress();
    const opens = named && (this.config.isLogin() || FOR_GUESTS.includes(named));
    this.rootPage = opens ? named : inject(START_PAGE)();
    this.config.setObject(storageKeyObject_NumberofDelayAds, 0);
    this.config.setObject(storageKeyObject_NumberofViewAds, 0);
    const startUp = inject(StartUp); // not before the server's address stands
    if (named && !opens) startUp.waiting.set(named);
    afterNextRender(() => startUp.run());
  }
}
