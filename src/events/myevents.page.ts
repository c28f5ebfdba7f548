import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { ticketOutline } from 'ionicons/icons';
import { OnClickEvents } from '../records/link-router';
import { onEnterOrLateSave } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { type EventListRecord, eventListModel } from '../records/events/event.fields';
import { GetDataEvent } from '../records/events/get-data-event';
import { GetDataCart } from '../records/sales/get-data-cart';
import type { ListRequest } from '../server/controller-form';
import { OdooProvider } from '../server/odoo-provider';
import { type Domain, syncdateOf } from '../server/types';
import { Choices } from '../ui/form/choices';
import { EventListComponent } from '../records/events/event-list';
import { groupRows } from '../ui/list/group-rows';
import { ListState } from '../ui/list/list-state';
import { type ListTool, ListTools, filterTool, groupTool, orderTool } from '../ui/list/list-tools';
import { MoreRows } from '../ui/list/more-rows';
import { OfflineBar } from '../ui/page/offline-bar';
import { type BarButton, PageBar } from '../ui/page/page-bar';
import { PagedRows, type RowsPage, type RowsPlace, readPages } from '../ui/list/paged-rows';
import { PagsTool } from '../ui/record/pags-tool';
import { EventCalendar } from './event-calendar';
import { COMING, MINE, eventFilters, eventOrders } from './event-filters';
import { ownPartner } from '../records/events/own-partner';

const COUNTRY = 'country_id';
const groupings = [{ name: 'COMUN_GROUPSBY_NONE' }, { name: 'PROFILE_VIEW_LABEL_ADDRESS_PH5' }];

