// The openers of the base router. They read by models, not by the marketplace's own routes, and lists of their own,
// so that their names here say "base" wherever the app has a list of the same name.
import type { Opening, RelatedReads } from '../ui/record/record-opener';
import { specializationLawfirmsModel } from './providers/directory';
import type { Client } from './partners/partners';
import type { Product } from './products/products';
import { AS_ADMIN, byModel, readRecords, relatedBy } from './reads';
import { getShownSalesIds } from './sales/sales';
import type { Sale } from './sales/sales.fields';

export { onNetworkOrderSelected } from './requests/network-orders';

const VOTES = ['likes', 'iam_like', 'dislikes', 'iam_dislike', 'views'];

const lawfirmsModel = [
  ...[
    'name',
    'website_short_description',
    'child_ids',
    'office_ids',
    'service_ids',
    'specialization_ids',
    ...VOTES,
    'website_url',
  ],
];
const lawyersLawfirmsModel = ['display_name', 'phone', 'email'];
const baseOfficeLawfirmsModel = ['name', 'city', 'country_id', 'state_id', 'zip', 'street'];
const serviceLawfirmsModel = ['name', 'categ_id', 'lst_price'];
const lawyersModel = [
  ...['name', 'display_name', 'parent_id', 'website_short_description', 'lawyer_office_ids', 'lawyer_service_ids'],
  ...['lawyer_specialization_ids', ...VOTES, 'website_url', 'follow_me_count', 'follow_me', 'lawyer_category_id'],
];
const baseCommunityModel = [
  ...[
    'display_name',
    'age',
    'birth_date',
    'height',
    'weight',
    'country_id',
    'cover_properties',
    'mobile',
    'sex',
    'website',
  ],
  ...['street', 'street2', 'city', 'state_id', 'zip', 'about_me', 'dob'],
];
const baseSaleorderModel = [
  ...[
    'name',
    'partner_id',
    'supervisory',
    'date_order',
    'company_id',
    'order_line',
    'amount_untaxed',
    'amount_tax',
    'amount_total',
  ],
  ...[
    'payment_acquirer_id',
    'state',
    'pricelist_id',
    'delivery_price',
    'invoice_count',
    'invoice_status',
    'validity_date',
  ],
  ...['payment_term_id', 'note'],
];
const baseClientModel = [
  ...[
    'customer',
    'supplier',
    'supplier_invoice_count',
    'activities_count',
    'task_count',
    'total_invoiced',
    'message_ids',
  ],
  ...[
    'purchase_order_count',
    'display_name',
    'title',
    'sale_order_count',
    'street',
    'country_id',
    'parent_id',
    'comercial_name',
  ],
  ...[
    'email',
    'city',
    'street2',
    'zip',
    'color',
    'type',
    'opportunity_count',
    'function',
    'phone',
    'image_small',
    'state_id',
  ],
  ...['is_company', 'category_id', 'meeting_count', 'mobile', '__last_update', 'website', 'lang'],
];
const baseProductModel = [
  ...[
    'name',
    'default_code',
    'list_price',
    'qty_available',
    'sale_ok',
    'purchase_ok',
    'type',
    'categ_id',
    'standard_price',
    'barcode',
  ],
];

const getLawfirmsIds: RelatedReads = {
  lawyers_ids: relatedBy('child_ids', 'res.partner', lawyersLawfirmsModel, AS_ADMIN),
  office_ids: relatedBy('office_ids', 'res.partner.office', baseOfficeLawfirmsModel, AS_ADMIN),
  service_ids: relatedBy('service_ids', 'product.product', serviceLawfirmsModel, AS_ADMIN),
  specialization_ids: relatedBy('specialization_ids', 'kexa.specialization', specializationLawfirmsModel),
};
const getLawyersIds: RelatedReads = {
  office_ids: relatedBy('lawyer_office_ids', 'res.partner.office', baseOfficeLawfirmsModel, AS_ADMIN),
  service_ids: relatedBy('lawyer_service_ids', 'product.product', serviceLawfirmsModel, AS_ADMIN),
  specialization_ids: relatedBy('lawyer_specialization_ids', 'kexa.specialization', specializationLawfirmsModel),
};
const getCommunityIds: RelatedReads = {
  lawyers_ids: relatedBy('child_ids', 'res.partner', baseCommunityModel, AS_ADMIN),
};
const getPaidSalesIds: RelatedReads = {
  ...getShownSalesIds,
  transaction: async (server, { name }) =>
    (await server.searchRead('payment.transaction', [['reference', '=', name]], ['state'], 0, AS_ADMIN)).records[0],
  acquirer: async (server, { payment_acquirer_id: acquirer }) => {
    const messages = ['pending_msg', 'done_msg', 'cancel_msg', 'error_msg'];
    return Array.isArray(acquirer)
      ? (await readRecords(server, 'payment.acquirer', acquirer[0], messages, AS_ADMIN))[0]
      : undefined;
  },
};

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

export const onCommunitySelected: Opening = {
  viewed: 'res.partner',
  read: byModel('res.partner', baseCommunityModel, AS_ADMIN),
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
  open: (pages, sale) => pages.push('MyOrdersViewPage', { sale }),
};

export const onClientSelected: Opening<Client> = {
  read: byModel<Client>('res.partner', baseClientModel),
  open: (pages, data) => pages.push('ClientViewPage', { data }),
};

export const onProductSelected: Opening<Product> = {
  read: byModel('product.product', baseProductModel),
  open: (pages, data) => pages.push('ProductViewPage', { data }),
};
