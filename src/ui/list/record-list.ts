import { type WritableSignal, computed, inject, signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { leadsTo } from '../../navigation/leads-to';
import { onEnterOrLateSave } from '../../navigation/late-saves';
import type { PageName } from '../../navigation/page-names';
import { type Opening, RecordOpener } from '../record/record-opener';
import { Choices } from '../form/choices';
import type { ListRow } from './list-row';
import { type ListTool, filterTool, orderTool } from './list-tools';
import type { BarButton } from '../page/page-bar';
import { PagedRows, type RowsPage, type RowsPlace, readPages } from './paged-rows';

export interface PageRequest {
  /** Counts from 1. */
  readonly page: number;
  /** What is searched for, or nothing. */
  readonly text: string;
  /** The chosen order, or nothing: the server has one of its own. */
  readonly sort: string;
  /** The chosen filter, or nothing. */
  readonly filter: string;
}

/** All that makes one list different from the others that a route of the server answers page by page. */
export interface RecordListOptions<Row extends { id: number }> {
  readonly title: string;
  readonly menu?: boolean;
  readonly buttons?: readonly BarButton[];
  readonly read: (request: PageRequest) => Promise<RowsPage<Row>>;
  readonly searchable?: boolean;
  readonly orders?: readonly { readonly name: string; readonly orderby: string }[];
  /** One at a time. */
  readonly filters?: readonly { readonly name: string; readonly filter: string }[];
  /** What stands there without rows, and the way to the first one. */
  readonly empty?: { readonly text: string; readonly button: string; readonly tap: () => unknown };
  readonly row: (record: Row, translate: TranslateService) => ListRow;
  /** How the record is read and opened, or what a tap does. */
  readonly open: Opening<object> | ((record: Row) => unknown);
  /** The page that a tap opens: its code is loaded ahead. */
  readonly leadsTo: PageName;
}

/**
 * A list of records behind a route of the server: search, one order, one filter, pages. It is read anew whenever its page is shown.
 * Make one as a field of the page and show it with `<app-record-list [list]="list" />`.
 */
export class RecordList<Row extends { id: number }> {
  readonly text = signal('');
  /** The place of the chosen order. */
  readonly order = signal<number | undefined>(undefined);
  /** The place of the chosen filter. */
  readonly filter = signal<number | undefined>(undefined);
  readonly rows = new PagedRows<Row>((place) => this.read(place));
  readonly tools = computed<ListTool[]>(() => {
    const { orders, filters } = this.options;
    const count = (chosen: number | undefined) => (chosen === undefined ? 0 : 1);
    return [
      ...(orders ? [orderTool(count(this.order()), () => this.choose('COMUN_ORDER', orders, this.order))] : []),
      ...(filters ? [filterTool(count(this.filter()), () => this.choose('COMUN_FILTERBY', filters, this.filter))] : []),
    ];
  });

  private readonly choices = inject(Choices);
  private readonly opener = inject(RecordOpener);

  constructor(readonly options: RecordListOptions<Row>) {
    onEnterOrLateSave(() => void this.rows.restart({ keep: true }));
    leadsTo(() => [options.leadsTo]);
  }

  search(typed: string): void {
    this.text.set(typed);
    void this.rows.restart();
  }

  open(record: Row): void {
    const { open } = this.options;
    if (typeof open === 'function') open(record);
    else void this.opener.open(open, record.id);
  }

  private read(place: RowsPlace): Promise<RowsPage<Row>> {
    const request = {
      text: this.text().trim(),
      sort: this.options.orders?.[this.order() ?? -1]?.orderby ?? '',
      filter: this.options.filters?.[this.filter() ?? -1]?.filter ?? '',
    };
    return readPages(place, (page) => this.options.read({ ...request, page }));
  }

  private async choose(
    title: string,
    entries: readonly { readonly name: string }[],
    place: WritableSignal<number | undefined>,
  ): Promise<void> {
    const choices = entries.map(({ name }, value) => ({ value, name }));
    const chosen = await this.choices.ask(title, choices, [place() ?? -1], false);
    if (!chosen?.length) return;
    place.set(chosen[0]);
    void this.rows.restart();
  }
}
