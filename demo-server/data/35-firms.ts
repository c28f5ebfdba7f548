import { ago, day } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import type { Random } from '../random.ts';
import { add, type Seed } from '../seed.ts';
import { CITIES } from './10-places.ts';
import { addPartner } from './30-people.ts';
import { FIRMS } from './market/firms.ts';
import { ENGLISH_SERVICES, SERVICES } from './market/services.ts';
import { about, aboutPerson, CATEGORIES } from './market/texts.ts';
import { personName, phone, place, plain, sexOf, street } from './names.ts';

type Kind = keyof typeof FIRMS;

const PROFESSION = { law_firm: 'lawyer', notary_office: 'notary', translation_company: 'translator' } as const;
const PEOPLE = { law_firm: 4, notary_office: 2, translation_company: 3 };
const OFFERS = { law_firm: 7, notary_office: 5, translation_company: 5 };

const popularity = (random: Random) => {
  const views = Math.round(12 + 2400 * random.next() ** 3);
  const likes = Math.round((views * random.int(4, 16)) / 100);
  return { views, likes, dislikes: Math.round((likes * random.int(0, 12)) / 100), date_published: ago({ days: random.int(2, 1600), hours: random.int(0, 23) }) };
};

/** How to reach somebody; what is missing or hidden differs from one to the next. */
const contact = (random: Random, name: string, linked: 'linked_in' | 'linkedin') => {
  const site = plain(name).replaceAll('.', '').slice(0, 24);
  return {
    phone: random.chance(0.92) && phone(random),
    email: random.chance(0.94) && `contacto@${site}.example.com`,
    website: random.chance(0.75) && (random.chance(0.7) ? `https://${site}.example.com` : `${site}.example.com`),
    facebook: random.chance(0.6) && `https://social.example.com/${site}`,
    [linked]: random.chance(0.6) && `https://work.example.com/${site}`,
    instagram: random.chance(0.4) && `https://pictures.example.com/${site}`,
    twitter: random.chance(0.3) && `https://short.example.com/${site}`,
    visible_phone: random.chance(0.9), visible_email: random.chance(0.9), visible_website: random.chance(0.9), visible_address: random.chance(0.95),
  };
};

const cover = (env: Env, random: Random, id: number) => {
  if (random.chance(0.12)) return;
  const picture = random.chance(0.1) ? 'none' : `url(/web/image/res.partner/${id}/background_image/1200x400)`;
  env.write('res.partner', [id], { cover_properties: JSON.stringify({ 'background-image': picture, 'background-color': 'oe_none', opacity: '0.0', resize_class: '' }) });
};

function addOffices(env: Env, random: Random, firm: number, city: string): number[] {
  const others = random.some([...CITIES.keys()].filter((other) => other !== city), random.pick([0, 0, 0, 1, 1, 2, 3]));
  return [city, ...others].map((name, index) => {
    const [latitude, longitude] = CITIES.get(name)!;
    const near = (value: number) => Number((value + random.int(-180, 180) / 10_000).toFixed(5));
    return env.create('res.partner.office', {
      law_firm_id: firm, name: index ? `Oficina ${name}` : 'Oficina principal', ...place(env, random, name), street: street(random), zip: String(random.int(10_100, 99_800)),
      principal: !index && random.chance(0.95),
      point: random.chance(0.92) && JSON.stringify({ type: 'Point', coordinates: [near(latitude), near(longitude)] }),
    });
  });
}

