/*
 * Describes invoices and their lines as interfaces, and lists the field names that go with each
 * kind of read. `satisfies` checks the names in an array against the interface while keeping them
 * as literal types, so `InvoiceRow` and `InvoiceRecord` can be picked from the very arrays that
 * hold the names. A name added to such an array therefore appears in the type as well, and a name
 * taken out makes code that still uses the field fail to compile. The bare ids of an invoice's
 * lines are read in a second step by invoices.ts, which puts names to their taxes.
 */
import type { Many2one } from '../../server/types';

/**
 * Odoo sends `false`, not null or an empty string, for a text field without a value, so test it
 * for truth before calling string methods on it.
 */
type Text = string | false;

/** An invoice to a customer or from a vendor, as the server reads it. */
export interface Invoice extends InvoiceTaxes {
  id: number;
  account_id: Many2one;
  amount_discount: number;
  amount_tax: number;
  amount_total: number;
  amount_total_signed: number;
  amount_untaxed: number;
  approvals_ids: number[];
  comment: Text;
  commercial_partner_id: Many2one;
  company_currency_id: Many2one;
  company_id: Many2one;
  currency_id: Many2one;
  date_due: Text;
  date_invoice: Text;
  display_name: string;
  edig_id: Many2one;
  fiscal_position_id: Many2one;
  has_outstanding: boolean;
  incoterms_id: Many2one;
  /**
   * Ids only. The `orderLines` read in invoices.ts takes them from here to fetch the lines, so a
   * field list without this name leaves that read nothing to go by.
   */
  invoice_line_ids: number[];
  journal_id: Many2one;
  message_follower_ids: number[];
  message_ids: number[];
  move_id: Many2one;
  move_name: Text;
  name: Text;
  number: Text;
  origin: Text;
  outstanding_credits_debits_widget: Text;
  partner_bank_id: Many2one;
  partner_id: Many2one;
  partner_shipping_id: Many2one;
  payment_term_id: Many2one;
  payments_widget: Text;
  reconciled: boolean;
  reference: Text;
  residual: number;
  residual_signed: number;
  sent: boolean;
  sent_to_center: boolean;
  state: string;
  tax_line_ids: number[];
  team_id: Many2one;
  tipo_factura: Text;
  type: string;
  user_id: Many2one;
}

/** Withholdings and what taxes are counted on, as the country's rules have it. */
export interface InvoiceTaxes {
  /**
   * The keys of this interface bound the `taxes` array below and the fields that local-taxes.ts
   * can show. The values mix numbers, texts and relations, which that file tells apart by
   * `typeof`.
   */
  amount_ret_ir: number;
  amount_ret_vat: number;
  amount_tax_retention: number;
  auth_inv_id: Many2one;
  cod_sustento: Text;
  emision_point_id: Many2one;
  num_retention: Text;
  ret_id: Many2one;
  ret_voucher_id: Many2one;
  t_b_0_iva: number;
  t_b_excenta_iva: number;
  t_b_excenta_ret_ir: number;
  t_bi_ir: number;
  t_bi_iva: number;
  t_iva: number;
  t_ret_ir: number;
  t_ret_iva: number;
}

export interface InvoiceLine {
  id: number;
  account_analytic_id: Many2one;
  account_id: Many2one;
  analytic_distribution_id: Many2one;
  analytic_tag_ids: number[];
  company_id: Many2one;
  currency_id: Many2one;
  discount: number;
  discount_type: Text;
  discount_value: number;
  invoice_line_tax_ids: number[];
  layout_category_id: Many2one;
  name: string;
  origin: Text;
  price_subtotal: number;
  price_unit: number;
  product_id: Many2one;
  quantity: number;
  sequence: number;
  uom_id: Many2one;
  /**
   * Not a field of the server: `getInvoiceTaxesIds` sets it after the lines are read. It is a
   * getter there, which looks the names up at each access and skips ids without one, so ids 3 and
   * 8 with a name for 8 alone give one entry. Spreading this object would freeze the names known
   * at that moment.
   */
  ids?: { invoice_line_tax_ids: { id: number; display_name: string }[] };
}

