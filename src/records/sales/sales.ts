import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { AS_ADMIN, byModel, readRecords } from '../reads';
import { myOrderModel, saleorderlineModel, saleorderModel, type Sale } from './sales.fields';

interface Line {
  tax_id: unknown;
}

/** The lines of an order. Their taxes are ids that become [id, name] pairs, but for those whose names fail. */
export const getSalesIds: RelatedReads = {
  orderLines: async (server, { order_line }) => {
    const lines = await readRecords<Line>(server, 'sale.order.line', order_line, saleorderlineModel, AS_ADMIN);
    const name = async (line: Line): Promise<void> => {
      try {
        line.tax_id = await server.call('account.tax', 'name_get', [line.tax_id], {}, AS_ADMIN);
      } catch (error) {
        console.warn('The names of the taxes are missing', error);
      }
    };
    await Promise.all(lines.map(name));
    return lines;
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
  open: (pages, sale) => pages.push('MyQuotesViewPage', { sale }),
};
export const onOfferSelected: Opening<Sale> = {
  ...saleReading,
  open: (pages, sale) => pages.push('MyOffersViewPage', { sale }),
};
export const onOrderSelected: Opening<Sale> = {
  ...myOrderReading,
  open: (pages, sale) => pages.push('MyOrdersViewPage', { sale }),
};
