// Lists and records by older routes of the website, and field lists that go with them. No screen asks for them yet, and
// no start loads them.
import type { PageName } from '../navigation/page-names';
import type { OdooProvider } from '../server/odoo-provider';
import type { Values } from '../server/types';
import type { Opening, RelatedReads } from '../ui/record/record-opener';
import { officesOf } from './router-openings';
import { baseSaleorderModel } from './router-openings.fields';
import { thumbnail } from './providers/directory';
import { relatedBy } from './reads';
import { saleorderlineModel } from './sales/sales.fields';

// prettier-ignore
export const baseSaleorderpricelistItemsModel = [
  'name', 'min_quantity', 'date_start', 'supervisory', 'date_end', 'price',
];
export const baseProductListModel = ['name', 'type', 'list_price', 'qty_available', 'default_code'];
/** Orders, as far as their invoicing goes. */
export const invoiceListModel = ['name', 'partner_id', 'date_order', 'amount_total', 'invoice_status'];
export const invoiceModel = [...invoiceListModel, 'order_line', 'amount_untaxed', 'amount_tax', 'invoice_count'];
export const SalesAnalysisReportModel = ['date', 'team_id', 'price_subtotal'];

const asTree = (fields: readonly string[]): Values => Object.fromEntries(fields.map((field) => [field, []]));
/** An order with its lines, as the route of the account's details takes it: each field with its own fields. */
export const DirectSaleorderModel: Values = { ...asTree(baseSaleorderModel), order_line: asTree(saleorderlineModel) };

const request =
  (route: string) =>
  (server: OdooProvider, params: object = {}): Promise<unknown> =>
    server.sendRequest(route, params);

export const getLawfirms = request('/website/app/search/lawfirms');
export const getLawyers = request('/website/app/search/lawyers');
export const getServices = request('/website/app/search/services');
/** The other lists of the account are asked as `GetDataMyAccount` asks them. */
export const getListMyNetworkOrders = request('/app/my/network/orders');

export const getClientImg = thumbnail('res.partner');

export const getServicesIds: RelatedReads = { office_ids: officesOf('office_ids') };
export const getSalesPriceListIds: RelatedReads = {
  item_ids: relatedBy('item_ids', 'product.pricelist.item', baseSaleorderpricelistItemsModel),
};

/** Any record of the client's own, on the page that is named. */
export const onQuoteDirectSelected = (model: string, fields: object, pageDestiny: PageName): Opening => ({
  read: async (server, id) =>
    JSON.parse(
      await server.sendRequest<string>('/app/my/details', { model, id, fields: JSON.stringify(fields) }),
    ) as Values,
  open: (pages, sale) => pages.push(pageDestiny, { sale }),
});