// prettier-ignore
const taxes = [
  'amount_ret_ir', 'amount_ret_vat', 'amount_tax_retention', 'emision_point_id', 'num_retention', 'ret_voucher_id',
  't_b_0_iva', 't_b_excenta_iva', 't_b_excenta_ret_ir', 't_bi_ir', 't_bi_iva', 't_iva', 't_ret_ir', 't_ret_iva',
  'auth_inv_id', 'cod_sustento', 'ret_id',
] satisfies (keyof InvoiceTaxes)[];

// prettier-ignore
export const InvoicesListModel = [
  'approvals_ids', 'display_name', 'partner_id', 'date_invoice', 'number', 'tipo_factura', 'num_retention',
  'commercial_partner_id', 'reference', 'name', 'journal_id', 'company_id', 'user_id', 'date_due', 'origin',
  'amount_total_signed', 'residual_signed', 'currency_id', 'company_currency_id', 'state', 'type',
] satisfies (keyof Invoice)[];

/**
 * `num_retention` is in both arrays and so occurs twice in this one; the union of names in its
 * type is the same either way.
 */
export const invoiceOkListModel = [...InvoicesListModel, ...taxes];

/**
 * `InvoicesListModel` does not name `id`, so the type adds it. Of the tax fields, a row typed this
 * way has `num_retention` alone, because it is picked from the shorter list and not from
 * `invoiceOkListModel`.
 */
export type InvoiceRow = Pick<Invoice, 'id' | (typeof InvoicesListModel)[number]>;

// prettier-ignore
export const invoiceOkModel = [
  'approvals_ids', 'num_retention', 'reference', 'comment', 'sent_to_center', 'company_id', 'sent', 'edig_id',
  'amount_total', 'amount_discount', 'date_due', 'currency_id', 'partner_shipping_id', 'partner_id', 'journal_id',
  'state', 'incoterms_id', 'residual', 'tax_line_ids', 'move_name', 'origin', 'partner_bank_id', 'message_follower_ids',
  'number', 'team_id', 'user_id', 'name', 'amount_tax', 'type', 'date_invoice', 'payment_term_id', 'fiscal_position_id',
  'company_currency_id', 'payments_widget', 'message_ids', 'account_id', 'id', 'reconciled',
  'outstanding_credits_debits_widget', 'amount_untaxed', 'move_id', 'has_outstanding', 'invoice_line_ids',
  'display_name', ...taxes,
] satisfies (keyof Invoice)[];

/** What the screens of one invoice hold: the invoice with its lines. */
export type InvoiceRecord = Pick<Invoice, 'id' | (typeof invoiceOkModel)[number]> & {
  /**
   * Same key as in `linesWithTaxes` in invoices.ts. It is optional because the lines come from a
   * read of their own, after the invoice.
   */
  ids?: { orderLines: InvoiceLine[] };
  /**
   * No member of `Invoice`, so the field arrays here cannot name it.
   */
  syncdate?: string;
};

/** In the back office: the row of a list at first, until the whole invoice is read. */
export type ShownInvoice = Pick<Invoice, 'id' | 'state'> & Partial<InvoiceRow & InvoiceRecord>;

// prettier-ignore
export const invoicelineModel = [
  'sequence', 'product_id', 'layout_category_id', 'origin', 'id', 'name', 'company_id', 'account_id',
  'account_analytic_id', 'analytic_distribution_id', 'analytic_tag_ids', 'quantity', 'uom_id', 'price_unit',
  'discount_type', 'discount_value', 'discount', 'invoice_line_tax_ids', 'price_subtotal', 'currency_id',
] satisfies (keyof InvoiceLine)[];

/** What the accounting screens call them. */
export { invoicelineModel as ProductsModel, invoiceOkModel as InvoicesViewModel };
