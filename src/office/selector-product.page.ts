import { Component, computed, input } from '@angular/core';
import type { Domain, Many2one } from '../server/types';
import { type PickerRow, type PickerSource, RecordPicker } from '../ui/form/record-picker';
import { wordsOf } from './selector-client.page';

/** What is handed to the page that lets a product be chosen. */
export interface PickedProduct extends PickerRow {
  readonly list_price: number;
  readonly qty_available: number;
  readonly default_code: string | false;
  readonly barcode: string | false;
  readonly categ_id: Many2one;
  readonly taxes_id: readonly number[];
  readonly uom_id: Many2one;
  readonly sale_ok: boolean;
  /** Whose service it is: firms have many of the same name. */
  readonly law_firm_id?: Many2one;
}

/** What is handed over in place of that for a purchase. */
export interface PickedPurchase extends PickedProduct {
  readonly standard_price: number;
  readonly supplier_taxes_id: readonly number[];
  readonly purchase_ok: boolean;
}

/** The last one tells apart, among all that the phone has stored, what can be sold. */
// prettier-ignore
const productListModel = [
  'name', 'list_price', 'qty_available', 'default_code', 'barcode', 'categ_id', 'taxes_id', 'uom_id', 'sale_ok',
] as const satisfies (keyof PickedProduct)[];

const purchaseFields = ['standard_price', 'supplier_taxes_id', 'purchase_ok'] satisfies (keyof PickedPurchase)[];

/** Each word stands in the code, the name or the barcode, or names a category together with the words after it. */
function productsFor(search: string, kind: string): Domain {
  const words = wordsOf(search);
  const word = (text: string, index: number): Domain => [
    ...(['|', '|', '|'] as const),
    ...['default_code', 'name', 'barcode'].map((field) => [field, 'ilike', text] as const),
    ['categ_id', 'child_of', words.slice(index).join(' ')],
  ];
  return [[kind, '=', 1], ...words.slice(1).map(() => '&' as const), ...words.flatMap(word)];
}

/** Picks a product that can be sold, or bought. */
@Component({
  selector: 'app-selector-product',
  imports: [RecordPicker],
  template: '<app-record-picker [source]="source()" [res]="res()" [multiselect]="multiselect()" />',
})
export class SelectorProductPage {
  readonly model = input('');
  readonly res = input('');
  /** Every picker is given these; which products there are, and what is read of them, is settled here. */
  readonly domain = input<Domain | false>(false);
  readonly fields = input<readonly string[]>([]);
  readonly multiselect = input(false);
  readonly purchase = input(false);

  private readonly kind = computed(() => (this.purchase() ? 'purchase_ok' : 'sale_ok'));
  protected readonly source = computed<PickerSource<PickedProduct & Partial<PickedPurchase>>>(() => ({
    model: this.model() && 'product.product',
    fields: [...productListModel, ...(this.purchase() ? purchaseFields : [])],
    condition: (search) => productsFor(search, this.kind()),
    severalOrders: true,
    searchOn: 'submit',
    code: ({ default_code }) => (default_code ? `[${default_code}]` : ''),
    owner: 'law_firm_id',
    offline: (product) => !!product[this.kind()],
  }));
}
