import { invoiceOrder } from '../areas/sales-invoicing.ts';
import { cents } from '../areas/trade/amounts.ts';
import { created, Doc } from '../areas/trade/doc.ts';
import { finishAll } from '../areas/transfers.ts';
import { ago, day } from '../orm/dates.ts';
import type { Row } from '../orm/store.ts';
import { add, type Seed } from '../seed.ts';
import { ageOf, atWork, issue, pay, press, talk } from './trade/steps.ts';

const GOODS = ['folder', 'minutes', 'shares', 'token', 'code', 'guide', 'pens', 'box'];
const ORDERS = 30;
const QUOTATIONS = 12;

/** What the firm sells to customers who do not sign in, from the quotation to the payment. */
export default ((env, random) => {
  const [lucia, tomas, rafael] = ['lucia', 'ventas', 'rafael.vega'].map((name) => env.ref(`user.${name}@example.com`));
  const customers = env.search('res.partner', [
    ['active', '=', true],
    ['customer', '=', true],
    ['parent_id', '=', false],
    ['user_ids', '=', false],
  ]);
  const services = env.search('product.product', [['law_firm_id', '=', env.ref('firm.andrade')]]);
  const terms = env.search('account.payment.term');
  const emision_point_id = add(env, 'account.emission.point', { name: '001-001 Matriz' });

  const good = (key: string, product_uom_qty: number) => ({ product_id: env.ref(`product.${key}`), product_uom_qty });
  const service = () => ({ product_id: random.pick(services), discount: random.pick([0, 0, 0, 10]) });
  const quote = (date_order: string, lines: Row[], more: Row = {}) =>
    Doc.create(env, 'sale.order', {
      partner_id: random.pick(customers),
      user_id: random.pick([lucia, lucia, tomas, rafael]),
      payment_term_id: random.pick(terms),
      date_order,
      create_date: date_order,
      order_line: created(lines),
      ...more,
    });
  const sell = (...about: Parameters<typeof quote>) => {
    const order = quote(...about);
    press(order, 'action_confirm');
    order.write({ confirmation_date: about[0] });
    return order;
  };
  const bill = (order: Doc, age: number) => issue(invoiceOrder(order), age, { emision_point_id });

  for (let index = 0; index < ORDERS; index++) {
    const age = ageOf(index, ORDERS) + 2;
    const order = sell(atWork(age, index), [service(), good(GOODS[index % GOODS.length]!, random.int(1, 4))]);
    if (index === 26) continue; // neither delivered nor invoiced
    finishAll(order.list('picking_ids')[0]!, atWork(age - 2, index));
    const invoice = bill(order, age - 2);
    if (index % 4 === 1)
      invoice.write({
        num_retention: `002-001-${4000 + index}`,
        ret_voucher_id: add(env, 'account.retention', { name: `RET/${4000 + index}` }),
        t_ret_ir: cents(invoice.get('amount_untaxed') * 0.1),
        t_ret_iva: cents(invoice.get('amount_tax') * 0.7),
      });
    if (index % 9 === 6 || index > 27) continue; // overdue, and the newest
    pay(invoice, Math.max(0, age - 6), { share: index === 22 ? 0.5 : 1, journal: index % 4 ? 'bank' : 'cash' });
    if (age > 150) press(order, 'action_done');
  }

  const opportunities = env.search('crm.lead', [
    ['active', '=', true],
    ['type', '=', 'opportunity'],
    ['partner_id', 'in', customers],
  ]);
  for (let index = 0; index < QUOTATIONS; index++) {
    const age = ageOf(index, QUOTATIONS);
    const lead = opportunities[QUOTATIONS - 1 - index];
    quote(atWork(age, index), [service(), service()].slice(index % 2), {
      state: age > 100 ? 'cancel' : ['draft', 'sent'][index % 2],
      validity_date: day(30 - age),
      ...(lead && { opportunity_id: lead, ...new Doc(env, 'crm.lead', lead).values('partner_id', 'user_id') }),
    });
  }

  // a second unit was invoiced and then called off: an invoice and a refund
  const reduced = sell(atWork(16, 0), [{ ...service(), product_uom_qty: 2 }], { user_id: lucia });
  pay(bill(reduced, 15), 14, { state: 'reconciled' });
  reduced.list('order_line')[0]!.write({ product_uom_qty: 1 });
  bill(reduced, 10);
  // more work was done than ordered
  const exceeded = sell(atWork(11, 1), [{ ...service(), qty_delivered: 2 }]);
  pay(bill(exceeded, 8), 5, { state: 'sent' });
  const second = { company_id: env.ref('company.properties'), user_id: lucia, intercompany_reference: 'PRO-118' };
  pay(bill(sell(atWork(24, 2), [good('rent', 3)], second), 22), 20);
  bill(sell(atWork(5, 2), [good('rent', 1), good('sign', 2)], second), 0);

  sell(atWork(7, 0), [good('seal', 1)]); // out of stock
  sell(atWork(3, 1), [good('seal', 2), good('shares', 1)]); // in stock in part
  sell(atWork(2, 2), [good('code', 2)]); // nothing to invoice before the delivery
  press(sell(atWork(13, 0), [good('box', 10)]), 'action_cancel');

  for (const [index, state] of ['cancel', 'proforma2', 'draft'].entries()) {
    const invoice = invoiceOrder(sell(atWork(6 - index, index), [service()], { user_id: index ? tomas : lucia }));
    invoice.write({ state, date_invoice: day(index - 5) });
  }
  const draft = invoiceOrder(sell(atWork(1, 0), [service(), service()], { user_id: lucia }));
  draft.write({ date_invoice: day(0), emision_point_id });
  talk(draft, ['El cliente pide la factura con fecha de hoy.', 'La reviso y la valido esta tarde.']);

  const transactions = ['TARJETA-20481', 'TARJETA-20517'].map((reference) =>
    add(env, 'payment.transaction', { reference, state: 'done' }),
  );
  pay(bill(sell(atWork(4, 0), [service()]), 3), 2, { journal: 'cash', state: 'draft' });
  pay(bill(sell(atWork(2, 1), [service()]), 0), 0).write({ payment_transaction_id: transactions[0] });

  const order = sell(ago({ minutes: 40 }), [service(), good('minutes', 2), good('coffee', 1.5)], { user_id: lucia });
  talk(order, ['El cliente firmó la propuesta esta mañana.', 'Perfecto, preparo la factura.'], { unread: true });
  talk(order.list('picking_ids')[0]!, ['Lo retira su asistente por la tarde.']);
  quote(atWork(1, 2), [service()], { user_id: tomas, validity_date: day(20) });
  const newest = quote(ago({ minutes: 20 }), [service(), good('folder', 4), good('pens', 2)], {
    user_id: lucia,
    validity_date: day(30),
    client_order_ref: 'Solicitud 114',
  });
  talk(newest, ['Preguntan si pueden pagar en dos cuotas.', 'Sí: la mitad al firmar.'], { unread: true });

  // its client has accepted it: now it is the firm's turn
  const offers = env.search('sale.order', [
    ['state', '=', 'offer'],
    ['partner_id', '=', env.ref('partner.henry.sullivan@example.com')],
  ]);
  env.write('sale.order', offers.slice(1, 2), { state: 'offer_confirm' });
}) satisfies Seed;
