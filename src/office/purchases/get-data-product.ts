import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Product } from '../../records/products/products';
import { imageAddress } from '../../server/image-address';
import { nameOf } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';

/** What the list and the page of a product both show of it. */
@Injectable({ providedIn: 'root' })
export class GetDataProduct {
  private readonly config = inject(LocalConfigProvider);
  private readonly translate = inject(TranslateService);

  getProductImg(id: number): string {
    return imageAddress(this.config, 'product.product', id, 'image_small', 48);
  }

  /** Nothing for a service: it has no stock. */
  available(product: Pick<Product, 'type' | 'qty_available' | 'uom_id'>): { label: string; value: string }[] {
    const { type, qty_available, uom_id } = product;
    const unit = nameOf(uom_id) || (this.translate.instant('PRODUCT_LIST_LABEL_UNIT') as string);
    return type === 'service' ? [] : [{ label: 'PRODUCT_LIST_LABEL_AVAILABLE', value: `${qty_available} ${unit}` }];
  }
}
