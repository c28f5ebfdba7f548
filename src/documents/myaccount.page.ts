import { Component, inject } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { BackButton } from '../ui/page/back-button';
import { MenuButton } from '../ui/page/menu-button';
import { onEnter } from '../navigation/on-enter';
import type { PageName } from '../navigation/page-names';
import { Pages } from '../navigation/pages';
import { CommunicationProvider } from '../session/communication-provider';
import { whileShown } from '../session/while-shown';
import { type InfoRow, InfoRows } from '../ui/record/info-rows';
import { ListState } from '../ui/list/list-state';
import { PagedRows } from '../ui/list/paged-rows';
import { type AccountCounts, GetDataMyAccount } from '../records/requests/get-data-my-account';

const LISTS: Readonly<Record<keyof AccountCounts, readonly [label: string, page: PageName]>> = {
  invoice_count: ['MYACCOUNT_INVOICE', 'MyInvoicesPage'],
  lead_count: ['MYACCOUNT_LEAD', 'MyLeadsPage'],
  offer_count: ['MYACCOUNT_OFFER', 'MyOffersPage'],
  opportunity_count: ['MYACCOUNT_OPPORTUNITY', 'MyOpportunitiesPage'],
  order_count: ['MYACCOUNT_ORDER', 'MyOrdersPage'],
  quotation_count: ['MYACCOUNT_QUOTATION', 'MyQuotesPage'],
  network_order_count: ['MYACCOUNT_NETWORKORDER', 'MyNetworkOrdersPage'],
};

/** How many documents of each kind the client has, and the way to them. */
@Component({
  selector: 'app-myaccount',
  imports: [
    InfoRows,
    BackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ListState,
    MenuButton,
    TranslatePipe,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-back-button [attr.aria-label]="'COMUN_BACK' | translate" />
          <app-menu-button />
        </ion-buttons>
        <ion-title>{{ 'MYACCOUNT_TITLE' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <app-list-state [state]="datas.state()" (again)="datas.restart()" />
      @if (datas.rows().length) {
        <h2 class="section">{{ 'MYACCOUNT_LIST_TITLE' | translate }}</h2>
        <app-info-rows [rows]="datas.rows()" />
      }
    </ion-content>
  `,
})
export class MyaccountPage {
  private readonly account = inject(GetDataMyAccount);
  private readonly communication = inject(CommunicationProvider);
  private readonly pages = inject(Pages);
  protected readonly datas = new PagedRows<InfoRow>(() => this.getListData());

  constructor() {
    onEnter(() => {
      this.countMenuBadge();
      void this.datas.restart({ keep: true });
    });
    whileShown('notification:update', () => this.countMenuBadge());
  }

  private countMenuBadge(): void {
    void this.communication.getNewsCommunicationCount();
  }

  /** The server tells them from last to first. */
  private async getListData() {
    const counts = Object.entries(await this.account.getListMyAccount());
    return { rows: counts.reverse().map(([title, count]) => this.row(title, count)), last: true };
  }

  private row(title: string, count: number): InfoRow {
    const [label, page] = (LISTS as Partial<typeof LISTS>)[title as keyof AccountCounts] ?? [''];
    return { label, count, ...(page && { tap: () => void this.pages.push(page) }) };
  }
}
