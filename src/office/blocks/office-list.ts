import { type WritableSignal, computed, inject, signal } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { onEnter } from '../../navigation/on-enter';
import { ThisPage } from '../../navigation/this-page';
import { type Opening, RecordOpener } from '../../ui/record/record-opener';
import { OdooProvider } from '../../server/odoo-provider';
import type { Domain, Values } from '../../server/types';
import { type Choice, Choices } from '../../ui/form/choices';
import type { ListRow } from '../../ui/list/list-row';
import { type ListTool, filterTool, groupTool, orderTool } from '../../ui/list/list-tools';
import { Loadings } from '../../navigation/loadings';
import type { BarButton } from '../../ui/page/page-bar';
import { PagedRows } from '../../ui/list/paged-rows';
import { PagsTool } from '../../ui/record/pags-tool';
import { type Filter, type Grouping, type Order, type SearchTerm, searchDomain, searchText } from './list-query';
import { type Total, count, totalField } from './list-totals';
import { type RecordGroup, readGroups } from './record-groups';
import { type Query, RecordRows } from './record-rows';

export interface GroupOptions {
  readonly by: readonly Grouping[];
  /** Fields whose sums a group's title shows. */
  readonly fields: readonly string[];
  /** Which state texts the titles take. */
  readonly kind: string;
  /** What a title says beside the value and the count. */
  readonly title?: (sums: Values, translate: TranslateService) => { readonly note?: string; readonly amount?: number };
  /** Leaves groups without records out. */
  readonly hideEmpty?: boolean;
}

/** All that makes one list of the back office different from the others. See docs/office.md. */
export interface ListOptions<Row extends { id: number }> {
  readonly title: string | (() => string);
  readonly menu?: boolean;
  readonly buttons?: () => readonly BarButton[];
  readonly model: string;
  readonly fields: readonly string[];
  /** Where every query starts. A function is asked once, when the page is first shown: it may ask the server. */
  readonly domain: Domain | (() => Domain | Promise<Domain>);
  readonly search?: readonly SearchTerm[];
  /** Puts the search in front of the list's own conditions. */
  readonly searchFirst?: boolean;
  readonly searchContext?: Values;
  /** What is searched for, when several lists share it. */
  readonly text?: WritableSignal<string>;
  readonly orders?: readonly Order[];
  readonly filters?: readonly Filter[];
  /** The names of filters that are in force from the start. */
  readonly filtered?: readonly string[];
  readonly groups?: GroupOptions;
  readonly row: (record: Row, translate: TranslateService, grouped: boolean) => ListRow;
  /** A footer with totals: of all matches, or of the rows read so far. */
  readonly totals?: readonly Total<Row>[];
  readonly totalsOf?: 'matches' | 'rows';
  /** How the record is read and opened, or what a tap does; it gets the ids to step through. Without it, rows only inform. */
  readonly open?: Opening<object> | ((record: Row, itemsPages: number[]) => unknown);
  /** False when the page of a record does not step to others: their ids are not read then. */
  readonly steps?: boolean;
  /** What the page must be opened with: without it, the page closes again. */
  readonly needs?: () => unknown;
  /** Whether the list is read when the page is shown, for the first time or again. */
  readonly reload?: (first: boolean) => boolean;
}

const named = (options: readonly { name: string }[]): Choice[] => options.map(({ name }, value) => ({ value, name }));

/**
 * A list of the back office: search, orders, filters, groups, pages, totals.
 * Make one as a field of the page and show it with `<app-office-list [list]="list" />`.
 */
export class OfficeList<Row extends { id: number }> {
  readonly text: WritableSignal<string>;
  /** Positions in the option tables. */
  readonly orders = signal<readonly number[]>([]);
  readonly filters = signal<readonly number[]>([]);
  readonly grouping = signal<Grouping | undefined>(undefined);

  readonly rows: RecordRows<Row>;
  readonly groups: PagedRows<RecordGroup<Row>>;
  readonly narrowed = computed(() => !!searchText(this.text()) || this.filters().length > 0);
  readonly title = computed(() =>
    typeof this.options.title === 'function' ? this.options.title() : this.options.title,
  );
  readonly buttons = computed(() => this.options.buttons?.() ?? []);
  readonly tools = computed<ListTool[]>(() => {
    const { groups, orders, filters } = this.options;
    return [
      ...(groups ? [groupTool(this.grouping() ? 1 : 0, () => this.chooseGroup(groups.by))] : []),
      ...(orders ? [orderTool(this.orders().length, () => this.choose('COMUN_ORDER', orders, this.orders))] : []),
      ...(filters
        ? [filterTool(this.filters().length, () => this.choose('COMUN_FILTERBY', filters, this.filters))]
        : []),
    ];
  });
  /** Undefined while they are not known. */
  readonly totals = computed(() => {
    const records = this.totalled();
    return this.options.totals?.map((total) => ({
      label: total.label,
      money: 'sum' in total,
      value: records && count(records, total),
    }));
  });

