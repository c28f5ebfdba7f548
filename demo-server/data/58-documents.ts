import { invoiceOrder } from '../areas/sales-invoicing.ts';
import { ofCompany } from '../areas/trade/company.ts';
import { created, Doc, only } from '../areas/trade/doc.ts';
import { ago, day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';
import { issue, pay } from './trade/steps.ts';

const NOTE =
  'Incluye una primera reunión sin costo.\nLos trámites empiezan al recibir el anticipo. Las tasas se pagan aparte.';

/** What the demo client was quoted, ordered, paid for and asked about; and the same of Lucía, as a notary's client. */
export default ((env, random) => {
  const client = env.ref('partner.cliente@example.com');
  const lucia = env.ref('user.lucia@example.com');
  const tax = ofCompany(env, 'tax.sale', env.ref('base.main_company'));
  const terms = env.search('account.payment.term');
  const acquirers = [
    [
      'Transferencia bancaria',
      'transfer',
      '<p>Transfiere a la cuenta corriente <b>2100 4587 33</b> e indica tu número de pedido.</p>',
    ],
    ['Tarjeta de crédito', 'payphone', '<p>En un solo pago o hasta en <b>3 cuotas</b> sin intereses.</p>'],
  ].map(([name, provider, pre_msg]) =>
    add(env, 'payment.acquirer', { name, provider, pre_msg, website_published: true }),
  );
  const services = env.search('product.product', [
    ['law_firm_id', '!=', false],
    ['list_price', '>', 50],
  ]);

  const order = (state: string, age: number, { partner_id = client, user_id = lucia, from = services } = {}) => {
    const date = ago({ days: age, hours: 2 });
    return Doc.create(env, 'sale.order', {
      partner_id,
      user_id,
      state,
      date_order: date,
      create_date: date,
      confirmation_date: (state === 'sale' || state === 'done') && date,
      order_line: created(
        random.some(from, random.int(1, 3)).map((product_id) => ({
          product_id,
          product_uom_qty: random.pick([1, 1, 2]),
          discount: random.pick([0, 0, 10]),
          tax_id: only([tax]),
        })),
      ),
      payment_term_id: random.pick(terms),
      payment_acquirer_id: random.pick(acquirers),
      note: random.chance(0.5) && NOTE,
      validity_date: random.chance(0.6) && day(30 - age),
    });
  };
  const bill = (sold: Doc, age: number, paid: boolean) => {
    const invoice = issue(invoiceOrder(sold), age);
    if (paid) pay(invoice, age - 3);
  };

  for (let index = 1; index <= 24; index++) {
    const age = 30 + (24 - index) * 12;
    const sold = order(index < 15 ? 'done' : 'sale', age);
    if (index < 15) bill(sold, age - 5, index < 13);
  }
  for (let index = 25; index <= 29; index++) order(index === 26 ? 'cancel' : 'sent', (30 - index) * 3);
  order('wait_confirmation', 35);

  const notary = {
    partner_id: env.ref('partner.lucia@example.com'),
    user_id: env.ref('user.rosario.cevallos@example.com'),
    from: env.search('product.product', [['law_firm_id', '=', env.ref('firm.cevallos')]]),
  };
  bill(order('done', 70, notary), 66, true);
  bill(order('sale', 12, notary), 9, false);
  order('sent', 4, notary);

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
      email_from: env.get('res.partner', client, 'email'),
      phone: env.get('res.partner', client, 'phone'),
      name: env.get('product.product', product_id, 'name'),
      product_id,
      date_open: env.get('crm.lead', lead, 'create_date'),
    });
  }
}) satisfies Seed;
