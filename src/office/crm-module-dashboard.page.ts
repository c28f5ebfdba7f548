import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import {
  analyticsOutline,
  basketOutline,
  bulbOutline,
  cartOutline,
  documentTextOutline,
  globeOutline,
  podiumOutline,
  starOutline,
} from 'ionicons/icons';
import { group_account_invoice } from '../config';
import { TileHub } from './blocks/tile-hub';
import { TileHubScreen } from './blocks/tile-hub-screen';

const INVOICING = [group_account_invoice];

@Component({
  selector: 'app-crm-module-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class CrmModuleDashboardPage {
  protected readonly hub = new TileHub({
    title: 'CRM_DASHBOARD_TITLE',
    rows: [
      [
        { title: 'CRM_DASHBOARD_LEAD', icon: 'bulb-outline', page: 'CrmLeadPage' },
        { title: 'CRM_DASHBOARD_OPPORTUNITY', icon: 'star-outline', page: 'CrmOpportunityPage' },
      ],
      [
        { title: 'SALES_VIEW_MENU_LIST_QUOTATIONS', icon: 'podium-outline', page: 'QuotationsPage' },
        { title: 'SALES_VIEW_MENU_LIST_SALES', icon: 'cart-outline', page: 'SalesOrdersPage' },
      ],
      [
        {
          title: 'CRM_DASHBOARD_LIST_INVOICES',
          icon: 'document-text-outline',
          page: 'InvoicesPage',
          params: { invoice_type: 'sales' },
          groups: INVOICING,
        },
        {
          title: 'ACCOUNTING_PAYMENTSSALES_TITLE',
          icon: 'basket-outline',
          page: 'PaymentPage',
          params: { payment_type: 'sales' },
          groups: INVOICING,
        },
      ],
      [
        { title: 'ORDERSNETWORK_TITLE', icon: 'globe-outline', page: 'CrmOrdersnetworkPage', groups: INVOICING },
        { title: 'CRM_SOCIAL_TITLE', icon: 'analytics-outline', page: 'CrmSocialPage', groups: INVOICING },
      ],
    ],
  });

  constructor() {
    addIcons({
      analyticsOutline,
      basketOutline,
      bulbOutline,
      cartOutline,
      documentTextOutline,
      globeOutline,
      podiumOutline,
      starOutline,
    });
  }
}