  private readonly choices = inject(Choices);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly opener = inject(RecordOpener);
  private readonly page = inject(ThisPage);
  private domain: Promise<Domain> | undefined;
  private shown = false;

  constructor(readonly options: ListOptions<Row>) {
    const { filters = [], filtered = [], totals = [], open, steps = !!open } = options;
    this.text = options.text ?? signal('');
    this.filters.set(filters.flatMap(({ name }, index) => (filtered.includes(name) ? index : [])));
    const summed = totals.map(totalField);
    this.rows = new RecordRows(this.odoo, () => this.query(), {
      fields: options.fields,
      summed: steps || summed.length ? summed : undefined,
    });
    this.groups = new PagedRows(({ shown }) => this.readGroups(shown ? this.groups.rows() : []));
    onEnter(() => this.enter());
  }

  /** Reads anew what is shown. With `keep` it stays on screen until then. */
  reload({ keep = false } = {}): void {
    void (this.grouping() ? this.groups : this.rows.pages).restart({ keep });
    if (this.grouping() && this.options.totals) void this.rows.matches.restart({ keep });
  }

  search(typed: string): void {
    const before = searchText(this.text());
    this.text.set(typed);
    if (searchText(typed) !== before) this.reload();
  }

  open(record: Row, group?: RecordGroup<Row>): void {
    const { open } = this.options;
    const datas = (group?.rows ?? this.rows).matches.rows();
    if (typeof open === 'function') open(record, PagsTool.getListofPages(datas));
    else if (open) void this.opener.open(open, record.id, { datas });
  }

  private enter(): void {
    const first = !this.shown;
    this.shown = true;
    if (this.options.needs && !this.options.needs()) return void this.page.close();
    if (this.options.reload?.(first) ?? true) this.reload({ keep: true });
  }

  /** Asked again when it failed. */
  private baseDomain(): Promise<Domain> {
    const { domain } = this.options;
    const ask = async () => (typeof domain === 'function' ? domain() : domain);
    return (this.domain ??= ask().catch((error: unknown) => {
      this.domain = undefined;
      throw error;
    }));
  }

  private async query(): Promise<Query> {
    const { model, filters = [], orders = [], search = [], searchFirst, searchContext } = this.options;
    const text = searchText(this.text());
    const chosen = <T>(options: readonly T[], positions: readonly number[]) =>
      options.filter((_, index) => positions.includes(index));
    const own = [...(await this.baseDomain()), ...chosen(filters, this.filters()).flatMap((filter) => filter.domain)];
    const found = searchDomain(search, text);
    return {
      model,
      domain: searchFirst ? [...found, ...own] : [...own, ...found],
      sort: chosen(orders, this.orders())
        .map((order) => order.orderby)
        .join(),
      context: text ? searchContext : {},
    };
  }

  private async readGroups(before: readonly RecordGroup<Row>[]) {
    const { groups, fields } = this.options;
    try {
      const query = await this.query();
      const rows = await readGroups<Row>(this.odoo, query, this.grouping()?.parameter ?? '', {
        fields,
        summed: groups?.fields,
      });
      for (const group of rows) before.find(({ value }) => String(value) === String(group.value))?.handOver(group);
      return { rows: groups?.hideEmpty ? rows.filter((group) => group.count) : rows, last: true };
    } catch (error) {
      void this.loadings.showError(error); // the groups that were there stay, and would look like the answer
      throw error;
    }
  }

  private async choose(title: string, options: readonly { name: string }[], chosen: typeof this.orders): Promise<void> {
    const values = await this.choices.ask(title, named(options), chosen(), true);
    if (!values) return;
    chosen.set(values);
    this.reload();
  }

  private async chooseGroup(groupings: readonly Grouping[]): Promise<void> {
    const options = [{ name: 'COMUN_GROUPSBY_NONE', parameter: '' }, ...groupings];
    const now = this.grouping();
    const values = await this.choices.ask('COMUN_GROUPSBY', named(options), [now ? options.indexOf(now) : 0], false);
    if (!values) return;
    this.grouping.set(groupings[(values[0] ?? 0) - 1]);
    this.reload();
  }

  private totalled(): readonly Values[] | undefined {
    if (this.options.totalsOf === 'rows')
      return this.grouping()
        ? this.groups.rows().map(({ sums }) => sums)
        : (this.rows.pages.rows() as readonly object[] as Values[]);
    const { matches } = this.rows;
    return matches.state() === 'rows' || matches.state() === 'empty'
      ? (matches.rows() as readonly object[] as Values[])
      : undefined;
  }
}
