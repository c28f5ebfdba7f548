import type { OdooProvider } from '../../server/odoo-provider';
import type { SearchResult } from '../../server/types';
import type { SaleOrderLine } from './sales.fields';

type CartLine = Pick<SaleOrderLine, 'product_uom_qty'>;

/** What the user has chosen to buy and not ordered yet. The shop keeps that as a draft order in the user's own name. */
export const GetDataCart = {
  getCartInfo: (server: OdooProvider): Promise<SearchResult<CartLine>> =>
    server.searchRead(
      'sale.order.line',
      [
        ['order_id.state', '=', 'draft'],
        ['order_id.partner_id.user_ids', 'in', [server.getContext().uid]],
      ],
      ['product_uom_qty'],
    ),

  /** How many things the cart holds; a part of a unit is one. */
  processCartInfo: ({ records }: SearchResult<CartLine>): number =>
    records.reduce((count, { product_uom_qty }) => count + Math.ceil(product_uom_qty), 0),
};
