import { ago, day } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import type { Random } from '../random.ts';
import { add, type Seed } from '../seed.ts';
import { addPartner } from './30-people.ts';

const STAGES = [
  ['Nueva', 10],
  ['Calificada', 30],
  ['Propuesta enviada', 60],
  ['Negociación', 80],
  ['Ganada', 100],
] as const;
const COMPANIES = [
  'Viñedos Altamira',
  'Panaderías Santa Eulalia',
  'Textiles Roca y Hermanos',
  'Clínica Dental Bahía',
  'Café Nómada',
  'Florícola El Rosal',
  'Transportes Cordillera',
  'Hostal La Merced',
  'Constructora Pichincha',
  'Lácteos San Isidro',
  'Ferretería Central',
  'Colegio Nuevo Mundo',
  'Agroexportadora del Sur',
  'Imprenta Quitumbe',
];
/** What people need of a law firm, and what it brings in. */
const NEEDS = [
  ['Constitución de sociedad familiar', 1200],
  ['Renegociación de arrendamientos comerciales', 8400],
  ['Traducción jurada de estatutos', 950],
  ['Reclamación de impagos', 6800],
  ['Asesoría laboral anual', 12000],
  ['Registro de marca', 780],
  ['Divorcio de mutuo acuerdo', 900],
  ['Compraventa de un departamento', 1500],
  ['Contrato de franquicia', 4200],
  ['Sucesión y testamento', 2100],
  ['Visa de trabajo para un técnico', 650],
  ['Despido intempestivo', 1800],
  ['Poder notarial para el exterior', 180],
  ['Protección de datos personales', 3600],
  ['Fusión con una empresa vecina', 18500],
  ['Permiso de funcionamiento', 480],
  ['Acuerdo entre socios', 1350],
  ['Litigio por linderos', 5200],
  ['Reforma de estatutos', 870],
  ['Contrato de distribución', 2700],
  ['Defensa ante el servicio de rentas', 7400],
  ['Adopción de un menor', 1600],
  ['Licencia de un programa propio', 2300],
] as const;
const TAGS = ['Empresa', 'Familia', 'Urgente', 'Cliente habitual', 'Exterior', 'Inmuebles'];
const REASONS = ['Demasiado caro', 'Eligió otra firma', 'Ya no lo necesita', 'No responde'];
const ACTIVITIES = ['Llamada', 'Correo', 'Reunión', 'Enviar propuesta'];
const TITLES = [
  'Pedir los documentos que faltan',
  'Confirmar el presupuesto',
  'Acordar la fecha de la firma',
  'Revisar la propuesta',
];
const NOTES =
  'Prefiere que le escriban por la mañana.\nTiene la documentación al día y pide una respuesta por escrito.';
const TALK = [
  '<p>Hablé con el cliente: le interesa, pero quiere comparar precios.</p>',
  '<p>Envié la propuesta. Responde esta semana.</p>',
  '<p>Pide que la reunión sea en su oficina.</p>',
  '<p>¿Podemos ofrecer el pago en dos partes?</p>',
];

/** On a full or half hour of the office's day, so many days ago. */
export const meetingAt = (age: number, slot: number) => `${day(-age)} ${14 + (slot % 7)}:${slot % 2 ? '30' : '00'}:00`;

const names = (env: Env, model: string, list: readonly string[]) =>
  list.map((name, color) => add(env, model, { name, ...(model === 'crm.lead.tag' && { color: color + 1 }) }));

function messages(env: Env, random: Random, lead: number, days: number) {
  for (let index = random.int(1, 4); index; index--) {
    const partner = env.ref(`partner.${random.pick(['lucia', 'ventas', 'rafael.vega'])}@example.com`);
    add(env, 'mail.message', {
      model: 'crm.lead',
      res_id: lead,
      author_id: partner,
      body: random.pick(TALK),
      message_type: 'comment',
      subtype_id: env.ref('mail.mt_note'),
      date: ago({ days: (days * index) / 5 }),
      create_date: ago({ days: (days * index) / 5 }),
      ...(random.chance(0.2) && { needaction_partner_ids: [env.ref('partner.lucia@example.com')] }),
    });
  }
}

