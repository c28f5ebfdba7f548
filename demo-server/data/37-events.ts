import { ago, day } from '../orm/dates.ts';
import { add, type Seed } from '../seed.ts';

/** Days from now (before it with a minus), hours that it lasts, name, type, price of a seat, what it is about. */
const EVENTS: [days: number, hours: number, name: string, type: string, price: number, about: string][] = [
  [
    -210,
    3,
    'Jornada de puertas abiertas en la notaría',
    'Encuentro',
    0,
    'Visitas guiadas al archivo y consultas breves sin costo.',
  ],
  [
    -160,
    8,
    'Congreso de derecho ambiental',
    'Congreso',
    120,
    'Ríos, bosques y ciudades: fallos recientes y lo que viene.',
  ],
  [
    -121,
    2,
    'Taller: leer un contrato sin perderse',
    'Taller',
    15,
    'Trae tu contrato de arriendo o de trabajo y lo leemos en grupo.',
  ],
  [
    -95,
    2,
    'Webinar: remote work across borders',
    'En línea',
    0,
    'Visas, taxes and contracts for people who work from anywhere.',
  ],
  [-64, 4, 'Encuentro de traductores jurados', 'Encuentro', 10, 'Tarifas, sellos digitales y café.'],
  [-33, 3, 'Herencias sin peleas', 'Charla', 0, 'Cómo hablar de un testamento en familia, con casos reales.'],
  [-12, 6, 'Feria de empleo jurídico', 'Feria', 0, 'Bufetes y notarías conocen a quienes acaban de graduarse.'],
  [-3, 2, 'Club de lectura: novelas de juicios', 'Encuentro', 5, 'Una novela, un caso y mucha conversación.'],
  [0, 5, 'Consultorio jurídico en la plaza', 'Encuentro', 0, 'Quince minutos con una abogada o un abogado, sin cita.'],
  [2, 2, 'Taller: cómo registrar tu marca', 'Taller', 20, 'De la búsqueda previa al certificado, paso a paso.'],
  [5, 3, 'Desayuno de notarias y notarios', 'Encuentro', 12, 'Firma electrónica: qué cambia y qué no.'],
  [9, 2, 'Workshop: certified translations for beginners', 'Taller', 25, 'What a court expects to see, page by page.'],
  [
    13,
    8,
    'Feria del Libro Jurídico',
    'Feria',
    0,
    'Más de cuarenta editoriales, firmas de autores y una sala para niños.',
  ],
  [
    18,
    2,
    'Charla: comprar tu primera vivienda',
    'Charla',
    0,
    'Promesa, escritura, impuestos y los errores que salen caros.',
  ],
  [
    24,
    16,
    'Congreso Interamericano de Arbitraje y Mediación de Costa Alta',
    'Congreso',
    180,
    'Dos días de ponencias, simulacros de audiencia y mesas de trabajo.',
  ],
  [
    31,
    3,
    'Curso breve de derecho laboral para pequeñas empresas',
    'Curso',
    45,
    'Contratos, vacaciones y despidos explicados con ejemplos.',
  ],
  [38, 2, 'Online Q&A: moving to Northmark', 'En línea', 0, 'Ask our immigration lawyers anything.'],
  [47, 4, 'Noche de los archivos abiertos', 'Encuentro', 0, 'Escrituras de hace dos siglos, leídas en voz alta.'],
  [
    60,
    3,
    'Taller de interpretación en audiencias',
    'Taller',
    35,
    'Práctica con casos grabados y retroalimentación inmediata.',
  ],
  [75, 10, 'Carrera solidaria Toga y Zapatillas', 'Deporte', 8, 'Diez kilómetros para financiar la defensa gratuita.'],
  [110, 8, 'Cumbre de protección de datos', 'Congreso', 95, 'Autoridades, empresas y ciudadanos en la misma sala.'],
];

/** From the full hour of a day until so many hours later. */
function hoursOf(days: number, from: number, hours: number): string[] {
  const start = Date.parse(`${day(days)}T${from}:00:00Z`);
  return [start, start + hours * 3_600_000].map((time) => new Date(time).toISOString().slice(0, 19).replace('T', ' '));
}

export default ((env, random) => {
  const firms = env.search('res.partner', [
    ['law_firm', '=', true],
    ['law_firm_admin_partner', '!=', false],
  ]);
  const guests = env.search('res.partner', [['customer', '=', true]]);
  const types = new Map<string, number>();
  for (const [days, hours, name, type, price, website_short_description] of EVENTS) {
    if (!types.has(type)) types.set(type, env.create('event.type', { name: type }));
    const organizer = random.pick(firms);
    const admin = env.get<number>('res.partner', organizer, 'law_firm_admin_partner');
    const [begins, ends] = days
      ? hoursOf(days, random.pick([14, 15, 20, 23]), hours)
      : [ago({ hours: -1 }), ago({ hours: -1 - hours })].map((time) => `${time.slice(0, 14)}00:00`);
    const views = random.int(40, 900);
    const seats_max = random.pick([0, 0, 30, 60, 120]);
    const past = days < 0;
    const deadline = price > 0 && day(days - 1);
    add(env, 'event.event', {
      name,
      website_short_description,
      description: `<p>${website_short_description}</p><p>${random.pick(['Cupos limitados.', 'Habrá certificado de asistencia.', 'Con refrigerio.', 'Acceso sin escaleras.'])}</p>`,
      event_type_id: types.get(type),
      color: [...types.keys()].indexOf(type) + 1,
      organizer_id: organizer,
      address_id: type !== 'En línea' && organizer,
      partner_id: admin,
      country_id: env.get('res.partner', organizer, 'country_id'),
      date_begin: begins,
      date_end: ends,
      state: name.startsWith('Club') ? 'cancel' : past ? 'done' : 'confirm',
      website_published: true,
      seats_availability: seats_max ? 'limited' : 'unlimited',
      seats_max,
      seats_min: random.pick([0, 5, 10]),
      company_id: env.ref('base.main_company'),
      user_id: env.ref('user.lucia@example.com'),
      twitter_hashtag:
        random.chance(0.7) &&
        name
          .split(/[\s:]+/)
          .filter((word) => /^\p{Lu}/u.test(word))
          .slice(0, 3)
          .join(''),
      views,
      likes: Math.round(views / random.int(6, 20)),
      dislikes: random.int(0, 4),
      generic_group_id: [[0, 0, { name, partner_id: admin }]],
      event_ticket_ids: [
        [0, 0, { name: 'Entrada general', price, deadline }],
        ...(price > 40 ? [[0, 0, { name: 'Estudiantes', price: price / 2, deadline }]] : []),
      ],
      registration_ids: random
        .some(guests, random.int(0, guests.length))
        .map((partner_id) => [0, 0, { partner_id, state: past ? 'done' : random.pick(['draft', 'open', 'open']) }]),
    });
  }
}) satisfies Seed;
