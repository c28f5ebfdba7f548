import type { Opening } from '../../ui/record/record-opener';
import { byModel } from '../reads';

export const productModel = [
  ...[
    'purchase_count',
    'sales_count',
    'message_ids',
    'name',
    'default_code',
    'list_price',
    'qty_available',
    'virtual_available',
  ],
  ...['sale_ok', 'purchase_ok', 'type', 'categ_id', 'standard_price', 'barcode', 'intercompany'],
];

export const onProductSelected: Opening = {
  read: byModel('product.product', productModel),
  open: (pages, data, itemsPages) => pages.push('ProductViewPage', { data, itemsPages }),
};
