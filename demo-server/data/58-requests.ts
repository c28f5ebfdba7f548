import { newOffer } from '../areas/offers.ts';
import { publishRequest } from '../areas/requests.ts';
import { ago, day } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import type { Random } from '../random.ts';
import type { Seed } from '../seed.ts';
import { ENGLISH_SERVICES, EXPERT_SERVICES, SERVICES } from './market/services.ts';

/** The fields under which requests are published, and those that belong to them. */
const CATEGORIES: Record<string, string[]> = {
  'Derecho de familia': ['Herencias', 'Testamentos'],
  'Derecho civil': ['Derecho inmobiliario', 'Arbitraje', 'Escrituras públicas'],
  'Derecho mercantil': ['Propiedad intelectual', 'Derecho tributario', 'Protección de datos', 'Derecho ambiental'],
  'Derecho laboral': ['Migración'],
  Certificaciones: ['Poderes notariales', 'Legalización de firmas'],
  'Traducción jurídica': ['Traducción jurada', 'Traducción técnica', 'Interpretación', 'Apostillas'],
};

interface Request {
  text: string;
  /** none for an urgent request */
  category?: string;
  field?: string;
  /** which of the services that fit are offered */
  service?: string;
}

const FAMILY = { category: 'Derecho de familia', field: 'Derecho de familia' };
const PENAL = { field: 'Derecho penal' };

const REQUESTS: Request[] = [
  { ...FAMILY, text: 'Mi esposo y yo nos separamos de común acuerdo. Tenemos dos hijos y una casa a medio pagar.' },
  { ...PENAL, text: 'Mi hijo está detenido desde anoche y la audiencia es mañana a las nueve.' },
  {
    category: 'Derecho civil',
    field: 'Derecho inmobiliario',
    text: 'El dueño no me devuelve la garantía del departamento.\nTengo fotos del día en que lo entregué.',
  },
  { ...FAMILY, text: 'El padre de mi hija dejó de pagar los alimentos hace cuatro meses.' },
  {
    category: 'Derecho laboral',
    field: 'Derecho laboral',
    text: 'Me despidieron después de once años y la liquidación no me cuadra.',
  },
  { ...FAMILY, text: 'Quiero acordar un régimen de visitas sin llegar a juicio, si es posible.' },
  { ...PENAL, text: 'Recibí una citación como testigo de una estafa y no sé si debo ir con abogado.' },
  {
    category: 'Derecho mercantil',
    field: 'Derecho mercantil',
    text: 'Vamos a abrir una panadería entre tres socios: ¿qué compañía nos conviene?',
  },
  { ...FAMILY, text: 'Nos casamos en agosto y queremos firmar capitulaciones antes de la boda.' },
  {
    category: 'Derecho de familia',
    field: 'Herencias',
    text: 'Mi padre falleció sin testamento. Somos cuatro hermanos y uno vive en el extranjero.',
  },
  { ...PENAL, text: 'Chocaron mi auto estacionado y ahora me acusan a mí de haber huido.' },
  { ...FAMILY, text: 'Necesito aumentar la pensión de alimentos: mi hijo empieza la universidad.' },
  {
    category: 'Certificaciones',
    field: 'Poderes notariales',
    text: 'Necesito un poder para que mi hermana venda mi auto mientras estoy de viaje.',
  },
  { ...FAMILY, text: 'Mi expareja quiere mudarse de ciudad con los niños y no estoy de acuerdo.' },
  {
    category: 'Traducción jurídica',
    field: 'Traducción jurada',
    text: 'Traducción jurada de un título y un récord académico, nueve páginas en total.',
  },
  { field: 'Derecho laboral', text: 'Mañana me hacen firmar una renuncia. ¿Qué debo hacer?' },
];

/** What the client of the demo has asked for: with offers to compare, without any yet, won, and given up. */
const OWN: (Request & { days: number; until?: number; offers: number; won?: boolean; withdrawn?: boolean })[] = [
  {
    days: 64,
    offers: 2,
    won: true,
    category: 'Derecho mercantil',
    field: 'Propiedad intelectual',
    service: 'Registro de una marca',
    text: 'Quiero registrar la marca de mi cafetería.',
  },
  {
    days: 40,
    offers: 0,
    withdrawn: true,
    category: 'Traducción jurídica',
    field: 'Traducción jurada',
    text: 'Traducción al inglés de mi partida de nacimiento.',
  },
  {
    days: 6,
    until: 24,
    offers: 3,
    category: 'Derecho civil',
    field: 'Derecho inmobiliario',
    service: 'Compraventa de una vivienda',
    text: 'Voy a comprar una vivienda usada.\nNecesito que alguien revise la promesa de compraventa y los gravámenes antes de firmar.',
  },
  {
    days: 2,
    until: 3,
    offers: 0,
    field: 'Derecho laboral',
    text: 'Me citaron a una audiencia por una demanda laboral de un antiguo empleado.',
  },
  // the newest of all, in Lucía's field: it heads her list as well as his
  {
    days: 1,
    until: 20,
    offers: 2,
    ...FAMILY,
    service: 'Divorcio de mutuo acuerdo',
    text: 'Mi esposa y yo queremos un divorcio de mutuo acuerdo. No tenemos hijos, pero sí un local en común.',
  },
];

