import { Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { clipboardOutline } from 'ionicons/icons';
import { AdsControl } from '../session/ads-control';
import { Pages } from '../navigation/pages';
import { OdooProvider } from '../server/odoo-provider';
import { type Domain, syncdateOf } from '../server/types';
import { Choices } from '../ui/form/choices';
import { ListState } from '../ui/list/list-state';
import { ListTools, filterTool, groupTool, orderTool } from '../ui/list/list-tools';
import { MoreRows } from '../ui/list/more-rows';
import { OfflineBar } from '../ui/page/offline-bar';
import { type BarButton, PageBar } from '../ui/page/page-bar';
import { PagedRows, type RowsPage, type RowsPlace } from '../ui/list/paged-rows';
import { PagsTool } from '../ui/record/pags-tool';
import { ProviderCard } from '../records/providers/provider-card';
import type { Provider } from '../records/providers/provider-kinds';
import type { DirectoryOptions } from './directory-kinds';
import type { FilterResult } from './filter-kinds';
import { type RowGroup, groupRows } from '../ui/list/group-rows';

const STEP = 10;

/** A list of firms, professionals or services. A page of the directory is this, with its options. */
@Component({
  selector: 'app-directory-list',
  imports: [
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
    ProviderCard,
    TranslatePipe,
  ],
  templateUrl: './directory-list.html',
  styleUrl: './directory-list.scss',
})
export class DirectoryList<T extends Provider> implements OnInit {
  readonly options = input.required<DirectoryOptions<T>>();

  protected readonly buttons: readonly BarButton[] = [
    { label: 'REQUEST_NEW', icon: 'clipboard-outline', tap: () => this.onClick_NewRequest() },
  ];
  protected readonly searchText = signal('');
  /** The chosen orders by their places in the options. */
  protected readonly orderbyValue = signal<readonly number[]>([]);
  /** The place of the chosen grouping; 0 is none. */
  protected readonly groupbyValue = signal(0);
  protected readonly filter = signal<FilterResult>({ current: null, currentConfig: null });
  /** The kind of firm whose services are listed. */
  protected readonly tabs = signal('law_firm');

  protected readonly list = new PagedRows<T>((place) => this.getListData(place), 4);
  protected readonly grouping = computed(() => this.options().groups[this.groupbyValue() - 1]);
  /** Pages, without titles, when the list is not grouped. */
  protected readonly groups = computed((): readonly RowGroup<T>[] => {
    const grouping = this.grouping();
    const rows = this.list.drawn();
    return grouping ? groupRows(rows, grouping.parameter, STEP) : pagesOf(rows);
  });
  protected readonly narrowed = computed(() => this.searchText().length > 1 || !!this.filter().current?.length);
  protected readonly tools = computed(() => [
    groupTool(this.grouping() ? 1 : 0, () => this.onClick_Group()),
    orderTool(this.orderbyValue().length, () => this.onClick_Order()),
    filterTool(countChosen(this.filter()), () => this.onClick_Filter()),
  ]);

  private readonly choices = inject(Choices);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private searched = false;

  constructor() {
    addIcons({ clipboardOutline });
    void inject(AdsControl).createAds();
  }

  ngOnInit(): void {
    // the pages of all three kinds of record are mostly the same code
    void this.list.restart().then(() => this.pages.prepare('LawfirmViewPage'));
  }

  protected doSearch(): void {
    this.restart(true);
  }

  protected onClickUpdateLawfirmType(type: string): void {
    this.tabs.set(type);
    this.restart();
  }

  /** A tap on another segment arrives here too, after its change has begun a read. */
  protected reloadIfCurrent(type: string): void {
    if (type === this.tabs() && !this.list.loading()) this.restart();
  }

  protected onClick_NewRequest(): void {
    void this.pages.push('MyNetworkOrdersAddPage');
  }

  private async onClick_Group(): Promise<void> {
    const groups = [{ name: 'COMUN_GROUPSBY_NONE' }, ...this.options().groups];
    const chosen = await this.choices.ask('COMUN_GROUPSBY', numbered(groups), [this.groupbyValue()], false);
    if (!chosen) return;
    this.groupbyValue.set(chosen[0] ?? 0);
    this.restart();
  }

  private async onClick_Order(): Promise<void> {
    const chosen = await this.choices.ask('COMUN_ORDER', numbered(this.options().orders), this.orderbyValue(), true);
    if (!chosen) return;
    this.orderbyValue.set(chosen);
    this.restart();
  }

  private async onClick_Filter(): Promise<void> {
    const { currentConfig } = this.filter();
    const result = (await this.pages.window('ListFilterPage', {
      listFilters: this.options().filters,
      currentConfig,
    })) as FilterResult | false | undefined;
    if (!result) return;
    this.filter.set(result);
    this.restart();
  }

  private restart(searched = false): void {
    this.searched = searched;
    void this.list.restart();
  }

  private async getListData({ page }: RowsPlace): Promise<RowsPage<T>> {
    const { countsMatches, fields, read } = this.options();
    const searched = this.searched && page === 1;
    const reply = await read(this.odoo, { search: this.search(), fields, sorting: this.sorting(), page, step: STEP });
    const { items, pager, search_count } = reply;
    return {
      rows: items,
      total: countsMatches(searched, items.length > 0) ? search_count : pager?.total,
      last: !PagsTool.getPageOfPager(page, pager).hasMoreData,
      syncdate: syncdateOf(reply),
    };
  }

  /** A single letter finds too much to be worth a condition. */
  private search(): Domain {
    const text = this.searchText();
    return [
      ...(text.length > 1 ? [['name', 'ilike', text] as const] : []),
      ...(this.filter().current ?? []),
      ...(this.options().segments ? [['law_firm_id.law_firm_type', 'in', [this.tabs()]] as const] : []),
    ];
  }

  /** The server sorts by one thing where rows are put together. */
  private sorting(): string {
    const chosen = this.options().orders.filter((_, place) => this.orderbyValue().includes(place));
    return this.grouping()?.parameter ?? chosen.map(({ orderby }) => orderby).join();
  }
}

const numbered = (choices: readonly { name: string }[]) => choices.map(({ name }, value) => ({ value, name }));

const countChosen = ({ currentConfig }: FilterResult): number => Object.values(currentConfig ?? {}).flat().length;

const pagesOf = <T>(rows: readonly T[]): RowGroup<T>[] =>
  Array.from({ length: Math.ceil(rows.length / STEP) }, (_, page) => ({
    rows: rows.slice(page * STEP, (page + 1) * STEP),
  }));
