import { Component, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import {
  bookOutline,
  cartOutline,
  cubeOutline,
  extensionPuzzleOutline,
  fileTrayOutline,
  helpBuoyOutline,
  ticketOutline,
} from 'ionicons/icons';
import { AppEvents } from '../session/app-events';
import { CommunicationProvider } from '../session/communication-provider';
import * as group from '../config';
import { TileHub } from './blocks/tile-hub';
import { TileHubScreen } from './blocks/tile-hub-screen';

const SALES = [group.user_group_sale_salesman, group.user_group_sale_salesman_all_leads, group.user_group_sale_manager];
const HELPDESK = [
  group.user_group_helpdesk_user,
  group.user_group_helpdesk_user_your_documents,
  group.user_group_helpdesk_manager,
];
const STOCK = [group.user_group_stock_user, group.user_group_stock_manager];
const PROJECTS = [
  group.user_group_project_user,
  group.user_group_project_manager,
  group.user_group_project_manager_yourdocs,
];
const EVENTS = [group.user_group_event_user, group.user_group_event_manager];

/** The way into the back office. */
@Component({
  selector: 'app-erp-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class ErpDashboardPage {
  protected readonly hub = new TileHub({
    title: 'MENU_LIST_ERP',
    rows: [
      [
        { title: 'CRM_DASHBOARD_TITLE', icon: 'cart-outline', page: 'CrmModuleDashboardPage', groups: SALES },
        {
          title: 'MENU_LIST_PURCHASE',
          icon: 'cube-outline',
          page: 'PurchasesDashboardPage',
          groups: [group.group_account_invoice],
        },
      ],
      [
        { title: 'HELPDESK_TITLE', icon: 'help-buoy-outline', page: 'HelpdeskPage', groups: HELPDESK },
        { title: 'INVENTORY_TITLE', icon: 'book-outline', page: 'InventoryPage', groups: STOCK },
      ],
      [
        { title: 'PROJECTS_TITLE', icon: 'extension-puzzle-outline', page: 'ProjectPage', groups: PROJECTS },
        { title: 'EVENTS_TITLE', icon: 'ticket-outline', page: 'EventPage', groups: EVENTS },
      ],
      [{ title: 'SALES_CONTRACTS_TITLE', icon: 'file-tray-outline', page: 'ContractPage', groups: PROJECTS }],
    ],
  });

  private readonly communication = inject(CommunicationProvider);
  private readonly events = inject(AppEvents);
  private unsubscribe?: () => void;

  constructor() {
    addIcons({
      bookOutline,
      cartOutline,
      cubeOutline,
      extensionPuzzleOutline,
      fileTrayOutline,
      helpBuoyOutline,
      ticketOutline,
    });
  }

  ionViewWillEnter(): void {
    this.unsubscribe ??= this.events.on('notification:update', () => this.countMenuBadge());
    this.countMenuBadge();
  }

  ionViewWillLeave(): void {
    this.unsubscribe?.();
    this.unsubscribe = undefined;
  }

  private countMenuBadge(): void {
    void this.communication.getNewsCommunicationCount();
  }
}
