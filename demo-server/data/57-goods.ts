import { carryOut } from '../areas/stock.ts';
import { ofCompany } from '../areas/trade/company.ts';
import { Doc, only } from '../areas/trade/doc.ts';
import { add, type Seed } from '../seed.ts';
import { atWork, talk } from './trade/steps.ts';

/** Key, name, price, cost, how much there was at the start, and what is special about it. */
type Good = [string, string, number, number, number, Record<string, unknown>?];

const NOT_SOLD = { sale_ok: false };
const BOUGHT_SERVICE = { ...NOT_SOLD, type: 'service' };
const ON_DELIVERY = { invoice_policy: 'delivery' };
/** Its taxes are those of each company, all of which somebody who works for both of them reads. */
const SHARED = { shared: true };

const GOODS: Record<string, Good[]> = {
  Papelería: [
    ['folder', 'Carpeta de trámites', 6.5, 2.8, 140],
    ['certificate', 'Certificado en papel de seguridad', 3, 1.1, 900, { ...NOT_SOLD, tracking: 'lot' }],
    ['minutes', 'Libro de actas', 18, 9.5, 60],
    ['shares', 'Libro de acciones y accionistas', 24, 13, 45],
    ['box', 'Caja de archivo', 4.75, 2.1, 120],
    ['pens', 'Bolígrafos con el sello de la firma', 15, 7.2, 40, { ...SHARED, unit: 'dozen' }],
    ['envelope', 'Sobre membretado', 0.6, 0.22, 0, { type: 'consu', ...NOT_SOLD }],
    ['seal', 'Sello seco de compañía', 48, 27, 0, { purchase_ok: false }],
    ['binder', 'Archivador de cuero', 32, 19, 2, { purchase_ok: false }],
    ['fax', 'Papel de fax', 4, 2, 0, { active: false }],
  ],
  Publicaciones: [
    ['code', 'Código civil comentado', 65, 38, 50, { ...ON_DELIVERY, zero: true }],
    ['guide', 'Guía laboral para empleadores', 28, 12, 70, { ...ON_DELIVERY, zero: true }],
  ],
  Oficina: [
    ['token', 'Dispositivo de firma electrónica', 55, 31, 45, { intercompany: true }],
    ['toner', 'Tóner negro', 0, 64, 6, NOT_SOLD],
    ['coffee', 'Café de altura en grano', 19, 11.5, 25, { ...SHARED, unit: 'kg', zero: true }],
    ['courier', 'Mensajería urbana', 0, 6, 0, BOUGHT_SERVICE],
    ['expert', 'Peritaje externo', 0, 45, 0, { ...BOUGHT_SERVICE, unit: 'hour' }],
  ],
  Inmuebles: [
    ['rent', 'Administración de un arriendo', 120, 0, 0, { type: 'service', purchase_ok: false, second: true }],
    ['sign', 'Letrero de venta', 22, 12, 15, { second: true }],
  ],
};

/** What the two companies keep in stock and buy, with the count at which their books begin. */
export default ((env, random) => {
  for (const [category, goods] of Object.entries(GOODS)) {
    const categ_id = add(env, 'product.category', { name: category });
    goods.forEach(([key, name, list_price, standard_price, count, special = {}], index) => {
      const { unit = 'piece', zero, second, shared, ...more } = special;
      const company_id = env.ref(second ? 'company.properties' : 'base.main_company');
      const companies = shared ? env.search('res.company') : [company_id];
      const tax = (use: string) =>
        only(companies.map((company) => ofCompany(env, `tax.${use}${zero ? '_zero' : ''}`, company)));
      const product_id = add(
        env,
        'product.product',
        {
          name,
          list_price,
          standard_price,
          categ_id,
          company_id,
          type: 'product',
          sale_ok: true,
          purchase_ok: true,
          default_code: `${category.slice(0, 3).toUpperCase()}-${index + 1}`,
          barcode: more.type !== 'service' && `786${random.int(1_000_000_000, 9_999_999_999)}`,
          currency_id: env.ref('base.USD'),
          uom_id: env.ref(`unit.${unit as string}`),
          taxes_id: tax('sale'),
          supplier_taxes_id: tax('purchase'),
          ...more,
        },
        `product.${key}`,
      );
      if (!count) return;
      const date = atWork(440, index);
      const counted = Doc.create(env, 'stock.move', {
        name: `Inventario inicial: ${name}`,
        product_id,
        company_id,
        product_uom_qty: count,
        location_id: env.ref('location.inventory'),
        location_dest_id: env.ref(second ? 'location.branch' : 'location.stock'),
        create_date: date,
        date_expected: date,
      });
      carryOut(counted, date, !!more.tracking && add(env, 'stock.production.lot', { name: 'Serie A' }));
    });
  }
  const product = (id: number) => new Doc(env, 'product.product', id);
  talk(product(env.ref('product.folder')), [
    'La imprenta sube el precio desde enero.',
    'Pidamos cien antes del cambio.',
  ]);
  talk(product(env.search('product.product', [], { limit: 1 })[0]!), ['Revisé el precio: se mantiene este año.']);
}) satisfies Seed;
