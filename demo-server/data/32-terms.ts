/*
 * Adds units under their categories, a set of taxes for each company, payment terms and one price
 * list. The companies must be there first, since the taxes are made by looping over those found.
 */
import { companyRef } from '../areas/trade/company.ts';
import { created } from '../areas/trade/doc.ts';
import { day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';

/** By what they measure: key, name, and how many of the first one it is. */
const UNITS: Record<string, [string, string, number][]> = {
  Cantidad: [
    ['piece', 'Unidad', 1],
    ['dozen', 'Docena', 12],
  ],
  Peso: [['kg', 'kg', 1]],
  Tiempo: [['hour', 'Hora', 1]],
};
const TAXES = [
  ['tax.sale', 'IVA 15 %', 'sale', 15],
  ['tax.sale_zero', 'IVA 0 %', 'sale', 0],
  ['tax.purchase', 'IVA 15 % en compras', 'purchase', 15],
  ['tax.purchase_zero', 'IVA 0 % en compras', 'purchase', 0],
] as const;

/** The terms on which things are sold and bought: units, taxes, prices and times to pay. */
export default ((env) => {
  for (const [kind, units] of Object.entries(UNITS)) {
    const category_id = add(env, 'product.uom.categ', { name: kind });
    for (const [key, name, factor_inv] of units)
      add(env, 'product.uom', { name, category_id, factor_inv }, `unit.${key}`);
  }
  for (const company_id of env.search('res.company')) {
    // Keeps the taxes of the two companies apart by name: 'IVA 15 %' in the main one becomes 'IVA
    // 15 % (Propiedades)' in the other. The refs are kept apart by companyRef.
    const mark = company_id === env.ref('base.main_company') ? '' : ' (Propiedades)';
    for (const [key, name, type_tax_use, amount] of TAXES)
      add(env, 'account.tax', { name: name + mark, type_tax_use, amount, company_id }, companyRef(key, company_id));
  }
  // Zero is falsy and takes the fixed label, while 15 gives '15 días'.
  for (const days of [0, 15, 30])
    add(env, 'account.payment.term', { name: days ? `${days} días` : 'Pago inmediato', days });
  // The prices of the items are wording, not numbers. The second item's dates are offsets in days,
  // so its period moves along with the day of seeding.
  add(
    env,
    'product.pricelist',
    {
      name: 'Tarifa general (USD)',
      code: 'GENERAL',
      company_id: env.ref('base.main_company'),
      item_ids: created([
        { name: 'Todos los productos', min_quantity: 1, price: 'Precio de venta' },
        { name: 'Papelería', min_quantity: 50, price: '10 % de descuento', date_start: day(-60), date_end: day(120) },
      ]),
    },
    'pricelist.public',
  );
}) satisfies Seed;
