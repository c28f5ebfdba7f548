import { Component, computed, input } from '@angular/core';
import { SaleTool } from '../../records/sales/sale-tool';
import { saleState } from '../../records/sales/sale-view';
import { addressesOf } from '../../records/sales/sales';
import type { Sale } from '../../records/sales/sales.fields';
import type { Values } from '../../server/types';
import { storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { DateTool } from '../../ui/list/date-tool';
import { LineEditor, isConfirmed } from '../blocks/line-editor';
import { LineEditorScreen } from '../blocks/line-editor-screen';
import { OfficeEditor } from '../blocks/office-editor';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import type { PickedProduct } from '../selector-product.page';
import { NEW_SALE_LINE, SALE_LINES } from './sale-lines';

/** Writes a quotation, or changes one or an order. Without the server the save waits on the phone. */
@Component({
  selector: 'app-quotations-edit',
  imports: [LineEditorScreen, OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor"><app-line-editor [lines]="lines" /></app-office-editor>',
})
export class QuotationsEditPage {
  readonly sale = input<Sale>();
  /** What the server gives a new quotation of an opportunity. */
  readonly dataauto = input<Values>();

  private readonly given = computed<Partial<Sale> | undefined>(() => this.editor.record() ?? this.dataauto());

  protected readonly lines = new LineEditor<PickedProduct>({
    ...SALE_LINES,
    title: 'SALE_VIEW_LABEL_ORDENLINE',
    name: 'order_line',
    order: this.given,
    start: () => ({ ...NEW_SALE_LINE, sequence: 10, route_id: false }),
    product: {
      picker: {
        page: 'SelectorProductPage',
        key: 'res_quotations_edit_productedit',
        params: { model: 'product.product', domain: false, multiselect: false, fields: ['lst_price'] },
      },
      fill: ({ name, list_price, taxes_id }) => ({ name, price_unit: list_price, tax_id: taxes_id }),
    },
    discount: true,
    min: 0,
  });

  protected readonly editor: OfficeEditor<Sale> = new OfficeEditor<Sale>({
    title: 'QUOTATIONS_EDIT_TITLE',
    model: 'sale.order',
    data: this.sale,
    isOver: (state) => state === 'done',
    start: () => this.dataauto() ?? { validity_date: DateTool.getThisDayNoHour() },
    head: (translate, sale) => sale && { ...saleState(sale.state, translate), name: sale.name },
    fields: [
      {
        name: 'partner_id',
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        control: 'picker',
        required: true,
        readonly: () => isConfirmed(this.given()),
        clearable: false,
        picker: {
          page: 'SelectorClientPage',
          key: 'res_quotations_edit_client',
          params: {
            model: 'res.partner',
            domain: [
              ['customer', '=', true],
              ['parent_id', '=', false],
              ['user_ids', '=', false],
            ],
            multiselect: false,
          },
        },
      },
      // the server dates a quotation that comes without a date, but lets none lose it
      {
        name: 'date_order',
        label: 'SALE_VIEW_LABEL_ORDERDATE',
        control: 'datetime',
        required: () => !!this.given()?.date_order,
      },
      { name: 'validity_date', label: 'SALE_VIEW_LABEL_VALIDITYDATE', control: 'date' },
    ],
    lines: this.lines,
    repair: SaleTool.repairSaleToSave,
    extra: (values) => (this.given() ? addressesOf(values) : {}),
    offline: 'partner_id',
    flag: storageKeyFlag_QuotationDetailUpdate,
  });
}