export default ((env, random) => {
  const company_id = env.ref('base.main_company');
  const teams = ['Ventas directas', 'Alianzas'].map((name, index) =>
    add(env, 'crm.team', { name }, index ? `team.${index}` : 'team.sales'),
  );
  const stages = STAGES.map(([name, probability], sequence) =>
    add(env, 'crm.stage', { name, probability, sequence, fold: probability === 100 }, `stage.${sequence}`),
  );
  const [tags, reasons, activities, campaigns, media, sources] = [
    names(env, 'crm.lead.tag', TAGS),
    names(env, 'crm.lost.reason', REASONS),
    names(env, 'crm.activity', ACTIVITIES),
    names(env, 'utm.campaign', ['Feria de emprendedores', 'Boletín de otoño']),
    names(env, 'utm.medium', ['Correo', 'Sitio web', 'Teléfono']),
    names(env, 'utm.source', ['Recomendación', 'Buscador', 'Red de firmas']),
  ];
  for (const name of COMPANIES) addPartner(env, random, { name, is_company: true, customer: true });
  const clients = env.search('res.partner', [['customer', '=', true]]);
  const [lucia, ventas, rafael] = ['lucia', 'ventas', 'rafael.vega'].map((name) => env.ref(`user.${name}@example.com`));

  for (let index = 0; index < 150; index++) {
    const [name, revenue] = NEEDS[index % NEEDS.length]!;
    const isLead = index % 4 === 0;
    const lost = index % 11 === 5;
    const partner_id = isLead && random.chance(0.3) ? false : random.pick(clients);
    const stage = isLead ? 0 : random.int(0, STAGES.length - 1);
    const age = random.int(0, 400);
    const planned = !lost && stage < 4 && random.chance(0.6);
    const about = (field: string) => partner_id && env.get(`res.partner`, partner_id, field);
    const lead = add(env, 'crm.lead', {
      name,
      type: isLead ? 'lead' : 'opportunity',
      partner_id,
      company_id,
      active: !lost,
      contact_name: about('name') || 'Marta Quiroga',
      email_from: about('email') || 'marta.quiroga@example.com',
      phone: about('phone'),
      city: about('city'),
      country_id: about('country_id'),
      team_id: random.chance(0.8) ? teams[0] : teams[1],
      user_id: random.pick([lucia, lucia, ventas, ventas, rafael, false]),
      stage_id: stages[stage],
      probability: lost ? 0 : STAGES[stage]![1],
      planned_revenue: isLead ? revenue : Math.round((revenue * random.int(80, 130)) / 1000) * 10,
      priority: String(random.int(0, 3)),
      tag_ids: [[6, 0, random.some(tags, random.int(0, 2))]],
      lost_reason: lost && random.pick(reasons),
      supervisory: random.chance(0.3) && rafael,
      description: random.chance(0.4) && NOTES,
      create_date: meetingAt(age + 1, random.int(0, 9)),
      date_deadline: random.chance(0.9) && day(random.int(-20, 90)),
      campaign_id: random.chance(0.3) && random.pick(campaigns),
      medium_id: random.pick(media),
      source_id: random.chance(0.7) && random.pick(sources),
      additional_requests: random.chance(0.2),
      additional_requests_state: random.chance(0.5) && 'quoted',
      ...(planned && {
        next_activity_id: random.pick(activities),
        title_action: random.pick(TITLES),
        date_action: day(random.int(-6, 12)),
      }),
    });
    if (index % 3 === 0) messages(env, random, lead, age);
    if (index % 5 === 1)
      add(env, 'calendar.event', {
        name: `Reunión: ${name}`,
        opportunity_id: lead,
        user_id: lucia,
        start: meetingAt(random.int(-20, 5), index),
        duration: 1,
        partner_ids: partner_id ? [partner_id] : [],
      });
  }
}) satisfies Seed;
