import type { Area } from '../area.ts';
import { inZone, now, ZONE } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { salesDocuments } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { lineAmounts, money, orderFields } from './trade/amounts.ts';
import { COMPANY, CURRENCY, linesOf, RESPONSIBLE } from './trade/company.ts';
import { button, Doc, nextName, only } from './trade/doc.ts';
import { printed } from './trade/printing.ts';
import { cancelTransfers, orderGoods, writeOrder } from './transfers.ts';

const ORDER = 'sale.order';
const LINE = 'sale.order.line';
const UNNAMED = 'Nuevo';
const LOCKED = ['product_id', 'name', 'price_unit', 'product_uom', 'product_uom_qty', 'tax_id', 'discount'];

const completeOrder = (env: Env, { name, state, partner_id, partner_invoice_id, partner_shipping_id }: Row): Row => ({
  name: name && name !== UNNAMED ? name : nextName(env, state === 'offer' ? 'OF' : 'SO'),
  partner_invoice_id: partner_invoice_id || partner_id,
  partner_shipping_id: partner_shipping_id || partner_id,
});

/** What a line leaves out comes from its product. */
function completeLine(env: Env, values: Row): Row {
  if (typeof values.product_id !== 'number' || !values.order_id) return {};
  const product = new Doc(env, 'product.product', values.product_id);
  const company = env.get(ORDER, values.order_id as number, 'company_id');
  const taxes = product.list('taxes_id').filter((tax) => tax.is('company_id', company));
  return {
    name: product.get('name'),
    product_uom: product.get('uom_id'),
    price_unit: product.get('list_price'),
    tax_id: only(taxes.map(({ id }) => id)),
    ...values,
  };
}

const deliver = (order: Doc) =>
  orderGoods(order, { code: 'outgoing', partner: 'partner_shipping_id', quantity: 'product_uom_qty' });

function confirm(order: Doc) {
  order.write({ state: 'sale', confirmation_date: now() });
  deliver(order);
}

function cancel(order: Doc) {
  cancelTransfers(order);
  order.write({ state: 'cancel' });
}

function reset(order: Doc) {
  if (order.is('state', 'cancel', 'sent')) order.write({ state: 'draft' });
}

function acceptOffer(order: Doc) {
  if (!order.is('state', 'offer_confirm')) throw refuse.user('El cliente todavía no ha aceptado esta oferta.');
  confirm(order);
}

export default {
  models: {
    [ORDER]: {
      order: 'date_order desc, id desc',
      rule: salesDocuments,
      complete: completeOrder,
      fields: {
        ...orderFields(ORDER, 'order_id'),
        name: { default: UNNAMED },
        state: { default: 'draft' },
        partner_id: { required: true },
        date_order: { required: true, default: now },
        user_id: RESPONSIBLE,
        team_id: { default: (env: Env) => env.world.store.refs.get('team.sales')?.id ?? false },
        company_id: COMPANY,
        currency_id: CURRENCY,
        pricelist_id: { default: (env: Env) => env.ref('pricelist.public') },
        picking_ids: { inverse: 'sale_id' },
      },
      methods: {
        write: writeOrder(ORDER, 'sale', deliver),
        action_confirm: button(ORDER, confirm, true),
        action_done: button(ORDER, (order) => order.write({ state: 'done' }), true),
        action_cancel: button(ORDER, cancel, true),
        action_draft: button(ORDER, reset, true),
        action_accept_offer: button(ORDER, acceptOffer, true),
      },
    },
    [LINE]: {
      rule: linesOf('order_id', salesDocuments),
      complete: completeLine,
      guard: (env, id, values) => {
        const state = env.get(LINE, id, 'state');
        if (!values && (state === 'sale' || state === 'done'))
          throw refuse.user('No se puede quitar una línea de un pedido confirmado. Pon su cantidad en 0.');
        if (values && state === 'done' && LOCKED.some((name) => name in values))
          throw refuse.user('No se pueden cambiar las líneas de un pedido bloqueado.');
      },
      fields: {
        ...lineAmounts(LINE, { quantity: 'product_uom_qty', taxes: 'tax_id', discount: 'discount' }),
        order_id: { required: true },
        product_id: { required: true },
        name: { required: true },
        product_uom: { required: true },
        product_uom_qty: { default: 1 },
        // read-only, as on a real server: a new line that names a state does not change its order's
        state: { compute: (env, id) => env.get(LINE, id, 'order_id.state') },
        move_ids: { type: 'one2many', relation: 'stock.move', inverse: 'sale_line_id' },
      },
    },
  },
  routes: printed('sale.report_saleorder', ORDER, (order) => [
    `Pedido ${order.text('name')}`,
    order.text('partner_id.display_name'),
    inZone(order.text('date_order'), ZONE).slice(0, 10),
    '',
    ...order.list('order_line').map((line) => `${line.text('name')}\t${money(line.get('price_subtotal'))}`),
    '',
    `Impuestos\t${money(order.get('amount_tax'))}`,
    `Total\t${money(order.get('amount_total'))}`,
  ]),
} satisfies Area;
