import { add, type Seed } from '../seed.ts';

const GOODS = [
  ['Carpeta de trámites', 6.5, 140],
  ['Certificado en papel de seguridad', 3, 900],
  ['Libro de actas', 18, 32],
] as const;

/** What the firm of the demo sells, with codes, taxes and categories, and who cares for it. */
export default ((env, random) => {
  const firm = env.ref('firm.andrade');
  const lucia = env.ref('partner.lucia@example.com');
  const [services, goods] = ['Servicios legales', 'Papelería'].map((name) => add(env, 'product.category', { name }));
  const tax = add(
    env,
    'account.tax',
    { name: 'IVA 15 %', type_tax_use: 'sale', company_id: env.ref('base.main_company') },
    'tax.sale',
  );
  const barcode = () => `786${random.int(1_000_000_000, 9_999_999_999)}`;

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
  GOODS.forEach(([name, list_price, qty_available], index) => {
    add(env, 'product.product', {
      name,
      list_price,
      qty_available,
      type: 'consu',
      sale_ok: index !== 1,
      purchase_ok: true,
      default_code: `PAP-${index + 1}`,
      barcode: barcode(),
      categ_id: goods,
      taxes_id: [[6, 0, [tax]]],
    });
  });
}) satisfies Seed;
