// How `BaseOnClickEvents` opens firms, professionals and the like: it reads them by their models, not by the
// marketplace's routes.
import type { Opening } from '../ui/record/record-opener';
import { withoutReason } from '../ui/record/related-reads';
import {
  baseClientModel,
  baseCommunityModel,
  baseOfficeLawfirmsModel,
  baseProductModel,
  baseSaleorderModel,
  lawfirmsModel,
  lawyersModel,
} from './router-openings.fields';
import type { Client } from './partners/partners';
import type { Product } from './products/products';
import { GetDataLawfirms } from './providers/get-data-lawfirms';
import { GetDataLawyers } from './providers/get-data-lawyers';
import { AS_ADMIN, byModel, readRecords, relatedBy } from './reads';
import { GetDataNetworkOrder, type NetworkOrder } from './requests/get-data-network-order';
import { getShownSalesIds } from './sales/sales';
import { orderCardFields, type Sale } from './sales/sales.fields';

export const officesOf = (field: string) => relatedBy(field, 'res.partner.office', baseOfficeLawfirmsModel, AS_ADMIN);

const getLawfirmsIds = withoutReason({ ...GetDataLawfirms.getLawfirmsIds, office_ids: officesOf('office_ids') });
const getLawyersIds = withoutReason({ ...GetDataLawyers.getLawyersIds, office_ids: officesOf('lawyer_office_ids') });
const getCommunityIds = withoutReason({
  lawyers_ids: relatedBy('child_ids', 'res.partner', baseCommunityModel, AS_ADMIN),
});
const getPaidSalesIds = withoutReason({
  ...getShownSalesIds,
  transaction: async (server, { name }) =>
    (await server.searchRead('payment.transaction', [['reference', '=', name]], ['state'], 0, AS_ADMIN)).records[0],
  acquirer: async (server, { payment_acquirer_id: acquirer }) => {
    const messages = ['pending_msg', 'done_msg', 'cancel_msg', 'error_msg'];
    return Array.isArray(acquirer)
      ? (await readRecords(server, 'payment.acquirer', acquirer[0], messages, AS_ADMIN))[0]
      : undefined;
  },
});

export const onLawfirmsSelected: Opening = {
  viewed: 'res.partner',
  read: byModel('res.partner', lawfirmsModel, AS_ADMIN),
  related: getLawfirmsIds,
  open: (pages, data) => pages.push('LawfirmViewPage', { data }),
};

export const onLawyersSelected: Opening = {
  viewed: 'res.partner',
  read: byModel('res.partner', lawyersModel, AS_ADMIN),
  related: getLawyersIds,
  open: (pages, data) => pages.push('LawyerViewPage', { data }),
};

export const onServicesSelected: Opening = {
  viewed: 'product.product',
  read: async (server, id) => {
    const service = await server.sendRequest<object | false | null>('/website/app/service', { id });
    return service && Object.keys(service).length ? { ...service } : undefined;
  },
  open: (pages, data) => pages.push('ServiceViewPage', { data }),
};

/** What the profile says of everybody. */
const ABOUT = ['website_short_description', 'facebook', 'linkedin', 'twitter', 'instagram'];
export const onCommunitySelected: Opening = {
  viewed: 'res.partner',
  read: byModel('res.partner', [...baseCommunityModel, ...ABOUT], AS_ADMIN),
  related: getCommunityIds,
  open: (pages, data) => pages.push('CommunityViewPage', { data }),
};

const order = { read: byModel<Sale>('sale.order', baseSaleorderModel, AS_ADMIN), related: getPaidSalesIds };
export const onSaleSelected: Opening<Sale> = {
  ...order,
  open: (pages, sale) => pages.push('SalesOrdersViewPage', { sale }),
};
export const onQuotationSelected: Opening<Sale> = {
  ...order,
  open: (pages, sale) => pages.push('QuotationsViewPage', { sale }),
};
export const onQuoteSelected: Opening<Sale> = {
  ...order,
  open: (pages, sale) => pages.push('MyQuotesViewPage', { sale }),
};
export const onOrderSelected: Opening<Sale> = {
  ...order,
  read: byModel<Sale>('sale.order', [...baseSaleorderModel, ...orderCardFields], AS_ADMIN),
  open: (pages, sale) => pages.push('MyOrdersViewPage', { sale }),
};

export const onNetworkOrderSelected: Opening<NetworkOrder> = {
  ...GetDataNetworkOrder.onNetworkOrderSelected,
  related: withoutReason(GetDataNetworkOrder.getNetworkOrderIds),
};

export const onClientSelected: Opening<Client> = {
  read: byModel<Client>('res.partner', baseClientModel),
  open: (pages, data) => pages.push('ClientViewPage', { data }),
};

export const onProductSelected: Opening<Product> = {
  read: byModel('product.product', baseProductModel),
  open: (pages, data) => pages.push('ProductViewPage', { data }),
};
