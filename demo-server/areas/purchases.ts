import type { Area } from '../area.ts';
import { now } from '../orm/dates.ts';
import { refuse } from '../orm/errors.ts';
import type { Rule } from '../orm/registry.ts';
import { invoicedQuantity, lineAmounts, orderFields, sum } from './trade/amounts.ts';
import { COMPANY, isAccountant, isBuyer, linesOf, NAMED, RESPONSIBLE } from './trade/company.ts';
import { action, button, created, derived, Doc, nextName, only, window } from './trade/doc.ts';
import { cancelTransfers, orderGoods, writeOrder } from './transfers.ts';

const ORDER = 'purchase.order';
const LINE = 'purchase.order.line';
const AGREEMENT = 'purchase.requisition';
const AGREED = 'purchase.requisition.line';
const CONFIRMED = ['purchase', 'done'];

/** Buyers do all, accountants read. */
const rule: Rule = (env, mode) => (isBuyer(env) || (mode === 'read' && isAccountant(env))) && [];

/** Services are billed as ordered, goods as received. */
const toBill = (line: Doc) =>
  line.get(line.is('product_id.type', 'service') ? 'product_qty' : 'qty_received') - line.get('qty_invoiced');

function billStatus(order: Doc): string {
  if (!order.is('state', ...CONFIRMED)) return 'no';
  if (order.list('order_line').some((line) => toBill(line) > 0)) return 'to invoice';
  return order.get('invoice_count') ? 'invoiced' : 'no';
}

/** The vendor's bill, as a draft, for what is due. */
export const billOrder = (order: Doc) =>
  Doc.create(order.env, 'account.invoice', {
    ...order.values('partner_id', 'company_id', 'user_id'),
    type: 'in_invoice',
    purchase_id: order.id,
    origin: order.get('name'),
    invoice_line_ids: created(
      order
        .list('order_line')
        .map((line) => ({
          ...line.values('name', 'product_id', 'price_unit'),
          purchase_line_id: line.id,
          quantity: toBill(line),
          uom_id: line.get('product_uom'),
          invoice_line_tax_ids: only(line.get('taxes_id')),
        }))
        .filter(({ quantity }) => quantity > 0),
    ),
  });

const expect = (order: Doc) =>
  orderGoods(order, { code: 'incoming', partner: 'partner_id', quantity: 'product_qty', planned: 'date_planned' });

function confirm(order: Doc) {
  if (!order.is('state', 'draft', 'sent')) return;
  order.write({ state: 'purchase' });
  expect(order);
}

function cancel(order: Doc) {
  const cannot = `No se puede cancelar el pedido ${order.text('name')}`;
  if (order.list('picking_ids').some((receipt) => receipt.is('state', 'done')))
    throw refuse.user(`${cannot}: ya se recibieron productos.`);
  if (order.list('invoice_ids').some((bill) => !bill.is('state', 'draft', 'cancel')))
    throw refuse.user(`${cannot}: primero hay que cancelar sus facturas.`);
  cancelTransfers(order);
  order.write({ state: 'cancel' });
}

function viewBills(order: Doc) {
  const ids = order.get<number[]>('invoice_ids');
  return window(
    'account.invoice',
    ids.length === 1
      ? { res_id: ids[0], domain: "[('type','in',('in_invoice', 'in_refund'))]" }
      : { domain: `[('id', 'in', [${ids.join(', ')}])]` },
  );
}

function orderedQuantity(agreed: Doc): number {
  const orders = agreed.list('requisition_id').flatMap((agreement) => agreement.list('purchase_ids'));
  const lines = orders.filter((order) => order.is('state', ...CONFIRMED)).flatMap((order) => order.list('order_line'));
  return sum(
    lines.filter((line) => line.is('product_id', agreed.get('product_id'))),
    'product_qty',
  );
}

const toState = (state: string, answer?: unknown) => button(ORDER, (order) => order.write({ state }), answer);
const NEEDED = ['order_id', 'product_id', 'name', 'product_uom', 'product_qty', 'price_unit', 'date_planned'];

export default {
  models: {
    [ORDER]: {
      order: 'date_order desc, id desc',
      rule,
      complete: (env, { name }) => ({ name: name || nextName(env, 'OC') }),
      fields: {
        ...orderFields(ORDER, 'purchase_id'),
        state: { default: 'draft' },
        partner_id: { required: true },
        date_order: { required: true, default: now },
        user_id: RESPONSIBLE,
        company_id: COMPANY,
        date_planned: derived(ORDER, (order) => {
          const dates = order.list('order_line').map((line) => line.text('date_planned'));
          return dates.sort()[0] ?? false;
        }),
        invoice_status: derived(ORDER, billStatus),
        picking_ids: { type: 'one2many', relation: 'stock.picking', inverse: 'purchase_id' },
      },
      methods: {
        write: writeOrder(ORDER, 'purchase', expect),
        button_confirm: button(ORDER, confirm, true),
        button_done: toState('done'),
        button_unlock: toState('purchase'),
        button_draft: toState('draft', {}),
        button_cancel: button(ORDER, cancel),
        action_view_invoice: action(ORDER, viewBills),
      },
    },
    [LINE]: {
      rule: linesOf('order_id', rule),
      guard: (env, id, values) => {
        if (!values && CONFIRMED.includes(env.get(LINE, id, 'order_id.state')))
          throw refuse.user('No se puede quitar una línea de un pedido de compra confirmado.');
      },
      fields: {
        ...Object.fromEntries(NEEDED.map((name) => [name, { required: true }])),
        ...lineAmounts(LINE, { quantity: 'product_qty', taxes: 'taxes_id' }),
        ...invoicedQuantity(LINE, 'purchase_line_id'),
        qty_received: { type: 'float' },
        move_ids: { type: 'one2many', relation: 'stock.move', inverse: 'purchase_line_id' },
      },
    },
    [AGREEMENT]: {
      order: 'id desc',
      rule,
      complete: (env, { name }) => ({ name: name || nextName(env, 'AC') }),
      fields: {
        state: { default: 'draft' },
        company_id: COMPANY,
        line_ids: { inverse: 'requisition_id' },
        purchase_ids: { type: 'one2many', relation: ORDER, inverse: 'requisition_id' },
        order_count: derived(AGREEMENT, (agreement) => agreement.list('purchase_ids').length),
      },
    },
    [AGREED]: { rule: linesOf('requisition_id', rule), fields: { qty_ordered: derived(AGREED, orderedQuantity) } },
    'purchase.requisition.type': NAMED,
  },
} satisfies Area;
