import { ago } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { add, type Seed } from '../seed.ts';

const SUBTYPES = {
  'mail.mt_comment': 'Conversación',
  'mail.mt_note': 'Nota',
  'website_social_notification.mt_social_notify': 'Social',
};

type Line = readonly [author: string, minutesAgo: number, text: string];

interface Conversation {
  /** A chat of two has none. */
  readonly name?: string;
  readonly public?: 'public' | 'private';
  readonly people: readonly string[];
  /** Oldest first. */
  readonly lines: readonly Line[];
  /** What the first of the people has not seen yet. */
  readonly unread?: number;
}

const CASE: readonly Line[] = [
  ['rafael.vega', 11_500, 'Lucía, entró un caso nuevo: los herederos de la familia Quintana.'],
  ['lucia', 11_490, '¿Cuántos herederos son?'],
  ['rafael.vega', 11_488, 'Cinco, y dos viven fuera del país.'],
  ['lucia', 11_480, 'Entonces necesitamos poderes apostillados.'],
  ['rafael.vega', 11_470, 'Ya se los pedí. El de Larkhaven llega el lunes.'],
  ['lucia', 11_460, '¿Hay testamento?'],
  ['rafael.vega', 11_455, 'Uno de hace doce años, en la Notaría Cevallos.'],
  ['lucia', 11_450, 'Pido la copia certificada hoy.'],
  ['rafael.vega', 10_100, 'Llegó el poder de Larkhaven, pero está solo en inglés.'],
  ['lucia', 10_090, 'Se lo paso a Emma para la traducción.'],
  ['rafael.vega', 10_085, 'Perfecto. ¿Cuánto tarda?'],
  ['lucia', 10_050, 'Dos días, con la certificación.'],
  ['rafael.vega', 8700, 'El banco pide el acta de defunción original.'],
  ['lucia', 8690, 'La tiene la hija mayor. La llamo.'],
  ['lucia', 8600, 'Me la trae mañana a las nueve.'],
  ['rafael.vega', 8590, 'Gracias. Yo preparo el inventario de bienes.'],
  ['rafael.vega', 7300, 'El inventario está listo: una casa, dos cuentas y las acciones de la imprenta.'],
  ['lucia', 7290, '¿Quién valora las acciones?'],
  ['rafael.vega', 7280, 'Esteban conoce a un perito.'],
  ['lucia', 7275, 'Bien. Que nos pase dos presupuestos.'],
  ['rafael.vega', 5900, 'El perito empieza el jueves.'],
  ['lucia', 5890, '¿Y el hermano que no contestaba?'],
  ['rafael.vega', 5880, 'Ya firmó. Solo pidió ver el borrador antes que los demás.'],
  ['lucia', 5870, 'Mejor que lo reciban todos a la vez.'],
  ['rafael.vega', 5865, 'De acuerdo, lo envío el viernes a los cinco.'],
  ['lucia', 4400, 'Leí el borrador. La cláusula de la casa no dice quién paga el impuesto.'],
  ['rafael.vega', 4390, 'Lo corrijo: a partes iguales.'],
  ['lucia', 4380, 'Y falta el número de registro.'],
  ['rafael.vega', 4300, 'Corregido. ¿Lo enviamos?'],
  ['lucia', 4290, 'Adelante.'],
  ['rafael.vega', 1600, 'Los cinco están conformes.'],
  ['lucia', 1590, '¡Qué buena noticia!'],
  ['lucia', 1500, '¿Nos vemos a las diez para la firma?'],
  ['rafael.vega', 1490, 'Sí, en la sala pequeña.'],
];

