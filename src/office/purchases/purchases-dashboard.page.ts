import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import {
  basketOutline,
  cartOutline,
  cubeOutline,
  documentTextOutline,
  podiumOutline,
  ribbonOutline,
} from 'ionicons/icons';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';

@Component({
  selector: 'app-purchases-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class PurchasesDashboardPage {
  protected readonly hub = new TileHub({
    title: 'PURCHASE_DASHBOARD_TITLE',
    rows: [
      [
        { title: 'PURCHASE_QUOTATIONS_TITLE', icon: 'podium-outline', page: 'QuotationsPurchasesPage' },
        { title: 'PURCHASE_ORDERS_TITLE', icon: 'cart-outline', page: 'OrdersPurchasesPage' },
      ],
      [
        { title: 'PRODUCT_TITLE', icon: 'cube-outline', page: 'ProductPage' },
        { title: 'PURCHASE_REQUISITION', icon: 'ribbon-outline', page: 'PurchaseRequisitionPage' },
      ],
      [
        {
          title: 'ACCOUNTING_VENDORBILLS',
          icon: 'document-text-outline',
          page: 'InvoicesPage',
          params: { invoice_type: 'purchases' },
          groups: 'any user',
        },
        {
          title: 'ACCOUNTING_PAYMENTSPURCHASES_TITLE',
          icon: 'basket-outline',
          page: 'PaymentPage',
          params: { payment_type: 'purchases' },
          groups: 'any user',
        },
      ],
    ],
  });

  constructor() {
    addIcons({ basketOutline, cartOutline, cubeOutline, documentTextOutline, podiumOutline, ribbonOutline });
  }
}
