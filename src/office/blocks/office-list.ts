import { type WritableSignal, computed, inject, signal } from '@angular/core';
import { leadsTo } from '../../navigation/leads-to';
import { Loadings } from '../../navigation/loadings';
import { onEnterOrLateSave } from '../../navigation/late-saves';
import { OneAtATime } from '../../navigation/one-at-a-time';
import type { PageName } from '../../navigation/page-names';
import { ThisPage } from '../../navigation/this-page';
import { Saves } from '../../navigation/saves';
import { mayHaveBeenWritten } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { type Choice, Choices } from '../../ui/form/choices';
import { type ListTool, filterTool, groupTool, orderTool } from '../../ui/list/list-tools';
import { PagedRows } from '../../ui/list/paged-rows';
import { PagsTool } from '../../ui/record/pags-tool';
import { RecordOpener } from '../../ui/record/record-opener';
import type { ListOptions } from './list-options';
import { type Filter, type Grouping, type Order, filterDomain, searchDomain } from './list-query';
import { ListScope } from './list-scope';
import { totalField, totalled } from './list-totals';
import { type RecordGroup, readGroups } from './record-groups';
import { type Query, RecordRows } from './record-rows';

/** A list whose rows open something names the page, so that its code can be loaded before the tap. */
type Leading = { readonly open?: undefined } | { readonly leadsTo: PageName };

const named = (options: readonly { name: string }[]): Choice[] => options.map(({ name }, value) => ({ value, name }));

/**
 * A list of the back office: search, orders, filters, groups, pages, totals.
 * Make one as a field of the page and show it with `<app-office-list [list]="list" />`.
 */
export class OfficeList<Row extends { id: number }> {
  readonly text: WritableSignal<string>;
  readonly orders = signal<readonly Order[]>([]);
  readonly filters = signal<readonly Filter[]>([]);
  readonly grouping = signal<Grouping | undefined>(undefined);

