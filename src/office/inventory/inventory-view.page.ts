import { Component, inject, input } from '@angular/core';
import { BaseOnClickEvents } from '../../records/link-router';
import { byModel } from '../../records/reads';
import { idOf, nameOf } from '../../server/types';
import { dateUtcToLocal } from '../../ui/pipes/date-pipes';
import { inventoryStatus } from '../../ui/pipes/selection-pipes';
import { noFalse } from '../../ui/pipes/value-pipes';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { stateTone } from '../../ui/record/state-tone';
import { TRANSFER, getDataInventory, getInventoryIds } from './get-data-inventory';
import { type Operation, type Transfer, inventoryViewModel } from './inventory.fields';
import { productRow } from './product-row';

@Component({
  selector: 'app-inventory-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class InventoryViewPage {
  readonly data = input<Transfer>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly inventory = inject(getDataInventory);
  private readonly links = inject(BaseOnClickEvents);

  protected readonly record: RecordView<Transfer> = new RecordView<Transfer>({
    title: 'INVENTORY_TRANSFERREFERENCE',
    data: this.data,
    itemsPages: this.itemsPages,
    reading: { read: byModel<Transfer>(TRANSFER, inventoryViewModel), related: getInventoryIds },
    reread: 'shown',
    messages: { model: TRANSFER, reader: 'message_format' },
    head: ({ name, state }, translate) => ({ name, state: inventoryStatus(translate, state), tone: stateTone(state) }),
    rows: ({ partner_id, location_dest_id, min_date, origin, company_id }, translate) => [
      {
        label: 'INVENTORY_RECEIPTS_LABEL_PARTNER',
        value: nameOf(partner_id),
        show: !!partner_id,
        tap: () =>
          this.links.onClick_Component({
            model: this.links.onClick_accionclient,
            id: idOf(partner_id),
            config: 'client',
          }),
      },
      { label: 'INVENTORY_RECEIPTS_LABEL_DESTINATION', value: nameOf(location_dest_id), show: !!location_dest_id },
      {
        label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DATE',
        value: dateUtcToLocal(translate, min_date),
        show: !!min_date,
      },
      { label: 'INVENTORY_SOURCE_DOCUMENT', value: origin, show: !!origin },
      { label: 'MENU_LABEL_COMPANY', value: nameOf(company_id), show: !!company_id },
    ],
    segments: [
      {
        title: 'INVENTORY_RECEIPTS_LABEL_OPERATION',
        sections: [
          {
            of: 'operations',
            rows: ({ ids }) => (ids?.operations ?? []).map((line) => this.operationRow(line)),
            empty: ({ state }) =>
              ['cancel', 'done'].includes(state) ? 'INVENTORY_NO_OPERATIONS' : 'INVENTORY_NO_OPERATIONS_YET',
          },
        ],
      },
    ],
    actions: ({ state }) => [
      {
        text: 'INVOICES_VIEW_BTN_VALIDATE',
        show: ['draft', 'partially_available', 'assigned'].includes(state),
        handler: () => this.record.act(({ id }) => this.inventory.validate(id)),
      },
      {
        text: 'SALE_VIEW_BUTTON_CANCEL',
        role: 'destructive',
        show: ['draft', 'waiting', 'confirmed', 'partially_available'].includes(state),
        handler: () => this.record.act(({ id }) => this.inventory.cancel(id)),
      },
    ],
  });

  private operationRow({ product_id, from_loc, to_loc, product_qty, qty_done }: Operation) {
    const product = productRow(this.links, product_id);
    return {
      ...(product.show && { title: product, tap: product.tap }),
      lines: [
        { label: 'INVENTORY_VIEW_LABEL_FROM', value: from_loc },
        { label: 'INVENTORY_VIEW_LABEL_TO', value: to_loc },
      ],
      note: [
        { label: 'INVENTORY_VIEW_LABEL_TODO', value: noFalse(product_qty) },
        { label: 'INVENTORY_VIEW_LABEL_DONE', value: noFalse(qty_done) },
      ],
    };
  }
}
