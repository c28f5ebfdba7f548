import { ofCompany } from '../areas/trade/company.ts';
import { add, type Seed } from '../seed.ts';

/** What the firm of the demo sells, with codes, taxes and categories, and who cares for it. */
export default ((env, random) => {
  const firm = env.ref('firm.andrade');
  const lucia = env.ref('partner.lucia@example.com');
  const services = add(env, 'product.category', { name: 'Servicios legales' });
  const tax = ofCompany(env, 'tax.sale', env.ref('base.main_company'));

  const people = env.search('res.partner', [['customer', '=', true]]);
  const offered = env.search('product.product', [['law_firm_id', '=', firm]]);
  env.write('res.partner', [lucia], { lawyer_service_ids: [[6, 0, offered]] });
  offered.forEach((product_id, index) => {
    env.write('product.product', [product_id], {
      default_code: `LEG-${index + 1}`,
      categ_id: services,
      taxes_id: [[6, 0, [tax]]],
      lawyer_service_ids: [[4, lucia]],
    });
  });
  const interest = offered.flatMap((product_id) =>
    random.some(people, 12).map((partner_id) => ({ partner_id, product_id })),
  );
  for (const who of random.some(interest, interest.length)) {
    add(env, 'user.viewed', { ...who, count: random.int(1, 9) });
    if (random.chance(0.6)) add(env, 'user.vote', { ...who, is_like: random.chance(0.85) });
  }
}) satisfies Seed;
