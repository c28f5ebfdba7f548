import { add, type Seed } from '../seed.ts';

const PLACES: Record<string, Record<string, string[]>> = {
  Ecuador: { Pichincha: ['Quito', 'Cayambe'], Guayas: ['Guayaquil', 'Durán'], Azuay: ['Cuenca'] },
  Colombia: { Cundinamarca: ['Bogotá'], Antioquia: ['Medellín'] },
  España: { Madrid: ['Madrid', 'Alcalá de Henares'], Valencia: ['Valencia'] },
  'Estados Unidos': { Florida: ['Miami', 'Orlando'], 'New York': ['New York'] },
};

export default ((env) => {
  add(env, 'res.currency', { name: 'USD', symbol: '$' }, 'base.USD');
  for (const [country, states] of Object.entries(PLACES)) {
    const country_id = add(env, 'res.country', { name: country }, `country.${country}`);
    for (const [state, cities] of Object.entries(states)) {
      const state_id = add(env, 'res.country.state', { name: state, country_id }, `state.${state}`);
      for (const city of cities) add(env, 'res.city', { name: city, state_id }, `city.${city}`);
    }
  }
}) satisfies Seed;
