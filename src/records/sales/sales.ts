import { signal } from '@angular/core';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { AS_ADMIN, byModel, readRecords } from '../reads';
import { myOrderModel, saleorderlineModel, saleorderModel, type Sale } from './sales.fields';

interface Line {
  tax_id: number[];
}
type TaxNames = ReadonlyMap<number, string>;

const readLines = (server: OdooProvider, { order_line }: Values) =>
  readRecords<Line>(server, 'sale.order.line', order_line, saleorderlineModel, AS_ADMIN);

/** One request for all lines: most of them have the same taxes. Names that cannot be read are left out. */
async function readTaxNames(server: OdooProvider, lines: readonly Line[]): Promise<TaxNames> {
  const ids = [...new Set(lines.flatMap(({ tax_id }) => tax_id))];
  try {
    return new Map(
      ids.length ? await server.call<[number, string][]>('account.tax', 'name_get', [ids], {}, AS_ADMIN) : [],
    );
  } catch (error) {
    console.warn('The names of the taxes are missing', error);
    return new Map();
  }
}

const taxesOf = ({ tax_id }: Line, names: TaxNames) => tax_id.map((id) => (names.has(id) ? [id, names.get(id)] : id));

/** The lines of an order. Their taxes are ids that become [id, name] pairs, but for those whose names fail. */
export const getSalesIds: RelatedReads = {
  orderLines: async (server, order) => {
    const lines = await readLines(server, order);
    const names = await readTaxNames(server, lines);
    return lines.map((line) => ({ ...line, tax_id: taxesOf(line, names) }));
  },
};

/** The same for a page that only shows them: it opens without the names, and follows when they come. */
export const getShownSalesIds: RelatedReads = {
  orderLines: async (server, order) => {
    const lines = await readLines(server, order);
    const names = signal<TaxNames>(new Map());
    void readTaxNames(server, lines).then((read) => names.set(read));
    return lines.map((line) => ({
      ...line,
      get tax_id() {
        return taxesOf(line, names());
      },
    }));
  },
};

export const saleReading = { read: byModel<Sale>('sale.order', saleorderModel, AS_ADMIN), related: getSalesIds };
export const myOrderReading = { ...saleReading, read: byModel<Sale>('sale.order', myOrderModel, AS_ADMIN) };

export const onSaleSelected: Opening<Sale> = {
  ...saleReading,
  open: (pages, sale) => pages.push('SalesOrdersViewPage', { sale }),
};
export const onQuotationSelected: Opening<Sale> = {
  ...saleReading,
  open: (pages, sale) => pages.push('QuotationsViewPage', { sale }),
};
/** The client's own documents. */
export const onQuoteSelected: Opening<Sale> = {
  ...saleReading,
  related: getShownSalesIds,
  open: (pages, sale) => pages.push('MyQuotesViewPage', { sale }),
};
export const onOfferSelected: Opening<Sale> = {
  ...saleReading,
  related: getShownSalesIds,
  open: (pages, sale) => pages.push('MyOffersViewPage', { sale }),
};
export const onOrderSelected: Opening<Sale> = {
  ...myOrderReading,
  related: getShownSalesIds,
  open: (pages, sale) => pages.push('MyOrdersViewPage', { sale }),
};
