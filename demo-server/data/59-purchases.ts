import { billOrder } from '../areas/purchases.ts';
import { cents } from '../areas/trade/amounts.ts';
import { ofCompany } from '../areas/trade/company.ts';
import { created, Doc, only } from '../areas/trade/doc.ts';
import { finish, finishAll } from '../areas/transfers.ts';
import { ago, day, hoursAfter } from '../orm/dates.ts';
import type { Row } from '../orm/store.ts';
import { add, type Seed } from '../seed.ts';
import { ageOf, atWork, issue, pay, press, talk } from './trade/steps.ts';

/** Who supplies what, and how much of it is ordered at a time. */
const SUPPLIES: [vendor: string, Record<string, number>][] = [
  ['Papelería El Escriba', { box: 20, pens: 3 }],
  ['Imprenta Sello Real', { folder: 30, envelope: 200 }],
  ['Café de Altura', { coffee: 4.5 }],
  ['Imprenta Quitumbe', { code: 4, guide: 6 }],
  ['Servidores del Valle', { token: 4, toner: 1 }],
  ['Archivos Seguros', { minutes: 8, shares: 5 }],
];
const SERVICES: typeof SUPPLIES = [
  ['Mensajería Paso Firme', { courier: 14 }],
  ['Peritos Asociados', { expert: 5 }],
];
const ORDERS = 30;
const REQUESTS = 27;
const AGREEMENTS = 30;

