import { signal } from '@angular/core';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Domain, Values } from '../../server/types';
import type { Option } from '../../ui/form/choice-window';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { withoutReason } from '../../ui/record/related-reads';
import { AS_ADMIN, byModel, readRecords, relatedBy } from '../reads';
import { type TaxNames, namedTaxes, readTaxNames } from '../taxes';
import {
  myOrderModel,
  saleorderlineModel,
  saleorderModel,
  saleorderpricelistItemsModel,
  type Sale,
} from './sales.fields';

interface Line {
  tax_id: number[];
}

const readLines = (server: OdooProvider, { order_line }: Values) =>
  readRecords<Line>(server, 'sale.order.line', order_line, saleorderlineModel, AS_ADMIN);

const readNames = (server: OdooProvider, lines: readonly Line[]) =>
  readTaxNames(
    server,
    lines.flatMap(({ tax_id }) => tax_id),
    AS_ADMIN,
  );

/** The lines of an order. Their taxes are ids that become [id, name] pairs, but for those whose names fail. */
export const getSalesIds: RelatedReads = {
  orderLines: async (server, order) => {
    const lines = await readLines(server, order);
    const names = await readNames(server, lines);
    return lines.map((line) => ({ ...line, tax_id: namedTaxes(line.tax_id, names) }));
  },
};

/** The same for a page that only shows them: it opens without the names, and follows when they come. */
export const getShownSalesIds: RelatedReads = withoutReason({
  orderLines: async (server, order) => {
    const lines = await readLines(server, order);
    const names = signal<TaxNames>(new Map());
    void readNames(server, lines).then((read) => names.set(read));
    return lines.map((line) => ({
      ...line,
      get tax_id() {
        return namedTaxes(line.tax_id, names());
      },
    }));
  },
});

const getSalesPriceListIds: RelatedReads = {
  item_ids: relatedBy('item_ids', 'product.pricelist.item', saleorderpricelistItemsModel),
};

type SalesLists = Partial<Record<'customer' | 'user' | 'team', Option[]>>;

/** What the form of an order offers. A list that cannot be read is missing. */
async function getSalesListIds(server: OdooProvider): Promise<SalesLists> {
  const lists: SalesLists = {};
  const read = async (list: keyof SalesLists, model: string, args: Domain = []): Promise<void> => {
    try {
      lists[list] = await server.call(model, 'name_search', [], { name: '', args, operator: 'ilike', limit: 0 });
    } catch (error) {
      console.warn('Odoo.getSalesListIds: ', error);
    }
  };
  await Promise.all([
    read('customer', 'res.partner', [['customer', '=', true]]),
    read('user', 'res.users'),
    read('team', 'crm.team'),
  ]);
  return lists;
}

/** They go with the customer, or the server would invoice the former one and deliver there. */
export const addressesOf = ({ partner_id }: Values): Values =>
  partner_id ? { partner_invoice_id: partner_id, partner_shipping_id: partner_id } : {};

export const saleReading = { read: byModel<Sale>('sale.order', saleorderModel, AS_ADMIN), related: getSalesIds };
export const shownSaleReading = { ...saleReading, related: getShownSalesIds };
export const myOrderReading = { ...shownSaleReading, read: byModel<Sale>('sale.order', myOrderModel, AS_ADMIN) };

export const onSaleSelected: Opening<Sale> = {
  ...saleReading,
  alert: 'short',
  open: (pages, sale) => pages.push('SalesOrdersViewPage', { sale }),
};
export const onQuotationSelected: Opening<Sale> = {
  ...saleReading,
  alert: 'short',
  open: (pages, sale) => pages.push('QuotationsViewPage', { sale }),
};

export const GetDataSales = { getSalesIds, getSalesPriceListIds, getSalesListIds, onSaleSelected, onQuotationSelected };

/** The client's own documents. */
export const onQuoteSelected: Opening<Sale> = {
  ...shownSaleReading,
  open: (pages, sale) => pages.push('MyQuotesViewPage', { sale }),
};
export const onOfferSelected: Opening<Sale> = {
  ...shownSaleReading,
  open: (pages, sale) => pages.push('MyOffersViewPage', { sale }),
};
export const onOrderSelected: Opening<Sale> = {
  ...myOrderReading,
  open: (pages, sale) => pages.push('MyOrdersViewPage', { sale }),
};
