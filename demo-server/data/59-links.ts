import { add, type Seed } from '../seed.ts';
import { notify } from './50-messages.ts';

/** What leads elsewhere: from a notification to a document, and from an attachment to another site. */
export default ((env) => {
  const client = env.ref('partner.cliente@example.com');
  const newest = (state: string) =>
    env.search('sale.order', [
      ['partner_id', '=', client],
      ['state', '=', state],
    ])[0]!;
  const [quotation, order] = [newest('sent'), newest('sale')];
  const name = (id: number) => env.get<string>('sale.order', id, 'name');

  add(env, 'payment.transaction', { reference: name(order), partner_id: client, state: 'done' });
  notify(env, 'cliente', 'lucia', 4400, `te envió el presupuesto ${name(quotation)}.`, `/quote/${quotation}`, true);
  notify(env, 'cliente', 'lucia', 43_000, `confirmó tu pedido ${name(order)}.`, `/my/orders/${order}`, true);
  const toner = env.ref('product.toner');
  notify(
    env,
    'lucia',
    'rafael.vega',
    2000,
    'avisa que quedan pocas unidades de tóner.',
    `/product/toner-${toner}`,
    true,
  );

  for (const { res_id } of env.read('ir.attachment', env.search('ir.attachment', [['name', '=', 'Honorarios.csv']]), [
    'res_id',
  ])) {
    add(env, 'ir.attachment', {
      name: 'Carpeta del cliente',
      type: 'url',
      url: 'https://files.example.com/carpeta',
      res_model: 'crm.lead',
      res_id,
    });
  }
}) satisfies Seed;
