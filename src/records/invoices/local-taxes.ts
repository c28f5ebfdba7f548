/*
 * Asks the server which local tax fields apply to sales or purchases, and turns those fields of an
 * invoice into labelled rows. `getMultiLocFields` has to run first, for the side in question; it
 * keeps the matching entries of `ROWS` in a signal. `rows` reads that signal, so a template or
 * computed value that calls it is refreshed when the answer arrives. The answer decides which rows
 * appear, while their values come from the invoice passed in.
 */
import { inject, signal } from '@angular/core';
import { OdooProvider } from '../../server/odoo-provider';
import { nameOf } from '../../server/types';
import { twoDecimals } from '../../ui/pipes/value-pipes';
import { type FactRows, separator } from '../../ui/record/info-rows';
import type { Side } from './invoice-view';
import type { InvoiceTaxes, ShownInvoice } from './invoices.fields';

/**
 * `reference` is an ordinary invoice field, added here because it is shown among the tax rows of
 * purchases.
 */
type TaxField = keyof InvoiceTaxes | 'reference';

const ROUTES: Readonly<Record<Side, string>> = {
  sales: '/l10n/out_invoice/fields',
  purchases: '/l10n/in_invoice/fields',
};

/**
 * The order here is the order on the screen, whatever order the server names the fields in. An
 * entry without a side serves both.
 */
const ROWS: readonly (readonly [field: TaxField, label: string, only?: Side])[] = [
  ['auth_inv_id', 'INVOICES_AUTH_INV_ID', 'purchases'],
  ['reference', 'INVOICES_REFERENCE', 'purchases'],
  ['amount_ret_ir', 'INVOICES_AMOUNT_RET_IR', 'sales'],
  ['amount_ret_vat', 'INVOICES_AMOUNT_RET_VAT', 'sales'],
  ['amount_tax_retention', 'INVOICES_AMOUNT_TAX_RETENTION'],
  ['emision_point_id', 'INVOICES_EMISION_POINT_ID'],
  ['num_retention', 'INVOICES_NUM_RETENTION'],
  ['ret_voucher_id', 'INVOICES_RET_VOUCHER_ID', 'sales'],
  ['t_b_0_iva', 'INVOICES_T_B_0_IVA'],
  ['t_b_excenta_iva', 'INVOICES_T_B_EXCENTA_IVA'],
  ['t_b_excenta_ret_ir', 'INVOICES_T_B_EXCENTA_RET_IR'],
  ['t_bi_ir', 'INVOICES_T_BI_IR'],
  ['t_bi_iva', 'INVOICES_T_BI_IVA'],
  ['t_iva', 'INVOICES_T_IVA'],
  ['t_ret_ir', 'INVOICES_T_RET_IR'],
  ['t_ret_iva', 'INVOICES_T_RET_IVA'],
  ['cod_sustento', 'INVOICES_COD_SUSTENTO', 'purchases'],
  ['ret_id', 'INVOICES_RET_ID', 'purchases'],
];

/**
 * A relation such as `[4, 'Name']` is an array, so its `typeof` is 'object'. An empty field is
 * `false` and passes through unchanged, as does a missing one.
 */
function shown(value: ShownInvoice[TaxField]) {
  if (typeof value === 'number') return twoDecimals(value);
  return typeof value === 'object' ? nameOf(value) : value;
}

/**
 * The rows that the tax rules of the server's country add to an invoice: none until the server has named them.
 * Make one where `inject` may be called.
 */
export class LocalTaxes {
  private readonly odoo = inject(OdooProvider);
  private readonly multiLocFields = signal<readonly (typeof ROWS)[number][]>([]);

  async getMultiLocFields(side: Side): Promise<void> {
    try {
      const { fields = [] } = await this.odoo.sendRequest<{ fields?: string[] }>(ROUTES[side], {});
      // `only` defaults to the side asked for, so entries without a side pass the first test; for
      // purchases, one marked 'sales' is dropped even if the server names it. Names that `ROWS`
      // lacks are ignored. The result replaces that of an earlier call.
      this.multiLocFields.set(ROWS.filter(([field, , only = side]) => only === side && fields.includes(field)));
    } catch (error) {
      // The signal keeps its former value here, and the caller's promise still resolves, so an
      // invoice can be shown without these rows.
      console.warn('Without tax fields:', error);
    }
  }

  rows(invoice: ShownInvoice): FactRows {
    // The separator comes first even when no tax field follows it.
    return [separator(), ...this.multiLocFields().map(([field, label]) => ({ label, value: shown(invoice[field]) }))];
  }
}
