import type { OdooProvider } from '../../server/odoo-provider';
import type { Domain, Values } from '../../server/types';
import type { Option } from '../../ui/form/choice-window';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { withoutReason } from '../../ui/record/related-reads';
import { AS_ADMIN, byModel, readRecords, relatedBy } from '../reads';
import { withTaxNames } from '../taxes';
import {
  myOrderModel,
  saleorderlineModel,
  saleorderModel,
  saleorderpricelistItemsModel,
  type Sale,
} from './sales.fields';

/** The lines of an order. Their taxes are ids that become [id, name] pairs, but for those whose names fail. */
export const getSalesIds: RelatedReads = {
  orderLines: async (server, { order_line }) => {
    const lines = await readRecords<{ tax_id: number[] }>(
      server,
      'sale.order.line',
      order_line,
      saleorderlineModel,
      AS_ADMIN,
    );
    return withTaxNames(server, lines, 'tax_id', AS_ADMIN);
  },
};

/** The same for a client. */
export const getShownSalesIds = withoutReason(getSalesIds);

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
