import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import { cents, money, sum } from './areas/trade/amounts.ts';
import { ofCompany } from './areas/trade/company.ts';
import { created, Doc, only } from './areas/trade/doc.ts';
import { billOrder } from './areas/purchases.ts';
import { pdfText } from './drawing/pdf.ts';
import type { Reply } from './http/reply.ts';
import type { Request } from './http/request.ts';
import { day, now, today } from './orm/dates.ts';
import { type Context, Env } from './orm/env.ts';
import { callMethod } from './orm/methods.ts';
import type { Domain } from './orm/registry.ts';
import type { Row } from './orm/store.ts';
import { routes, World } from './world.ts';

interface Action {
  type: string;
  res_model: string;
  res_id: number;
  domain: unknown;
}

let env: Env;
const as = (name: string) => new Env(env.world, env.ref(`user.${name}@example.com`));
beforeEach(() => {
  env = new Env(new World());
  env = as('lucia');
});

/** As a request does it: with the user's rights, and undone as a whole when it fails. */
const call = <T = unknown>(model: string, method: string, args: unknown[], context: Context = {}) =>
  env.world.store.transaction(() => callMethod(env, model, method, args, { context }) as T);
const press = <T = unknown>(doc: Doc, method: string, context?: Context) =>
  call<T>(doc.model, method, [[doc.id]], context);
const make = (model: string, values: Row, context?: Context) =>
  new Doc(env, model, call<number>(model, 'create', [values], context));
const change = (doc: Doc, values: Row) => call(doc.model, 'write', [[doc.id], values]);
const find = (model: string, domain: Domain = []) => env.search(model, domain).map((id) => new Doc(env, model, id));
const refused = (kind: string, run: () => unknown) => assert.throws(run, { kind: `${kind}_error` });

const product = (key: string) => new Doc(env, 'product.product', env.ref(`product.${key}`));
const own = (name: string) => ofCompany(env, name, env.ref('base.main_company'));
const client = () => env.ref('partner.cliente@example.com');
const line = (key: string, product_uom_qty: number, more: Row = {}) => ({
  product_id: product(key).id,
  product_uom_qty,
  ...more,
});
const quote = (...lines: Row[]) => make('sale.order', { partner_id: client(), order_line: created(lines) });

function sell(...lines: Row[]): Doc {
  const order = quote(...lines);
  press(order, 'action_confirm');
  return order;
}
function invoice(order: Doc): Doc {
  const context = { active_model: 'sale.order', active_id: order.id, active_ids: [order.id] };
  press(make('sale.advance.payment.inv', { advance_payment_method: 'all' }, context), 'create_invoices', context);
  return order.list('invoice_ids')[0]!;
}
const payment = (values: Row) =>
  make('account.payment', {
    partner_id: client(),
    partner_type: 'customer',
    payment_type: 'inbound',
    payment_method_id: 1,
    journal_id: own('journal.cash'),
    amount: 10,
    ...values,
  });
const purchaseLine = (key: string, product_qty: number) => ({
  product_id: product(key).id,
  name: key,
  product_uom: product(key).get('uom_id'),
  product_qty,
  price_unit: 10,
  date_planned: `${day(3)} 10:00:00`,
  taxes_id: only([own('tax.purchase')]),
});
const request = (...lines: Row[]) =>
  make('purchase.order', { partner_id: env.ref('firm.cevallos'), date_planned: now(), order_line: created(lines) });

/** Presses "validate", and then the button of the wizard that it must answer with. */
function validate(transfer: Doc, wizard = 'stock.immediate.transfer') {
  const { res_model, res_id } = press<Action>(transfer, 'do_new_transfer');
  assert.equal(res_model, wizard);
  press(new Doc(env, wizard, res_id), 'process');
}

