import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { basketOutline, cubeOutline, documentTextOutline } from 'ionicons/icons';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';

@Component({
  selector: 'app-accounting-sales-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class AccountingSalesDashboardPage {
  protected readonly hub = new TileHub({
    title: 'CRM_DASHBOARD_TITLE',
    local: true,
    rows: [
      [
        {
          title: 'INVOICES_CUSTOMER_TITLE',
          icon: 'document-text-outline',
          page: 'InvoicesPage',
          params: { invoice_type: 'sales' },
        },
        {
          title: 'ACCOUNTING_PAYMENTSSALES_TITLE',
          icon: 'basket-outline',
          page: 'PaymentPage',
          params: { payment_type: 'sales' },
        },
      ],
      [
        {
          title: 'ACCOUTING_SELLABLEPRODUCTS',
          icon: 'cube-outline',
          page: 'ProductPage',
          params: { domain: [['sale_ok', '=', 1]] },
        },
      ],
    ],
  });

  constructor() {
    addIcons({ basketOutline, cubeOutline, documentTextOutline });
  }
}