/** The public events, in a calendar and in a list. */
@Component({
  selector: 'app-myevents',
  imports: [
    EventCalendar,
    EventListComponent,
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
  templateUrl: './myevents.page.html',
})
export class MyEventsPage {
  /** The screen has no place for it yet. */
  readonly cartMenuBadge = signal(0);

  protected readonly segment = signal<'calendar' | 'list'>('calendar');
  protected readonly buttons: readonly BarButton[] = [
    { label: 'CRM_FILTER_NEW2', icon: 'add-outline', main: true, tap: () => this.onClick_addEvent() },
  ];
  protected readonly searchText = signal('');
  /** The chosen orders by their places. */
  private readonly orderbyValue = signal<readonly number[]>([]);
  private readonly filterbyValue = signal(COMING);
  protected readonly grouped = signal(false);

  protected readonly partner = ownPartner();
  protected readonly list = new PagedRows<EventListRecord>((place) => this.getListData(place));
  /** All at once. */
  protected readonly calendar = new PagedRows<EventListRecord>(() => this.getCalendarData());
  protected readonly shown = computed(() => (this.segment() === 'list' ? this.list : this.calendar));
  protected readonly groups = computed(() => {
    const rows = this.list.rows();
    return this.grouped() ? groupRows(rows, COUNTRY, Infinity) : [{ title: undefined, rows }];
  });
  protected readonly narrowed = computed(() => this.searchText().length > 1 || this.filterbyValue() !== COMING);
  protected readonly tools = computed((): ListTool[] => {
    const filter = filterTool(this.filterbyValue() === COMING ? 0 : 1, () => this.onClick_Filter());
    const ofList = [
      groupTool(this.grouped() ? 1 : 0, () => this.onClick_Group()),
      orderTool(this.orderbyValue().length, () => this.onClick_Order()),
    ];
    const mine = {
      label: this.filterbyValue() === MINE ? COMING : 'EVENT_IATTEND_BTN',
      icon: 'ticket-outline',
      count: 0,
      tap: () => this.onClick_MyEvent(),
    };
    return [...(this.partner() ? [mine] : []), ...(this.segment() === 'list' ? ofList : []), filter];
  });

  private readonly choices = inject(Choices);
  private readonly links = inject(OnClickEvents);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  /** The text that the list's first page was asked with: the box may hold a single letter by now. */
  private listed = '';

  constructor() {
    addIcons({ ticketOutline });
    onEnterOrLateSave(() => {
      void this.shown().restart({ keep: true });
      void this.loadCartInfo();
    });
  }

  protected showListChange(segment: 'calendar' | 'list'): void {
    if (segment === this.segment()) return;
    this.segment.set(segment);
    void this.shown().restart();
  }

  /** A tap on what is in view already reads it anew. The tap that changes the segment ends here too, its read under way. */
  protected again(segment: 'calendar' | 'list'): void {
    if (segment === this.segment() && !this.shown().loading()) void this.shown().restart();
  }

  /** A single letter finds too much to be worth a list, which stays as it is; the calendar shows all again. */
  protected doSearch(text: string): void {
    if (text.length !== 1 || this.segment() === 'calendar') void this.shown().restart();
  }

  protected onClick_addEvent(): void {
    void this.pages.push('EventEditPage');
  }

  protected onEventSelected({ id }: EventListRecord): void {
    void this.links.onClick_Component({ model: this.links.onClick_accionmyevents, id });
  }

  private async loadCartInfo(): Promise<void> {
    try {
      this.cartMenuBadge.set(GetDataCart.processCartInfo(await GetDataCart.getCartInfo(this.odoo)));
    } catch (error) {
      console.warn('MyEventsPage.loadCartInfo:', error);
    }
  }

  private onClick_MyEvent(): void {
    this.filterBy(this.filterbyValue() === MINE ? COMING : MINE);
  }

  private async onClick_Filter(): Promise<void> {
    const filters = eventFilters(this.partner());
    const current = filters.findIndex(({ name }) => name === this.filterbyValue());
    const [chosen] = (await this.choices.ask('COMUN_FILTERBY', numbered(filters), [current], false)) ?? [];
    if (chosen !== undefined) this.filterBy(filters[chosen]!.name);
  }

  private async onClick_Order(): Promise<void> {
    const chosen = await this.choices.ask('COMUN_ORDER', numbered(eventOrders), this.orderbyValue(), true);
    if (!chosen) return;
    this.orderbyValue.set(chosen);
    void this.list.restart();
  }

  private async onClick_Group(): Promise<void> {
    const chosen = await this.choices.ask('COMUN_GROUPSBY', numbered(groupings), [this.grouped() ? 1 : 0], false);
    if (!chosen) return;
    this.grouped.set(chosen[0] === 1);
    void this.list.restart();
  }

  private filterBy(name: string): void {
    this.filterbyValue.set(name);
    void this.shown().restart();
  }

  private getListData(place: RowsPlace): Promise<RowsPage<EventListRecord>> {
    const chosen = eventOrders.filter((_, index) => this.orderbyValue().includes(index)).map(({ orderby }) => orderby);
    const sorting = this.grouped() ? COUNTRY : chosen.join() || 'date_begin';
    if (place.page === 1) this.listed = this.searchText();
    return readPages(place, async (page) => {
      const reply = await this.read(this.listed, { sorting, page });
      return {
        rows: reply.items,
        total: reply.search_count ?? reply.pager?.total,
        last: !PagsTool.getPageOfPager(page, reply.pager).hasMoreData,
        syncdate: syncdateOf(reply),
      };
    });
  }

  private async getCalendarData(): Promise<RowsPage<EventListRecord>> {
    const reply = await this.read(this.searchText(), { sorting: 'date_begin', step: 50000 });
    return { rows: reply.items, last: true, syncdate: syncdateOf(reply) };
  }

  private read(text: string, request: ListRequest) {
    const name = text.length > 1 ? ([['name', 'ilike', text]] as const) : [];
    const filter = eventFilters(this.partner()).find((one) => one.name === this.filterbyValue());
    const search: Domain = [...name, ...(filter?.domain ?? [])];
    const storedAs = JSON.stringify([filter?.name, name, request]);
    return GetDataEvent.getListMyEvents<EventListRecord>(
      this.odoo,
      { ...request, search, fields: { items: eventListModel, pager: [] } },
      storedAs,
    );
  }
}

const numbered = (choices: readonly { name: string }[]) => choices.map(({ name }, value) => ({ value, name }));
