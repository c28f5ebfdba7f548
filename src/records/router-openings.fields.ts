// What the openings of router-openings.ts read. A name begins with "base" where the app has a longer list of the same
// name.
import { VOTES } from './providers/directory.fields';

// prettier-ignore
export const lawfirmsModel = [
  'name', 'website_short_description', 'child_ids', 'office_ids', 'service_ids', 'specialization_ids', ...VOTES,
  'website_url',
];

// prettier-ignore
export const lawyersModel = [
  'name', 'display_name', 'parent_id', 'website_short_description', 'lawyer_office_ids', 'lawyer_service_ids',
  'lawyer_specialization_ids', ...VOTES, 'website_url', 'follow_me_count', 'follow_me', 'lawyer_category_id',
];

export const baseOfficeLawfirmsModel = ['name', 'city', 'country_id', 'state_id', 'zip', 'street'];

// prettier-ignore
export const baseCommunityModel = [
  'display_name', 'age', 'birth_date', 'height', 'weight', 'country_id', 'cover_properties', 'mobile', 'sex', 'website',
  'street', 'street2', 'city', 'state_id', 'zip', 'about_me', 'dob',
];

// prettier-ignore
export const baseSaleorderModel = [
  'name', 'partner_id', 'supervisory', 'date_order', 'company_id', 'order_line', 'amount_untaxed', 'amount_tax',
  'amount_total', 'payment_acquirer_id', 'state', 'pricelist_id', 'delivery_price', 'invoice_count', 'invoice_status',
  'validity_date', 'payment_term_id', 'note',
];

// prettier-ignore
export const baseClientModel = [
  'customer', 'supplier', 'supplier_invoice_count', 'activities_count', 'task_count', 'total_invoiced', 'message_ids',
  'purchase_order_count', 'display_name', 'title', 'sale_order_count', 'street', 'country_id', 'parent_id',
  'comercial_name', 'email', 'city', 'street2', 'zip', 'color', 'type', 'opportunity_count', 'function', 'phone',
  'image_small', 'state_id', 'is_company', 'category_id', 'meeting_count', 'mobile', '__last_update', 'website', 'lang',
];

// prettier-ignore
export const baseProductModel = [
  'name', 'default_code', 'list_price', 'qty_available', 'sale_ok', 'purchase_ok', 'type', 'categ_id', 'standard_price',
  'barcode',
];
