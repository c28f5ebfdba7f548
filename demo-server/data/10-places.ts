/*
 * Seeds one currency and then the geography as a tree: every state is stored with the id of its
 * country, every city with the id of its state. The same table is flattened into CITIES, which the
 * firms seed uses to choose cities and to place offices on the map.
 */
import { add, type Seed } from '../seed.ts';

type Point = [latitude: number, longitude: number];

const PLACES: Record<string, Record<string, Record<string, Point>>> = {
  'Costa Alta': {
    'Ribera del Sol': { Valdeluna: [-0.2105, -78.4893], 'Puerto Claro': [-2.1894, -79.8891] },
    'Sierra Blanca': { Alcorada: [-2.9004, -79.0045], Sotoventura: [-1.2491, -78.6168] },
    Llanos: { Trigaleda: [-0.2521, -79.1754] },
  },
  Montemar: {
    'Bahía Serena': { 'Las Velas': [10.3997, -75.5144], 'Tres Puentes': [10.9878, -74.7889] },
    'Tierra Adentro': { Robledal: [4.711, -74.0721] },
    'Cabo Quieto': {},
  },
  'Arboleda, República de': {
    'Distrito Central': { 'Villa Arboleda': [9.9281, -84.0907] },
    Lagos: { 'Laguna Grande': [10.6346, -85.4407] },
  },
  Northmark: {
    Eastmoor: { Larkhaven: [25.7617, -80.1918], Fernwick: [28.5384, -81.3789] },
    Wexland: { Oakhollow: [27.9506, -82.4572] },
  },
  'Isla Calma': {},
};

/**
 * Keyed by the bare city name, so a name may occur just once in the whole table: a second one
 * would replace the first one's point. Countries without states and states without cities add
 * nothing.
 */
export const CITIES = new Map(
  Object.values(PLACES)
    .flatMap((states) => Object.values(states))
    .flatMap((cities) => Object.entries(cities)),
);

export default ((env) => {
  add(env, 'res.currency', { name: 'USD', symbol: '$' }, 'base.USD');
  for (const [country, states] of Object.entries(PLACES)) {
    const country_id = add(env, 'res.country', { name: country }, `country.${country}`);
    for (const [state, cities] of Object.entries(states)) {
      const state_id = add(env, 'res.country.state', { name: state, country_id }, `state.${state}`);
      for (const city of Object.keys(cities)) add(env, 'res.city', { name: city, state_id }, `city.${city}`);
    }
  }
}) satisfies Seed;
