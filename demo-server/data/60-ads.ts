import { add, type Seed } from '../seed.ts';

const ADS = [
  ['Feria del Libro Jurídico', 'app', 'https://example.com/feria'],
  ['Café de la Plaza', 'app_small', 'https://example.com/cafe'],
  ['Papelería El Sello', 'app_small', 'https://example.com/sello'],
] as const;

export default ((env) => {
  for (const [name, show_in, url] of ADS) add(env, 'sponsor.ad', { name, show_in, url });
}) satisfies Seed;