test('a quotation becomes an order, an invoice, an entry, and is paid', () => {
  const order = quote(line('folder', 10, { discount: 20 }), line('coffee', 1.5));
  assert.match(order.text('name'), /^SO\d{4}$/);
  assert.deepEqual(order.values('partner_invoice_id', 'amount_untaxed', 'amount_tax', 'amount_total'), {
    partner_invoice_id: client(),
    amount_untaxed: 80.5,
    amount_tax: 7.8,
    amount_total: 88.3,
  });
  refused('user', () => invoice(order));
  press(order, 'action_confirm');
  assert.equal(order.get('invoice_status'), 'to invoice');
  assert.deepEqual(press(order, 'action_view_invoice'), { type: 'ir.actions.act_window_close' });

  const bill = invoice(order);
  assert.equal(order.get('invoice_status'), 'invoiced');
  assert.equal(press<Action>(order, 'action_view_invoice').res_id, bill.id);
  assert.deepEqual(Object.values(bill.values('number', 'date_invoice', 'residual')), [false, false, 0]);
  refused('user', () => invoice(order));

  press(bill, 'action_invoice_open');
  const items = bill.list('move_id')[0]!.list('line_ids');
  assert.deepEqual(
    items.map((item) => [item.get('account_id.code'), item.get('balance')]),
    [
      ['1201', 88.3],
      ['4101', -52],
      ['4101', -28.5],
      ['2201', -7.8],
    ],
  );
  assert.deepEqual([bill.get('number'), bill.get('date_invoice')], [bill.get('move_id.name'), today()]);
  refused('user', () => press(bill, 'action_invoice_cancel'));
  refused('user', () => press(bill, 'action_invoice_draft'));

  const [part, rest] = [50, 38.3].map((amount) => payment({ amount, invoice_ids: only([bill.id]) })) as [Doc, Doc];
  const standing = () => [bill.get('state'), bill.get('residual')];
  press(part, 'post');
  assert.deepEqual(standing(), ['open', 38.3]);
  press(rest, 'post');
  assert.deepEqual(standing(), ['paid', 0]);
  press(part, 'cancel');
  assert.deepEqual([...standing(), part.get('state'), part.get('move_id')], ['open', 50, 'draft', false]);
});

test('what is invoiced follows deliveries, later lines and refunds', () => {
  const order = sell(line('code', 2));
  assert.equal(order.get('invoice_status'), 'no');
  validate(order.list('picking_ids')[0]!);
  press(invoice(order), 'action_invoice_open');
  change(order, { order_line: created([line('folder', 3)]) });
  assert.equal(order.list('picking_ids').length, 2);
  press(invoice(order), 'action_invoice_open');
  change(order, { order_line: [[1, order.get<number[]>('order_line')[1], { product_uom_qty: 1 }]] });
  assert.deepEqual(invoice(order).values('type', 'amount_total_signed'), {
    type: 'out_refund',
    amount_total_signed: -14.95,
  });
  const { res_id, domain } = press<Action>(order, 'action_view_invoice');
  assert.deepEqual([res_id, domain], [0, [['id', 'in', order.get('invoice_ids')]]]);
});

test('an old invoiced quantity that comes back with a line makes its order "to invoice" again', () => {
  const order = sell(line('folder', 3));
  const [{ id, qty_invoiced }] = call<[{ id: number; qty_invoiced: number }]>('sale.order.line', 'read', [
    order.get('order_line'),
  ]);
  invoice(order);
  change(order, { order_line: [[1, id, { discount: 5 }]] });
  assert.equal(order.get('invoice_status'), 'invoiced');
  change(order, { order_line: [[1, id, { discount: 5, qty_invoiced }]] });
  assert.equal(order.get('invoice_status'), 'to invoice');
  invoice(order);
  assert.equal(order.get('order_line.qty_invoiced'), 6);
});

