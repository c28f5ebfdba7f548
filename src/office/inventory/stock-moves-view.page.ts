/*
 * Shows one stock move with its details and, in a segment, the quants that belong to it. The page
 * describes the record and `RecordView` does the work: it is given the inputs, the reads and the
 * functions that turn a move into rows. Quants are fetched as related records under the key
 * `orderLines`, and a tap on one opens the page of that quant.
 */
import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { BaseOnClickEvents } from '../../records/link-router';
import { byModel, relatedBy } from '../../records/reads';
import { nameOf } from '../../server/types';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { stockMovesState } from '../../ui/pipes/selection-pipes';
import { noFalse } from '../../ui/pipes/value-pipes';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { stateTone } from '../../ui/record/state-tone';
import { type Move, inventoryStockMovesIdsModel, inventoryStockMovesViewModel } from './inventory.fields';
import { productRow } from './product-row';

/**
 * The key must equal the section's `of` and the property in `Move.ids`. The quants are found
 * through `quant_ids`, which therefore has to stay in `inventoryStockMovesViewModel`.
 */
const getStockMovesIds = { orderLines: relatedBy('quant_ids', 'stock.quant', inventoryStockMovesIdsModel) };

/** A move, and the quants that it has moved. */
@Component({
  selector: 'app-stock-moves-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class StockMovesViewPage {
  /**
   * From the list of moves this arrives with fewer fields than the page shows; the rows for
   * company, priority and group depend on `show` and stay hidden while their field is undefined.
   */
  readonly data = input<Move>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly links = inject(BaseOnClickEvents);
  private readonly pages = inject(Pages);

  /**
   * Takes the input signals themselves, not their values: Angular has not yet set the inputs when
   * this field is initialised.
   */
  protected readonly record: RecordView<Move> = new RecordView<Move>({
    title: 'STOCK_MOVES_ONE',
    data: this.data,
    itemsPages: this.itemsPages,
    reading: { read: byModel<Move>('stock.move', inventoryStockMovesViewModel), related: getStockMovesIds },
    reread: 'shown',
    alert: 'short',
    head: ({ name, state }, translate) => ({ name, state: stockMovesState(translate, state), tone: stateTone(state) }),
    // `show` drops a row whose field is empty, while the quantity has no such condition. A
    // priority of `'0'` is a non-empty string and so is shown.
    rows: (move, translate) => [
      productRow(this.links, move.product_id),
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(move.product_uom_qty) },
      { label: 'COMUN_DATE', value: dataUtcToLocalStandard(translate, move.date), show: !!move.date },
      { label: 'STOCK_MOVES_PICKINGTYPE', value: nameOf(move.picking_type_id), show: !!move.picking_type_id },
      { label: 'TASK_PRIORITY', value: move.priority, show: !!move.priority },
      { label: 'MENU_LABEL_COMPANY', value: nameOf(move.company_id), show: !!move.company_id },
      { label: 'PURCHASE_REQUISITION_ORIGIN', value: move.origin, show: !!move.origin },
      { label: 'INVENTORY_TRANSFERREFERENCE', value: nameOf(move.picking_id), show: !!move.picking_id },
      {
        label: 'STOCK_MOVES_CREATIONDATE',
        value: dataUtcToLocalStandard(translate, move.create_date),
        show: !!move.create_date,
      },
      { label: 'STOCK_MOVES_GROUP', value: nameOf(move.group_id), show: !!move.group_id },
    ],
    segments: [
      {
        title: 'STOCK_MOVES_MOVEDQUANTS',
        sections: [
          {
            of: 'orderLines',
            // Without related records yet, `ids` is undefined and the section gets an empty array
            // rather than an exception.
            rows: ({ ids }, translate) =>
              (ids?.orderLines ?? []).map((quant) => ({
                lines: [
                  { label: 'STOCK_MOVES_PRODUCT_CATEGORY', value: nameOf(quant.product_category_id) },
                  { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: nameOf(quant.product_id) },
                  { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(quant.qty) },
                  { label: 'INVENTORY_LOCATION', value: nameOf(quant.location_id) },
                  { label: 'MENU_LABEL_COMPANY', value: nameOf(quant.company_id) },
                  { label: 'INVENTORY_INCOMINGDATE', value: dataUtcToLocalStandard(translate, quant.in_date) },
                ],
                // The quant goes along as it was read here, by `inventoryStockMovesIdsModel`, so
                // it has no `display_name`. No `itemsPages` is passed with it.
                tap: () => this.pages.push('InventoryValuationViewPage', { data: quant }),
              })),
          },
        ],
      },
    ],
  });
}
