import { Component, inject } from '@angular/core';
import { onOrderSelected } from '../records/sales/sales';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { documentPages, saleOrders, saleRow } from './document-lists';
import { GetDataMyAccount, type SaleRow } from '../records/requests/get-data-my-account';

@Component({
  selector: 'app-my-orders',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyOrdersPage {
  private readonly account = inject(GetDataMyAccount);

  protected readonly list = new RecordList<SaleRow>({
    title: 'MY_PROCEDURES',
    read: documentPages('orders', (request) => this.account.getListMyOrders(request)),
    orders: saleOrders,
    row: saleRow,
    open: onOrderSelected,
    leadsTo: 'MyOrdersViewPage',
  });
}
