import type { Field } from '../../orm/registry.ts';
import { derived, type Doc } from './doc.ts';

type Fields = Record<string, Partial<Field>>;

/**
 * Half a cent counts as a whole one, as on the real server: what a binary fraction falls short of it is made up for. `+ 0`
 * makes a plain zero of a negative one.
 */
export const cents = (amount: number) => Number((amount * (1 + 1e-14)).toFixed(2)) + 0;
export const sum = (docs: Doc[], path: string) => cents(docs.reduce((whole, doc) => whole + doc.get(path), 0));

const DOLLARS = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });
export const money = (amount: number) => DOLLARS.format(cents(amount));

/** The amounts of a line of an order or an invoice, which name their quantity, taxes and discount each in its own way. */
export const lineAmounts = (model: string, names: { quantity: string; taxes: string; discount?: string }): Fields => ({
  price_subtotal: derived(model, (line) => {
    const discount = names.discount ? line.get(names.discount) : 0;
    return cents(line.get('price_unit') * line.get(names.quantity) * (1 - discount / 100));
  }),
  price_tax: derived(
    model,
    (line) => cents((line.get('price_subtotal') * sum(line.list(names.taxes), 'amount')) / 100),
    { type: 'monetary' },
  ),
});

/** The totals of a document with such lines. */
export const totals = (model: string, lines: string): Fields => ({
  amount_untaxed: derived(model, (doc) => sum(doc.list(lines), 'price_subtotal')),
  amount_tax: derived(model, (doc) => sum(doc.list(lines), 'price_tax')),
  amount_total: derived(model, (doc) => {
    const all = doc.list(lines);
    return cents(sum(all, 'price_subtotal') + sum(all, 'price_tax'));
  }),
});

/** What orders of both kinds tell of their lines and invoices. A search by `product_id` looks at every line. */
export const orderFields = (model: string, inverse: string): Fields => ({
  ...totals(model, 'order_line'),
  order_line: { inverse: 'order_id' },
  product_id: derived(model, (order) => order.list('order_line').map((line) => line.get('product_id')), {
    type: 'many2many',
  }),
  invoice_ids: { type: 'one2many', relation: 'account.invoice', inverse },
  invoice_count: derived(model, (order) => order.list('invoice_ids').length),
});

/** How much of an order's line stands on invoices that count, less what was refunded. */
export const invoicedQuantity = (model: string, inverse: string): Fields => ({
  invoice_lines: { type: 'one2many', relation: 'account.invoice.line', inverse },
  qty_invoiced: derived(
    model,
    (line) =>
      line
        .list('invoice_lines')
        .filter((billed) => !billed.is('invoice_id.state', 'cancel'))
        .reduce((whole, billed) => whole + billed.get('quantity') * billed.get('invoice_id.sign'), 0),
    { type: 'float', stands: true },
  ),
});
