import type { Area } from '../area.ts';
import { hoursAfter, now } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { onRecords } from '../orm/methods.ts';
import type { Row } from '../orm/store.ts';
import { inUnit } from './products.ts';
import { available, carryOut, release, reserve } from './stock.ts';
import { cents, sum } from './trade/amounts.ts';
import { ofCompany, storekeepers } from './trade/company.ts';
import { action, button, derived, Doc, nextName, window } from './trade/doc.ts';

const TRANSFER = 'stock.picking';
const TYPE = 'stock.picking.type';
const MOVE = 'stock.move';
/** A line of what is to be carried, in which the storekeeper enters how much was. */
const OPERATION = 'stock.pack.operation';
const IMMEDIATE = 'stock.immediate.transfer';
const BACKORDER = 'stock.backorder.confirmation';

const READY = ['assigned', 'partially_available'];
/** What moves and backorders have in common with their transfer. */
const SHARED = ['picking_type_id', 'location_id', 'location_dest_id', 'partner_id', 'origin', 'group_id', 'company_id'];
/** By the kind of transfer: how moves and transfers point to their order, and where a line counts what has arrived. */
const ORDERS = {
  outgoing: { order: 'sale_id', line: 'sale_line_id', done: 'qty_delivered' },
  incoming: { order: 'purchase_id', line: 'purchase_line_id', done: 'qty_received' },
};

const openMoves = (transfer: Doc) => transfer.list('move_lines').filter((move) => !move.is('state', 'done', 'cancel'));

function completeTransfer(env: Env, values: Row): Row {
  if (!values.picking_type_id) return {};
  const type = new Doc(env, TYPE, values.picking_type_id as number);
  return {
    name: nextName(env, type.text('prefix')),
    location_id: type.get('default_location_src_id'),
    location_dest_id: type.get('default_location_dest_id'),
    company_id: type.get('warehouse_id.company_id'),
    ...values,
  };
}

export function draftTransfer(env: Env, values: Row, moves: Row[]): Doc {
  const transfer = Doc.create(env, TRANSFER, values);
  const date = transfer.get('min_date');
  const common = { ...transfer.values(...SHARED), picking_id: transfer.id, create_date: transfer.get('date') };
  for (const move of moves) env.create(MOVE, { ...common, date, date_expected: date, ...move });
  return transfer;
}

/** Reserves what there is, and lists it as operations. */
export function assign(transfer: Doc) {
  const { env } = transfer;
  const moves = openMoves(transfer);
  let some = false;
  for (const move of moves) {
    reserve(move);
    const product_qty = inUnit(env, available(move), move.get('product_id.uom_id'), move.get('product_uom'));
    const [operation] = move.list('operation_ids');
    if (operation) operation.write({ product_qty });
    else if (product_qty)
      env.create(OPERATION, { ...move.values('picking_id', 'product_id'), move_id: move.id, product_qty });
    some ||= product_qty > 0;
  }
  if (!moves.length) return;
  const whole = moves.every((move) => move.is('state', 'assigned'));
  transfer.write({ state: whole ? 'assigned' : some ? 'partially_available' : 'confirmed' });
}

interface Goods {
  code: keyof typeof ORDERS;
  /** names of fields: of the order, but `quantity`, which is of its lines */
  partner: string;
  quantity: string;
  planned?: string;
}

/** Makes a transfer of the goods of a confirmed order that no transfer holds yet. */
export function orderGoods(order: Doc, { code, partner, quantity, planned }: Goods) {
  const { env } = order;
  const moves = order.list('order_line').flatMap((line) => {
    // refuses a unit that does not measure the product, be it a service
    inUnit(env, 1, line.get('product_uom'), line.get('product_id.uom_id'));
    if (line.is('product_id.type', 'service')) return [];
    const held = line.list('move_ids').filter((move) => !move.is('state', 'cancel'));
    const product_uom_qty = cents(line.get(quantity) - sum(held, 'product_uom_qty'));
    if (product_uom_qty <= 0) return [];
    return { ...line.values('name', 'product_id', 'product_uom'), product_uom_qty, [ORDERS[code].line]: line.id };
  });
  if (!moves.length) return;
  const [origin, date] = [order.text('name'), order.text('date_order')];
  const values = {
    [ORDERS[code].order]: order.id,
    picking_type_id: ofCompany(env, `picking_type.${code}`, order.get('company_id')),
    partner_id: order.get(partner),
    group_id: order.get('picking_ids.group_id') || env.create('procurement.group', { name: origin }),
    min_date: planned ? order.get(planned) : hoursAfter(date, 48),
    origin,
    date,
  };
  assign(draftTransfer(env, values, moves));
}

/** The write of an order: goods that join a confirmed one are ordered at once. */
export const writeOrder = (model: string, confirmed: string, order: (doc: Doc) => void) =>
  onRecords('vals', (env, ids, { vals = {} }: { vals?: Row }) => {
    env.write(model, ids, vals);
    const changed = vals.order_line ? ids.map((id) => new Doc(env.sudo(), model, id)) : [];
    changed.filter((doc) => doc.is('state', confirmed)).forEach(order);
    return true;
  });

function cancelMove(move: Doc) {
  release(move);
  move.write({ state: 'cancel' });
}

function cancel(transfer: Doc) {
  if (transfer.is('state', 'done')) throw refuse.user('No se puede cancelar una transferencia ya realizada.');
  openMoves(transfer).forEach(cancelMove);
  transfer.write({ state: 'cancel' });
}

export const cancelTransfers = (order: Doc) =>
  order
    .list('picking_ids')
    .filter((transfer) => !transfer.is('state', 'done'))
    .forEach(cancel);

