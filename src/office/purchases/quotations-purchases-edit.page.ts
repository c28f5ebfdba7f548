import { Component, computed, inject, input } from '@angular/core';
import { SERVER_DATETIME, dayjs } from '../../dates';
import { LineEditor } from '../blocks/line-editor';
import { LineEditorScreen } from '../blocks/line-editor-screen';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import type { PickedPurchase } from '../selector-product.page';
import { PurchaseLinks } from './purchase-links';
import { PurchaseTool } from './purchase-tool';
import { purchaseHead } from './purchase-view';
import type { Purchase } from './purchases.fields';

const now = () => dayjs.utc().format(SERVER_DATETIME);

/** Writes a request for quotation. Of an order that exists, the lines and the assigned user can be changed. */
@Component({
  selector: 'app-quotations-purchases-edit',
  imports: [LineEditorScreen, OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor"><app-line-editor [lines]="lines" /></app-office-editor>',
})
export class QuotationsPurchasesEditPage {
  readonly purchase = input<Purchase>();

  private readonly links = inject(PurchaseLinks);
  private readonly exists = () => !!this.purchase();
  private readonly time = {
    control: 'datetime',
    required: true,
    readonly: this.exists,
    show: () => this.purchase()?.date_order !== false,
  } as const;

  protected readonly lines = new LineEditor<PickedPurchase>({
    title: 'SALE_VIEW_LABEL_ORDENLINE',
    name: 'order_line',
    order: computed(() => this.editor.record()),
    start: () => ({ product_qty: 1, price_unit: 1, sequence: 10 }),
    // the server takes the order's planned date from its lines
    extra: ({ date_planned }) => ({ date_planned: date_planned || now() }),
    product: {
      picker: {
        page: 'SelectorProductPage',
        key: 'res_quotations_purchases_edit_productedit',
        params: { model: 'product.product', domain: false, multiselect: false, fields: ['lst_price'], purchase: true },
      },
      fill: ({ name, standard_price, supplier_taxes_id }) => ({
        name,
        price_unit: standard_price,
        taxes_id: supplier_taxes_id,
      }),
    },
    quantity: 'product_qty',
    taxes: { name: 'taxes_id', use: 'purchase' },
    strict: true,
  });

  protected readonly editor: OfficeEditor<Purchase> = new OfficeEditor<Purchase>({
    title: 'PURCHASE_QUOTATION_TITLE',
    model: 'purchase.order',
    data: this.purchase,
    isOver: (state) => state === 'done',
    start: () => ({ date_order: now() }),
    head: (translate, order) => order && purchaseHead(order, translate),
    fields: [
      {
        name: 'partner_id',
        label: 'PAYMENTTRANSACTIONS_VIEW_LABEL_PROVIDER',
        control: 'picker',
        required: true,
        clearable: false,
        readonly: this.exists,
        tap: () => this.links.openVendor(this.purchase()?.partner_id),
        picker: {
          page: 'SelectorClientPage',
          key: 'res_quotations_purchases_edit_client',
          params: {
            model: 'res.partner',
            domain: [
              ['supplier', '=', true],
              ['parent_id', '=', false],
            ],
            multiselect: false,
          },
        },
      },
      { ...this.time, name: 'date_order', label: 'SALE_VIEW_LABEL_ORDERDATE' },
      {
        name: 'req_notify_user_id',
        label: 'SALE_VIEW_LABEL_ASSIGN',
        control: 'choice',
        required: true,
        options: { model: 'res.users' },
      },
      { ...this.time, name: 'date_planned', label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DATE' },
    ],
    lines: this.lines,
    repair: PurchaseTool.repairPurchaseToSave,
    offline: 'partner_id',
  });
}
