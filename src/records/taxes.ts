import type { OdooProvider } from '../server/odoo-provider';

export type TaxNames = ReadonlyMap<number, string>;
/** With its name once that has been read. */
export type Tax = number | [id: number, name: string];

/** One request for all lines of an order: most of them have the same taxes. Names that cannot be read are left out. */
export async function readTaxNames(server: OdooProvider, taxes: readonly number[], asAdmin = false): Promise<TaxNames> {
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

export const namedTaxes = (ids: readonly number[], names: TaxNames): Tax[] =>
  ids.map((id) => (names.has(id) ? [id, names.get(id)!] : id));

/** One below the other. Those whose names are missing, or still on their way, show "--". */
export const taxesText = (taxes: readonly Tax[]): string =>
  taxes.map((tax) => `\n- ${(typeof tax === 'object' && tax[1]) || '--'}`).join('');
