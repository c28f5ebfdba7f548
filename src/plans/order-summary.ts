/*
 * Draws the summary of a purchase: picture, name, price and totals of the service given as input.
 * The quantity is fixed at 1, so a single formatted `price` serves as the unit price, the line
 * total and the overall total. A tap on the picture or the name opens the service through `links`.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OnClickEvents } from '../records/link-router';
import { imageAddress } from '../server/image-address';
import { LocalConfigProvider } from '../storage/local-config';
import { Picture } from '../ui/page/picture';

export interface Service {
  readonly id: number;
  readonly name: string;
  /**
   * The template puts 0 in place of a missing price, so that an amount is drawn and not a blank.
   */
  readonly website_price: number;
}

/** What is being bought: one service, once. */
@Component({
  selector: 'app-order-summary',
  imports: [CurrencyPipe, Picture, TranslatePipe],
  template: `
    @let price = service().website_price || 0 | currency;
    <div class="card">
      <button type="button" class="plain facts" (click)="openService()">
        <app-picture [src]="picture()" [name]="service().name" />
        <span class="name link">{{ service().name }}</span>
      </button>
      <dl class="counts">
        <div>
          <dt>{{ 'MYPLANS_SUBSCRIPTION_PAYMENT_QUANTITY' | translate }}</dt>
          <dd>1</dd>
        </div>
        <div>
          <dt>{{ 'MYPLANS_SUBSCRIPTION_PAYMENT_PRICE' | translate }}</dt>
          <dd>{{ price }}</dd>
        </div>
        <div>
          <dt>{{ 'SALE_VIEW_LABEL_TOTAL' | translate }}</dt>
          <dd>{{ price }}</dd>
        </div>
      </dl>
      <div class="totals">
        <b>{{ 'MYPLANS_SUBSCRIPTION_PAYMENT_TOTAL' | translate }}</b>
        <span class="amount">{{ price }}</span>
      </div>
    </div>
  `,
  styles: `
    .plain {
      display: flex;
      align-items: center;
      gap: 16px;
      padding: 12px 16px;
    }
    .totals {
      align-items: baseline;
      border-top: 1px solid var(--line);
    }
  `,
})
export class OrderSummary {
  /**
   * Required, so the template and `picture` read it without a check; reading it before it is set
   * throws.
   */
  readonly service = input.required<Service>();

  private readonly config = inject(LocalConfigProvider);
  private readonly links = inject(OnClickEvents);

  /**
   * Computed lazily, which keeps it from reading `service` too early, and anew when another
   * service is handed in.
   */
  protected readonly picture = computed(() => imageAddress(this.config, 'product.product', this.service().id, 'image'));

  protected openService(): void {
    // Names a model and an id, and leaves it to `links` to find the page.
    void this.links.onClick_Component({ model: this.links.onClick_accionservices, id: this.service().id });
  }
}
