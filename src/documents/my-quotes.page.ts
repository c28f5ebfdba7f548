import { Component, inject } from '@angular/core';
import { onQuoteSelected } from '../records/sales/sales';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { documentPages, saleOrders, saleRow } from './document-lists';
import { GetDataMyAccount, type SaleRow } from '../records/requests/get-data-my-account';

@Component({
  selector: 'app-my-quotes',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyQuotesPage {
  private readonly account = inject(GetDataMyAccount);

  protected readonly list = new RecordList<SaleRow>({
    title: 'MYACCOUNT_QUOTATION',
    read: documentPages('quotations', (request) => this.account.getListMyQuotes(request)),
    orders: saleOrders,
    row: saleRow,
    open: onQuoteSelected,
    leadsTo: 'MyQuotesViewPage',
  });
}