export default ((env, random) => {
  const [lucia, rafael] = ['lucia', 'rafael.vega'].map((name) => env.ref(`user.${name}@example.com`));
  const vendors = new Map(
    env.search('res.partner', [['supplier', '=', true]]).map((id) => [env.get('res.partner', id, 'name'), id]),
  );
  const terms = env.search('account.payment.term');
  const productsOf = (wanted: Record<string, number>) =>
    Object.entries(wanted).map(([key, product_qty]) => {
      const product = new Doc(env, 'product.product', env.ref(`product.${key}`));
      return { product, line: { product_id: product.id, product_qty, price_unit: product.get('standard_price') } };
    });
  const main = env.ref('base.main_company');
  const taxesOf = (product: Doc) =>
    product
      .list('supplier_taxes_id')
      .filter((tax) => tax.is('company_id', main))
      .map(({ id }) => id);
  const supply = (index: number) => SUPPLIES[index % SUPPLIES.length]!;

  const kinds = ['Acuerdo marco', 'Licitación'].map((name) => add(env, 'purchase.requisition.type', { name }));
  const agreements = Array.from({ length: AGREEMENTS }, (_, index) => {
    const age = ageOf(index, AGREEMENTS);
    const [vendor, wanted] = supply(index);
    const schedule_date = day(20 - age);
    return Doc.create(env, 'purchase.requisition', {
      vendor_id: vendors.get(vendor),
      user_id: index % 10 === 3 ? index > 10 && rafael : lucia,
      type_id: random.pick(kinds),
      state: (age > 120 ? ['done', 'done', 'cancel'] : ['draft', 'open', 'in_progress'])[index % 3],
      ordering_date: day(-age),
      schedule_date,
      date_end: atWork(age - 90, index),
      origin: 'Presupuesto anual de compras',
      intercompany_reference: index % 5 === 4 && `PRO-${200 + index}`,
      picking_type_id: ofCompany(env, 'picking_type.incoming', main),
      description: 'Precios fijos durante tres meses, con entrega en la oficina.',
      line_ids: created(
        productsOf(wanted).map(({ product, line }) => ({
          ...line,
          product_qty: line.product_qty * 4,
          product_uom_id: product.get('uom_id'),
          schedule_date,
        })),
      ),
    });
  });

  const request = ([vendor, wanted]: (typeof SUPPLIES)[number], date_order: string, more: Row = {}) =>
    Doc.create(env, 'purchase.order', {
      partner_id: vendors.get(vendor),
      partner_ref: `COT-${random.int(1000, 9999)}`,
      user_id: random.pick([lucia, lucia, rafael]),
      req_notify_user_id: random.pick([lucia, rafael]),
      date_order,
      order_line: created(
        productsOf(wanted).map(({ product, line }) => ({
          ...line,
          name: product.get('name'),
          product_uom: product.get('uom_po_id'),
          taxes_id: only(taxesOf(product)),
          date_planned: hoursAfter(date_order, 72),
        })),
      ),
      ...more,
    });
  const confirmed = (...about: Parameters<typeof request>) => {
    const order = request(...about);
    press(order, 'button_confirm');
    return order;
  };
  const receiptOf = (order: Doc) => order.list('picking_ids')[0]!;
  const authorisation = add(env, 'account.authorisation', { name: '1123456789' });
  const bill = (order: Doc) => {
    const draft = billOrder(order);
    draft.write({
      reference: `001-001-${String(random.int(100, 99_999)).padStart(9, '0')}`,
      payment_term_id: random.pick(terms),
      auth_inv_id: authorisation,
      cod_sustento: '01',
    });
    return draft;
  };

  for (let index = 0; index < ORDERS; index++) {
    const age = ageOf(index, ORDERS) + 4;
    const order = confirmed(index % 7 === 6 ? SERVICES[index % 2]! : supply(index), atWork(age, index));
    for (const receipt of order.list('picking_ids')) finishAll(receipt, atWork(age - 3, index));
    if (index === ORDERS - 2) continue; // received, and the bill has not come
    const billed = issue(bill(order), age - 3);
    if (index % 4 === 1)
      billed.write({
        num_retention: `001-002-${1000 + index}`,
        ret_id: add(env, 'account.retention', { name: `RET/${1000 + index}` }),
        t_ret_ir: cents(billed.get('amount_untaxed') * 0.02),
      });
    if (index === 17 || index > 26) continue; // one overdue, and the newest
    const state = ({ 10: 'reconciled', 20: 'sent' } as Record<number, string>)[index];
    pay(billed, age - 4, index % 3 ? { method: 'cheque', state } : { journal: 'cash' });
    if (age > 150) press(order, 'button_done');
  }
  for (let index = 0; index < REQUESTS; index++) {
    const order = request(supply(index + 2), atWork(ageOf(index, REQUESTS), index));
    order.write({ state: index === 24 ? 'to approve' : ['cancel', 'sent', 'draft'][index % 3] });
  }

  // delivered in two parts, each with its bill; a third part is still to come
  const inParts = confirmed(supply(5), atWork(9, 0), { intercompany_reference: 'PRO-218' });
  let rest = receiptOf(inParts);
  for (const age of [6, 2]) {
    for (const operation of rest.list('pack_operation_ids')) operation.write({ qty_done: 2 });
    rest = finish(rest, atWork(age, 0))!;
    issue(bill(inParts), age);
  }
  const refund = Doc.create(env, 'account.invoice', {
    ...inParts.values('partner_id', 'user_id'),
    type: 'in_refund',
    invoice_line_ids: created([{ name: 'Descuento por la demora en la entrega', price_unit: 15 }]),
  });
  issue(refund, 2);

  press(confirmed(supply(2), atWork(20, 1)), 'button_cancel');
  confirmed(['Imprenta Sello Real', { certificate: 500 }], atWork(8, 2)); // late, and its lot is not known
  confirmed(['Ferretería Central', { sign: 10 }], atWork(2, 0), {
    company_id: env.ref('company.properties'),
    intercompany_reference: 'PRO-231',
  });
  // the storekeeper has counted a part of one receipt, and all of another
  receiptOf(confirmed(supply(4), atWork(2, 1)))
    .list('pack_operation_ids')[0]!
    .write({ qty_done: 1 });
  for (const operation of receiptOf(confirmed(supply(3), atWork(1, 2))).list('pack_operation_ids'))
    operation.write({ qty_done: operation.get('product_qty') });

  const draft = bill(confirmed(SERVICES[1]!, atWork(1, 0)));
  draft.write({ date_invoice: day(0) });
  talk(draft, ['El perito ya entregó su informe: se puede validar.']);
  const ahead = issue(bill(confirmed(SERVICES[0]!, atWork(3, 1))), 1);
  pay(ahead, 1, { share: 0.5, journal: 'cash', state: 'draft' });
  pay(ahead, 0, { share: 0.5, journal: 'cash' });

  const agreement = agreements.at(-1)!;
  talk(agreement, ['Aceptan mantener los precios hasta el próximo trimestre.']);
  const order = confirmed(supply(AGREEMENTS - 1), ago({ minutes: 50 }), {
    requisition_id: agreement.id,
    user_id: lucia,
  });
  talk(order, ['El proveedor confirmó la entrega para esta semana.', 'Gracias. Aviso a recepción.'], { unread: true });
  talk(receiptOf(order), ['Hay que revisar que los libros vengan foliados.']);
  const newest = request(supply(0), ago({ minutes: 25 }), { user_id: lucia });
  talk(newest, ['¿Alcanzan veinte cajas para el archivo de este año?', 'Sí, quedan varias en bodega.'], {
    unread: true,
  });
}) satisfies Seed;
