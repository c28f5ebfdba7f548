import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { Choices } from '../ui/form/choices';
import { ListState } from '../ui/list/list-state';
import { ListTools, orderTool } from '../ui/list/list-tools';
import { MoreRows } from '../ui/list/more-rows';
import { OfflineBar } from '../ui/page/offline-bar';
import { PageBar } from '../ui/page/page-bar';
import { CommunityListComponent } from './community-list';
import { communityRows } from './community-rows';
import { communityListModel } from '../records/communities/get-data-community';
import type { CommunitySearch } from '../records/communities/get-data-follow';

const ORDERS = [
  { value: 1, name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date_published_desc' },
  { value: 2, name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date_published' },
  { value: 3, name: 'LAWFIRMS_ORDERBY_LABEL_MOREFOLLOWERS', orderby: 'follow_me_count_desc' },
  { value: 4, name: 'LAWFIRMS_ORDERBY_LABEL_LESSFOLLOWERS', orderby: 'follow_me_count' },
  { value: 5, name: 'LAWFIRMS_ORDERBY_LABEL_MORESEEN', orderby: 'views_desc' },
  { value: 6, name: 'LAWFIRMS_ORDERBY_LABEL_LESSSEEN', orderby: 'views' },
  { value: 7, name: 'LAWFIRMS_ORDERBY_LABEL_NAMEAZ', orderby: 'name' },
  { value: 8, name: 'LAWFIRMS_ORDERBY_LABEL_NAMEZA', orderby: 'name_desc' },
];

/** All communities of the network, and those that the user follows. Both share one search. */
@Component({
  selector: 'app-orvane-community',
  imports: [
    CommunityListComponent,
    IonContent,
    IonHeader,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    ListState,
    ListTools,
    MoreRows,
    OfflineBar,
    PageBar,
    TranslatePipe,
  ],
  templateUrl: './orvane-community.page.html',
})
export class OrvaneCommunityPage {
  protected readonly searchText = signal('');
  protected readonly segment = signal<'data' | 'follow'>('data');
  protected readonly current = computed(() => this.lists[this.segment()]);
  protected readonly tools = computed(() => [
    orderTool(this.current().orderbyValue().length, () => this.onClick_Order()),
  ]);

  private readonly choices = inject(Choices);
  private readonly pages = inject(Pages);
  private filter: { readonly currentConfig?: object | null } = {};
  private readonly lists = {
    data: this.list({ fields: { items: communityListModel, pager: [] } }),
    follow: this.list({ follow: true }),
  };

  constructor() {
    void this.lists.data.rows.restart();
  }

  protected show(segment: 'data' | 'follow'): void {
    this.segment.set(segment);
    this.restart();
  }

  /** A tap on what is in view already reads it anew. The tap that changes the segment ends here too, its read under way. */
  protected again(segment: 'data' | 'follow'): void {
    if (segment === this.segment() && !this.current().rows.loading()) this.restart();
  }

  protected restart(): void {
    void this.current().rows.restart();
  }

  /** No control leads here yet: the search of communities takes no conditions. */
  async onClick_Filter(): Promise<void> {
    const result = await this.pages.window('ListFilterPage', {
      listFilters: ['country_Community'],
      currentConfig: this.filter.currentConfig,
    });
    if (!result) return;
    this.filter = result;
    void this.lists.data.rows.restart();
  }

  private async onClick_Order(): Promise<void> {
    const { orderbyValue, rows } = this.current();
    const chosen = await this.choices.ask('COMUN_ORDER', ORDERS, orderbyValue(), true);
    if (!chosen) return;
    orderbyValue.set(chosen);
    void rows.restart();
  }

  private list(which: CommunitySearch) {
    const orderbyValue = signal<readonly number[]>([]);
    const sorting = () => ORDERS.filter(({ value }) => orderbyValue().includes(value)).map(({ orderby }) => orderby);
    return { orderbyValue, rows: communityRows(this.searchText, () => ({ ...which, sorting: sorting().join() })) };
  }
}
