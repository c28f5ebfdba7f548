import { Component, input } from '@angular/core';
import type { Sale } from '../../records/sales/sales.fields';
import { WaitingRecordScreen } from '../blocks/waiting-screens';
import { saleByState } from './sale-by-state';

@Component({
  selector: 'app-sales-orders-view',
  imports: [WaitingRecordScreen],
  template: '<app-waiting-record model="sale.order" [record]="record" />',
})
export class SalesOrdersViewPage {
  readonly sale = input<Sale>();
  readonly itemsPages = input<readonly number[] | null>();

  protected readonly record = saleByState({ data: this.sale, itemsPages: this.itemsPages, otherwise: 'order' });
}
