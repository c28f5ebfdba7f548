import { accountPage, type GetDataMyAccount } from '../records/requests/get-data-my-account';
import type { MatchedService, RequestOffer } from '../records/requests/get-data-network-order';
import type { FieldList } from '../server/controller-form';
import type { Many2one } from '../server/types';
import type { RowsPage } from '../ui/list/paged-rows';

interface Specialization {
  readonly display_name: string;
  /** One field that this one belongs to, or none. */
  readonly parent_id?: readonly { readonly display_name: string }[];
}

/** A request that a client has published, with the offers on it. */
export interface NetworkOrder {
  readonly id: number;
  readonly code: string | false;
  readonly description: string | false;
  readonly state: string;
  readonly urgent: boolean;
  readonly create_date: string | false;
  readonly conclusion_date: string | false;
  readonly category_id?: Many2one;
  readonly country_id: Many2one;
  readonly winner_id: Many2one;
  readonly specialization_ids?: readonly Specialization[];
  readonly match_product_ids?: readonly MatchedService[];
  readonly offer_ids?: readonly RequestOffer[];
  readonly syncdate?: string;
}

// prettier-ignore
export const networkOrderFields: FieldList = [
  'partner_id', 'category_id', 'country_id', 'create_date', 'display_name', 'description', 'winner_id', 'state',
  'offers', 'date', 'code', 'conclusion_date', 'urgent', 'sale_orders',
  { offer_ids: [] },
  { specialization_ids: ['display_name', { parent_id: ['display_name'] }] },
  { match_product_ids: [] },
];

/** A page of the client's requests. */
export async function readRequests(account: GetDataMyAccount, page: number): Promise<RowsPage<NetworkOrder>> {
  const params = { fields: { network_order: networkOrderFields }, domain: [], sorting: 'create_date', page };
  return accountPage(await account.getListMyNetworkOrders<NetworkOrder>(params), 'network_order', page);
}
