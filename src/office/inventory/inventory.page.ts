/*
 * Shows the inventory's start screen as a hub of six tiles that lead to the lists of transfers,
 * quants and moves. The hub is handed two ways to fetch numbers from the injected inventory data,
 * and a tile picks its number by the key in `count`.
 */
import { Component, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import {
  cubeOutline,
  enterOutline,
  exitOutline,
  listOutline,
  repeatOutline,
  swapHorizontalOutline,
} from 'ionicons/icons';
import { user_group_stock_manager } from '../../config';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';
import { getDataInventory } from './get-data-inventory';

/**
 * Set on the two tiles of the last row; the four tiles of transfers carry no group.
 */
const MANAGERS = [user_group_stock_manager];

@Component({ selector: 'app-inventory', imports: [TileHubScreen], template: '<app-tile-hub [hub]="hub" />' })
export class InventoryPage {
  private readonly inventory = inject(getDataInventory);

  /**
   * `receipts`, `internal` and `deliveries` are the keys that `countReady` resolves to, so a
   * rename there must be repeated here.
   */
  protected readonly hub: TileHub = new TileHub({
    title: 'INVENTORY_TITLE',
    counts: [() => this.inventory.countReady(), () => this.inventory.countAll()],
    rows: [
      [
        { title: 'INVENTORY_RECEIPTS_TITLE', icon: 'enter-outline', page: 'ReceiptsPage', count: 'receipts' },
        {
          title: 'INVENTORY_INTERNALTRANSFERS_TITLE',
          icon: 'swap-horizontal-outline',
          page: 'AllTransfersPage',
          params: { transfer: 'internal' },
          count: 'internal',
        },
      ],
      [
        {
          title: 'INVENTORY_DELIVERYORDERS_TITLE',
          icon: 'exit-outline',
          page: 'DeliveryOrdersPage',
          count: 'deliveries',
        },
        { title: 'INVENTORY_ALLTRANSFERS_TITLE', icon: 'list-outline', page: 'AllTransfersPage', count: 'all' },
      ],
      [
        { title: 'INVENTORY_VALUATION_TITLE', icon: 'cube-outline', page: 'InventoryValuationPage', groups: MANAGERS },
        { title: 'STOCK_MOVES_TITLE', icon: 'repeat-outline', page: 'StockMovesPage', groups: MANAGERS },
      ],
    ],
  });

  constructor() {
    // The tiles name their icons by text, so an icon that is not registered here would not be
    // drawn: `enterOutline` becomes `enter-outline`.
    addIcons({ cubeOutline, enterOutline, exitOutline, listOutline, repeatOutline, swapHorizontalOutline });
  }
}
