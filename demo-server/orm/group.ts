/*
 * Sorts the records that a domain finds into groups and gives one row per group, with a count,
 * sums and a domain that leads back to its records. `groupField` prepares each grouping: how a
 * stored value becomes a group value, how that is shown, compared and turned into domain terms.
 * Group values stay raw until the rows are built, and are kept beside the rows because sorting
 * needs them rather than the labels.
 */
import { dayStart, type Interval, inZone, span, spanLabel } from './dates.ts';
import type { Env } from './env.ts';
import { compare } from './order.ts';
import { pair } from './read.ts';
import { type Domain, type Field, knownFields } from './registry.ts';
import type { Row } from './store.ts';
import { refuse } from './errors.ts';

export interface Grouping {
  domain?: Domain;
  fields?: string[];
  groupby?: string | string[];
  offset?: number;
  limit?: number;
  orderby?: string;
  lazy?: boolean;
}
/**
 * `values` has one raw value per grouping, in the order of `by`. `ids` stays empty for a group
 * that no record belongs to.
 */
interface Group {
  values: unknown[];
  ids: number[];
}

const SUMMED = new Set(['integer', 'float', 'monetary']);
/**
 * Numbers by type, but adding them up would mean nothing.
 */
const NO_AMOUNTS = new Set(['id', 'res_id', 'sequence', 'color']);
const INTERVALS = new Set(['day', 'week', 'month', 'quarter', 'year']);

export function readGroup(
  env: Env,
  model: string,
  { domain = [], fields = [], groupby = [], offset = 0, limit = 0, orderby = '', lazy = true }: Grouping,
): Row[] {
  const asked = [groupby].flat();
  // When lazy, only the first grouping is worked out; the others are handed back in `__context`
  // for the next call.
  const by = (lazy ? asked.slice(0, 1) : asked).map((spec) => groupField(env, model, spec));
  // Whatever follows the colon is dropped: 'expected_hour:sum' becomes 'expected_hour', and the
  // field itself decides between sum and average.
  const names = fields.map((field) => field.split(':')[0]!);
  const left = names.length ? by.find((one) => !names.includes(one.name)) : undefined;
  if (left) throw refuse.assertion(`The grouped field '${left.name}' must be among the fields to read`);
  const read = names.length ? knownFields(env.model(model), names) : Object.keys(env.model(model).fields);
  const sums = read.filter((name) => {
    const field = env.field(model, name);
    return (
      SUMMED.has(field.type) && !NO_AMOUNTS.has(name) && field.stored !== false && !by.some((one) => one.name === name)
    );
  });

  const groups = new Map<string, Group>();
  const put = (values: unknown[], id?: number) => {
    // Arrays are equal by identity only, so their JSON serves as the key. A call without an id
    // makes sure that the group exists and leaves one that is already there as it was.
    const key = JSON.stringify(values);
    const group = groups.get(key) ?? { values, ids: [] };
    groups.set(key, group);
    if (id) group.ids.push(id);
  };
  for (const id of env.matching(model, domain))
    put(
      by.map((one) => one.of(env.get(model, id, one.name))),
      id,
    );
  // Adds groups without records, such as empty stages. The id alone is the whole list of values,
  // which fits only because lazy grouping has one.
  if (lazy && by[0]?.field.expand) for (const id of by[0].field.expand(env, domain)) put([id]);
  // Without any grouping there is still one row, even if nothing matched.
  if (!by.length && !groups.size) put([]);

  const rows = [...groups.values()].map(({ values, ids }) => {
    const row: Row = { [lazy && by[0] ? `${by[0].name}_count` : '__count']: ids.length };
    by.forEach((one, index) => (row[one.spec] = one.shown(values[index])));
    for (const name of sums) {
      const sum = ids.reduce((whole, id) => whole + env.get<number>(model, id, name), 0);
      // An empty group gives false, not 0. Hours of 2 and 4 give 6, or 3 if the field averages.
      row[name] = ids.length > 0 && (env.field(model, name).average ? sum / ids.length : sum);
    }
    const own = by.flatMap((one, index) => one.domain(values[index]));
    // every part stands behind its own "&", so that a domain with "|" in it stays whole
    const parts = own.length + (domain.length ? 1 : 0);
    // Operators stand before their operands, so n parts need n - 1 "&". A month group within a
    // domain has three parts, its two bounds and the domain, and gets two.
    row.__domain = [...Array<string>(Math.max(0, parts - 1)).fill('&'), ...own, ...normal(domain)];
    if (lazy && asked.length > 1) row.__context = { group_by: asked.slice(1) };
    return { row, values };
  });

  const terms = (orderby || '')
    .split(',')
    .filter((term) => term.trim())
    .map((term) => term.trim().split(/\s+/));
  rows.sort((a, b) => {
    for (const [name, direction = 'asc'] of terms) {
      const index = by.findIndex((one) => one.name === name || one.spec === name);
      const result =
        index < 0 ? compare(a.row[name!], b.row[name!]) : by[index]!.compare(a.values[index], b.values[index]);
      // Turning the whole result round also brings empty values to the front when descending.
      if (result) return direction.toLowerCase() === 'desc' ? -result : result;
    }
    for (const [index, one] of by.entries()) {
      const result = one.compare(a.values[index], b.values[index]);
      if (result) return result;
    }
    return 0;
  });
  return rows.slice(offset, limit ? offset + limit : undefined).map(({ row }) => row);
}

