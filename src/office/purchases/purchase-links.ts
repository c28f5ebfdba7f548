import { Injectable, inject } from '@angular/core';
import { BaseOnClickEvents } from '../../records/link-router';
import { type Many2one, idOf, nameOf } from '../../server/types';
import type { ListRow } from '../../ui/list/list-row';
import type { InfoRow } from '../../ui/record/info-rows';

/** The ways from an order or an agreement to its vendor and its products. */
@Injectable({ providedIn: 'root' })
export class PurchaseLinks {
  private readonly links = inject(BaseOnClickEvents);

  openVendor(vendor: Many2one | undefined): Promise<void> {
    return this.links.onClick_Component({ model: this.links.onClick_accionclient, id: idOf(vendor), config: 'vendor' });
  }

  vendorRow(vendor: Many2one): InfoRow {
    return {
      label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_VENDOR',
      value: nameOf(vendor),
      show: !!vendor,
      tap: () => this.openVendor(vendor),
    };
  }

  /** How the row of a line begins. */
  productRow(product: Many2one): Pick<ListRow, 'title'> & { tap?: () => unknown } {
    return {
      title: { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: nameOf(product) },
      tap: this.links.tapOn(this.links.onClick_accionproduct, product),
    };
  }
}
