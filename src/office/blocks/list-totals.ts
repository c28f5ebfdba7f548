import { formatNumber } from '@angular/common';
import type { Values } from '../../server/types';
import { money, twoDecimals } from '../../ui/pipes/value-pipes';

/** Amounts of money or, with `money: false`, quantities are summed; other numbers are averaged over the records that have one. */
export type Total<Row> = { readonly label: string | (() => string) } & (
  | { readonly sum: keyof Row & string; readonly money?: false }
  | { readonly average: keyof Row & string; readonly unit?: '%' }
);

export const totalField = (total: Total<never>): string => ('sum' in total ? total.sum : total.average);

/** The totals as they are shown; without records, their values are not known. */
export const totalled = (totals: readonly Total<never>[], records: readonly object[] | undefined) =>
  totals.map((total) => {
    const value = records && count(records as readonly Values[], total);
    return {
      label: typeof total.label === 'function' ? total.label() : total.label,
      money: isMoney(total),
      value,
      text: value === undefined ? '' : asText(total, value),
    };
  });

const isMoney = (total: Total<never>) => 'sum' in total && total.money !== false;

function asText(total: Total<never>, value: number): string {
  if (isMoney(total)) return money(value);
  if ('sum' in total) return formatNumber(value, 'en-US');
  return total.unit ? `${twoDecimals(value)} ${total.unit}` : twoDecimals(value);
}

function count(records: readonly Values[], total: Total<never>): number {
  const numbers = records.map((record) => record[totalField(total)]).filter((value) => typeof value === 'number');
  const counted = 'sum' in total ? numbers : numbers.filter((value) => value > 0);
  const sum = counted.reduce((whole, value) => whole + value, 0);
  return 'sum' in total ? sum : sum / (counted.length || 1);
}
