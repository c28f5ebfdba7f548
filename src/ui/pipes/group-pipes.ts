/* eslint-disable @angular-eslint/use-pipe-transform-interface -- each is a typed function under a name */
import { Pipe } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { StatusTool } from './status-tool';
import { translated } from './translated';

export interface Group<T> {
  /** The title; null where the field is empty. */
  key: string | null;
  keycount: number;
  list: T[];
  groupByKey: string;
}

const nameOf = (value: unknown) => (value as { name?: unknown } | null | undefined)?.name;

function title(value: unknown): string | null {
  if (Array.isArray(value) && value.length === 2 && typeof value[1] === 'string') return value[1]; // a relation's id and name
  const text = String(value);
  return text === 'false' ? null : text;
}

function grouped<T extends object>(
  records: readonly T[],
  groupByKey: string,
  read: (value: unknown) => unknown,
): Group<T>[] {
  // an object gives whole numbers first, in their order, then texts as they came
  const groups = Object.create(null) as Record<string, Group<T>>;
  for (const record of records) {
    const value: unknown = read((record as Record<string, unknown>)[groupByKey]);
    const group = (groups[String(value)] ??= { key: title(value), keycount: 0, list: [], groupByKey });
    group.keycount = group.list.push(record);
  }
  return Object.values(groups);
}

/** Groups by a field's value; relations that are records, or lists of them, by the name of the first. */
export function groupBy<T extends object>(records: readonly T[], groupByKey: string): Group<T>[] {
  return grouped(
    records,
    groupByKey,
    (value) => nameOf(value) || (Array.isArray(value) && nameOf(value[0])) || (value ?? false),
  );
}

/** Groups by a field's value as it stands: absent, null and false are three groups. */
export function groupMelvaro<T extends object>(records: readonly T[], groupByKey: string): Group<T>[] {
  return grouped(records, groupByKey, (value) => value);
}

/** Which state texts a kind of list shows. */
const STATES = {
  sales: 'salesStatus',
  approval: 'approvalStatus',
  invoices: 'invoiceStatus',
  inventory: 'inventoryStatus',
  payment: 'paymentStatus',
  task: 'taskStatus',
  event: 'eventStatus',
  contract: 'contractStatus',
} as const satisfies Record<string, keyof typeof StatusTool>;

/** The kinds of lists whose states have texts. */
export type GroupKind = keyof typeof STATES;

/** Title of a group that the server made: `value` of the grouped `field`, in a list of the kind `page`. */
export function groupSeparatorTitle(translate: TranslateService, value: unknown, field: string, page = ''): unknown {
  if (field === 'probability' && typeof value === 'number') return `${value} %`;
  if (!value) return translate.instant('COMUN_GROUPSBY_INDEFINITE');
  if (Array.isArray(value)) return value[1];
  const states = field === 'state' && Object.hasOwn(STATES, page) && STATES[page as GroupKind];
  return (states && StatusTool[states](translate)[value as string]) || value;
}

@Pipe({ name: 'groupBy' })
export class GroupByPipe {
  readonly transform = groupBy;
}

@Pipe({ name: 'groupMelvaro' })
export class GroupMelvaroPipe {
  readonly transform = groupMelvaro;
}

@Pipe({ name: 'groupSeparatorTitle', pure: false })
export class GroupSeparatorTitlePipe {
  readonly transform = translated(groupSeparatorTitle);
}
