/*
 * Fills the directory with firms, their offices, services and professionals, and with people who
 * work alone. The three firms of the people seed are furnished the same way as the new ones. For
 * each firm, furnish gathers the people, adds offices and services, and then has publish write
 * each person's profile with links to both. Names already in use, specializations and categories
 * are looked up first, so the seeds for places and people must have run.
 */
import { day } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import type { Random } from '../random.ts';
import type { Seed } from '../seed.ts';
import { CITIES } from './10-places.ts';
import { addPartner } from './30-people.ts';
import { FIRMS, type Kind, ON_THEIR_OWN, OWN_SERVICES, PROFESSIONS } from './market/firms.ts';
import { chances, contact, cover, popularity } from './market/profile.ts';
import { ENGLISH_SERVICES, EXPERT_SERVICES, type Offer, SERVICES } from './market/services.ts';
import { about, aboutPerson, categoryOf, story } from './market/texts.ts';
import { personName, place, sexOf, street, zip } from './names.ts';

/**
 * The most people that are hired for a firm of each kind, on top of those it already has.
 */
const STAFF = { law_firm: 4, notary_office: 2, translation_company: 3 };
/**
 * Roughly how many services a firm of each kind offers at most.
 */
const OFFERS = { law_firm: 7, notary_office: 5, translation_company: 5 };
/**
 * Functions that keep a member of a firm out of the directory. In the firm 'andrade' this leaves
 * the roles 'Socia', 'Socio' and 'Abogada'.
 */
const NO_PROFESSIONALS = ['Ventas', 'Contador', 'Asistente'];

const all = (ids: number[]) => [[6, 0, ids]];

function addOffices(env: Env, random: Random, firm: number, home: string): number[] {
  // The repeated numbers weight the draw: three of the seven entries are 0, so many firms have
  // just the main office.
  const others = random.some(
    [...CITIES.keys()].filter((city) => city !== home),
    random.pick([0, 0, 0, 1, 1, 2, 3]),
  );
  // The home city comes first, and index 0 marks the main office. It takes over the firm's own
  // street and zip, while the others draw new ones.
  return [home, ...others].map((city, index) => {
    // Moves each office by up to 0.018 degrees, about 2 km, so that offices in one city don't
    // share a spot: 25.7617 with a draw of 90 becomes 25.7707. The city must be a key of CITIES.
    const coordinates = CITIES.get(city)!.map((degrees) =>
      Number((degrees + random.int(-180, 180) / 10_000).toFixed(5)),
    );
    return env.create('res.partner.office', {
      law_firm_id: firm,
      name: index ? `Oficina ${city}` : 'Oficina principal',
      principal: !index && random.chance(0.95),
      ...place(env, random, city),
      street: index ? street(random) : env.get('res.partner', firm, 'street'),
      zip: index ? zip(random) : env.get('res.partner', firm, 'zip'),
      point: random.chance(0.92) && JSON.stringify({ type: 'Point', coordinates }),
    });
  });
}

function addServices(
  env: Env,
  random: Random,
  firm: number,
  offers: Offer[],
  people: number[],
  create_uid: number,
): number[] {
  // Prices are rounded to steps of 5: between 40 and 100, a draw of 0.37 gives 62.2 and so 60. At
  // least one person is needed, since each service is given to one or more of them.
  const services = offers.map(([name, low, high]) =>
    env.create('product.product', {
      name,
      type: 'service',
      sale_ok: true,
      law_firm_id: firm,
      create_uid,
      currency_id: env.ref('base.USD'),
      country_id: env.get('res.partner', firm, 'country_id'),
      list_price: Math.round((low + random.next() * (high - low)) / 5) * 5,
      ...popularity(random),
      lawyer_service_ids: all(random.some(people, random.int(1, people.length))),
    }),
  );
  // Needs a second pass, because services can be linked only once all of them have ids. Writing
  // the stored write_date back keeps the linking from changing it.
  for (const service of services) {
    const others = services.filter((other) => other !== service);
    env.write('product.product', [service], {
      related_services_ids: all(random.some(others, random.int(0, 3))),
      write_date: env.get('product.product', service, 'write_date'),
    });
  }
  return services;
}