const CONVERSATIONS: readonly Conversation[] = [
  {
    people: ['lucia', 'cliente'],
    unread: 2,
    lines: [
      ['cliente', 3000, 'Buenos días, ¿ya está lista la minuta de la compraventa?'],
      ['lucia', 2950, 'Buenos días, Carlos. La reviso hoy y se la envío por la tarde.'],
      ['cliente', 95, 'Gracias. ¿Qué documentos debo llevar a la notaría?'],
      ['cliente', 94, 'Tengo la cédula y la escritura anterior.'],
    ],
  },
  {
    people: ['lucia', 'emma.bennett'],
    unread: 1,
    lines: [['emma.bennett', 40, 'The certified translation is ready. Shall I send it to your office?']],
  },
  { people: ['lucia', 'rafael.vega'], lines: CASE },
  {
    people: ['lucia', 'rosario.cevallos'],
    lines: [
      ['lucia', 5800, 'Buenas tardes, Rosario. ¿Tienen lugar para una firma el martes?'],
      ['rosario.cevallos', 5700, 'Buenas tardes. ¿A las once y media les queda bien?'],
      ['lucia', 5690, 'Perfecto, vamos cuatro personas.'],
    ],
  },
  {
    people: ['cliente', 'rosario.cevallos'],
    unread: 1,
    lines: [
      ['cliente', 400, '¿Cuánto cuesta reconocer una firma?'],
      ['rosario.cevallos', 380, 'Doce dólares por documento, y se hace en el momento.'],
    ],
  },
  {
    name: 'Sucesión Quintana',
    public: 'private',
    people: ['lucia', 'rafael.vega', 'camila.robles', 'ventas'],
    unread: 1,
    lines: [
      ['rafael.vega', 7200, 'Abrí este canal para todo lo de la sucesión.'],
      ['camila.robles', 7100, 'El registro ya tiene la solicitud.'],
      ['camila.robles', 300, 'El registro pide una copia más del plano.'],
    ],
  },
  {
    name: 'Novedades de la red',
    public: 'public',
    people: ['lucia', 'rosario.cevallos', 'emma.bennett', 'cliente'],
    lines: [
      ['rosario.cevallos', 20_000, 'Desde este mes atendemos también los sábados por la mañana.'],
      ['emma.bennett', 9000, 'We now translate from Portuguese, too.'],
    ],
  },
  {
    name: 'Derecho laboral',
    public: 'public',
    people: ['rafael.vega', 'camila.robles'],
    lines: [['camila.robles', 6000, '¿Alguien tiene un modelo de acuerdo de teletrabajo?']],
  },
  {
    name: 'Compraventa de inmuebles',
    public: 'public',
    people: ['rosario.cevallos', 'nicolas.duarte'],
    lines: [['nicolas.duarte', 3000, 'Cambió el formulario del impuesto municipal.']],
  },
  {
    name: 'Legal English',
    public: 'public',
    people: ['emma.bennett', 'henry.sullivan'],
    lines: [['emma.bennett', 12_000, 'Word of the week: “hereinafter”.']],
  },
];

const partner = (env: Env, name: string) => env.ref(`partner.${name}@example.com`);

export function notify(
  env: Env,
  reader: string,
  author: string,
  minutes: number,
  text: string,
  url: string | false,
  read = false,
) {
  const [to, from] = [partner(env, reader), partner(env, author)];
  env.create('mail.message', {
    author_id: from,
    body: `<p><b>${env.get<string>('res.partner', from, 'name')}</b> ${text}</p>`,
    date: ago({ minutes }),
    create_date: ago({ minutes }),
    message_type: 'notification',
    model: 'res.partner',
    res_id: to,
    url,
    subtype_id: env.ref('website_social_notification.mt_social_notify'),
    partner_ids: [to],
    needaction_partner_ids: read ? [] : [to],
  });
}

export default ((env, random) => {
  for (const [ref, name] of Object.entries(SUBTYPES)) add(env, 'mail.message.subtype', { name }, ref);

  CONVERSATIONS.forEach(({ name, public: access = 'private', people, lines, unread = 0 }, index) => {
    const partners = people.map((one) => partner(env, one));
    const channel = env.create('mail.channel', {
      name: name ?? partners.map((id) => env.get<string>('res.partner', id, 'name')).join(', '),
      channel_type: name ? 'channel' : 'chat',
      public: access,
      uuid: `00000000-0000-4000-8000-${String(index).padStart(12, '0')}`,
      channel_partner_ids: partners,
    });
    const messages = lines.map(([author, minutes, text]) =>
      env.create('mail.message', {
        model: 'mail.channel',
        res_id: channel,
        channel_ids: [channel],
        author_id: partner(env, author),
        body: `<p>${text}</p>`,
        date: ago({ minutes }),
        message_type: 'comment',
        subtype_id: env.ref('mail.mt_comment'),
      }),
    );
    partners.forEach((partner_id, place) => {
      const seen = messages.at(place ? -1 : -1 - unread) ?? false;
      env.create('mail.channel.partner', { channel_id: channel, partner_id, seen_message_id: seen });
    });
  });

  const link = (model: string, id: number) => env.get<string>(model, id, 'website_url');
  const firm = env.ref('firm.andrade');
  const services = env.search('product.product', [['law_firm_id', '=', firm]]);
  notify(env, 'lucia', 'gabriela.molina', 25, 'comentó tu publicación.', false);
  notify(env, 'lucia', 'valentina.zambrano', 180, 'indicó que le gusta tu firma.', link('res.partner', firm));
  notify(env, 'lucia', 'cliente', 1300, 'pregunta por uno de tus servicios.', link('product.product', services[0]!));
  notify(
    env,
    'cliente',
    'rosario.cevallos',
    90,
    'publicó una oferta que puede interesarte.',
    link('res.partner', env.ref('firm.cevallos')),
  );

  const authors = [
    'gabriela.molina',
    'henry.sullivan',
    'valentina.zambrano',
    'joaquin.espinosa',
    'ines.villacis',
    'cliente',
  ];
  for (let days = 2; days < 34; days++) {
    const service = random.pick(services);
    notify(
      env,
      'lucia',
      random.pick(authors),
      days * 1440 + random.int(0, 600),
      `indicó que le gusta «${env.get<string>('product.product', service, 'name')}».`,
      link('product.product', service),
      true,
    );
  }
}) satisfies Seed;
