import { ago, day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';

const NOTE =
  '<p>Incluye una <b>primera reunión</b> sin costo.</p><ul><li>Los trámites empiezan al recibir el anticipo</li><li>Las tasas se pagan aparte</li></ul>';

/** What the demo client was quoted, ordered, paid for and asked about. */
export default ((env, random) => {
  const client = env.ref('partner.cliente@example.com');
  const lucia = env.ref('user.lucia@example.com');
  const tax = env.ref('tax.sale');
  const common = {
    company_id: env.ref('base.main_company'),
    currency_id: env.ref('base.USD'),
    partner_id: client,
    user_id: lucia,
  };
  const [unit, hour] = ['Unidad', 'Hora'].map((name) => add(env, 'product.uom', { name }));
  const terms = ['Pago inmediato', '15 días', '30 días'].map((name) => add(env, 'account.payment.term', { name }));
  const acquirers = [
    ['Transferencia bancaria', 'transfer'],
    ['Tarjeta de crédito', 'payphone'],
  ].map(([name, provider]) => add(env, 'payment.acquirer', { name, provider, website_published: true }));
  const services = env.search('product.product', [
    ['law_firm_id', '!=', false],
    ['list_price', '>', 50],
  ]);

  const order = (index: number, state: string, age: number) => {
    const lines = random.some(services, random.int(1, 3)).map((product_id) => {
      const price_unit = env.get<number>('product.product', product_id, 'list_price');
      const quantity = random.pick([1, 1, 2]);
      const discount = random.pick([0, 0, 10]);
      return {
        product_id,
        name: env.get<string>('product.product', product_id, 'name'),
        price_unit,
        discount,
        product_uom_qty: quantity,
        qty_invoiced: state === 'done' ? quantity : 0,
        product_uom: random.pick([unit, hour]),
        tax_id: [[6, 0, [tax]]],
        price_subtotal: Math.round(price_unit * quantity * (100 - discount)) / 100,
      };
    });
    const amount_untaxed = lines.reduce((sum, line) => sum + line.price_subtotal, 0);
    const amount_tax = Math.round(amount_untaxed * 15) / 100;
    const date = ago({ days: age });
    const id = add(env, 'sale.order', {
      ...common,
      name: `SO${String(index).padStart(4, '0')}`,
      state,
      date_order: date,
      create_date: date,
      amount_untaxed,
      amount_tax,
      amount_total: amount_untaxed + amount_tax,
      order_line: lines.map((line) => [0, 0, line]),
      partner_invoice_id: client,
      partner_shipping_id: client,
      payment_term_id: random.pick(terms),
      payment_acquirer_id: random.pick(acquirers),
      note: random.chance(0.5) && NOTE,
      validity_date: random.chance(0.6) && day(30 - age),
    });
    return { id, lines, amount_untaxed, amount_tax };
  };

  for (let index = 1; index <= 24; index++) {
    const { id, lines, amount_untaxed, amount_tax } = order(
      index,
      index < 15 ? 'done' : 'sale',
      30 + (24 - index) * 12,
    );
    if (index < 9 || index > 14) continue;
    const amount_total = amount_untaxed + amount_tax;
    const paid = index < 13;
    const number = `FAC/1${String(index).padStart(3, '0')}`;
    add(env, 'account.invoice', {
      ...common,
      number,
      name: number,
      order_id: id,
      origin: env.get('sale.order', id, 'name'),
      type: 'out_invoice',
      state: paid ? 'paid' : 'open',
      team_id: env.ref('team.sales'),
      date_invoice: day(-(24 - index) * 12),
      date_due: day(30 - (24 - index) * 12),
      amount_untaxed,
      amount_tax,
      amount_total,
      amount_total_signed: amount_total,
      residual: paid ? 0 : amount_total,
      residual_signed: paid ? 0 : amount_total,
      invoice_line_ids: lines.map(({ name, product_id, price_unit, discount, product_uom_qty, price_subtotal }) => [
        0,
        0,
        {
          name,
          product_id,
          price_unit,
          discount,
          quantity: product_uom_qty,
          price_subtotal,
          invoice_line_tax_ids: [[6, 0, [tax]]],
        },
      ]),
    });
  }
  for (let index = 25; index <= 29; index++) order(index, index === 26 ? 'cancel' : 'sent', (30 - index) * 3);
  order(30, 'wait_confirmation', 0);

  const asked = env.search(
    'crm.lead',
    [
      ['user_id', '=', lucia],
      ['active', '=', true],
    ],
    { order: 'id' },
  );
  for (const lead of random.some(asked, 12)) {
    const product_id = random.pick(services);
    env.write('crm.lead', [lead], {
      partner_id: client,
      product_id,
      date_open: env.get('crm.lead', lead, 'create_date'),
    });
  }
}) satisfies Seed;
