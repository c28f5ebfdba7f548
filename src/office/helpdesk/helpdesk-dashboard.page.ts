import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { helpBuoyOutline, ticketOutline } from 'ionicons/icons';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';

@Component({
  selector: 'app-helpdesk-dashboard',
  imports: [TileHubScreen],
  template: '<app-tile-hub [hub]="hub" />',
})
export class HelpdeskDashboardPage {
  protected readonly hub = new TileHub({
    title: 'HELPDESK_TITLE',
    local: true,
    rows: [
      [
        { title: 'HELPDESK_TITLE', icon: 'help-buoy-outline', page: 'HelpdeskPage' },
        { title: 'HELPDESK_TICKETS_TITLE', icon: 'ticket-outline', page: 'TicketPage' },
      ],
    ],
  });

  constructor() {
    addIcons({ helpBuoyOutline, ticketOutline });
  }
}
