import { type Signal, signal } from '@angular/core';
import type { OdooProvider } from '../server/odoo-provider';

/** With its name once that has been read. */
export type Tax = number | [id: number, name: string];

/**
 * The names of taxes by their ids, which follow when they come: nobody waits for them. One request for all lines of an
 * order, since most have the same taxes. Names that cannot be read are left out.
 */
export function taxNames(
  taxes: readonly number[],
  read: (ids: number[]) => Promise<readonly (readonly [id: number, name: string])[]>,
): Signal<ReadonlyMap<number, string>> {
  const names = signal<ReadonlyMap<number, string>>(new Map());
  const ids = [...new Set(taxes)];
  if (ids.length) {
    read(ids).then(
      (found) => names.set(new Map(found)),
      (error: unknown) => console.warn('The names of the taxes are missing', error),
    );
  }
  return names.asReadonly();
}

/** The lines at once, their taxes with a name as soon as it is there. */
export function withTaxNames<F extends string>(
  server: OdooProvider,
  lines: readonly Readonly<Record<F, readonly number[]>>[],
  field: F,
  asAdmin = false,
): object[] {
  const taxes = lines.flatMap((line) => line[field]);
  const names = taxNames(taxes, (ids) => server.call('account.tax', 'name_get', [ids], {}, asAdmin));
  const named = (id: number): Tax => (names().has(id) ? [id, names().get(id)!] : id);
  return lines.map((line) => ({
    ...line,
    get [field]() {
      return line[field].map(named);
    },
  }));
}

/** One below the other. Those whose names are missing, or still on their way, show "--". */
export const taxesText = (taxes: readonly Tax[]): string =>
  taxes.map((tax) => `\n- ${(typeof tax === 'object' && tax[1]) || '--'}`).join('');
