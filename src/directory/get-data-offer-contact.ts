import { Injectable, inject } from '@angular/core';
import { OdooProvider } from '../server/odoo-provider';

/** What a firm offers on one service at the moment. */
export interface Offer {
  /** False when there is none; some servers say no more than that there is one. */
  readonly so: number | boolean;
  readonly state: string;
  readonly product_quantity: number;
  readonly product_subtotal: number;
  readonly currency: string;
  readonly note: string | false;
  readonly author_last_note: string | false;
}

export interface OfferedService {
  readonly id: number;
  readonly lst_price: number | false;
}

/** The client's side of a negotiation on the price of a service. */
@Injectable({ providedIn: 'root' })
export class GetDataOfferContact {
  private readonly odoo = inject(OdooProvider);

  getService(id: number): Promise<OfferedService | null> {
    return this.odoo.sendRequest('/website/app/service', { id });
  }

  getOfferSaleOrder(product_id: number): Promise<Offer | null> {
    return this.odoo.sendRequest('/website_social_crm/app/crm/offer/data', { product_id });
  }

  /** Without an amount, the offer is accepted as it stands. */
  setOffer(product_id: number, comment: string, amount: number | null, product_qty = 1): Promise<unknown> {
    return this.odoo.sendRequest('/website_social_crm/crm/offer', { amount, comment, product_id, product_qty });
  }
}
