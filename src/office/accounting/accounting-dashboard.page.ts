import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { bookOutline, cartOutline, trendingUpOutline } from 'ionicons/icons';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';

@Component({
  selector: 'app-accounting-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class AccountingDashboardPage {
  protected readonly hub = new TileHub({
    title: 'ACCOUNTING_TITLE',
    local: true,
    rows: [
      [
        { title: 'CRM_DASHBOARD_TITLE', icon: 'trending-up-outline', page: 'AccountingSalesDashboardPage' },
        { title: 'MENU_LIST_PURCHASE', icon: 'cart-outline', page: 'AccountingPurchasesDashboardPage' },
      ],
      [{ title: 'ACCOUTING_JOURNALENTRIES', icon: 'book-outline', page: 'JournalEntriesPage' }],
    ],
  });

  constructor() {
    addIcons({ bookOutline, cartOutline, trendingUpOutline });
  }
}
