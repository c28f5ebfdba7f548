import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { flashOutline } from 'ionicons/icons';
import { GetDataMyAccount } from '../records/requests/get-data-my-account';
import { onEnterOrLateSave } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { ListState } from '../ui/list/list-state';
import { MoreRows } from '../ui/list/more-rows';
import { OfflineBar } from '../ui/page/offline-bar';
import { type BarButton, addButton, PageBar } from '../ui/page/page-bar';
import { PagedRows } from '../ui/list/paged-rows';
import { DateDaysUntilTodayPipe } from '../ui/pipes/date-pipes';
import { NetworkOrderStatePipe } from '../ui/pipes/selection-pipes';
import { plainText } from '../ui/pipes/plain-text';
import { stateTone } from '../ui/record/state-tone';
import { type NetworkOrder, readRequests } from './network-order';

/** What the signed-in client has asked for. */
@Component({
  selector: 'app-my-network-orders',
  imports: [
    DateDaysUntilTodayPipe,
    IonContent,
    IonHeader,
    IonIcon,
    ListState,
    MoreRows,
    NetworkOrderStatePipe,
    OfflineBar,
    PageBar,
    TranslatePipe,
  ],
  templateUrl: './my-network-orders.page.html',
  styleUrl: './my-network-orders.page.scss',
})
export class MyNetworkOrdersPage {
  protected readonly datas = new PagedRows<NetworkOrder>(({ page }) => readRequests(this.account, page));
  protected readonly buttons: BarButton[] = [{ ...addButton(() => this.onClick_NewRequest()), label: 'REQUEST_NEW' }];
  protected readonly plainText = plainText;
  protected readonly tone = stateTone;

  private readonly account = inject(GetDataMyAccount);
  private readonly pages = inject(Pages);

  constructor() {
    addIcons({ flashOutline });
    onEnterOrLateSave(() => this.datas.restart({ keep: true }));
  }

  protected onclick_SelectItem(data: NetworkOrder): void {
    void this.pages.push('MyNetworkOrdersViewPage', { data });
  }

  private onClick_NewRequest(): void {
    void this.pages.push('MyNetworkOrdersAddPage');
  }
}
