import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { type Product, onProductSelected } from '../../records/products/products';
import { nameOf } from '../../server/types';
import { pelquinProtuctType } from '../../ui/pipes/selection-pipes';
import { money, trueFalse } from '../../ui/pipes/value-pipes';
import type { InfoRow } from '../../ui/record/info-rows';
import { type HeadFact, RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { GetDataProduct } from './get-data-product';

@Component({
  selector: 'app-product-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class ProductViewPage {
  readonly data = input<Product>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly pages = inject(Pages);
  private readonly products = inject(GetDataProduct);

  protected readonly record = new RecordView<Product>({
    title: 'PRODUCT_TITLE_ONE',
    data: this.data,
    closesWithoutRecord: true,
    itemsPages: this.itemsPages,
    reading: onProductSelected,
    reread: 'shown', // a link hands over fewer fields
    alert: 'short',
    messages: { model: 'product.product', reader: 'message_format' },
    head: (product, translate) => {
      /** Not read yet is not "no". */
      const flag = (label: string, value?: boolean): HeadFact[] =>
        value === undefined
          ? []
          : [{ label, value: trueFalse(translate, value), badge: true, tone: value ? 'success' : undefined }];
      return {
        picture: { src: this.products.getProductImg(product.id) },
        name: product.name,
        facts: [
          { label: 'SALE_VIEW_PRICELIST_ITEMLIST_LABEL_PRICE', value: money(product.list_price) },
          ...this.products.available(product),
          ...flag('PRODUCT_VIEW_LABEL_SALEOK', product.sale_ok),
          ...flag('PRODUCT_VIEW_LABEL_PURCHASEOK', product.purchase_ok),
          ...flag('INTERCOMPANY', product.intercompany),
        ],
      };
    },
    rows: (product, translate) => [
      ...this.lists(product).map((row) => ({ ...row, opens: true })),
      { label: 'PRODUCT_VIEW_LABEL_TYPE', value: pelquinProtuctType(translate, product.type) },
      { label: 'PRODUCT_VIEW_LABEL_CATEGORY', value: nameOf(product.categ_id), show: !!nameOf(product.categ_id) },
      { label: 'PRODUCT_VIEW_LABEL_REF', value: product.default_code },
      { label: 'PRODUCT_VIEW_LABEL_BARCODE', value: product.barcode, show: !!product.barcode },
      { label: 'PRODUCT_VIEW_LABEL_PRICE', value: money(product.list_price) },
      { label: 'PRODUCT_VIEW_LABEL_STANPRICE', value: money(product.standard_price) },
    ],
  });

  /** Where the product was bought, sold, kept and moved. */
  private lists({ id, type, purchase_count, sales_count, qty_available, message_ids }: Product): InfoRow[] {
    const own = ['product_id', 'in', [id]] as const;
    /** A count that is missing from the whole record is closed to the user; a link hands over neither it nor the messages. */
    const allowed = (count?: number) => count !== undefined || !message_ids;
    return [
      {
        label: 'PURCHASE_TITLE',
        show: allowed(purchase_count),
        count: purchase_count,
        tap: () => this.pages.push('OrdersPurchasesPage', { product: [own, ['state', 'in', ['purchase', 'done']]] }),
      },
      {
        label: 'SALES_TITLE',
        show: allowed(sales_count),
        count: sales_count,
        tap: () =>
          this.pages.push('SalesOrdersPage', {
            product: [
              ['state', 'in', ['sale', 'done']],
              ['product_id', '=', id],
            ],
          }),
      },
      {
        label: 'STOCK_ONHAND',
        show: type === 'product',
        count: qty_available,
        tap: () =>
          this.pages.push('InventoryValuationPage', { product: [own, ['location_id.usage', '=', 'internal']] }),
      },
      {
        label: 'STOCK_TRACEABILITY',
        show: type === 'product' || type === 'consu',
        tap: () => this.pages.push('StockMovesPage', { product: [own] }),
      },
    ];
  }
}
