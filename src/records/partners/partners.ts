/*
 * Describes the customers and vendors in Odoo's `res.partner`, and how one of them is read and
 * shown. The lists of names are both what the server is asked for and the source of the types, so
 * a name added to a list turns up in `ClientRow` or `Client` by itself, provided that `Partner`
 * declares it. `onClientSelected` joins the parts: the record is read by `clientModel`,
 * `getCategorys` turns its `category_id` into tags, and `open` pushes the page.
 */
import type { OdooProvider } from '../../server/odoo-provider';
import type { Many2one } from '../../server/types';
import type { Opening } from '../../ui/record/record-opener';
import { byModel, readRecords } from '../reads';

type Text = string | false;

/** A customer or a vendor, as the back office reads it. */
interface Partner {
  id: number;
  __last_update: string;
  active: boolean;
  activities_count: number;
  category_id: number[];
  city: Text;
  color: number;
  comercial_name: Text;
  country_id: Many2one;
  customer: boolean;
  display_name: string;
  email: Text;
  function: Text;
  identification_type: Text;
  image_small: Text;
  is_company: boolean;
  lang: Text;
  meeting_count: number;
  message_ids: number[];
  mobile: Text;
  /**
   * The counts and totals marked optional may be undefined even in a record whose list asks for
   * them, so give them a default before calculating.
   */
  opportunity_count?: number;
  opt_out: boolean;
  parent_id: Many2one;
  parterel: Text;
  partner_ec_type: Text;
  phone: Text;
  property_account_position_id: Many2one;
  purchase_order_count?: number;
  sale_order_count?: number;
  state_id: Many2one;
  street: Text;
  street2: Text;
  supplier: boolean;
  supplier_invoice_count?: number;
  task_count: number;
  tipoprov_ext: Text;
  title: Many2one;
  total_invoiced?: number;
  type: Text;
  user_id: Many2one;
  vat: Text;
  website: Text;
  zip: Text;
}

// prettier-ignore
const shared = [
  'purchase_order_count', 'display_name', 'title', 'sale_order_count', 'street', 'country_id', 'parent_id',
  'comercial_name', 'email', 'city', 'street2', 'zip', 'color', 'type', 'opportunity_count', 'function', 'phone',
  'image_small', 'state_id', 'is_company', 'category_id', 'meeting_count', 'mobile', '__last_update',
] satisfies (keyof Partner)[];

/** What the tax rules of the country add. */
const fiscal = [
  'tipoprov_ext',
  'parterel',
  'partner_ec_type',
  'identification_type',
  'property_account_position_id',
  'vat',
] satisfies (keyof Partner)[];

// prettier-ignore
export const clientListModel = [
  'message_ids', 'active', 'opt_out', 'supplier', 'user_id', 'customer', ...shared, ...fiscal,
] satisfies (keyof Partner)[];

// prettier-ignore
export const clientModel = [
  'customer', 'supplier', 'activities_count', 'supplier_invoice_count', 'task_count', 'total_invoiced', 'message_ids',
  ...shared, 'website', 'lang', ...fiscal,
] satisfies (keyof Partner)[];

/**
 * `satisfies` checks the names in a list but keeps them as literals, which is what lets `Pick`
 * choose by them. `id` is added by hand because the lists leave it out and Odoo returns it anyway.
 */
export type ClientRow = Pick<Partner, 'id' | (typeof clientListModel)[number]>;
/**
 * Not a wider `ClientRow`: `active`, `opt_out` and `user_id` are in the rows alone, while the task
 * and invoice figures, `website` and `lang` are here alone.
 */
export type Client = Pick<Partner, 'id' | (typeof clientModel)[number]> & {
  /**
   * `ids` and `syncdate` are not in `clientModel`, so the server is not asked for them, and code
   * that uses them must allow for their absence.
   */
  ids?: { categories: Category[] };
  syncdate?: string;
};

interface Category {
  id: number;
  display_name: string;
}

/** A card without its tags is better than none. */
async function getCategorys(server: OdooProvider, { category_id: ids }: Partial<Client>): Promise<Category[]> {
  // Without tags there is nothing to ask for, and no request is made.
  if (!ids?.length) return [];
  return readRecords<Category>(server, 'res.partner.category', ids, ['display_name', 'color']).catch(
    (error: unknown) => {
      // The failure ends here as a warning and an empty list, so the caller cannot tell it from a
      // partner without tags.
      console.warn('The tags of a partner are missing', error);
      return [];
    },
  );
}

/** A customer or, for the kind "vendor", a vendor. */
export const onClientSelected: Opening<Client> = {
  read: byModel<Client>('res.partner', clientModel),
  related: { categories: getCategorys },
  // `partner_type` is only handed on to the page; customers and vendors are read with the same
  // fields.
  open: (pages, data, itemsPages, partner_type) => pages.push('ClientViewPage', { data, itemsPages, partner_type }),
};
