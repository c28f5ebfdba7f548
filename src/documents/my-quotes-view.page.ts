import { Component, input } from '@angular/core';
import type { Sale } from '../records/sales/sales.fields';
import { storageKeyFlag_QuotationDetailUpdate } from '../storage/local-config';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { saleView } from '../records/sales/sale-view';

@Component({
  selector: 'app-my-quotes-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class MyQuotesViewPage {
  readonly sale = input<Sale>();

  protected readonly record = saleView({
    title: 'MYACCOUNT_QUOTATION_TITLE',
    data: this.sale,
    reread: { flag: storageKeyFlag_QuotationDetailUpdate },
  });
}
