/*
 * Builds the Spanish and English prose of the demo market: a short description of a firm, one of a
 * person, and the marked-up text of a firm's page. Sentences stand in tables by kind and language,
 * and the caller's random generator picks among them. Short descriptions in Spanish open with the
 * specialisations, joined into one phrase; English ones leave them out. The page text takes its
 * points from the same table as the short description of a firm, so an edit there shows in both.
 */
import type { Random } from '../../random.ts';
import type { Kind } from './firms.ts';

/** The kind of work that a specialisation belongs to. */
const CATEGORIES: Record<string, string[]> = {
  'Asesoría de empresas': [
    'Derecho mercantil',
    'Derecho tributario',
    'Propiedad intelectual',
    'Protección de datos',
    'Derecho ambiental',
  ],
  'Familia y herencias': ['Derecho de familia', 'Herencias', 'Testamentos'],
  'Personas y trabajo': ['Derecho laboral', 'Migración', 'Derecho civil'],
  'Defensa y litigios': ['Derecho penal', 'Arbitraje'],
  'Propiedad y vivienda': ['Derecho inmobiliario', 'Escrituras públicas'],
  'Fe pública': ['Poderes notariales', 'Certificaciones', 'Legalización de firmas'],
  'Traducción escrita': ['Traducción jurada', 'Traducción jurídica', 'Traducción técnica', 'Apostillas'],
  'Interpretación oral': ['Interpretación'],
};
/**
 * The field must be spelt just as in the table, accents included: 'Herencias' gives 'Familia y
 * herencias'. One that stands in no list gives undefined in spite of the type, so a new
 * specialisation needs an entry above.
 */
export const categoryOf = (field: string) => Object.keys(CATEGORIES).find((name) => CATEGORIES[name]!.includes(field))!;

const OPENING = {
  es: [
    'Atendemos de lunes a viernes, de 9:00 a 18:00.',
    'Abierto de lunes a sábado desde las 8:30.',
    'Citas de 8:00 a 17:00; los sábados, hasta mediodía.',
    'Atención en línea todos los días; en la oficina, con cita previa.',
  ],
  en: [
    'Open Monday to Friday, 9 am to 6 pm.',
    'Evening appointments on request.',
    'Walk in on weekdays before noon, or book online.',
  ],
};

/**
 * A short description takes one line from a list and the page text asks for two, so a list needs
 * at least two. The lines go into list items as they are, which is why they must stay free of
 * characters that mean something in markup.
 */
const FIRM: Record<Kind, { es: string[]; en: string[] }> = {
  law_firm: {
    es: [
      'Acompañamos a empresas pequeñas y a sus dueños, también cuando las cosas se complican.',
      'Primero escuchamos; después le decimos con franqueza si vale la pena litigar.',
      'Un equipo pequeño que contesta el teléfono y explica cada paso sin tecnicismos.',
      'Presupuesto cerrado antes de empezar y un informe cada dos semanas.',
      'Llevamos asuntos entre varios países con colegas de confianza en cada uno.',
      'Creemos que un buen acuerdo vale más que un juicio largo.',
    ],
    en: [
      'We give plain answers and a fixed quote before we start.',
      'Small team, long memory: many of our clients have been with us for decades.',
      'We work in English and Spanish, in court and at the negotiating table.',
    ],
  },
  notary_office: {
    es: [
      'Escrituras, poderes y certificaciones el mismo día.',
      'Revisamos sus documentos por adelantado para que venga una sola vez.',
      'Firmamos también en su domicilio o en el hospital.',
    ],
    en: ['Most documents are ready within the hour.', 'Send your papers ahead and sign in one visit.'],
  },
  translation_company: {
    es: [
      'Cada texto pasa por dos pares de ojos antes de llevar sello.',
      'Traducciones con validez oficial en 48 horas.',
      'Especialistas en textos legales, médicos y técnicos.',
    ],
    en: [
      'Every page is read twice before it is stamped.',
      'Certified translations accepted by courts and universities.',
    ],
  },
};

