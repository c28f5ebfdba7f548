import { Component, inject } from '@angular/core';
import { onOfferSelected } from '../records/sales/sales';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { documentPages, saleOrders, saleRow } from './document-lists';
import { GetDataMyAccount, type SaleRow } from '../records/requests/get-data-my-account';

@Component({
  selector: 'app-my-offers',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyOffersPage {
  private readonly account = inject(GetDataMyAccount);

  protected readonly list = new RecordList<SaleRow>({
    title: 'MYACCOUNT_OFFER',
    read: documentPages('offers', (request) => this.account.getListMyOffers(request)),
    orders: saleOrders,
    row: (offer, translate) => ({
      ...saleRow(offer, translate),
      note: dateUtcToLocalMultiFormat(translate, offer.date_order, 'DD-MM-YYYY'),
    }),
    open: onOfferSelected,
    leadsTo: 'MyOffersViewPage',
  });
}
