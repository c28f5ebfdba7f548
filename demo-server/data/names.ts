/*
 * Makes up people and addresses for the demo data. Names come from fixed lists by language, and
 * the sex of a person can be read back from the given name by the same lists. Cities, states and
 * countries are looked up in the env instead, so that an address refers to records that exist
 * there. Whatever is left to chance is drawn from the generator passed in.
 */
import type { Env } from '../orm/env.ts';
import type { Random } from '../random.ts';

// prettier-ignore
const WOMEN = {
  es: [
    'Lucía', 'Camila', 'Valentina', 'Daniela', 'Gabriela', 'Mariana', 'Paula', 'Carolina', 'Rosario', 'Inés', 'Teresa', 'Sofía', 'Marta', 'Renata', 'Beatriz', 'Jimena', 'Elvira',
    'María', 'Adriana', 'Ximena', 'Pilar', 'Noelia', 'Amparo', 'Graciela', 'Nuria', 'Catalina',
  ],
  en: ['Emma', 'Olivia', 'Grace', 'Hannah', 'Charlotte', 'Abigail', 'Ruth', 'Margaret'],
};
// prettier-ignore
const MEN = {
  es: [
    'Mateo', 'Andrés', 'Sebastián', 'Nicolás', 'Tomás', 'Javier', 'Esteban', 'Rafael', 'Ignacio', 'Martín', 'Diego', 'Joaquín', 'Hugo', 'Ramiro', 'Gonzalo', 'Emilio', 'Leandro',
    'Fabián', 'Óscar', 'Julián', 'Bruno', 'Víctor', 'Aurelio', 'Germán', 'Iván',
  ],
  en: ['Henry', 'Oliver', 'Walter', 'Samuel', 'George', 'Theodore', 'Edmund', 'Philip'],
};
// prettier-ignore
const SURNAMES = {
  es: [
    'Andrade', 'Vega', 'Salazar', 'Cevallos', 'Mendoza', 'Paredes', 'Robles', 'Ibarra', 'Quintana', 'Fuentes', 'Navarro', 'Ortega', 'Villacís', 'Espinosa', 'Luna', 'Herrera', 'Peralta',
    'Arroyo', 'Molina', 'Rivas', 'Zambrano', 'Benítez', 'Cárdenas', 'Duarte', 'Barrientos', 'Santamaría', 'Olivares', 'Peña', 'Iturbe', 'Montalvo', 'Escalante', 'Urrutia', 'Bermúdez', 'Lizárraga',
  ],
  en: ['Bennett', 'Carter', 'Hayes', 'Sullivan', 'Whitlock', 'Harlow', 'Pemberton', 'Ashdown', 'Lockhart', 'Fairbanks'],
};

export function personName(random: Random, lang: 'es' | 'en'): string {
  const given = random.pick([...WOMEN[lang], ...MEN[lang]]);
  // Spanish names carry two surnames about six times in ten, English ones always one; the language
  // is tested first, so an English name spends no draw on the question.
  const surnames = random.some(SURNAMES[lang], lang === 'es' && random.chance(0.6) ? 2 : 1);
  return [given, ...surnames].join(' ');
}
export const STREETS = [
  'Av. de los Robles',
  'Calle Mayor',
  'Av. Libertad',
  'Calle del Molino',
  'Paseo del Río',
  'Calle Olmedo',
  'Paseo de los Tilos',
  'Main Street',
  'Calle Larga',
  'Plaza Vieja',
];

/**
 * Relies on the given name coming first, as personName puts it. A first word missing from the
 * lists of women, accents included, counts as 'm'.
 */
export const sexOf = (name: string) => ([...WOMEN.es, ...WOMEN.en].includes(name.split(' ')[0]!) ? 'f' : 'm');

/** Country, region and city that belong together, for an address. */
export function place(env: Env, random: Random, city?: string) {
  const id = city ? env.ref(`city.${city}`) : random.pick(env.search('res.city'));
  // The state is read from the city and the country from the state, so the three cannot contradict
  // one another.
  const state = env.get<number>('res.city', id, 'state_id');
  return {
    city: env.get<string>('res.city', id, 'name'),
    state_id: state,
    country_id: env.get<number>('res.country.state', state, 'country_id'),
  };
}

export const street = (random: Random) => `${random.pick(STREETS)} ${random.int(2, 480)}`;
/**
 * The range keeps to five digits, with no leading zero.
 */
export const zip = (random: Random) => String(random.int(10_100, 99_800));

/** Mostly with the country's code; some write theirs as they dial it at home. */
export const phone = (random: Random) => `${random.chance(0.9) ? '+593 2' : '02'} 555 0${random.int(100, 999)}`;

/** "José Núñez" as the front of an e-mail address: jose.nunez */
export const plain = (name: string) =>
  name
    .normalize('NFD')
    .replace(/[^\w\s]/g, '')
    .toLowerCase()
    .trim()
    .replace(/\s+/g, '.');
