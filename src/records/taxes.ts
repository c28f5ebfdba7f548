import { signal } from '@angular/core';
import type { OdooProvider } from '../server/odoo-provider';

type TaxNames = ReadonlyMap<number, string>;
/** With its name once that has been read. */
export type Tax = number | [id: number, name: string];

/** One request for all lines of an order: most of them have the same taxes. Names that cannot be read are left out. */
async function readTaxNames(server: OdooProvider, taxes: readonly number[], asAdmin = false): Promise<TaxNames> {
  const ids = [...new Set(taxes)];
  try {
    return new Map(
      ids.length ? await server.call<[number, string][]>('account.tax', 'name_get', [ids], {}, asAdmin) : [],
    );
  } catch (error) {
    console.warn('The names of the taxes are missing', error);
    return new Map();
  }
}

/** The lines at once: nobody waits for the names of their taxes, which follow when they come. */
export function withTaxNames<F extends string>(
  server: OdooProvider,
  lines: readonly Readonly<Record<F, readonly number[]>>[],
  field: F,
  asAdmin = false,
): object[] {
  const names = signal<TaxNames>(new Map());
  const taxes = lines.flatMap((line) => line[field]);
  void readTaxNames(server, taxes, asAdmin).then((read) => names.set(read));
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
