/*
 * Declares the shapes of the inventory records that the pages handle, and the lists of field names
 * by which those records are read. Nothing ties a list to its interface but the spelling, so a
 * property has to be added in both places by hand. A question mark on a property mostly means that
 * one of the reads leaves the field out, while `ids` holds the related records that are read
 * separately. The longer view lists serve the page of one record, the shorter ones its row in a
 * list or in another record's page.
 */
import type { Many2one } from '../../server/types';

/**
 * Several types can share one `code`, so a count by kind adds them up: two `internal` types with 3
 * and 7 ready make 10.
 */
export interface TransferType {
  readonly id: number;
  readonly code: string;
  readonly count_picking_ready: number;
}

/** A line of what a transfer is to carry. */
export interface Operation {
  readonly product_id: Many2one;
  /**
   * An empty text, date or relation comes from the server as `false`, not as null or an empty
   * string, so test it before using it as text.
   */
  readonly from_loc: string | false;
  readonly to_loc: string | false;
  readonly product_qty: number;
  readonly qty_done: number;
}

export interface Transfer {
  readonly id: number;
  readonly name: string;
  readonly state: string;
  readonly partner_id: Many2one;
  readonly location_dest_id: Many2one;
  readonly min_date: string | false;
  readonly origin: string | false;
  readonly company_id?: Many2one;
  readonly ids?: { readonly operations?: readonly Operation[] };
}

/** A quantity of one product that lies in one place. */
export interface Quant {
  /**
   * The fields without a question mark are in all three lists that read quants. `display_name` is
   * missing when a move's page reads them, and `company_id` when the quant's own page does.
   */
  readonly id: number;
  readonly display_name?: string;
  readonly product_id: Many2one;
  readonly product_category_id: Many2one;
  readonly location_id: Many2one;
  readonly company_id?: Many2one;
  readonly reservation_id: Many2one;
  readonly propagated_from_id: Many2one;
  readonly qty: number;
  readonly inventory_value: number;
  readonly in_date: string | false;
  readonly ids?: { readonly orderLines?: readonly Move[] };
}

/**
 * What is not optional here, `id` aside, is named in all three lists that read moves. The list of
 * moves does not ask for `company_id`, `group_id` or `priority`, so a row from there lacks them.
 */
export interface Move {
  readonly id: number;
  readonly state: string;
  readonly name?: string | false;
  readonly product_id?: Many2one;
  readonly product_uom_qty: number;
  readonly location_id: Many2one;
  readonly picking_id: Many2one;
  readonly picking_type_id?: Many2one;
  readonly company_id?: Many2one;
  readonly group_id?: Many2one;
  readonly priority?: string | false;
  readonly origin?: string | false;
  readonly date: string | false;
  readonly create_date?: string | false;
  /**
   * Not a field of the server: `orderLines` is the key that the page's related reads use, and
   * readers must allow for its absence.
   */
  readonly ids?: { readonly orderLines?: readonly Quant[] };
}

/**
 * `warehouse_id` is asked for although `TransferType` does not declare it, so code that wants it
 * must extend the interface first.
 */
export const inventoryHomeDataModel = ['code', 'count_picking_ready', 'warehouse_id'];

// prettier-ignore
export const inventoryReceiptsListModel = [
  'name', 'date', 'location_dest_id', 'partner_id', 'min_date', 'origin', 'backorder_id', 'state',
];

/** Enough for the page of a transfer to open with. */
// prettier-ignore
export const inventoryDataModel = [
  'name', 'partner_id', 'location_dest_id', 'min_date', 'origin', 'pack_operation_product_ids', 'state',
];

// prettier-ignore
export const inventoryViewModel = [
  'origin', 'message_follower_ids', 'has_scrap_move', 'launch_pack_operations', 'pack_operation_product_ids',
  'partner_id', 'message_ids', 'backorder_id', 'note', 'group_id', 'picking_type_id', 'location_id',
  'move_type', 'company_id', 'priority', 'state', 'picking_type_code', 'picking_type_entire_packs',
  'owner_id', 'move_lines', 'name', 'min_date', 'pack_operation_ids', 'pack_operation_exist',
  'pack_operation_pack_ids', 'recompute_pack_op', 'location_dest_id', 'quant_reserved_exist', 'display_name',
];

/**
 * The same five names that `Operation` declares. One dropped here would leave its property
 * undefined at run time, with no complaint from the compiler.
 */
export const inventoryOperationsDataModel = ['product_id', 'from_loc', 'to_loc', 'product_qty', 'qty_done'];

// prettier-ignore
export const inventoryValuationDataModel = [
  'display_name', 'product_category_id', 'product_id', 'qty', 'product_uom_id', 'location_id', 'owner_id',
  'lot_id', 'package_id', 'packaging_type_id', 'in_date', 'inventory_value', 'reservation_id',
  'propagated_from_id', 'company_id',
];

// prettier-ignore
export const inventoryValuationViewModel = [
  'display_name', 'product_category_id', 'propagated_from_id', 'package_id', 'inventory_value', 'lot_id',
  'location_id', 'reservation_id', 'history_ids', 'owner_id', 'qty', 'product_id', 'product_uom_id',
  'in_date',
];

/** Of the moves that the page of a quant lists. */
// prettier-ignore
export const inventoryValuationIdsModel = [
  'picking_id', 'product_uom_qty', 'date', 'location_id', 'location_dest_id', 'state',
];

// prettier-ignore
export const inventoryStockMovesDataModel = [
  'code', 'name', 'picking_id', 'origin', 'picking_type_id', 'create_date', 'product_id', 'product_uom_qty',
  'product_uom', 'location_id', 'location_dest_id', 'date', 'date_expected', 'state', 'color',
  'count_picking_draft', 'count_picking_waiting', 'warehouse_id', 'count_picking_backorders',
  'count_picking_ready', 'count_picking_late',
];

// prettier-ignore
export const inventoryStockMovesViewModel = [
  'code', 'origin', 'create_date', 'move_dest_id', 'product_uom', 'product_uom_qty', 'company_id', 'date',
  'location_id', 'priority', 'picking_type_id', 'partner_id', 'state', 'quant_ids', 'picking_partner_id',
  'date_expected', 'procure_method', 'purchase_line_id', 'group_id', 'name', 'picking_id',
  'string_availability_info', 'location_dest_id', 'product_id', 'display_name',
];

/** Of the quants that the page of a move lists. */
// prettier-ignore
export const inventoryStockMovesIdsModel = [
  'code', 'product_category_id', 'product_id', 'qty', 'product_uom_id', 'location_id', 'owner_id', 'lot_id',
  'package_id', 'packaging_type_id', 'in_date', 'inventory_value', 'reservation_id', 'propagated_from_id',
  'company_id',
];
