import type { Env } from '../orm/env.ts';
import type { Random } from '../random.ts';

export const WOMEN = ['Lucía', 'Camila', 'Valentina', 'Daniela', 'Gabriela', 'Mariana', 'Paula', 'Carolina', 'Emma', 'Olivia', 'Rosario', 'Inés', 'Teresa', 'Sofía', 'Grace'];
export const MEN = ['Mateo', 'Andrés', 'Sebastián', 'Nicolás', 'Tomás', 'Javier', 'Esteban', 'Rafael', 'Henry', 'Oliver', 'Ignacio', 'Martín', 'Diego', 'Joaquín', 'Walter'];
export const SURNAMES = [
  'Andrade', 'Vega', 'Salazar', 'Cevallos', 'Mendoza', 'Paredes', 'Robles', 'Ibarra', 'Quintana', 'Fuentes', 'Navarro', 'Ortega', 'Bennett', 'Carter',
  'Villacís', 'Espinosa', 'Luna', 'Herrera', 'Peralta', 'Arroyo', 'Molina', 'Hayes', 'Sullivan', 'Rivas', 'Zambrano', 'Benítez', 'Cárdenas', 'Duarte',
];
export const STREETS = ['Av. de los Robles', 'Calle Mayor', 'Av. Libertad', 'Calle del Molino', 'Paseo del Río', 'Calle Olmedo', 'Av. 9 de Octubre', 'Main Street', 'Calle Larga', 'Plaza Vieja'];

export const sexOf = (name: string) => (WOMEN.includes(name.split(' ')[0]!) ? 'f' : 'm');

/** Country, region and city that belong together, for an address. */
export function place(env: Env, random: Random) {
  const id = random.pick(env.search('res.city'));
  const state = env.get<number>('res.city', id, 'state_id');
  return { city: env.get<string>('res.city', id, 'name'), state_id: state, country_id: env.get<number>('res.country.state', state, 'country_id') };
}

export const street = (random: Random) => `${random.pick(STREETS)} ${random.int(2, 480)}`;
export const phone = (random: Random) => `+593 2 555 0${random.int(100, 999)}`;

/** "José Núñez" as the front of an e-mail address: jose.nunez */
export const plain = (name: string) => name.normalize('NFD').replace(/[^\w\s]/g, '').toLowerCase().trim().replace(/\s+/g, '.');
