import type { Many2one } from '../../server/types';
import type { Opening } from '../../ui/record/record-opener';
import { byModel } from '../reads';

/** A link reads a product without its counts, its messages and `intercompany`. */
export interface Product {
  id: number;
  barcode: string | false;
  categ_id: Many2one;
  default_code: string | false;
  intercompany?: boolean;
  list_price: number;
  message_ids?: number[];
  name: string;
  purchase_count?: number;
  purchase_ok: boolean;
  qty_available: number;
  sale_ok: boolean;
  sales_count?: number;
  standard_price: number;
  type: string;
  uom_id?: Many2one;
  syncdate?: string;
}

export const productListModel = [
  'message_ids',
  'name',
  'type',
  'list_price',
  'qty_available',
  'default_code',
  'intercompany',
] as const satisfies (keyof Product)[];

export type ProductRow = Pick<Product, 'id' | 'uom_id' | (typeof productListModel)[number]>;

// prettier-ignore
export const productModel = [
  'purchase_count', 'sales_count', 'message_ids', 'name', 'default_code', 'list_price', 'qty_available',
  'virtual_available', 'sale_ok', 'purchase_ok', 'type', 'categ_id', 'standard_price', 'barcode', 'intercompany',
];

export const onProductSelected: Opening<Product> = {
  read: byModel('product.product', [...productModel, 'uom_id']),
  open: (pages, data, itemsPages) => pages.push('ProductViewPage', { data, itemsPages }),
};
