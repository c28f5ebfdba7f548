import { Component, inject, input } from '@angular/core';
import { type ProductRow, onProductSelected, productListModel } from '../../records/products/products';
import type { Domain } from '../../server/types';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { GetDataProduct } from './get-data-product';

/** What is asked of a group: the same for all but one field. */
const groupFields = (other: string) => [
  'name',
  'currency_id',
  'product_variant_count',
  'lst_price',
  'qty_available',
  other,
  'product_variant_ids',
  'image_small',
  'uom_id',
  'default_code',
];

@Component({
  selector: 'app-product',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class ProductPage {
  /** Which products; without it, all. */
  readonly domain = input<Domain>();

  private readonly products = inject(GetDataProduct);

  protected readonly list = new OfficeList<ProductRow>({
    title: 'PRODUCT_TITLE',
    model: 'product.product',
    fields: [...productListModel, 'uom_id'],
    domain: () => this.domain() ?? [],
    signsIn: true,
    refreshesUser: true,
    reload: (first) => first,
    search: ['default_code', 'name', 'barcode', 'categ_id'],
    orders: [
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'SERVICES_ORDERBY_LABEL_HIGHERPRICE', orderby: 'list_price DESC' },
      { name: 'SERVICES_ORDERBY_LABEL_LOWERPRICE', orderby: 'list_price ASC' },
    ],
    filters: [
      { name: 'CRM_FILTER_SERVICES', domain: [['type', '=', 'service']] },
      { name: 'CRM_FILTER_PRODUCTS', domain: [['type', 'in', ['consu', 'product']]] },
      { name: 'CRM_FILTER_CANBESOLD', domain: [['sale_ok', '=', 1]] },
      { name: 'CRM_FILTER_CANBEPURCHASED', domain: [['purchase_ok', '=', 1]] },
      { name: 'CRM_FILTER_ARCHIVED', domain: [['active', '=', false]] },
      { name: 'CRM_FILTER_AVAILABLEPRODUCTS', domain: [['qty_available', '>', 0]] },
      {
        name: 'CRM_FILTER_EXHAUSTEDSTOCK',
        domain: [
          ['qty_available', '<=', 0],
          ['type', 'not in', ['service', 'consu']],
        ],
      },
      { name: 'CRM_FILTER_NEGATIVESTOCK', domain: [['qty_available', '<', 0]] },
      { name: 'INTERCOMPANY', domain: [['intercompany', '=', true]] },
    ],
    groups: {
      by: [
        { name: 'MENU_LABEL_COMPANY', parameter: 'company_id', fields: groupFields('type') },
        { name: 'PRODUCT_VIEW_LABEL_TYPE', parameter: 'type' },
        { name: 'PRODUCT_VIEW_LABEL_CATEGORY', parameter: 'categ_id' },
      ],
      fields: groupFields('company_id'),
    },
    row: (product) => ({
      picture: { src: this.products.getProductImg(product.id) },
      title: product.default_code ? `[${product.default_code}] ${product.name}` : product.name,
      lines: this.products.available(product),
      amount: product.list_price,
    }),
    open: onProductSelected,
    leadsTo: 'ProductViewPage',
  });
}
