import type { Many2one } from '../../server/types';

type Text = string | false;

/** A quotation or a sales order, as the server reads it. */
export interface SaleOrder {
  id: number;
  amount_tax: number;
  amount_total: number;
  amount_untaxed: number;
  client_order_ref: Text;
  company_id: Many2one;
  confirmation_date: Text;
  create_date: string;
  currency_id: Many2one;
  date_order: string;
  date_user: Text;
  delivery_price: number;
  display_name: string;
  employee_commission: number;
  intercompany_reference: Text;
  invoice_count: number;
  invoice_status: Text;
  message_ids: number[];
  message_needaction: boolean;
  name: string;
  note: Text;
  order_line: number[];
  partner_id: Many2one;
  partner_invoice_id: Many2one;
  partner_shipping_id: Many2one;
  payment_acquirer_id: Many2one;
  payment_term_id: Many2one;
  pricelist_id: Many2one;
  state: string;
  supervisory: Many2one;
  user_id: Many2one;
  validity_date: Text;
}

/** What is not an order yet, or no more. */
export const QUOTATION_STATES = ['draft', 'sent', 'cancel', 'offer_confirm', 'offer'];

export interface SaleOrderLine {
  id: number;
  discount: number;
  name: string;
  price_subtotal: number;
  price_unit: number;
  product_id: Many2one;
  product_uom: Many2one;
  product_uom_qty: number;
  qty_invoiced: number;
  supervisory: Many2one;
  /** With their names once those have been read. */
  tax_id: (number | [id: number, name: string])[];
}

export interface Pricelist {
  id: number;
  code: Text;
  company_id: Many2one;
  display_name: string;
  item_ids: number[];
  supervisory: Many2one;
  treat_as_business: boolean;
  validity_done: Text;
}

export interface PricelistItem {
  id: number;
  date_end: Text;
  date_start: Text;
  min_quantity: number;
  name: Text;
  price: Text;
  supervisory: Many2one;
  validity_done: Text;
}

// prettier-ignore
export const salesListModel = [
  'confirmation_date', 'date_user', 'message_needaction', 'name', 'date_order', 'partner_id', 'user_id', 'supervisory',
  'amount_total', 'employee_commission', 'currency_id', 'state', 'invoice_status', 'intercompany_reference',
] satisfies (keyof SaleOrder)[];

// prettier-ignore
export const saleorderModel = [
  'message_ids', 'confirmation_date', 'date_user', 'name', 'partner_id', 'supervisory', 'date_order', 'company_id',
  'order_line', 'amount_untaxed', 'amount_tax', 'amount_total', 'payment_acquirer_id', 'state', 'pricelist_id',
  'delivery_price', 'invoice_count', 'invoice_status', 'validity_date', 'payment_term_id', 'note',
  'intercompany_reference', 'client_order_ref',
] satisfies (keyof SaleOrder)[];

/** The client's card of an order also tells where it goes and who cares for it. */
export const orderCardFields = [
  'display_name',
  'create_date',
  'partner_invoice_id',
  'partner_shipping_id',
  'user_id',
] satisfies (keyof SaleOrder)[];
export const myOrderModel = [...saleorderModel, ...orderCardFields];

/** What the screens of one document hold: the order with its lines. */
export type Sale = Pick<SaleOrder, 'id' | (typeof saleorderModel)[number]> & {
  ids?: { orderLines: SaleOrderLine[] };
  syncdate?: string;
};

// prettier-ignore
export const saleorderlineModel = [
  'name', 'product_id', 'supervisory', 'product_uom_qty', 'qty_invoiced', 'product_uom', 'price_unit', 'tax_id',
  'discount', 'price_subtotal',
] satisfies (keyof SaleOrderLine)[];

export const saleorderpricelistModel = [
  'validity_done',
  'display_name',
  'treat_as_business',
  'code',
  'supervisory',
  'company_id',
  'item_ids',
] satisfies (keyof Pricelist)[];

export const saleorderpricelistItemsModel = [
  'validity_done',
  'name',
  'min_quantity',
  'date_start',
  'supervisory',
  'date_end',
  'price',
] satisfies (keyof PricelistItem)[];
