/*
 * Reads sale orders with their lines and opens each on the page of the list it belongs to. All
 * openings share the related read of the lines; only the client's orders are read with other
 * fields. Lines and tax names come in two stages, so a caller can have the lines before the names.
 */
import type { OdooProvider } from '../../server/odoo-provider';
import type { Opening, RelatedReads } from '../record-opener';
import { AS_ADMIN, byModel, readRecords } from './reads';
import { myOrderModel, saleorderlineModel, saleorderModel, type Sale } from './sales.fields';

interface Line {
  tax_id: unknown;
}

/** The lines of an order. Their taxes are ids that become [id, name] pairs by `named`, but for those whose names fail. */
export async function readLines(server: OdooProvider, ids: unknown): Promise<{ lines: Line[]; named: Promise<unknown> }> {
  const lines = await readRecords<Line>(server, 'sale.order.line', ids, saleorderlineModel, AS_ADMIN);
  const name = async (line: Line): Promise<void> => {
    try {
      // Changes the very object that `lines` holds, so whoever has the lines already finds the
      // names in them later.
      line.tax_id = await server.call('account.tax', 'name_get', [line.tax_id], {}, AS_ADMIN);
    } catch (error) {
      // Caught for each line by itself: the others still get their names, and `named` does not
      // reject.
      console.warn('The names of the taxes are missing', error);
    }
  };
  // Wrapped in an object, the promise stays pending; returned bare, it would be awaited along with
  // the lines.
  return { lines, named: Promise.all(lines.map(name)) };
}

export const getSalesIds: RelatedReads = {
  orderLines: async (server, { order_line }) => {
    const { lines, named } = await readLines(server, order_line);
    await named;
    return lines;
  },
};

export const saleReading = { read: byModel<Sale>('sale.order', saleorderModel, AS_ADMIN), related: getSalesIds };
/**
 * `read` must follow the spread to replace the one in it.
 */
export const myOrderReading = { ...saleReading, read: byModel<Sale>('sale.order', myOrderModel, AS_ADMIN) };

export const onSaleSelected: Opening<Sale> = { ...saleReading, open: (pages, sale) => pages.push('SalesOrdersViewPage', { sale }) };
export const onQuotationSelected: Opening<Sale> = { ...saleReading, open: (pages, sale) => pages.push('QuotationsViewPage', { sale }) };
/** The client's own documents. */
export const onQuoteSelected: Opening<Sale> = { ...saleReading, open: (pages, sale) => pages.push('MyQuotesViewPage', { sale }) };
export const onOfferSelected: Opening<Sale> = { ...saleReading, open: (pages, sale) => pages.push('MyOffersViewPage', { sale }) };
export const onOrderSelected: Opening<Sale> = { ...myOrderReading, open: (pages, sale) => pages.push('MyOrdersViewPage', { sale }) };
