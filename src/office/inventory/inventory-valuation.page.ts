import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { type Domain, nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { type Quant, inventoryValuationDataModel } from './inventory.fields';

const STOCKABLE = ['product_id.type', '=', 'product'] as const;
const INTERNAL = ['location_id.usage', '=', 'internal'] as const;

/** The stock on hand, with its value. */
@Component({
  selector: 'app-inventory-valuation',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class InventoryValuationPage {
  /** The stock of one product, in place of all. */
  readonly product = input<Domain>();

  private readonly pages = inject(Pages);

  protected readonly list: OfficeList<Quant> = new OfficeList<Quant>({
    title: 'INVENTORY_VALUATION_TITLE',
    menu: true,
    model: 'stock.quant',
    fields: inventoryValuationDataModel,
    domain: () => this.product() ?? ['&', STOCKABLE, INTERNAL],
    search: ['product_id'],
    orders: [
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'in_date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'in_date ASC' },
      { name: 'CRM_SOCIAL_ORDERBY_LABEL_PRODUCTAZ', orderby: 'product_id ASC' },
      { name: 'CRM_SOCIAL_ORDERBY_LABEL_PRODUCTZA', orderby: 'product_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'display_name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'display_name DESC' },
    ],
    filters: [
      { name: 'FILTER_STOCKABLE', domain: [STOCKABLE] },
      { name: 'FILTER_INTERNALLOC', domain: [INTERNAL] },
      { name: 'FILTER_TRANSITLOC', domain: [['location_id.usage', '=', 'transit']] },
      { name: 'FILTER_NEGATIVE', domain: [['qty', '<', 0]] },
      { name: 'FILTER_POSITIVE', domain: [['qty', '>', 0]] },
      ...dateFilters('in_date', 'datetime'),
    ],
    groups: {
      kind: 'inventory',
      hideEmpty: true,
      by: [
        { name: 'MENU_LABEL_LOCATION', parameter: 'location_id' },
        { name: 'STOCK_MOVES_PRODUCT_CATEGORY', parameter: 'product_category_id' },
        { name: 'PRODUCT_TITLE', parameter: 'product_id' },
        { name: 'MENU_LABEL_COMPANY', parameter: 'company_id' },
      ],
      fields: ['product_category_id', 'product_id', 'qty', 'location_id', 'in_date', 'inventory_value', 'company_id'],
    },
    row: ({ display_name, product_category_id, location_id, qty, inventory_value, in_date }, translate) => ({
      title: display_name,
      lines: [
        product_category_id && { label: 'PRODUCT_VIEW_LABEL_CATEGORY', value: nameOf(product_category_id) },
        location_id && { label: 'INVENTORY_LOCATION', value: nameOf(location_id) },
        !!qty && { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: qty },
      ],
      amount: inventory_value,
      note: dataUtcToLocalStandard(translate, in_date),
    }),
    totals: [
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', sum: 'qty', money: false },
      { label: 'INVENTORY_INVENTORYVALUE', sum: 'inventory_value' },
    ],
    open: (data, itemsPages) => this.pages.push('InventoryValuationViewPage', { data, itemsPages }),
    leadsTo: 'InventoryValuationViewPage',
  });
}
