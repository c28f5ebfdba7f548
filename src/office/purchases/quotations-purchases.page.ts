import { Component } from '@angular/core';
import { WaitingListScreen } from '../blocks/waiting-screens';
import { purchaseList } from './purchase-list';

/** Requests for quotation. */
@Component({
  selector: 'app-quotations-purchases',
  imports: [WaitingListScreen],
  template: '<app-waiting-list [list]="list" />',
})
export class QuotationsPurchasesPage {
  protected readonly list = purchaseList({
    title: 'PURCHASE_QUOTATIONS_TITLE',
    states: [['state', 'in', ['draft', 'sent', 'bid', 'cancel', 'confirmed']]],
    filter: { name: 'CRM_FILTER_QUOTATIONS', domain: [['state', 'in', ['draft', 'sent', 'to approve']]] },
    leadsTo: 'QuotationsPurchasesViewPage',
  });
}
