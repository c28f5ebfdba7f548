import { Component, type OnInit, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import type { Sale } from '../../records/sales/sales.fields';
import { WaitingRecordScreen } from '../blocks/waiting-screens';
import { saleByState } from './sale-by-state';

/** A quotation, or an offer that the firm has made on a request. */
@Component({
  selector: 'app-quotations-view',
  imports: [WaitingRecordScreen],
  template: '<app-waiting-record model="sale.order" [record]="record" />',
})
export class QuotationsViewPage implements OnInit {
  readonly sale = input<Sale>();
  readonly itemsPages = input<readonly number[] | null>();
  /** The offer has just been made: its lines and its price come first. */
  readonly fromNetworkOrderOpenRenegociate = input(false);

  private readonly pages = inject(Pages);

  protected readonly record = saleByState({ data: this.sale, itemsPages: this.itemsPages, otherwise: 'quotation' });

  ngOnInit(): void {
    const data = this.sale();
    if (data && this.fromNetworkOrderOpenRenegociate())
      void this.pages.push('QuotationsRenegotiatePage', { data, fromNetworkOrder: true });
  }
}