const PERSON: Record<Kind, { es: string[]; en: string[] }> = {
  law_firm: {
    es: [
      'Explica los pasos con calma y cumple los plazos.',
      'Ha llevado más de doscientos casos hasta la sentencia.',
      'Da clases en la universidad los jueves por la tarde.',
      'Prefiere negociar; cuando no se puede, litiga.',
      'Atiende también por videollamada.',
    ],
    en: [
      'Known for short letters and clear advice.',
      'Represents families and small companies.',
      'Also available by video call.',
    ],
  },
  notary_office: {
    es: [
      'Lee cada escritura en voz alta y responde a todas las preguntas.',
      'Atiende a domicilio los miércoles.',
      'Más de una década dando fe pública.',
    ],
    en: ['Reads every deed aloud and answers every question.', 'Home visits on Wednesdays.'],
  },
  translation_company: {
    es: [
      'Inglés, francés y portugués al español.',
      'Intérprete en audiencias y congresos.',
      'Traduce contratos y patentes desde hace años.',
    ],
    en: ['Spanish, French and Portuguese into English.', 'Court interpreter and contract translator.'],
  },
};

/** "Derecho penal, migración y derecho civil" */
function series(fields: string[], and: string): string {
  // Only the first three fields count. The first keeps its capital because it opens the sentence;
  // of the others just the first letter is lowered, so a capital further in survives. No fields at
  // all give an empty string.
  const [first = '', ...others] = fields
    .slice(0, 3)
    .map((field, index) => (index ? field.charAt(0).toLowerCase() + field.slice(1) : field));
  // Taking the last one off leaves in others what commas join: two fields become "Herencias y
  // testamentos". With a single field there is nothing to take, and that field is returned alone.
  const last = others.pop();
  return last ? `${[first, ...others].join(', ')} ${and} ${last}` : first;
}

export const about = (random: Random, kind: Kind, fields: string[], founded: number, english: boolean) => {
  const lang = english ? 'en' : 'es';
  const start = english ? `At your service since ${founded}.` : `${series(fields, 'y')} desde ${founded}.`;
  // Hours are added about six times in ten. Each draw moves the generator on, so another order of
  // draws would change what the same seed yields.
  return [start, random.pick(FIRM[kind][lang]), ...(random.chance(0.6) ? [random.pick(OPENING[lang])] : [])].join(' ');
};

/**
 * In Spanish the fields form a sentence of their own: "Derecho penal y migración. Atiende también
 * por videollamada."
 */
export const aboutPerson = (random: Random, kind: Kind, fields: string[], english: boolean) =>
  english ? random.pick(PERSON[kind].en) : `${series(fields, 'y')}. ${random.pick(PERSON[kind].es)}`;

const STORY: Record<Kind, { es: string; en: string }> = {
  law_firm: {
    es: 'Empezamos en un despacho de dos mesas y hoy seguimos atendiendo a quien entra por la puerta.',
    en: 'We began with two desks and still see everyone who walks in.',
  },
  notary_office: {
    es: 'Custodiamos un archivo que cuenta la historia de varias generaciones de vecinos.',
    en: 'Our archive tells the story of several generations of neighbours.',
  },
  translation_company: {
    es: 'Nacimos traduciendo cartas de familia; hoy traducimos también sentencias y patentes.',
    en: 'We started with family letters and now translate judgments and patents, too.',
  },
};

/** The longer text of a firm's own page, as its editor leaves it: with markup. */
export const story = (random: Random, kind: Kind, name: string, city: string, english: boolean) => {
  const lang = english ? 'en' : 'es';
  const points = random
    .some(FIRM[kind][lang], 2)
    .map((text) => `<li>${text}</li>`)
    .join('');
  // An ampersand in a name must become an entity, or the markup could read it as the start of one.
  return `<p><strong>${name.replaceAll('&', '&amp;')}</strong> · ${city}</p><p>${STORY[kind][lang]}</p><ul>${points}</ul>`;
};
