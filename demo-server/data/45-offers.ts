import { newOffer } from '../areas/offers.ts';
import { ago } from '../orm/dates.ts';
import type { Seed } from '../seed.ts';

const COMMENTS = [
  'Incluye dos reuniones y la primera respuesta en 24 horas.',
  'Podemos empezar el lunes.',
  false,
  'El precio incluye las tasas.',
];

/** What firms offered to the demo client. */
export default ((env, random) => {
  const client = env.ref('partner.cliente@example.com');
  const services = env.search('product.product', [
    ['law_firm_id.law_firm_admin_partner', '!=', false],
    ['list_price', '>', 50],
  ]);
  random.some(services, COMMENTS.length).forEach((service, index) => {
    const { order } = newOffer(
      env,
      client,
      service,
      Math.round(env.get<number>('product.product', service, 'list_price') * 0.9),
    );
    const date = ago({ days: COMMENTS.length - index });
    env.write('sale.order', [order], { date_order: date, create_date: date });
    if (COMMENTS[index])
      env.write('sale.order', [order], {
        last_comment: COMMENTS[index],
        last_comment_by: env.get('product.product', service, 'law_firm_id.law_firm_admin_partner'),
      });
  });
}) satisfies Seed;