export default ((env, random) => {
  const categories = Object.fromEntries(Object.entries(CATEGORIES).map(([kind, names]) => [kind, names.map((name) => add(env, 'lawyer.category', { name }))]));
  const specializations = new Map<string, number>();
  for (const [, , , name] of Object.values(SERVICES).flat()) if (!specializations.has(name)) specializations.set(name, env.create('kexa.specialization', { name }));

  const taken = new Set(env.search('res.partner').map((id) => env.get<string>('res.partner', id, 'name')));
  const person = (english: boolean): string => {
    const name = personName(random, english ? 'en' : 'es');
    if (taken.has(name)) return person(english);
    taken.add(name);
    return name;
  };

  const known = { law_firm: env.ref('firm.andrade'), notary_office: env.ref('firm.cevallos'), translation_company: env.ref('firm.bennett') };
  for (const kind of Object.keys(FIRMS) as Kind[]) {
    const firms = FIRMS[kind].map(([name, home]) => {
      const city = home ?? random.pick([...CITIES.keys()].slice(0, 10));
      return addPartner(env, random, { name, law_firm_type: kind, ...place(env, random, city), is_company: true, law_firm: true, supplier: true });
    });
    for (const firm of [known[kind], ...firms]) furnish(firm, kind);
  }

  /** Whoever runs a firm has an account, but no password: nobody signs in with it. */
  function userOf(partner_id: number): number {
    const [user] = env.search('res.users', [['partner_id', '=', partner_id]]);
    const company = env.ref('base.main_company');
    return user ?? env.create('res.users', {
      login: env.get('res.partner', partner_id, 'email'), partner_id, active: true, company_id: company, company_ids: [[6, 0, [company]]], groups_id: [[6, 0, [env.ref('base.group_portal')]]],
    });
  }

  function furnish(firm: number, kind: Kind) {
    const [name, city, country] = ['name', 'city', 'country_id.name'].map((field) => env.get<string>('res.partner', firm, field)) as [string, string, string];
    const english = country === 'Northmark';
    const lang = english ? 'en_US' : 'es_ES';
    const profession = PROFESSION[kind];
    const founded = random.int(1961, 2023);
    const offices = addOffices(env, random, firm, city);
    const offers = random.some<readonly [string, number, number, string]>((english ? ENGLISH_SERVICES : SERVICES)[kind], random.int(2, OFFERS[kind]));
    const fields = [...new Set(offers.map(([, , , field]) => field))];

    const staff = env.search('res.partner', [['parent_id', '=', firm], ['function', 'not in', ['Ventas', 'Contador', 'Asistente']]]);
    const hired = Array.from({ length: random.int(1, PEOPLE[kind]) }, () => {
      const hire = person(english);
      return addPartner(env, random, { name: hire, parent_id: firm, sex: sexOf(hire), ...place(env, random, city), im_status: random.pick(['online', 'away', 'offline']) });
    });
    const people = [...staff, ...hired];
    const creator = userOf(people[0]!);
    const services = offers.map(([offer, low, high]) => env.create('product.product', {
      name: offer, type: 'service', sale_ok: true, list_price: Math.round((low + random.next() * (high - low)) / 5) * 5, law_firm_id: firm, create_uid: creator, currency_id: env.ref('base.USD'),
      country_id: env.get('res.partner', firm, 'country_id'), ...popularity(random), lawyer_service_ids: [[6, 0, random.some(people, random.int(1, people.length))]],
    }));
    for (const service of services) env.write('product.product', [service], { related_services_ids: [[6, 0, random.some(services.filter((other) => other !== service), random.int(0, 3))]] });

    for (const id of people) {
      const own = env.get<string>('res.partner', id, 'name');
      const fieldsOfOne = random.some(fields, random.int(1, fields.length));
      env.write('res.partner', [id], {
        ...contact(random, own, 'linkedin'), ...(staff.includes(id) && { email: env.get('res.partner', id, 'email') }), ...popularity(random), lang,
        lawyer: true, professional_type: profession, lawyer_category_id: random.chance(0.9) && random.pick(categories[kind]!), birth_date: day(-random.int(26, 68) * 365),
        experience: random.int(2, 35), website_short_description: random.chance(0.92) && aboutPerson(random, kind, fieldsOfOne, english),
        lawyer_office_ids: [[6, 0, random.some(offices, random.int(1, offices.length))]],
        lawyer_specialization_ids: [[6, 0, fieldsOfOne.map((field) => specializations.get(field))]],
        lawyer_service_ids: [[6, 0, services.filter((service) => env.get<number[]>('product.product', service, 'lawyer_service_ids').includes(id))]],
      });
      cover(env, random, id);
    }
    env.write('res.partner', [firm], {
      ...contact(random, name, 'linked_in'), ...popularity(random), lang, law_firm_admin_partner: random.chance(0.95) && people[0],
      law_firm_foundation_date: random.chance(0.95) && `${founded}-${String(random.int(1, 12)).padStart(2, '0')}-${String(random.int(1, 28)).padStart(2, '0')}`,
      website_short_description: random.chance(0.95) && about(random, kind, fields, founded, english),
      specialization_ids: [[6, 0, fields.map((field) => specializations.get(field))]],
    });
    cover(env, random, firm);
  }
}) satisfies Seed;
