/*
 * Reads one partner's profile from Odoo's `res.partner` and builds the address of the country's
 * flag. `partnerModel` is the list of fields sent with the read, and `PartnerProfile` types what
 * comes back. The flag needs no request: its address is put together from the `country_id` that
 * the profile brings.
 */
import { Injectable, inject } from '@angular/core';
import { imageAddress } from '../../server/image-address';
import { OdooProvider } from '../../server/odoo-provider';
import type { Many2one } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';

/**
 * Odoo sends false for a text field that is empty, so test for it before showing one.
 */
type Text = string | false;

/**
 * A new field goes here and into `partnerModel`: `satisfies` rejects a name that is not declared
 * here, but says nothing of a declared one that is never asked for.
 */
export interface PartnerProfile {
  id: number;
  website_description: Text;
  facebook: Text;
  linkedin: Text;
  instagram: Text;
  twitter: Text;
  name: Text;
  display_name: string;
  phone: Text;
  email: Text;
  qr_code: Text;
  age: number;
  birth_date: Text;
  height: number;
  weight: number;
  country_id: Many2one;
  cover_properties: Text;
  mobile: Text;
  sex: 'f' | 'm' | false;
  website_short_description: Text;
  website: Text;
  street: Text;
  street2: Text;
  city: Text;
  state_id: Many2one;
  zip: Text;
  about_me: Text;
  dob: Text;
}

// prettier-ignore
export const partnerModel = [
  'website_description', 'facebook', 'linkedin', 'instagram', 'twitter', 'name', 'display_name', 'phone', 'email',
  'qr_code', 'age', 'birth_date', 'height', 'weight', 'country_id', 'cover_properties', 'mobile', 'sex',
  'website_short_description', 'website', 'street', 'street2', 'city', 'state_id', 'zip', 'about_me', 'dob',
] satisfies (keyof PartnerProfile)[];

/** What a partner tells of itself. */
@Injectable({ providedIn: 'root' })
export class getDataProfile {
  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);

  /** A list with the one partner. */
  getPartnerInfo(id: number): Promise<PartnerProfile[]> {
    // `partnerModel` leaves out `id`, since Odoo's `read` returns it in any case.
    return this.odoo.call('res.partner', 'read', [id, partnerModel], {});
  }

  /** The flag of a country; empty for none. */
  getPartnerFlag32x32(country: Many2one | undefined): string {
    // `country[0]` is the country's id. The 24 by 16 match the size at which `PartnerFacts` draws
    // the flag.
    return country ? imageAddress(this.config, 'res.country', country[0], 'image', 24, 16) : '';
  }
}
