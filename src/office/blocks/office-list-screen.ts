import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe } from '@ngx-translate/core';
import { ListRowItem } from '../../ui/list/list-row';
import { ListState } from '../../ui/list/list-state';
import { ListTools } from '../../ui/list/list-tools';
import { MoreRows } from '../../ui/list/more-rows';
import { OfflineBar } from '../../ui/page/offline-bar';
import { PageBar } from '../../ui/page/page-bar';
import { GroupTitle } from './group-title';
import type { OfficeList } from './office-list';

/** What the page puts inside stands above the search. */
@Component({
  selector: 'app-office-list',
  imports: [
    CurrencyPipe,
    DecimalPipe,
    GroupTitle,
    IonContent,
    IonFooter,
    IonHeader,
    IonList,
    IonSkeletonText,
    ListRowItem,
    ListState,
    ListTools,
    MoreRows,
    PageBar,
    OfflineBar,
    TranslatePipe,
  ],
  templateUrl: './office-list-screen.html',
  styles: ':host { display: contents }',
})
export class OfficeListScreen<Row extends { id: number }> {
  readonly list = input.required<OfficeList<Row>>();
}