test('an order refuses what its state or its units forbid', () => {
  refused('validation', () => make('sale.order', {}));
  refused('validation', () => quote({ name: 'Sin producto' }));
  refused('user', () => sell(line('coffee', 1, { product_uom: env.ref('unit.piece') })));

  const order = sell(line('folder', 1));
  const [first] = order.get<number[]>('order_line');
  refused('user', () => change(order, { order_line: [[2, first, false]] }));
  press(order, 'action_done');
  refused('user', () => change(order, { order_line: [[1, first, { price_unit: 1 }]] }));
  change(order, { partner_id: env.ref('firm.cevallos'), order_line: [[4, first, false]] });
  assert.equal(order.get('partner_invoice_id'), client());
  press(order, 'action_cancel');
  assert.equal(order.get('picking_ids.state'), 'cancel');
});

test('a renegotiation changes, adds and drops lines, and asks the client anew', () => {
  const offer = quote(line('folder', 1), line('box', 1));
  const [kept] = offer.get<number[]>('order_line');
  const context = { default_offer_id: offer.id, default_line_ids: offer.get('order_line') };
  const line_ids = [
    [6, false, [kept]],
    [0, false, line('code', 1, { order_id: offer.id, state: 'offer' })],
    [1, kept, { price_unit: 5 }],
  ];
  const wizard = make('social.crm.renegotiate.wizard', { comment: 'Sin la caja', line_ids }, context);
  refused('user', () => press(wizard, 'renegotiate', context));
  change(offer, { state: 'offer_confirm' });
  press(wizard, 'renegotiate', context);
  assert.deepEqual([offer.get('state'), offer.get('amount_untaxed')], ['offer', 70]);
  assert.deepEqual(offer.get('message_ids.needaction_partner_ids'), [client()]);
  refused('user', () => press(offer, 'action_accept_offer'));
});

test('a salesman sees and invoices his own orders, and validates nothing', () => {
  const others = sell(line('folder', 1));
  env = as('ventas');
  for (const model of ['sale.order', 'account.invoice']) {
    const owners = find(model).map((doc) => doc.get('user_id'));
    assert.deepEqual([...new Set(owners.filter(Boolean))], [env.uid], model);
  }
  refused('access', () => find('purchase.order'));
  for (const [model, count] of [
    ['product.product', 'purchase_count'],
    ['res.partner', 'purchase_order_count'],
    ['res.partner', 'total_invoiced'],
  ] as const)
    refused('access', () => call(model, 'read', [[1], ['name', count]]));
  const open = call('res.partner', 'fields_get', [['total_invoiced', 'sale_order_count'], ['type']]);
  assert.deepEqual(open, { sale_order_count: { type: 'integer' } });
  refused('access', () => press(others, 'action_cancel'));
  refused('access', () => invoice(others));
  refused('access', () => call('sale.order.line', 'read', [others.get('order_line')]));
  refused('access', () => find('account.payment'));
  refused('access', () => press(invoice(sell(line('folder', 1))), 'action_invoice_open'));
});