function groupField(env: Env, model: string, spec: string) {
  const [name, unit = 'month'] = spec.split(':') as [string, string?];
  const field: Field = env.field(model, name);
  if (field.stored === false || field.type.endsWith('2many'))
    throw refuse.value(`Cannot group by '${name}' of model '${model}'`);
  const base = {
    spec,
    name,
    field,
    of: (value: unknown): unknown => value,
    shown: (value: unknown): unknown => value,
    compare,
    domain: (value: unknown): Domain => [[name, '=', value]],
  };
  if (field.type === 'many2one' && field.relation) {
    const other = field.relation;
    // Built at the first comparison and then kept. It is read as sudo with archived records
    // included, so that those get a rank, too; an empty value has none and sorts last.
    let order: Map<number, number> | undefined;
    const rank = (id: unknown) =>
      (order ??= new Map(
        env
          .sudo()
          .with({ active_test: false })
          .search(other)
          .map((key, index) => [key, index]),
      )).get(id as number);
    return {
      ...base,
      shown: (id: unknown) => (id ? pair(env, other, id as number) : false),
      compare: (a: unknown, b: unknown) => compare(rank(a), rank(b)),
    };
  }
  if (field.type === 'date' || field.type === 'datetime') {
    if (!INTERVALS.has(unit)) throw refuse.value(`Invalid interval '${unit}' in group '${spec}'`);
    const interval = unit as Interval;
    const zone = field.type === 'datetime' && ((env.context.tz as string | undefined) || 'UTC');
    const local = (value: string) => (zone ? inZone(value, zone) : value);
    const bound = (day: string) => (zone ? dayStart(day, zone) : day);
    return {
      ...base,
      // Records share a group when their local time falls in the same interval, whose first day is
      // the value. At UTC-5, '2024-02-01 00:00:00' is still the evening of 31 January and goes to
      // the month of '2024-01-01'.
      of: (value: unknown) => value && span(local(value as string), interval)[0],
      shown: (start: unknown) => start && spanLabel(start as string, interval, env.lang),
      domain: (start: unknown): Domain => {
        if (!start) return [[name, '=', false]];
        const [from, to] = span(start as string, interval);
        // The upper bound is left out, so a record on the border belongs to the later group alone.
        return [
          [name, '>=', bound(from)],
          [name, '<', bound(to)],
        ];
      },
    };
  }
  return base;
}

/** The domain with the "&" written out that stand between its terms unsaid. */
function normal(domain: Domain): Domain {
  // Counts the operands still awaited. In ['|', A, B, C] it goes 1, 2, 1, 0; C then finds nothing
  // open, so one "&" is missing and the result is ['&', '|', A, B, C].
  let open = 1;
  let missing = 0;
  for (const term of domain) {
    if (open === 0) {
      missing++;
      open = 1;
    }
    // "!" takes one operand and yields one, so the count stays.
    if (term === '&' || term === '|') open++;
    else if (term !== '!') open--;
  }
  return [...Array<string>(missing).fill('&'), ...domain];
}
