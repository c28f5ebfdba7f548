import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { qrCodeOutline } from 'ionicons/icons';
import { OnClickEvents } from '../records/link-router';
import { Pages } from '../navigation/pages';
import { OdooProvider } from '../server/odoo-provider';
import { syncdateOf } from '../server/types';
import { ListState } from '../ui/list/list-state';
import { OfflineBar } from '../ui/page/offline-bar';
import { PagedRows } from '../ui/list/paged-rows';
import type { Provider } from '../records/providers/provider-kinds';
import { RequestCard } from '../records/requests/request-card';
import { EventSlide } from './event-slide';
import { COMING_EVENTS, type EventRow, type HomeList, PROVIDER_LISTS, type ProviderList } from './home-lists';
import { ProviderSlide } from './provider-slide';
import { SlideList } from './slide-list';
import { TopbarComponent } from './topbar';

/** The shop window: what is looked at most, and what comes next. */
@Component({
  selector: 'app-home',
  imports: [
    EventSlide,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    ListState,
    OfflineBar,
    ProviderSlide,
    RequestCard,
    SlideList,
    TopbarComponent,
    TranslatePipe,
  ],
  templateUrl: './home.page.html',
  styles: `
    .scan {
      margin-inline: auto 8px;
      color: var(--ion-color-primary);
      font-size: 1rem;
      font-weight: 600;
    }
    .notice {
      padding-block: 8px 16px;
    }
  `,
})
export class HomePage {
  private readonly odoo = inject(OdooProvider);
  private readonly links = inject(OnClickEvents);
  private readonly pages = inject(Pages);

  protected readonly providers = PROVIDER_LISTS.map((list) => ({ list, loaded: this.rowsOf(list) }));
  protected readonly events = { list: COMING_EVENTS, loaded: this.rowsOf(COMING_EVENTS) };
  /** Events are an extra: without them the home is whole all the same. */
  protected readonly failed = computed(() => this.providers.some(({ loaded }) => loaded.failed()));
  protected readonly filled = computed(() => this.all().some((rows) => rows.rows().length));
  protected readonly syncdate = computed(() =>
    this.all()
      .map((rows) => rows.syncdate())
      .find(Boolean),
  );

  constructor() {
    addIcons({ qrCodeOutline });
    void this.loadData();
  }

  protected async refresh(refresher: HTMLIonRefresherElement): Promise<void> {
    await this.loadData();
    await refresher.complete();
  }

  protected async loadData(): Promise<void> {
    await Promise.all(this.all().map((rows) => rows.restart({ keep: true })));
  }

  protected onClick_QRScan(): void {
    void this.pages.pushOverAll('QrScanPage');
  }

  /** The record's page steps through the cards that stand beside it here. */
  protected openProvider({ kind }: ProviderList, { id }: Provider, datas: readonly Provider[]): void {
    void this.links.onClick_Component({ model: this.links[kind.action], id, datas });
  }

  protected openEvent({ id }: EventRow, datas: readonly EventRow[]): void {
    void this.links.onClick_Component({ model: this.links.onClick_accionmyevents, id, datas });
  }

  private all(): PagedRows<unknown>[] {
    return [...this.providers, this.events].map(({ loaded }) => loaded);
  }

  private rowsOf<T>({ read }: HomeList<T>): PagedRows<T> {
    return new PagedRows(async () => {
      const reply = await read(this.odoo);
      if (!reply.pager) throw new Error('The list came without its total');
      return { rows: reply.items, total: reply.pager.total, last: true, syncdate: syncdateOf(reply) };
    });
  }
}
