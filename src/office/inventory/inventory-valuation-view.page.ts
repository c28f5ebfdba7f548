import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { BaseOnClickEvents } from '../../records/link-router';
import { byModel, relatedBy } from '../../records/reads';
import { nameOf } from '../../server/types';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { money, noFalse } from '../../ui/pipes/value-pipes';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { type Quant, inventoryValuationIdsModel, inventoryValuationViewModel } from './inventory.fields';
import { productRow } from './product-row';

const getInventoryValuationIds = { orderLines: relatedBy('history_ids', 'stock.move', inventoryValuationIdsModel) };

/** A quant, and the moves that have brought it where it lies. */
@Component({
  selector: 'app-inventory-valuation-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class InventoryValuationViewPage {
  readonly data = input<Quant>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly links = inject(BaseOnClickEvents);
  private readonly pages = inject(Pages);

  protected readonly record: RecordView<Quant> = new RecordView<Quant>({
    title: 'INVENTORY_VALUATION_TITLE',
    data: this.data,
    itemsPages: this.itemsPages,
    reading: { read: byModel<Quant>('stock.quant', inventoryValuationViewModel), related: getInventoryValuationIds },
    reread: 'shown',
    alert: 'short',
    head: ({ display_name }) => ({ name: display_name }),
    rows: (quant, translate) => [
      {
        label: 'STOCK_MOVES_PRODUCT_CATEGORY',
        value: nameOf(quant.product_category_id),
        show: !!quant.product_category_id,
      },
      productRow(this.links, quant.product_id),
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(quant.qty) },
      { label: 'INVENTORY_LOCATION', value: nameOf(quant.location_id) },
      {
        label: 'INVENTORY_INCOMINGDATE',
        value: dataUtcToLocalStandard(translate, quant.in_date),
        show: !!quant.in_date,
      },
      { label: 'INVENTORY_RESERVEDFORMOVE', value: nameOf(quant.reservation_id), show: !!quant.reservation_id },
      { label: 'INVENTORY_LINKEDQUANT', value: nameOf(quant.propagated_from_id), show: !!quant.propagated_from_id },
      { label: 'INVENTORY_INVENTORYVALUE', value: money(quant.inventory_value), show: !!quant.inventory_value },
    ],
    segments: [
      {
        title: 'INVENTORY_HISTORY',
        sections: [
          {
            of: 'orderLines',
            rows: ({ ids }, translate) =>
              (ids?.orderLines ?? []).map((move) => ({
                title: { label: 'INVENTORY_TRANSFERREFERENCE', value: nameOf(move.picking_id) },
                lines: [
                  { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(move.product_uom_qty) },
                  { label: 'RPT_ORDER_BY_DATE', value: dataUtcToLocalStandard(translate, move.date) },
                ],
                tap: () => this.pages.push('StockMovesViewPage', { data: move }),
              })),
          },
        ],
      },
    ],
  });
}