const entered = (move: Doc) => sum(move.list('operation_ids'), 'qty_done');

/** Carries out what was entered. Gives the transfer that holds the rest, if any is left. */
export function finish(transfer: Doc, date = now()): Doc | undefined {
  const rest: Row[] = [];
  for (const move of openMoves(transfer)) {
    const done = entered(move);
    const left = cents(move.get('product_uom_qty') - done);
    const same = move.values('name', 'product_id', 'product_uom', ORDERS.outgoing.line, ORDERS.incoming.line);
    if (left > 0) rest.push({ ...same, product_uom_qty: left });
    if (!done) {
      cancelMove(move);
      continue;
    }
    move.write({ product_uom_qty: done });
    carryOut(move, date, move.get('operation_ids.lot_id'));
    for (const { line, done: field } of Object.values(ORDERS))
      for (const ordered of move.list(line)) ordered.write({ [field]: ordered.get(field) + done });
  }
  transfer.write({ state: 'done' });
  if (!rest.length) return undefined;
  const values = transfer.values(...SHARED, 'min_date', ORDERS.outgoing.order, ORDERS.incoming.order);
  const backorder = draftTransfer(transfer.env, { ...values, date, backorder_id: transfer.id }, rest);
  assign(backorder);
  return backorder;
}

export function finishAll(transfer: Doc, date?: string) {
  if (transfer.is('state', 'draft')) {
    assign(transfer);
    if (!transfer.is('state', 'assigned')) throw refuse.user('No hay existencias para reservar todos los productos.');
  }
  checkOpen(transfer);
  for (const operation of transfer.list('pack_operation_ids'))
    operation.write({ qty_done: operation.get('product_qty') });
  finish(transfer, date);
}

function checkOpen(transfer: Doc) {
  if (transfer.is('state', 'done', 'cancel')) throw refuse.user('Esta transferencia ya está realizada o cancelada.');
  if (!transfer.list(transfer.is('state', 'draft') ? 'move_lines' : 'pack_operation_ids').length)
    throw refuse.user('No hay nada que transferir: añade productos o espera a que haya existencias.');
  const operations = transfer.is('picking_type_code', 'incoming') ? transfer.list('pack_operation_ids') : [];
  const unmarked = operations.find((line) => line.is('product_id.tracking', 'lot') && !line.get('lot_id'));
  if (unmarked) throw refuse.user(`Falta el número de lote de «${unmarked.text('product_id.name')}».`);
}

/** Completes the transfer, or asks through a wizard when nothing or only a part was entered. */
function validate(transfer: Doc) {
  checkOpen(transfer);
  const ask = (wizard: string) =>
    window(wizard, { res_id: transfer.env.create(wizard, { pick_id: transfer.id }), target: 'new' });
  const moves = openMoves(transfer);
  if (!moves.some(entered)) return ask(IMMEDIATE);
  if (moves.some((move) => entered(move) < move.get('product_uom_qty'))) return ask(BACKORDER);
  finish(transfer);
  return undefined;
}

const wizardButton = (wizard: string, step: (transfer: Doc) => unknown, answer?: unknown) =>
  button(
    wizard,
    (asked) => {
      const transfer = asked.list('pick_id')[0]!;
      checkOpen(transfer);
      step(transfer);
    },
    answer,
  );

const operations = { type: 'one2many', relation: OPERATION, inverse: 'picking_id' } as const;
const location = { type: 'many2one', relation: 'stock.location' } as const;

export default {
  models: {
    [TRANSFER]: {
      order: 'date desc, id desc',
      rule: storekeepers,
      complete: completeTransfer,
      fields: {
        state: { default: 'draft' },
        priority: { default: '1' },
        move_type: { default: 'direct' },
        date: { default: now },
        min_date: { default: now },
        picking_type_id: { required: true },
        picking_type_code: { related: 'picking_type_id.code' },
        move_lines: { inverse: 'picking_id' },
        pack_operation_ids: operations,
        pack_operation_product_ids: operations,
        pack_operation_pack_ids: { compute: () => [] },
        pack_operation_exist: derived(TRANSFER, (transfer) => transfer.list('pack_operation_ids').length > 0),
      },
      methods: {
        do_new_transfer: action(TRANSFER, validate, 'write'),
        action_assign: button(TRANSFER, assign, true),
        action_cancel: button(TRANSFER, cancel, true),
      },
    },
    [TYPE]: {
      rule: storekeepers,
      fields: {
        prefix: { type: 'char' },
        default_location_src_id: location,
        default_location_dest_id: location,
        count_picking_ready: derived(TYPE, ({ env, id }) =>
          env.count(TRANSFER, [
            ['picking_type_id', '=', id],
            ['state', 'in', READY],
          ]),
        ),
      },
    },
    [MOVE]: { fields: { operation_ids: { type: 'one2many', relation: OPERATION, inverse: 'move_id' } } },
    [OPERATION]: {
      rule: storekeepers,
      fields: {
        lot_id: { type: 'many2one', relation: 'stock.production.lot' },
        from_loc: { related: 'picking_id.location_id.name' },
        to_loc: { related: 'picking_id.location_dest_id.name' },
      },
    },
    [IMMEDIATE]: { rule: storekeepers, methods: { process: wizardButton(IMMEDIATE, finishAll, true) } },
    [BACKORDER]: {
      rule: storekeepers,
      fields: { pick_id: { type: 'many2one', relation: TRANSFER } },
      methods: {
        process: wizardButton(BACKORDER, finish),
        process_cancel_backorder: wizardButton(BACKORDER, (transfer) => {
          const backorder = finish(transfer);
          if (backorder) cancel(backorder);
        }),
      },
    },
  },
} satisfies Area;
