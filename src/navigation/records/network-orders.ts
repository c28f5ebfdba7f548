/*
 * Describes how a network order is read and opened: the order brings the ids of its products and
 * offers, and the related reads fetch those with fields of their own.
 */
import type { Opening, RelatedReads } from '../record-opener';
import { AS_ADMIN, byModel, relatedBy } from './reads';

export const networkOrderModel = [
  ...['partner_id', 'category_id', 'country_id', 'date', 'state', 'description', 'display_name', 'match_product_ids', 'offer_ids'],
  'winner_id',
];
export const networkOrderProductModel = ['categ_id', 'name', 'lst_price'];
export const networkOrderSaleOrderModel = ['name', 'date_order', 'amount_total', 'currency_id', 'state'];

/**
 * Both id fields are named in `networkOrderModel` too; keep the two places in step.
 */
export const getNetworkOrderIds: RelatedReads = {
  matchProducts: relatedBy('match_product_ids', 'product.product', networkOrderProductModel, AS_ADMIN),
  offers: relatedBy('offer_ids', 'sale.order', networkOrderSaleOrderModel, AS_ADMIN),
};

/** A request, as the firms see it that can answer it. */
export const onNetworkOrderSelected: Opening = {
  read: byModel('network.order', networkOrderModel),
  related: getNetworkOrderIds,
  open: (pages, data) => pages.push('CrmOrdersnetworkViewPage', { data }),
};
