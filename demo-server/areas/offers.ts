import { type Area, json } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { post } from './chatter.ts';
import { paragraph } from './contact.ts';

interface Answer {
  amount?: number | string | null;
  comment?: string;
  product_id: number;
  product_qty?: number;
}

/** The client's newest open offer that names the service. */
function openOffer(env: Env, product: number) {
  const all = env.sudo();
  const [line] = all.search(
    'sale.order.line',
    [
      ['product_id', '=', product],
      ['order_id.partner_id', '=', env.partner],
      ['order_id.state', 'in', ['offer', 'offer_confirm']],
    ],
    { order: 'id desc', limit: 1 },
  );
  return line === undefined ? undefined : { line, order: all.get<number>('sale.order.line', line, 'order_id') };
}

/** An offer on one service, by its firm or at the client's wish. */
export function newOffer(all: Env, client: number, product: number, unit: number, quantity = 1) {
  const admin = all.get<number | false>('product.product', product, 'law_firm_id.law_firm_admin_partner');
  const [seller] = admin ? all.search('res.users', [['partner_id', '=', admin]]) : [];
  const order = all.create('sale.order', {
    partner_id: client,
    state: 'offer',
    user_id: seller ?? false,
    company_id: all.ref('base.main_company'),
    // the price that the marketplace shows is the final one
    order_line: [[0, 0, { product_id: product, price_unit: unit, product_uom_qty: quantity, tax_id: [] }]],
  });
  const [line] = all.get<[number]>('sale.order', order, 'order_line');
  return { order, line };
}

function offerData(env: Env, { product_id }: { product_id: number }) {
  const offer = openOffer(env, product_id);
  if (!offer) return { so: false };
  const about = (path: string) => env.sudo().get('sale.order.line', offer.line, path);
  return {
    so: offer.order,
    state: about('order_id.state'),
    product_quantity: about('product_uom_qty'),
    product_subtotal: about('price_subtotal'),
    currency: about('order_id.currency_id.name'),
    note: about('order_id.last_comment'),
    author_last_note: about('order_id.last_comment_by.name'),
  };
}

/** The last word on an offer, and who is told of it. */
export function commentOffer(env: Env, order: number, comment: string, told: number | false) {
  env.write('sale.order', [order], { last_comment: comment, last_comment_by: env.partner });
  post(env, 'sale.order', order, {
    body: paragraph(comment),
    message_type: 'comment',
    subtype: 'mail.mt_comment',
    partner_ids: told ? [told] : [],
  });
}

/** No amount accepts the offer as it stands; an amount proposes another price, or asks for an offer where there is none. */
function answer(env: Env, { amount, comment = '', product_id, product_qty = 1 }: Answer): true {
  env.check('product.product', 'read', [product_id]);
  const all = env.sudo();
  const unit = Number(amount ?? NaN);
  let offer = openOffer(env, product_id);
  if (amount === null) {
    if (!offer) throw refuse.user('No hay ninguna oferta que aceptar.');
    all.write('sale.order', [offer.order], { state: 'offer_confirm' });
  } else {
    if (!(unit > 0)) throw refuse.user('El precio debe ser mayor que cero.');
    offer ??= newOffer(all, env.partner, product_id, unit, product_qty);
    all.write('sale.order.line', [offer.line], { price_unit: unit, product_uom_qty: product_qty, discount: 0 });
    all.write('sale.order', [offer.order], { state: 'offer' });
  }
  commentOffer(all, offer.order, comment, all.get('sale.order', offer.order, 'user_id.partner_id'));
  return true;
}

export default {
  models: {
    'sale.order': {
      fields: { last_comment: { type: 'text' }, last_comment_by: { type: 'many2one', relation: 'res.partner' } },
    },
  },
  routes: {
    '/website_social_crm/app/crm/offer/data': json('user', offerData),
    '/website_social_crm/crm/offer': json('user', answer),
  },
} satisfies Area;