  readonly rows: RecordRows<Row>;
  readonly groups: PagedRows<RecordGroup<Row>>;
  /**
   * The groups in memory are those of a former search, filter or grouping: they show again only when the new ones
   * cannot be read.
   */
  readonly regrouping = computed(() => !this.sameQuestion() && this.groups.loading());
  readonly narrowed = computed(() => !!this.searched() || this.inForce().length > 0);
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
        ? [
            filterTool(this.inForce().length, () =>
              this.choose('COMUN_FILTERBY', filters.filter(offered), this.filters),
            ),
          ]
        : []),
    ];
  });
  /** What the totals are made of. An average cannot be made of those of the groups. */
  readonly summands = computed((): PagedRows<object> => {
    const { totals = [], totalsOf } = this.options;
    if (this.grouping()) return totals.every((total) => 'sum' in total) ? this.groups : this.rows.matches;
    return totalsOf === 'rows' ? this.rows.pages : this.rows.matches;
  });
  /** Their values are undefined while they are not known. */
  readonly totals = computed(() => this.options.totals && totalled(this.options.totals, this.summed()));
  /** The totals stay unknown: nothing that could tell them is under way. */
  readonly unsummed = computed(() => {
    const source = this.summands();
    return source.state() !== 'loading' && !source.loading() && !this.rows.pages.loading();
  });

  private readonly choices = inject(Choices);
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly opener = inject(RecordOpener);
  private readonly page = inject(ThisPage);
  private readonly saves = inject(Saves);
  private readonly working = new OneAtATime();
  private readonly scope: ListScope;
  private readonly sameQuestion = signal(true);
  private readonly inForce = computed(() => this.filters().filter(offered));
  /** A single letter mostly finds too much to be worth the question. */
  private readonly searched = computed(() => (this.text().length < (this.options.searchFrom ?? 2) ? '' : this.text()));
  /** One for all pages of a reading, so that a bound such as "now" does not move between them. */
  private asked: Promise<Query> | undefined;
  private shown = false;
  /** How much the user had saved when the list was last read: what they save later may change what the rows show. */
  private saved: number | undefined;

  readonly options: ListOptions<Row>;

  constructor(options: ListOptions<Row> & Leading) {
    this.options = options;
    const { filters = [], filtered = [], totals = [], totalsOf, open, steps = !!open } = this.options;
    this.text = options.text ?? signal('');
    this.filters.set(filters.filter(({ name }) => filtered.includes(name)));
    this.scope = new ListScope(options, { changed: () => this.reload(), failed: (error) => this.tell(error) });
    const summed = totalsOf === 'rows' ? [] : totals.map(totalField);
    this.rows = new RecordRows(this.odoo, () => this.query(), {
      fields: options.fields,
      summed: steps || summed.length ? summed : undefined,
    });
    this.groups = new PagedRows(() => this.readGroups());
    onEnterOrLateSave(
      () => this.enter(),
      () => this.enter(true),
    );
    leadsTo(() => (options.leadsTo ? [options.leadsTo] : []));
  }

  /** Reads anew what is shown. With `keep` it stays on screen until then; `changed` is for after a write. */
  reload({ keep = false, changed = false } = {}): void {
    this.asked = undefined;
    this.saved = this.saves.count();
    if (!this.grouping()) {
      this.groups.rows.set([]);
      return void this.rows.pages.restart({ keep, changed });
    }
    if (changed) for (const { rows } of this.groups.rows()) rows.pages.outdated.set(true);
    this.sameQuestion.set(keep);
    void this.groups.restart({ keep: true });
    if (this.summands() === this.rows.matches) void this.rows.matches.restart({ keep });
  }

  /**
   * What a button of a row does: one thing at a time, then the list is read again. The rows' buttons wait until the
   * server has answered with them. `failure` replaces the alert's text.
   */
  async act(work: () => Promise<unknown>, failure?: string): Promise<void> {
    const readAgain = () => this.reload({ keep: true, changed: true });
    await this.working.run(work, {
      done: readAgain,
      failed: (error) => {
        if (mayHaveBeenWritten(error)) readAgain();
        return failure ? this.loadings.showFailure(error, failure) : this.tell(error);
      },
    });
  }

  search(typed: string): void {
    const before = this.searched();
    this.text.set(typed);
    if (this.searched() !== before) this.reload();
  }

  open(record: Row, group?: RecordGroup<Row>): void {
    const { open, alert } = this.options;
    const { matches, matchesOlder } = group?.rows ?? this.rows;
    const datas = matchesOlder() ? [] : matches.rows();
    if (typeof open === 'function') open(record, PagsTool.getListofPages(datas));
    else if (open) void this.opener.open(open, record.id, { datas, alert });
  }

  private enter(away = false): void {
    const first = !this.shown;
    this.shown = true;
    if (this.options.needs && !this.options.needs()) return void this.page.close();
    const read = this.saved !== undefined;
    const changed = read && this.saved !== this.saves.count();
    const older = changed || (read && away);
    if (older || (this.options.reload?.(first) ?? true)) this.reload({ keep: true, changed });
  }

  private query(): Promise<Query> {
    return (this.asked ??= this.ask().catch((error: unknown) => {
      this.asked = undefined;
      throw error;
    }));
  }

  private async ask(): Promise<Query> {
    const { model, groups, search = [], searchFirst, searchContext, usualOrder } = this.options;
    const text = this.searched();
    const own = [
      ...(await this.scope.domain()),
      ...((this.grouping() && groups?.domain) ?? []),
      ...this.inForce().flatMap(filterDomain),
    ];
    const found = searchDomain(search, text);
    return {
      model,
      domain: searchFirst ? [...found, ...own] : [...own, ...found],
      sort:
        this.orders()
          .map((order) => order.orderby)
          .join() || usualOrder,
      context: text ? searchContext : {},
    };
  }

  private async readGroups() {
    const { groups, fields, totals = [], open, steps = !!open } = this.options;
    const { parameter = '', fields: asked = groups?.fields ?? [] } = this.grouping() ?? {};
    const before = this.sameQuestion() ? this.groups.rows() : [];
    const query = await this.query();
    try {
      const by = { parameter, fields: [...asked, ...totals.map(totalField)] };
      const rows = await readGroups<Row>(this.odoo, query, by, { fields, summed: steps ? [] : undefined });
      for (const group of rows) before.find((other) => other.isSame(group))?.handOver(group);
      return { rows: groups?.hideEmpty ? rows.filter((group) => group.count) : rows, last: true };
    } catch (error) {
      this.tell(error);
      throw error;
    }
  }

  private tell(error: unknown): void {
    void this.loadings.showError(error, this.options.alert);
  }

  private async choose<T extends { name: string }>(
    title: string,
    options: readonly T[],
    chosen: WritableSignal<readonly T[]>,
  ): Promise<void> {
    const now = options.flatMap((option, index) => (chosen().includes(option) ? index : []));
    const values = await this.choices.ask(title, named(options), now, true);
    if (!values) return;
    chosen.set(options.filter((_, index) => values.includes(index)));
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

  private summed(): readonly object[] | undefined {
    const source = this.summands();
    if (source.state() !== 'rows' && source.state() !== 'empty') return undefined;
    if (source === this.groups) return this.regrouping() ? undefined : this.groups.rows().map(({ sums }) => sums);
    // the rows may have been read anew: the former totals would not be theirs, nor would those of the phone
    const older = source.failed() || (this.grouping() ? !!source.syncdate() : this.rows.matchesOlder());
    return source === this.rows.matches && older ? undefined : source.rows();
  }
}

const offered = (filter: Filter): boolean => filter.show?.() ?? true;
