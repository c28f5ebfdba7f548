import type { Values } from '../../server/types';

/** An amount of money, summed, or a plain number, averaged over the records that have one. */
export type Total<Row> = { readonly label: string | (() => string) } & (
  { readonly sum: keyof Row & string } | { readonly average: keyof Row & string }
);

export const totalField = (total: Total<never>): string => ('sum' in total ? total.sum : total.average);

/** The totals as they are shown; without records, their values are not known. */
export const totalled = (totals: readonly Total<never>[], records: readonly object[] | undefined) =>
  totals.map((total) => ({
    label: typeof total.label === 'function' ? total.label() : total.label,
    money: 'sum' in total,
    value: records && count(records as readonly Values[], total),
  }));

function count(records: readonly Values[], total: Total<never>): number {
  const numbers = records.map((record) => record[totalField(total)]).filter((value) => typeof value === 'number');
  const counted = 'sum' in total ? numbers : numbers.filter((value) => value > 0);
  const sum = counted.reduce((whole, value) => whole + value, 0);
  return 'sum' in total ? sum : sum / (counted.length || 1);
}
