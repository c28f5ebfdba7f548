import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { ListRowItem } from '../../ui/list/list-row';
import { ListState } from '../../ui/list/list-state';
import { ListTools } from '../../ui/list/list-tools';
import { MoreRows } from '../../ui/list/more-rows';
import { OfflineBar } from '../../ui/page/offline-bar';
import { PageBar } from '../../ui/page/page-bar';
import { groupBy } from '../../ui/pipes/group-pipes';
import { GroupTitle } from './group-title';
import type { OfficeList } from './office-list';

/** What the page puts inside stands above the search. */
@Component({
  selector: 'app-office-list',
  imports: [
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
    NgTemplateOutlet,
    PageBar,
    OfflineBar,
    TranslatePipe,
  ],
  templateUrl: './office-list-screen.html',
  styles: ':host { display: contents } h2 { margin: 0; font-size: inherit }',
})
export class OfficeListScreen<Row extends { id: number }> {
  readonly list = input.required<OfficeList<Row>>();

  protected readonly translate = inject(TranslateService);
  /** A list without sections is one, without a title. */
  protected readonly sections = computed(() => {
    const { options, rows } = this.list();
    return options.sections
      ? groupBy(rows.pages.drawn(), options.sections.by)
      : [{ key: null, list: rows.pages.drawn() }];
  });
}