/** Whoever runs a firm has an account, but no password: nobody signs in with it. */
function accountOf(env: Env, partner_id: number): number {
  // An existing user wins, as for the people who came with a login. A new one signs in with the
  // partner's email, which publish therefore leaves alone.
  const [user] = env.search('res.users', [['partner_id', '=', partner_id]]);
  const company = env.ref('base.main_company');
  const login = env.get<string>('res.partner', partner_id, 'email');
  return (
    user ??
    env.create('res.users', {
      login,
      partner_id,
      active: true,
      company_id: company,
      company_ids: all([company]),
      groups_id: all([env.ref('base.group_portal')]),
    })
  );
}

export default ((env, random) => {
  // Finds a record by its exact name or creates it, so firms and people with the same
  // specialization share one record.
  const known = (model: string, name: string) =>
    env.search(model, [['name', '=', name]])[0] ?? env.create(model, { name });
  const fieldIds = (names: string[]) => all(names.map((name) => known('kexa.specialization', name)));
  const taken = new Set(env.search('res.partner').map((id) => env.get<string>('res.partner', id, 'name')));
  // Draws again until the name is free, then reserves it. The pool of names has to be larger than
  // the number of people hired.
  const newName = (english: boolean): string => {
    const name = personName(random, english ? 'en' : 'es');
    if (taken.has(name)) return newName(english);
    taken.add(name);
    return name;
  };

  const staffed = {
    law_firm: env.ref('firm.andrade'),
    notary_office: env.ref('firm.cevallos'),
    translation_company: env.ref('firm.bennett'),
  };
  for (const kind of Object.keys(FIRMS) as Kind[]) {
    const firms = FIRMS[kind].map(([name, ...told]) => {
      // The words after a firm's name are told apart by CITIES: a known city is the location,
      // another word the field it is best at. Without a city, one of the first ten is drawn. Those
      // are all the cities outside Northmark, so the order in PLACES matters here.
      const city = told.find((word) => CITIES.has(word)) ?? random.pick([...CITIES.keys()].slice(0, 10));
      const firm = addPartner(env, random, {
        name,
        law_firm_type: kind,
        ...place(env, random, city),
        is_company: true,
        law_firm: true,
        supplier: true,
      });
      return { firm, best: told.find((word) => !CITIES.has(word)) };
    });
    // The firm from the people seed goes first and has no best field.
    for (const { firm, best } of [{ firm: staffed[kind], best: undefined }, ...firms]) furnish(firm, kind, best);
  }
  for (const [name, profession] of ON_THEIR_OWN) {
    // Looks the table up backwards, from profession to kind, so each profession in ON_THEIR_OWN
    // must occur in PROFESSIONS.
    const kind = (Object.keys(PROFESSIONS) as Kind[]).find((one) => PROFESSIONS[one] === profession)!;
    const fields = [random.pick(SERVICES[kind])[3]];
    publish(addPartner(env, random, { name, sex: sexOf(name) }), kind, fields, name.startsWith('Ruth'));
  }
  // These services have no firm and a fixed price. views stands after the spread so that 9
  // replaces the drawn number.
  for (const [name, list_price] of OWN_SERVICES)
    env.create('product.product', {
      name,
      list_price,
      type: 'service',
      sale_ok: true,
      currency_id: env.ref('base.USD'),
      ...popularity(random),
      views: 9,
    });

  function furnish(firm: number, kind: Kind, best?: string) {
    // Read back from the stored partner, so that old and new firms are treated alike. The country
    // decides the language of names, services and texts.
    const [name, city, country] = ['name', 'city', 'country_id.name'].map((field) =>
      env.get<string>('res.partner', firm, field),
    ) as [string, string, string];
    const english = country === 'Northmark';
    const offered: readonly Offer[] = (english ? ENGLISH_SERVICES : SERVICES)[kind];
    // Services in the best field are certain to be offered. Expert ones can get in only this way,
    // and only for firms outside Northmark.
    const first = [...offered, ...(english ? [] : EXPERT_SERVICES)].filter(([, , , field]) => field === best);
    // A law firm with two certain services draws 1 to 5 more, one with none draws 2 to 7. The
    // floor of 2 keeps the upper limit from falling below the lower one when there are many
    // certain ones.
    const offers = [
      ...first,
      ...random.some(
        offered.filter((offer) => !first.includes(offer)),
        random.int(first.length ? 1 : 2, Math.max(2, OFFERS[kind] - first.length)),
      ),
    ];
    const fields = [...new Set(offers.map(([, , , field]) => field))];
    const founded = random.int(1961, 2023);

    const hired = Array.from({ length: random.int(1, STAFF[kind]) }, () => {
      const hire = newName(english);
      return addPartner(env, random, {
        name: hire,
        parent_id: firm,
        sex: sexOf(hire),
        ...place(env, random, city),
        im_status: random.pick(['online', 'away', 'offline']),
      });
    });
    // New hires have no function, so the search passes them over and they enter the list just
    // once. Ordering by id makes the longest-standing member people[0], who creates the services
    // and may become the firm's admin partner.
    const people = [
      ...env.search(
        'res.partner',
        [
          ['parent_id', '=', firm],
          ['function', '!=', false],
          ['function', 'not in', NO_PROFESSIONALS],
        ],
        { order: 'id' },
      ),
      ...hired,
    ];
    const offices = addOffices(env, random, firm, city);
    // accountOf runs here, before the loop below, so publish already finds the first person's
    // account.
    const services = addServices(env, random, firm, offers, people, accountOf(env, people[0]!));
    // The services of a person are read back from what addServices drew, so that both sides of the
    // link agree. Somebody drawn for none gets an empty list.
    for (const person of people) {
      publish(person, kind, random.some(fields, random.int(1, Math.min(3, fields.length))), english, {
        lawyer_office_ids: all(random.some(offices, random.int(1, offices.length))),
        lawyer_service_ids: all(
          services.filter((service) =>
            env.get<number[]>('product.product', service, 'lawyer_service_ids').includes(person),
          ),
        ),
      });
    }
    // More people than were hired means that the firm had staff from the people seed, and those
    // firms get 1100 instead of 12.
    const seen = popularity(random, people.length > hired.length ? 1100 : 12);
    const has = chances(random, seen.views);
    // A chance that fails stores false in its field. Days stop at 28 so that the founding date
    // exists in every month, and the text from about is given the same year.
    env.write('res.partner', [firm], {
      ...contact(random, has, name, 'linked_in'),
      ...seen,
      follow_me_count: random.int(0, 240),
      lang: english ? 'en_US' : 'es_ES',
      cover_properties: cover(has, firm),
      law_firm_admin_partner: has(0.95) && people[0],
      specialization_ids: fieldIds(fields),
      street2: random.chance(0.3) && `Piso ${random.int(1, 9)}, oficina ${random.int(1, 24)}`,
      law_firm_foundation_date:
        has(0.95) &&
        `${founded}-${String(random.int(1, 12)).padStart(2, '0')}-${String(random.int(1, 28)).padStart(2, '0')}`,
      website_short_description: has(0.95) && about(random, kind, fields, founded, english),
      website_description: story(random, kind, name, city, english),
    });
  }

  /** Puts somebody into the directory. */
  function publish(id: number, kind: Kind, fields: string[], english: boolean, work: Record<string, unknown> = {}) {
    const seen = popularity(random);
    const has = chances(random, seen.views);
    const { email, ...ways } = contact(random, has, env.get('res.partner', id, 'name'), 'linkedin');
    const account = env.count('res.users', [['partner_id', '=', id]]) > 0;
    // Whoever has an account keeps the email, since it is also the login. work is spread last, so
    // a firm's links win over the values above, and people on their own get none.
    env.write('res.partner', [id], {
      ...ways,
      ...(!account && { email }),
      ...seen,
      follow_me_count: random.int(0, 160),
      lang: english ? 'en_US' : 'es_ES',
      cover_properties: cover(has, id),
      lawyer: true,
      professional_type: PROFESSIONS[kind],
      lawyer_category_id: has(0.9) && known('lawyer.category', categoryOf(fields[0]!)),
      lawyer_specialization_ids: fieldIds(fields),
      birth_date: day(-random.int(26, 68) * 365),
      experience: random.int(2, 35),
      website_short_description: has(0.92) && aboutPerson(random, kind, fields, english),
      ...work,
    });
  }
}) satisfies Seed;
