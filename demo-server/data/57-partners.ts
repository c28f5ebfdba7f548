import { ago } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';
import { addPartner } from './30-people.ts';
import { personName, phone, plain, sexOf } from './names.ts';

const VENDORS = [
  'Papelería El Escriba',
  'Mensajería Paso Firme',
  'Servidores del Valle',
  'Limpieza Aurora',
  'Café de Altura',
  'Imprenta Sello Real',
  'Archivos Seguros',
  'Muebles Roble Viejo',
  'Agua Clara',
  'Taxis Cordillera',
  'Peritos Asociados',
  'Seguros La Ribera',
];
/** They buy from the firm, and the firm from them. */
const BOTH = ['Imprenta Quitumbe', 'Transportes Cordillera', 'Ferretería Central'];
const CATEGORIES = ['Frecuente', 'Paga por adelantado', 'Red de firmas', 'Sector público'];
const TALK = [
  '<p>Pide que le enviemos las facturas por correo.</p>',
  '<p>Cambió de dirección; ya está corregida.</p>',
  '<p>Prefiere reuniones por la tarde.</p>',
];

export default ((env, random) => {
  const categories = CATEGORIES.map((name, color) => add(env, 'res.partner.category', { name, color: color + 1 }));
  const positions = ['Régimen general', 'Contribuyente especial'].map((name) =>
    add(env, 'account.fiscal.position', { name }),
  );
  const users = ['lucia', 'ventas', 'rafael.vega'].map((name) => env.ref(`user.${name}@example.com`));
  const authors = users.map((user) => env.get<number>('res.users', user, 'partner_id'));

  const people = new Set(Array.from({ length: 34 }, () => personName(random, 'es')));
  for (const name of people)
    if (!env.search('res.partner', [['name', '=', name]]).length)
      addPartner(env, random, { name, customer: true, sex: sexOf(name) });
  for (const name of VENDORS) addPartner(env, random, { name, is_company: true, supplier: true });
  env.write('res.partner', env.search('res.partner', [['name', 'in', BOTH]]), { supplier: true });

  const partners = env.search('res.partner', [
    ['parent_id', '=', false],
    '|',
    ['customer', '=', true],
    ['supplier', '=', true],
  ]);
  for (const id of partners) {
    const company = env.get<boolean>('res.partner', id, 'is_company');
    const name = env.get<string>('res.partner', id, 'name');
    env.write('res.partner', [id], {
      company_id: company && env.ref('base.main_company'), // people are customers of both companies
      mobile: random.chance(0.6) && phone(random),
      zip: random.chance(0.7) && String(random.int(10_100, 99_800)),
      opt_out: random.chance(0.1),
      user_id: random.chance(0.7) && random.pick(users),
      team_id: random.chance(0.6) && env.ref('team.sales'),
      category_id: [[6, 0, random.some(categories, random.int(0, 2))]],
      ...(company &&
        !env.get('res.partner', id, 'law_firm') && {
          website: random.chance(0.6) && `www.${plain(name).replaceAll('.', '')}.example.com`,
        }),
      identification_type: company ? 'tax' : random.pick(['id', 'id', 'passport']),
      tipoprov_ext: company ? 'company' : 'person',
      partner_ec_type: random.pick(['local', 'local', 'foreign']),
      parterel: random.chance(0.2) && 'Sí',
      property_account_position_id: random.chance(0.8) && random.pick(positions),
      vat: random.chance(0.85) && `17${random.int(10_000_000, 99_999_999)}${company ? '001' : ''}`,
    });
    for (let count = random.int(0, 2); count; count--) {
      const date = ago({ days: random.int(1, 300) });
      add(env, 'mail.message', {
        model: 'res.partner',
        res_id: id,
        author_id: random.pick(authors),
        body: random.pick(TALK),
        message_type: 'comment',
        subtype_id: env.ref('mail.mt_note'),
        date,
        create_date: date,
      });
    }
  }
  env.write(
    'res.partner',
    random.some(
      env.search('res.partner', [
        ['customer', '=', true],
        ['is_company', '=', false],
        ['id', 'in', partners],
        ['user_ids', '=', false],
      ]),
      3,
    ),
    { active: false },
  );
}) satisfies Seed;
