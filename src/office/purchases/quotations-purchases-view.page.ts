import { Component, inject, input } from '@angular/core';
import { OfficeUser } from '../blocks/office-user';
import { WaitingRecordScreen } from '../blocks/waiting-screens';
import { CANCEL, purchaseView } from './purchase-view';
import type { Purchase } from './purchases.fields';

/** A request for quotation. */
@Component({
  selector: 'app-quotations-purchases-view',
  imports: [WaitingRecordScreen],
  template: '<app-waiting-record model="purchase.order" [record]="record" />',
})
export class QuotationsPurchasesViewPage {
  readonly data = input<Purchase>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly user = inject(OfficeUser);

  protected readonly record = purchaseView({
    title: 'PURCHASE_QUOTATION_TITLE',
    data: this.data,
    itemsPages: this.itemsPages,
    loaded: () => this.user.refresh(),
    facts: ['vendor', 'assigned', 'ordered', 'planned', 'origin', 'agreement'],
    buttons: [
      { text: 'PURCHASE_QUOTATIONS_VIEW_BUTTON_CONFIRM', method: 'button_confirm', states: ['draft'], segment: 'info' },
      CANCEL,
      { text: 'SALE_VIEW_BUTTON_DRAFT', method: 'button_draft', states: ['cancel'] },
    ],
  });
}
