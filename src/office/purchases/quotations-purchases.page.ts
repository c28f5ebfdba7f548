import { Component } from '@angular/core';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { WaitingWrites } from '../blocks/waiting-writes';
import { purchaseList } from './purchase-list';

/** Requests for quotation. */
@Component({
  selector: 'app-quotations-purchases',
  imports: [OfficeListScreen, WaitingWrites],
  template: `
    <app-office-list [list]="list">
      <app-waiting-writes [stale]="!!list.rows.pages.syncdate()" (reread)="list.reload()" />
    </app-office-list>
  `,
})
export class QuotationsPurchasesPage {
  protected readonly list = purchaseList({
    title: 'PURCHASE_QUOTATIONS_TITLE',
    states: [['state', 'in', ['draft', 'sent', 'bid', 'cancel', 'confirmed']]],
    filter: { name: 'CRM_FILTER_QUOTATIONS', domain: [['state', 'in', ['draft', 'sent', 'to approve']]] },
    leadsTo: 'QuotationsPurchasesViewPage',
  });
}
