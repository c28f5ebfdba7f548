import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { basketOutline, cubeOutline, documentTextOutline } from 'ionicons/icons';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';

@Component({
  selector: 'app-accounting-purchases-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class AccountingPurchasesDashboardPage {
  protected readonly hub = new TileHub({
    title: 'MENU_LIST_PURCHASE',
    local: true,
    rows: [
      [
        {
          title: 'ACCOUNTING_VENDORBILLS',
          icon: 'document-text-outline',
          page: 'InvoicesPage',
          params: { invoice_type: 'purchases' },
        },
        {
          title: 'ACCOUNTING_PAYMENTSPURCHASES_TITLE',
          icon: 'basket-outline',
          page: 'PaymentPage',
          params: { payment_type: 'purchases' },
        },
      ],
      [
        {
          title: 'ACCOUNTING_PURCHASABLEPRODUCTS',
          icon: 'cube-outline',
          page: 'ProductPage',
          params: { domain: [['purchase_ok', '=', 1]] },
        },
      ],
    ],
  });

  constructor() {
    addIcons({ basketOutline, cubeOutline, documentTextOutline });
  }
}