test('payments and entries are posted once, and cancelled where the journal allows it', () => {
  for (const values of [{ amount: 0 }, { journal_id: false }, { payment_method_id: false }])
    refused('validation', () => payment(values));
  const paid = payment({ journal_id: own('journal.bank') });
  assert.equal(paid.get('name'), 'Draft Payment');
  press(paid, 'post');
  assert.match(paid.text('name'), /^COBRO\//);
  refused('user', () => press(paid, 'post'));
  refused('user', () => press(paid, 'cancel'));
  refused('user', () => press(paid.list('move_id')[0]!, 'button_cancel'));

  const entry = (credit: number) =>
    make('account.move', {
      journal_id: own('journal.general'),
      line_ids: created([
        { name: 'Taxi', account_id: own('account.expense'), debit: 7 },
        { name: 'Taxi', account_id: own('account.cash'), credit },
      ]),
    });
  refused('user', () => press(entry(6), 'post'));
  const balanced = entry(7);
  press(balanced, 'post');
  const path = `/report/pdf/multi_l10n_base.multi_account_move_report/${balanced.id}`;
  const print = (user: Env) => routes[path.replace(/\d+$/, '*')]!.run(user, {} as never, { path } as Request) as Reply;
  assert.match(pdfText(print(env).body as Buffer), /Asiento VAR\/\d+\n.*1101 Caja: Taxi\n\$0.00\n\$7.00/s);
  refused('access', () => print(as('cliente')));
  press(balanced, 'button_cancel');
  assert.equal(balanced.get('state'), 'draft');
});

test('pages of draft payments lose some, unless the order that is asked for ends in the id', () => {
  const domain: Domain = [['id', 'in', [1, 2, 3].map((amount) => payment({ amount }).id)]];
  const listed = (order?: string) => {
    const pages = [0, 2].map((offset) => env.search('account.payment', domain, { order, offset, limit: 2 }));
    return new Set(pages.flat()).size;
  };
  assert.deepEqual([listed(), listed('payment_date desc,name desc,id')], [2, 3]);
});

test('a request for quotation becomes an order, a receipt in two parts and bills', () => {
  refused('validation', () => request({ ...purchaseLine('box', 1), date_planned: false }));
  const box = product('box');
  const [before, forecast] = [box.get('qty_available'), box.get('virtual_available')];
  const order = request({ ...purchaseLine('box', 2), product_uom: env.ref('unit.dozen') });
  assert.deepEqual([order.get('date_planned'), order.get('amount_total')], [`${day(3)} 10:00:00`, 23]);
  press(order, 'button_confirm');
  press(order, 'button_confirm');
  assert.deepEqual([box.get('qty_available'), box.get('virtual_available')], [before, forecast + 24]);
  refused('user', () => change(order, { order_line: [[2, order.get<number[]>('order_line')[0]]] }));

  const [receipt] = order.list('picking_ids') as [Doc];
  change(receipt.list('pack_operation_ids')[0]!, { qty_done: 0.5 });
  validate(receipt, 'stock.backorder.confirmation');
  assert.deepEqual([box.get('qty_available'), order.get('invoice_status')], [before + 6, 'to invoice']);
  refused('user', () => press(order, 'button_cancel'));
  const bill = billOrder(order);
  assert.equal(press<Action>(order, 'action_view_invoice').res_id, bill.id);

  const [rest] = find('stock.picking', [['backorder_id', '=', receipt.id]]) as [Doc];
  change(rest.list('pack_operation_ids')[0]!, { qty_done: 1.5 });
  assert.equal(press(rest, 'do_new_transfer'), undefined);
  assert.equal(box.get('qty_available'), before + 24);
  assert.equal(billOrder(order).get('amount_untaxed'), 15);
  assert.equal(typeof press<Action>(order, 'action_view_invoice').domain, 'string');

  // the vendors' journal allows cancelling, and the bill keeps its number for the next time
  press(bill, 'action_invoice_open');
  const number = bill.get('number');
  for (const step of ['cancel', 'draft', 'open']) press(bill, `action_invoice_${step}`);
  assert.deepEqual([bill.get('number'), find('account.move', [['name', '=', number]]).length], [number, 1]);
});

test('a delivery takes only what is free, and a cancelled one frees it', () => {
  const toner = product('toner');
  const stock = toner.get('qty_available');
  const [first, second] = [stock - 1, 3].map((wanted) => sell(line('toner', wanted)).list('picking_ids')[0]!) as [
    Doc,
    Doc,
  ];
  assert.deepEqual([first.get('state'), second.get('state')], ['assigned', 'partially_available']);
  validate(second);
  assert.equal(toner.get('qty_available'), stock - 1);
  const [rest] = find('stock.picking', [['backorder_id', '=', second.id]]) as [Doc];
  assert.equal(rest.get('state'), 'confirmed');
  press(first, 'action_cancel');
  press(rest, 'action_assign');
  validate(rest);
  assert.equal(toner.get('qty_available'), stock - 3);
  assert.equal(sum(rest.list('move_lines')[0]!.list('quant_ids'), 'qty'), 2);

  refused('user', () => press(rest, 'action_cancel'));
  const withoutLot = request(purchaseLine('certificate', 5));
  press(withoutLot, 'button_confirm');
  for (const transfer of [rest, make('stock.picking', { picking_type_id: 1 }), withoutLot.list('picking_ids')[0]!])
    refused('user', () => press(transfer, 'do_new_transfer'));
});

test('the reports tell what the entries hold', () => {
  const report = (model: string, values: Row) => {
    const { res_id } = press<Action>(make(model, { date_to: new Date().toISOString(), ...values }), 'check_report');
    return pdfText(Buffer.from(env.get<string>('base.file.report', res_id, 'file'), 'base64'));
  };
  const figure = (text: string, name: string) => text.split(`\n${name}\n`)[1]?.split('\n')[0];
  const issued = find('account.invoice', [
    ['company_id', '=', env.ref('base.main_company')],
    ['type', 'in', ['out_invoice', 'out_refund']],
    ['state', 'in', ['open', 'paid']],
  ]);
  const income = issued.reduce((whole, one) => whole + one.get('amount_untaxed') * one.get('sign'), 0);
  const result = report('accounting.report', { account_report_id: 1, type_balance: 'pyg' });
  assert.equal(figure(result, 'INGRESOS'), money(income));

  const sheet = report('accounting.report', { account_report_id: 4, type_balance: 'bg', date_from: today() });
  assert.equal(figure(sheet, '1201 Clientes'), money(sum(issued, 'residual_signed')));
  assert.equal(figure(sheet, 'ACTIVO'), figure(sheet, 'PASIVO, PATRIMONIO Y RESULTADO'));
  assert.match(report('account.balance.report', {}), /\nTotal\n(\S+)\n\1\n\$0.00/);

  const ledger = (values: Row) => report('account.report.general.ledger', { date_from: today(), ...values });
  assert.match(ledger({}), /FAC\//);
  assert.doesNotMatch(ledger({ journal_ids: only([own('journal.general')]) }), /FAC\/|Beneficios/);
  assert.match(ledger({ target_move: 'all' }), /Beneficios/);
  refused('user', () => ledger({ date_from: day(2) }));
});

test('the data fill two pages of each list, show every state, and agree with themselves', () => {
  const lists: [string, Domain, string][] = [
    ['sale.order', [], 'draft sent sale done cancel offer'],
    ['account.invoice', [['type', '=', 'out_invoice']], 'draft proforma2 open paid cancel'],
    ['account.invoice', [['type', '=', 'in_invoice']], 'draft open paid'],
    ['account.payment', [['partner_type', '=', 'customer']], 'draft posted sent reconciled'],
    ['account.payment', [['partner_type', '=', 'supplier']], 'draft posted sent reconciled'],
    ['account.move', [['journal_id.type', '=', 'general']], 'draft posted'],
    ['purchase.order', [], 'draft sent purchase done cancel'],
    ['purchase.requisition', [['user_id', '=', env.uid]], 'draft in_progress open done cancel'],
    ['stock.picking', [['picking_type_id', '=', 1]], 'draft assigned done cancel'],
    ['stock.picking', [['picking_type_id', '=', 4]], 'draft confirmed partially_available assigned done cancel'],
  ];
  for (const [model, domain, states] of lists) {
    const found = find(model, domain);
    const about = `${model} ${JSON.stringify(domain)}`;
    assert.ok(found.length > 25, about);
    const missing = states.split(' ').filter((state) => !found.some((doc) => doc.is('state', state)));
    assert.deepEqual(missing, [], about);
    assert.doesNotThrow(() => env.read(model, [found[0]!.id]), about);
  }
  for (const good of find('product.product', [['type', '=', 'product']])) {
    const done = good.list('stock_move_ids').filter((move) => move.is('state', 'done'));
    const inside = (end: string) =>
      sum(
        done.filter((move) => move.is(`${end}.usage`, 'internal')),
        'product_qty',
      );
    assert.equal(
      good.get('qty_available'),
      cents(inside('location_dest_id') - inside('location_id')),
      good.text('name'),
    );
  }
});
