import type { Many2one } from '../../server/types';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { AS_ADMIN, byModel, relatedBy } from '../reads';

type Text = string | false;

/** A service that fits a request. */
export interface MatchedService {
  readonly id: number;
  readonly categ_id: Many2one;
  readonly lst_price: number;
  readonly name: Text;
}

/** What a firm offers on a request. */
export interface RequestOffer {
  readonly id: number;
  readonly amount_total: number;
  readonly currency_id?: Many2one;
  readonly date_order: Text;
  readonly name: Text;
  readonly state: string;
}

/** A request, as the firms see it that can answer it. */
export type NetworkOrder = {
  readonly id: number;
  readonly category_id: Many2one;
  readonly country_id: Many2one;
  readonly date: Text;
  readonly description: Text;
  readonly display_name: string;
  readonly match_product_ids: readonly number[];
  readonly offer_ids: readonly number[];
  readonly partner_id: Many2one;
  readonly state: string;
  readonly winner_id: Many2one;
  readonly ids?: { readonly matchProducts: readonly MatchedService[]; readonly offers: readonly RequestOffer[] };
  readonly syncdate?: string;
};

export const networkOrderListModel = [
  'partner_id',
  'category_id',
  'country_id',
  'date',
  'state',
] as const satisfies (keyof NetworkOrder)[];
export type NetworkOrderRow = Pick<NetworkOrder, 'id' | (typeof networkOrderListModel)[number]>;

export const networkOrderModel = [
  ...networkOrderListModel,
  'description',
  'display_name',
  'match_product_ids',
  'offer_ids',
  'winner_id',
] satisfies (keyof NetworkOrder)[];
export const networkOrderProductModel = ['categ_id', 'name', 'lst_price'] satisfies (keyof MatchedService)[];
export const networkOrderSaleOrderModel = [
  'name',
  'date_order',
  'amount_total',
  'currency_id',
  'state',
] satisfies (keyof RequestOffer)[];

const getNetworkOrderIds: RelatedReads = {
  matchProducts: relatedBy('match_product_ids', 'product.product', networkOrderProductModel, AS_ADMIN),
  offers: relatedBy('offer_ids', 'sale.order', networkOrderSaleOrderModel, AS_ADMIN),
};

const onNetworkOrderSelected: Opening<NetworkOrder> = {
  read: byModel<NetworkOrder>('network.order', networkOrderModel),
  related: getNetworkOrderIds,
  open: (pages, data) => pages.push('CrmOrdersnetworkViewPage', { data }),
};

/** Requests, as the firms read them. */
export const GetDataNetworkOrder = { getNetworkOrderIds, onNetworkOrderSelected };
