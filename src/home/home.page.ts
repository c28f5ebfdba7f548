import { Component, computed, inject, signal, viewChildren } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { qrCodeOutline } from 'ionicons/icons';
import { Pages } from '../navigation/pages';
import { RequestCard } from '../records/requests/request-card';
import { FAILURES, ListState } from '../ui/list/list-state';
import { OfflineBar } from '../ui/page/offline-bar';
import {
  EventSlideListComponent,
  type HomeSlides,
  LawfirmSlideListComponent,
  LawyerSlideListComponent,
  NotarySlideListComponent,
  NotaryofficeSlideListComponent,
  ServiceSlideListComponent,
  TranslationcompanySlideListComponent,
  TranslatorSlideListComponent,
} from './slide-lists';
import { TopbarComponent } from './topbar';

/** The shop window: what is looked at most, and what comes next. */
@Component({
  selector: 'app-home',
  imports: [
    EventSlideListComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonSpinner,
    LawfirmSlideListComponent,
    LawyerSlideListComponent,
    ListState,
    NotarySlideListComponent,
    NotaryofficeSlideListComponent,
    OfflineBar,
    RequestCard,
    ServiceSlideListComponent,
    TopbarComponent,
    TranslatePipe,
    TranslationcompanySlideListComponent,
    TranslatorSlideListComponent,
  ],
  templateUrl: './home.page.html',
  styles: `
    .scan {
      margin-inline: auto 8px;
      color: var(--ion-color-primary);
      font-size: 1rem;
      font-weight: 600;
    }
    ion-spinner {
      display: block;
      margin: 8px auto;
    }
    .notice {
      padding-block: 8px 16px;
    }
  `,
})
export class HomePage {
  private readonly pages = inject(Pages);
  private readonly lists = viewChildren<HomeSlides<unknown>>('lists');
  private readonly providers = viewChildren<HomeSlides<unknown>>('providers');

  protected readonly FAILURES = FAILURES;
  protected readonly refreshing = signal(false);
  /** Events are an extra: without them the home is whole all the same. */
  protected readonly failure = computed(() =>
    this.providers()
      .find(({ loaded }) => loaded.failed())
      ?.loaded.failure(),
  );
  protected readonly filled = computed(() => this.lists().some(({ loaded }) => loaded.rows().length));
  protected readonly syncdate = computed(() =>
    this.lists()
      .map(({ loaded }) => loaded.syncdate())
      .find(Boolean),
  );

  constructor() {
    addIcons({ qrCodeOutline });
  }

  /** The page's own spinner takes over, so that the lists can be used meanwhile. */
  protected refresh(refresher: HTMLIonRefresherElement): void {
    void refresher.complete();
    void this.loadData();
  }

  protected async loadData(): Promise<void> {
    this.refreshing.set(true);
    await Promise.all(this.lists().map(({ loaded }) => loaded.restart({ keep: true })));
    this.refreshing.set(false);
  }

  protected onClick_QRScan(): void {
    void this.pages.pushOverAll('QrScanPage');
  }
}
