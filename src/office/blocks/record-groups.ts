import { signal } from '@angular/core';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Domain, Values } from '../../server/types';
import { type Query, type Read, RecordRows } from './record-rows';

/** Records that the server has put together because a field has the same value. */
export class RecordGroup<Row extends { id: number }> {
  readonly open = signal(false);

  constructor(
    readonly parameter: string,
    readonly value: unknown,
    readonly count: number,
    /** The group's sums, by field. */
    readonly sums: Values,
    readonly rows: RecordRows<Row>,
  ) {}

  toggle(): void {
    this.open.update((open) => !open);
    if (this.open() && !this.rows.pages.rows().length) void this.rows.pages.restart();
  }

  isSame({ parameter, value }: RecordGroup<Row>): boolean {
    return parameter === this.parameter && String(value) === String(this.value);
  }

  /** The same group, read anew, takes this one's place: open where this one is. */
  handOver(group: RecordGroup<Row>): void {
    if (!this.open()) return;
    group.open.set(true);
    group.rows.pages.rows.set(this.rows.pages.rows());
    void group.rows.pages.restart({ keep: true, changed: this.rows.pages.outdated() });
  }
}

/** The groups of a query by a field, for dates with a span such as "create_date:month". Their rows are read when they are opened. */
export async function readGroups<Row extends { id: number }>(
  odoo: OdooProvider,
  { model, domain, sort, context }: Query,
  { parameter, fields }: { parameter: string; fields: readonly string[] },
  read: Read,
): Promise<RecordGroup<Row>[]> {
  const [field = ''] = parameter.split(':');
  const kwargs = {
    groupby: [parameter],
    fields: [...new Set([field, ...fields])],
    domain,
    context: { ...context },
    offset: 0,
    lazy: true,
    limit: false,
    orderby: false,
  };
  const groups = await odoo.readGroup4List(model, [], kwargs);
  return groups.map((group) => {
    // the count stands under the bare field's name, and on some servers the value too
    const [value, count] = ['', '_count'].map((end) => group[parameter + end] ?? group[field + end]);
    const query = { model, domain: group.__domain as Domain, sort, context: { group_by: [], bin_size: true } };
    return new RecordGroup(
      parameter,
      value ?? false,
      Number(count ?? 0),
      group,
      new RecordRows<Row>(odoo, () => Promise.resolve(query), read),
    );
  });
}
