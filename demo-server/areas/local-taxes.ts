/*
 * Extends invoices with taxable and exempt bases, withholding totals and links to withholding
 * vouchers, mostly derived from or related to existing invoice fields. Two routes tell the client
 * which of these fields belong on customer and supplier invoices.
 */
import { type Area, json } from '../area.ts';
import { cents, sum } from './trade/amounts.ts';
import { NAMED } from './trade/company.ts';
import { derived } from './trade/doc.ts';

const INVOICE = 'account.invoice';
/**
 * Shared by both routes, so a name added here shows up on customer and supplier invoices alike.
 */
const BOTH = ['amount_tax_retention', 'num_retention', 't_b_excenta_iva', 't_bi_iva', 't_iva', 't_ret_ir', 't_ret_iva'];

/**
 * A line counts as taxed when its tax amount is not zero. With a line of 100 that bears 15 of tax
 * and an untaxed line of 40, base(true) gives 100 and base(false) gives 40.
 */
const base = (taxed: boolean) =>
  derived(INVOICE, (invoice) =>
    sum(
      invoice.list('invoice_line_ids').filter((line) => !!line.get('price_tax') === taxed),
      'price_subtotal',
    ),
  );

/** What the country's tax rules add to an invoice: bases, withholdings and their vouchers. */
export default {
  models: {
    [INVOICE]: {
      fields: {
        t_bi_iva: base(true),
        t_b_excenta_iva: base(false),
        t_iva: { related: 'amount_tax' },
        t_bi_ir: { related: 'amount_untaxed' },
        amount_ret_ir: { related: 't_ret_ir' },
        amount_ret_vat: { related: 't_ret_iva' },
        amount_tax_retention: derived(INVOICE, (invoice) => cents(invoice.get('t_ret_ir') + invoice.get('t_ret_iva'))),
        emision_point_id: { relation: 'account.emission.point' },
        auth_inv_id: { relation: 'account.authorisation' },
        ret_id: { relation: 'account.retention' },
        ret_voucher_id: { relation: 'account.retention' },
      },
    },
    'account.emission.point': NAMED,
    'account.authorisation': NAMED,
    'account.retention': NAMED,
  },
  routes: {
    '/l10n/out_invoice/fields': json('user', () => ({
      fields: [...BOTH, 'emision_point_id', 'amount_ret_ir', 'amount_ret_vat', 'ret_voucher_id'],
    })),
    '/l10n/in_invoice/fields': json('user', () => ({
      fields: [...BOTH, 'auth_inv_id', 't_bi_ir', 'cod_sustento', 'ret_id'],
    })),
  },
} satisfies Area;
