import type { Many2one } from '../../server/types';

/** Rows that have the same record in a relation. */
export interface RowGroup<T> {
  /** Undefined for rows without a record there. */
  readonly title?: string;
  readonly rows: readonly T[];
}

/**
 * Puts rows that come sorted by a relation together. Within a page, equal rows belong together wherever they stand; a
 * group that runs on into the next page goes on there, while earlier ones stay as they were seen.
 */
export function groupRows<T extends object>(rows: readonly T[], field: string, pageSize: number): RowGroup<T>[] {
  const groups: { id: number; title?: string; rows: T[] }[] = [];
  let open = groups;
  for (const [index, row] of rows.entries()) {
    if (index % pageSize === 0) open = groups.slice(-1);
    const [id, title] = ((row as Record<string, unknown>)[field] as Many2one | undefined) || [0, undefined];
    let group = open.find((other) => other.id === id && other.title === title);
    if (!group) {
      group = { id, title, rows: [] };
      groups.push(group);
      open.push(group);
    }
    group.rows.push(row);
  }
  return groups;
}
