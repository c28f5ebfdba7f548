import { Component, input } from '@angular/core';
import { WaitingRecordScreen } from '../blocks/waiting-screens';
import { CANCEL, purchaseView } from './purchase-view';
import type { Purchase } from './purchases.fields';

@Component({
  selector: 'app-orders-purchases-view',
  imports: [WaitingRecordScreen],
  template: '<app-waiting-record model="purchase.order" [record]="record" />',
})
export class OrdersPurchasesViewPage {
  readonly data = input<Purchase>();
  readonly itemsPages = input<readonly number[] | null>();

  protected readonly record = purchaseView({
    title: 'PURCHASE_ORDERS_VIEW_TITLE',
    data: this.data,
    itemsPages: this.itemsPages,
    facts: ['bills', 'vendor', 'ordered', 'origin', 'agreement', 'assigned'],
    buttons: [
      { text: 'PURCHASE_QUOTATIONS_STATUS_UNLOCK', role: 'destructive', method: 'button_unlock', states: ['done'] },
      CANCEL,
      { text: 'SALE_VIEW_BUTTON_DRAFT', role: 'destructive', method: 'button_draft', states: ['cancel'] },
      { text: 'SALE_VIEW_BUTTON_DONE', method: 'button_done', states: ['purchase'] },
    ],
  });
}
