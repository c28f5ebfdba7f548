import type { Area } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { onRecords } from '../orm/methods.ts';
import { ownRecords } from '../orm/rules.ts';
import { invoicedQuantity } from './trade/amounts.ts';
import { action, CLOSE, created, derived, Doc, only, window } from './trade/doc.ts';

const ORDER = 'sale.order';
const LINE = 'sale.order.line';
const WIZARD = 'sale.advance.payment.inv';

const onDelivery = (line: Doc) => line.is('product_id.invoice_policy', 'delivery');

/** Below zero where more was invoiced than is due by now. */
const toInvoice = (line: Doc) =>
  line.is('state', 'sale', 'done')
    ? line.get(onDelivery(line) ? 'qty_delivered' : 'product_uom_qty') - line.get('qty_invoiced')
    : 0;

function lineStatus(line: Doc): string {
  if (!line.is('state', 'sale', 'done')) return 'no';
  if (toInvoice(line)) return 'to invoice';
  const ordered = line.get('product_uom_qty');
  if (line.is('state', 'sale') && !onDelivery(line) && line.get('qty_delivered') > ordered) return 'upselling';
  return line.get('qty_invoiced') >= ordered ? 'invoiced' : 'no';
}

function orderStatus(order: Doc): string {
  const lines = order.list('order_line').map(lineStatus);
  if (lines.includes('to invoice')) return 'to invoice';
  if (!lines.length || lines.includes('no')) return 'no';
  return lines.includes('upselling') ? 'upselling' : 'invoiced';
}

/** A draft invoice of what is due; a refund where that is less than nothing. */
export function invoiceOrder(order: Doc): Doc {
  const due = order
    .list('order_line')
    .map((line) => ({ line, quantity: toInvoice(line) }))
    .filter(({ quantity }) => quantity);
  if (!due.length) throw refuse.user('No hay ninguna línea que facturar.');
  const refund = due.reduce((whole, { line, quantity }) => whole + quantity * line.get('price_unit'), 0) < 0;
  return Doc.create(order.env, 'account.invoice', {
    ...order.values('partner_shipping_id', 'user_id', 'team_id', 'company_id', 'payment_term_id'),
    type: refund ? 'out_refund' : 'out_invoice',
    order_id: order.id,
    origin: order.get('name'),
    partner_id: order.get('partner_invoice_id'),
    invoice_line_ids: created(
      due.map(({ line, quantity }) => ({
        ...line.values('name', 'product_id', 'price_unit', 'discount'),
        sale_line_id: line.id,
        origin: order.get('name'),
        quantity: refund ? -quantity : quantity,
        uom_id: line.get('product_uom'),
        account_analytic_id: order.get('project_id'),
        invoice_line_tax_ids: only(line.get('tax_id')),
      })),
    ),
  });
}

function viewInvoices(order: Doc) {
  const ids = order.get<number[]>('invoice_ids');
  if (!ids.length) return CLOSE;
  return window(
    'account.invoice',
    ids.length > 1
      ? { domain: [['id', 'in', ids]] }
      : { res_id: ids[0], domain: "[('type','in',('out_invoice', 'out_refund'))]" },
  );
}

const chosenOrders = (env: Env) => (env.context.active_ids ?? []) as number[];

export default {
  models: {
    [ORDER]: {
      fields: {
        invoice_status: derived(ORDER, orderStatus),
        invoice_pay_status: derived(ORDER, (order) =>
          order.list('invoice_ids').some((invoice) => invoice.is('state', 'paid')),
        ),
      },
      methods: { action_view_invoice: action(ORDER, viewInvoices) },
    },
    [LINE]: { fields: { ...invoicedQuantity(LINE, 'sale_line_id'), invoice_status: derived(LINE, lineStatus) } },
    [WIZARD]: {
      rule: ownRecords,
      fields: {
        advance_payment_method: { default: 'all' },
        count: { default: (env: Env) => chosenOrders(env).length },
      },
      methods: {
        create_invoices: onRecords('', (env, [id = 0]) => {
          env.check(WIZARD, 'write', [id]);
          env.check(ORDER, 'write', chosenOrders(env));
          if (!new Doc(env, WIZARD, id).is('advance_payment_method', 'all', 'delivered'))
            throw refuse.user('Este servidor no factura anticipos.');
          for (const order of chosenOrders(env)) invoiceOrder(new Doc(env.sudo(), ORDER, order));
          return CLOSE;
        }),
      },
    },
  },
} satisfies Area;
