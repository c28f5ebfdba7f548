import { Injectable, inject } from '@angular/core';
import { byModel, relatedBy } from '../../records/reads';
import { AppFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { type Answer, syncdateOf } from '../../server/types';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { type ServerAction, Workflow, actionId } from '../blocks/workflow';
import {
  type Transfer,
  type TransferType,
  inventoryDataModel,
  inventoryHomeDataModel,
  inventoryOperationsDataModel,
  inventoryReceiptsListModel,
} from './inventory.fields';

export const TRANSFER = 'stock.picking';
/** The wizard that completes a transfer in which no quantity was entered. */
const IMMEDIATE = 'stock.immediate.transfer';

/** The types of transfer of the first warehouse have the same ids on every server. */
export const RECEIPTS_TYPE = 1;
export const DELIVERIES_TYPE = 4;

export const getInventoryIds: RelatedReads = {
  operations: relatedBy('pack_operation_product_ids', 'stock.pack.operation', inventoryOperationsDataModel),
};

export const onTransferSelected: Opening<Transfer> = {
  read: byModel<Transfer>(TRANSFER, inventoryDataModel),
  related: getInventoryIds,
  open: (pages, data, itemsPages) => pages.push('InventoryViewPage', { data, itemsPages }),
};

@Injectable({ providedIn: 'root' })
export class getDataInventory {
  private readonly odoo = inject(OdooProvider);
  private readonly workflow = inject(Workflow);

  /** Each number is what its list shows under the filter "ready". */
  async countReady(): Promise<Answer<{ receipts: number; deliveries: number; internal: number }>> {
    const model = 'stock.picking.type';
    const types = await this.odoo.searchRead4List<TransferType>(model, [], inventoryHomeDataModel, {}, '', 0, 0);
    const ready = (counts: (type: TransferType) => boolean) =>
      types.records.filter(counts).reduce((sum, type) => sum + type.count_picking_ready, 0);
    return {
      receipts: ready(({ id }) => id === RECEIPTS_TYPE),
      deliveries: ready(({ id }) => id === DELIVERIES_TYPE),
      internal: ready(({ code }) => code === 'internal'),
      syncdate: syncdateOf(types),
    };
  }

  async countAll(): Promise<Answer<{ all: number }>> {
    const found = await this.odoo.searchRead4List(TRANSFER, [], inventoryReceiptsListModel, {}, '', 0, 40);
    return { all: found.length, syncdate: syncdateOf(found) };
  }

  /**
   * The server completes the transfer at once, or answers with a wizard. Its wizards count their ids apart: with the id
   * of another one, `process` would complete somebody else's transfer.
   */
  async validate(id: number): Promise<void> {
    const answer = await this.workflow.call<ServerAction | false | undefined>(TRANSFER, 'do_new_transfer', id);
    if (!answer || !answer.res_model) return;
    const wizard = answer.res_model === IMMEDIATE && actionId(answer);
    if (!wizard) throw new AppFailure('INVENTORY_PARTIAL_TRANSFER');
    await this.workflow.call(IMMEDIATE, 'process', wizard);
  }

  async cancel(id: number): Promise<void> {
    await this.workflow.call(TRANSFER, 'action_cancel', id);
  }
}