const OF_THE_FIRM: Request = {
  category: 'Traducción jurídica',
  field: 'Traducción jurada',
  service: 'Traducción jurada de un título universitario',
  text: 'Traducción jurada al inglés de mi título de abogada, para postular a una maestría.',
};

/** Which field a service belongs to. */
function fieldsOfServices(env: Env) {
  const offers = [SERVICES, ENGLISH_SERVICES].flatMap((kinds) => Object.values(kinds).flat()).concat(EXPERT_SERVICES);
  const known = new Map(
    offers.map(([name, , , field]) => [name, env.search('kexa.specialization', [['name', '=', field]])[0]]),
  );
  for (const service of env.search('product.product', [['law_firm_id', '!=', false]])) {
    env.write('product.product', [service], {
      specialization_id: known.get(env.get('product.product', service, 'name')) ?? false,
      write_date: env.get('product.product', service, 'write_date'),
    });
  }
}

function answer(
  env: Env,
  random: Random,
  order: number,
  client: number,
  { count, days, service: wanted }: { count: number; days: number; service?: string },
): number[] {
  const taken = env
    .search('sale.order.line', [['order_id.partner_id', '=', client]])
    .map((line) => env.get('sale.order.line', line, 'product_id'));
  const services = env.search('product.product', [
    ['id', 'in', env.get('network.order', order, 'match_product_ids')],
    ['id', 'not in', taken],
    ['law_firm_id.law_firm_admin_partner', '!=', false],
    ...(wanted ? [['name', '=', wanted]] : []),
  ]);
  return random.some(services, count).map((service, index) => {
    const price =
      Math.round((env.get<number>('product.product', service, 'list_price') * random.int(80, 115)) / 500) * 5 || 20;
    const { order: offer } = newOffer(env, client, service, price);
    const date = ago({ days: Math.max(0, days - 1), hours: 5 * (count - index) });
    env.write('sale.order', [offer], {
      network_order_id: order,
      date_order: date,
      create_date: date,
      validity_date: day(15 + index),
    });
    return offer;
  });
}

export default ((env, random) => {
  const named = (name: string) => env.search('kexa.specialization', [['name', '=', name]])[0]!;
  for (const [name, fields] of Object.entries(CATEGORIES))
    env.write('kexa.specialization', fields.map(named), { parent_id: named(name) });
  fieldsOfServices(env);

  const publish = (
    client: number,
    { text, category, field }: Request,
    days: number,
    conclusion_date: string | false,
  ) => {
    const date = ago({ days, hours: random.int(0, 9) });
    return publishRequest(
      env,
      client,
      {
        description: text,
        category_id: category ? named(category) : 0,
        specialization_ids: field ? [named(field)] : [],
      },
      { date, create_date: date, conclusion_date },
    );
  };

  const people = ['gabriela.molina', 'henry.sullivan', 'valentina.zambrano', 'joaquin.espinosa', 'ines.villacis'].map(
    (name) => env.ref(`partner.${name}@example.com`),
  );
  for (let days = 61; days > 1; days--) {
    const client = random.pick(people);
    const order = publish(
      client,
      REQUESTS[days % REQUESTS.length]!,
      days,
      random.chance(0.6) && day(random.int(2, 40)),
    );
    const [first] = answer(env, random, order, client, { days, count: random.pick([0, 0, 1, 2, 3]) });
    if (first && days > 20 && random.chance(0.3)) env.write('sale.order', [first], { state: 'sale' });
  }
  const client = env.ref('partner.cliente@example.com');
  for (const { days, until, offers, won, withdrawn, ...request } of OWN) {
    const order = publish(client, request, days, !!until && day(until));
    const [first] = answer(env, random, order, client, { days, count: offers, service: request.service });
    if (won) env.write('sale.order', [first!], { state: 'sale' });
    if (withdrawn) env.write('network.order', [order], { withdrawn });
  }
  const lawyer = env.ref('partner.lucia@example.com');
  const translation = publish(lawyer, OF_THE_FIRM, 8, day(12));
  answer(env, random, translation, lawyer, { days: 8, count: 2, service: OF_THE_FIRM.service });
}) satisfies Seed;
