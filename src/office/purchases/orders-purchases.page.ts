import { Component, input } from '@angular/core';
import type { Domain } from '../../server/types';
import { WaitingListScreen } from '../blocks/waiting-screens';
import { purchaseList } from './purchase-list';

@Component({
  selector: 'app-orders-purchases',
  imports: [WaitingListScreen],
  template: '<app-waiting-list [list]="list" />',
})
export class OrdersPurchasesPage {
  /** A vendor: all that was asked or ordered of him and his contacts. */
  readonly client = input<number>();
  /** The orders of a product. */
  readonly product = input<Domain>();

  protected readonly list = purchaseList({
    title: 'PURCHASE_ORDERS_TITLE',
    states: [['state', 'not in', ['draft', 'sent', 'bid', 'confirmed']]],
    domain: () => (this.client() ? [['partner_id', 'child_of', this.client()]] : this.product()),
    filter: { name: 'CRM_FILTER_PURCHASEORDERS', domain: [['state', 'in', ['purchase', 'done']]] },
    grouped: ['invoice_status'],
    leadsTo: 'OrdersPurchasesViewPage',
  });
}
