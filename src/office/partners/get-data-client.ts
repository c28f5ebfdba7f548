/*
 * Builds the picture of a partner for lists and cards from its id and the server settings, and
 * marks it as a person whenever the partner is not a company.
 */
import { Injectable, inject } from '@angular/core';
import { imageAddress } from '../../server/image-address';
import { LocalConfigProvider } from '../../storage/local-config';
import type { Face } from '../../ui/page/picture';

@Injectable({ providedIn: 'root' })
export class GetDataClient {
  private readonly config = inject(LocalConfigProvider);

  getClientImg(id: number): string {
    return imageAddress(this.config, 'res.partner', id, 'image_small', 0);
  }

  face({ id, is_company }: { id: number; is_company: boolean }): Face {
    return { src: this.getClientImg(id), person: !is_company };
  }
}
