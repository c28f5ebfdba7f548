import { Component } from '@angular/core';
import { addIcons } from 'ionicons';
import { checkmarkDoneOutline, documentTextOutline } from 'ionicons/icons';
import { TileHub } from '../blocks/tile-hub';
import { TileHubScreen } from '../blocks/tile-hub-screen';

@Component({ selector: 'app-approval-dashboard', imports: [TileHubScreen], template: '<app-tile-hub [hub]="hub" />' })
export class ApprovalDashboardPage {
  protected readonly hub: TileHub = new TileHub({
    title: 'APPROVALS_TITLE',
    local: true,
    rows: [
      [
        { title: 'APPROVALS_TITLE', icon: 'checkmark-done-outline', page: 'ApprovalPage' },
        { title: 'APPROVAL_REQUESTS', icon: 'document-text-outline', page: 'ApprovalRequestPage' },
      ],
    ],
  });

  constructor() {
    addIcons({ checkmarkDoneOutline, documentTextOutline });
  }
}
