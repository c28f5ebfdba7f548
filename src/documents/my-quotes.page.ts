import { Component, inject } from '@angular/core';
import { onQuoteSelected } from '../navigation/records/sales';
import { RecordList } from '../ui/record-list';
import { RecordListScreen } from '../ui/record-list-screen';
import { documentPages, saleOrders, saleRow } from './document-lists';
import { GetDataMyAccount, type SaleRow } from './get-data-my-account';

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
  });
}
