import { Component, input } from '@angular/core';
import type { Sale } from '../records/sales/sales.fields';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { saleView } from '../records/sales/sale-view';

/** What a firm offers on one of the client's requests. */
@Component({
  selector: 'app-my-network-orders-offer-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class MyNetworkOrdersOfferViewPage {
  readonly sale = input<Sale>();
  /** Gets the offer as it stands now, for the page beneath. */
  readonly read = input<(sale: Sale) => unknown>();

  protected readonly record = saleView({
    title: 'MYACCOUNT_OFFER_TITLE',
    data: this.sale,
    reread: 'shown again',
    loaded: (sale) => this.read()?.(sale),
  });
}
