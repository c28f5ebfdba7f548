import type { Many2one } from '../server/types';
import type { Reachable } from '../records/partners/contact-rows';
import type { LawyerRow, Provider, ServiceRow } from '../records/providers/provider-kinds';

type Text = string | false;
/** A list's row has the ids alone. */
export type Related<T> = readonly (T | number)[];

export interface Office {
  readonly id: number;
  readonly name: Text;
  readonly street: Text;
  readonly city: Text;
  readonly state_id: Many2one;
  readonly country_id: Many2one;
  /** JSON text. */
  readonly point?: Text;
  readonly principal?: boolean;
}

interface Speciality {
  readonly name: string;
}

/** A list's row at first, then the whole record: what is optional comes with that. */
export interface ProviderRecord extends Provider {
  readonly display_name?: string;
  /** Set when the record comes from the phone. */
  readonly syncdate?: string;
}

/** A firm or a professional. */
export interface Partner extends ProviderRecord, Reachable {
  readonly website_short_description?: Text;
  readonly cover_properties?: Text;
  readonly facebook?: Text;
  readonly twitter?: Text;
  readonly instagram?: Text;
}

/** A law firm, notary office or translation company. */
export interface Lawfirm extends Partner {
  readonly law_firm_admin_partner?: Many2one;
  readonly law_firm_type?: Text;
  readonly law_firm_foundation_date?: Text;
  readonly date_published?: Text;
  readonly write_date?: Text;
  readonly linked_in?: Text;
  readonly office_ids?: Related<Office>;
  readonly child_ids?: Related<LawyerRow>;
  readonly service_ids?: Related<ServiceRow>;
  readonly specialization_ids?: Related<Speciality>;
}

/** A lawyer, notary or translator. */
export interface Lawyer extends Partner {
  readonly follow_me: boolean;
  readonly follow_me_count: number;
  readonly parent_id?: Many2one;
  readonly lawyer_category_id?: Many2one;
  readonly professional_type?: Text;
  readonly experience?: number | false;
  readonly linkedin?: Text;
  readonly lawyer_office_ids?: Related<Office>;
  readonly lawyer_service_ids?: Related<ServiceRow>;
  readonly lawyer_specialization_ids?: Related<Speciality>;
}

export interface Service extends ProviderRecord {
  readonly qr_code?: Text;
  readonly website_price?: number;
  /** One firm or none. */
  readonly law_firm_id?:
    | readonly (Pick<Lawfirm, 'law_firm_admin_partner' | 'office_ids'> & {
        readonly id: number;
        readonly display_name: string;
      })[]
    | false;
  readonly related_services_ids?: Related<ServiceRow>;
}

export const recordsOf = <T extends object>(related: Related<T> | undefined): T[] =>
  (related ?? []).filter((one): one is T => typeof one !== 'number');
