/*
 * Names the fields that are read of a partner and opens its page, in the same way for customers
 * and vendors.
 */
import type { Opening } from '../record-opener';
import { byModel } from './reads';

export const clientModel = [
  ...['customer', 'supplier', 'activities_count', 'supplier_invoice_count', 'task_count', 'total_invoiced', 'message_ids'],
  ...['purchase_order_count', 'display_name', 'title', 'sale_order_count', 'street', 'country_id', 'parent_id', 'comercial_name'],
  ...['email', 'city', 'street2', 'zip', 'color', 'type', 'opportunity_count', 'function', 'phone', 'image_small', 'state_id'],
  ...['is_company', 'category_id', 'meeting_count', 'mobile', '__last_update', 'website', 'lang', 'tipoprov_ext', 'parterel'],
  ...['partner_ec_type', 'identification_type', 'property_account_position_id', 'vat'],
];

/** A customer or, for the kind "vendor", a vendor. */
export const onClientSelected: Opening = {
  read: byModel('res.partner', clientModel),
  // The kind changes nothing in what is read. It is only passed on, and the page gets it as
  // `partner_type`.
  open: (pages, data, itemsPages, partner_type) => pages.push('ClientViewPage', { data, itemsPages, partner_type }),
};
