import type { Area } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import type { Field } from '../orm/registry.ts';
import { shared } from '../orm/rules.ts';
import { cents, sum } from './trade/amounts.ts';
import { COMPANY, NAMED } from './trade/company.ts';
import { derived, Doc } from './trade/doc.ts';

const PRODUCT = 'product.product';
const UNIT = 'product.uom';
const UNSUMMED = { stored: false, searchable: true };

/** A quantity in another unit of the same kind: two dozen are 24 pieces. */
export function inUnit(env: Env, quantity: number, from: number, to: number): number {
  if (from === to) return quantity;
  const [given, wanted] = [new Doc(env, UNIT, from), new Doc(env, UNIT, to)];
  if (given.get('category_id') !== wanted.get('category_id'))
    throw refuse.user(
      `No se puede convertir de ${given.text('name')} a ${wanted.text('name')}: miden cosas distintas.`,
    );
  return (quantity * given.get('factor_inv')) / wanted.get('factor_inv');
}

const onHand = (product: Doc) =>
  sum(
    product.list('stock_quant_ids').filter((quant) => quant.is('location_id.usage', 'internal')),
    'qty',
  );

/** What is on hand once the transfers under way are done. */
function forecast(product: Doc): number {
  const expected = product.list('stock_move_ids').filter((move) => !move.is('state', 'draft', 'done', 'cancel'));
  const inside = (end: string) => expected.filter((move) => move.is(`${end}.usage`, 'internal'));
  return cents(
    onHand(product) + sum(inside('location_dest_id'), 'product_qty') - sum(inside('location_id'), 'product_qty'),
  );
}

/** Counted with the user's own rights: whom the orders are closed to is refused the whole read. */
const ordersOf = (model: string, confirmed: string): Partial<Field> => ({
  compute: (env, id) => {
    const lines = env.search(`${model}.line`, [
      ['product_id', '=', id],
      ['order_id.state', 'in', [confirmed, 'done']],
    ]);
    return new Set(lines.map((line) => env.get(`${model}.line`, line, 'order_id'))).size;
  },
});

export default {
  models: {
    [PRODUCT]: {
      fields: {
        company_id: COMPANY,
        lst_price: UNSUMMED,
        uom_id: { default: (env: Env) => env.ref('unit.piece') },
        uom_po_id: { type: 'many2one', relation: UNIT, related: 'uom_id' },
        supplier_taxes_id: { type: 'many2many', relation: 'account.tax' },
        invoice_policy: { type: 'selection', selection: ['order', 'delivery'], default: 'order' },
        tracking: { type: 'selection', selection: ['none', 'lot'], default: 'none' },
        stock_quant_ids: { type: 'one2many', relation: 'stock.quant', inverse: 'product_id' },
        stock_move_ids: { type: 'one2many', relation: 'stock.move', inverse: 'product_id' },
        qty_available: derived(PRODUCT, onHand, UNSUMMED),
        virtual_available: derived(PRODUCT, forecast, UNSUMMED),
        sales_count: ordersOf('sale.order', 'sale'),
        purchase_count: ordersOf('purchase.order', 'purchase'),
      },
    },
    [UNIT]: {
      fields: {
        name: { type: 'char' },
        category_id: { type: 'many2one', relation: 'product.uom.categ' },
        factor_inv: { type: 'float', default: 1 },
      },
      rule: shared,
    },
    'product.uom.categ': NAMED,
    'product.pricelist': { ...NAMED, rule: shared },
    'product.pricelist.item': { rule: shared },
    'account.tax': { fields: { amount: { type: 'float' } }, rule: shared },
  },
} satisfies Area;
