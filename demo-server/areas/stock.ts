import type { Area } from '../area.ts';
import { now } from '../orm/dates.ts';
import type { Row } from '../orm/store.ts';
import { inUnit } from './products.ts';
import { cents, sum } from './trade/amounts.ts';
import { COMPANY, NAMED, storekeepers } from './trade/company.ts';
import { derived, Doc, only } from './trade/doc.ts';

const MOVE = 'stock.move';
/** A quantity of one product that lies in one place, and came there by the same moves. */
const QUANT = 'stock.quant';

const fromOutside = (move: Doc) => !move.is('location_id.usage', 'internal', 'transit');

/** Leaves the quant with that much; the rest becomes a free one of its own. */
function split(quant: Doc, qty: number) {
  const rest = cents(quant.get('qty') - qty);
  if (rest <= 0) return;
  quant.env.create(QUANT, {
    ...quant.values('product_id', 'location_id', 'in_date', 'company_id', 'lot_id'),
    history_ids: only(quant.get('history_ids')),
    qty: rest,
  });
  quant.write({ qty });
}

/** Takes so much out of the quants, the first ones first. */
function take(quants: Doc[], wanted: number): Doc[] {
  const taken: Doc[] = [];
  for (const quant of quants) {
    const missing = cents(wanted - sum(taken, 'qty'));
    if (missing <= 0) break;
    split(quant, missing);
    taken.push(quant);
  }
  return taken;
}

/** How much of the move can be done, in the product's unit. What comes from outside is always there. */
export const available = (move: Doc) =>
  fromOutside(move) ? move.get('product_qty') : sum(move.list('reserved_quant_ids'), 'qty');

/** Sets aside what the move lacks, the oldest goods first. */
export function reserve(move: Doc) {
  const missing = move.get('product_qty') - available(move);
  const free = (missing ? move.list('product_id')[0]!.list('stock_quant_ids') : [])
    .filter((quant) => quant.is('location_id', move.get('location_id')))
    .filter((quant) => quant.get('qty') > 0 && !quant.get('reservation_id'))
    .reverse();
  const taken = take(free, missing);
  for (const quant of taken) quant.write({ reservation_id: move.id });
  move.write({ state: sum(taken, 'qty') < missing ? 'confirmed' : 'assigned' });
}

export function release(move: Doc) {
  for (const quant of move.list('reserved_quant_ids')) quant.write({ reservation_id: false });
}

/** Carries the move out. What the source does not hold stays there as a quantity below zero. */
export function carryOut(move: Doc, date = now(), lot_id: number | false = false) {
  const wanted = move.get('product_qty');
  const quants = take(move.list('reserved_quant_ids'), wanted);
  release(move);
  const missing = cents(wanted - sum(quants, 'qty'));
  if (missing > 0) {
    const fresh: Row = { ...move.values('product_id', 'company_id', 'location_id'), in_date: date, lot_id };
    const owed =
      !fromOutside(move) && move.env.create(QUANT, { ...fresh, qty: -missing, history_ids: only([move.id]) });
    quants.push(Doc.create(move.env, QUANT, { ...fresh, qty: missing, propagated_from_id: owed }));
  }
  for (const quant of quants) quant.write({ location_id: move.get('location_dest_id'), history_ids: [[4, move.id]] });
  move.write({ state: 'done', date });
}

export default {
  models: {
    [MOVE]: {
      order: 'id desc',
      tolerated: [
        'code',
        'color',
        ...['draft', 'waiting', 'backorders', 'ready', 'late'].map((kind) => `count_picking_${kind}`),
      ],
      rule: storekeepers,
      complete: (env, values) => {
        const product = new Doc(env, 'product.product', values.product_id as number);
        return { name: product.get('name'), product_uom: product.get('uom_id'), ...values };
      },
      fields: {
        state: { default: 'draft' },
        priority: { default: '1' },
        procure_method: { default: 'make_to_stock' },
        date: { default: now },
        date_expected: { default: now },
        company_id: COMPANY,
        picking_partner_id: { related: 'picking_id.partner_id' },
        warehouse_id: { related: 'picking_type_id.warehouse_id' },
        product_qty: derived(
          MOVE,
          (move) =>
            inUnit(move.env, move.get('product_uom_qty'), move.get('product_uom'), move.get('product_id.uom_id')),
          { type: 'float' },
        ),
        reserved_quant_ids: { type: 'one2many', relation: QUANT, inverse: 'reservation_id' },
        quant_ids: derived(MOVE, ({ env, id }) => env.search(QUANT, [['history_ids', 'in', [id]]])),
      },
    },
    [QUANT]: {
      order: 'in_date desc, id desc',
      tolerated: ['code'],
      rule: storekeepers,
      fields: {
        product_category_id: derived(QUANT, (quant) => quant.get('product_id.categ_id')),
        product_uom_id: { related: 'product_id.uom_id' },
        inventory_value: derived(QUANT, (quant) => cents(quant.get('qty') * quant.get('product_id.standard_price'))),
        display_name: derived(
          QUANT,
          (quant) => `${quant.text('product_id.name')}: ${quant.get('qty')} ${quant.text('product_uom_id.name')}`,
        ),
      },
    },
    'stock.production.lot': NAMED,
    'procurement.group': NAMED,
  },
} satisfies Area;
