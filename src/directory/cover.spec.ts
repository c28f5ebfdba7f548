import { coverPath, principalPlace } from './cover';
import type { Office } from './provider-records';

it.each([
  ['url(/web/image/5/cover)', '/web/image/5/cover'],
  ["URL('/web/image/a(1).png')", '/web/image/a(1).png'],
  ['url(https://elsewhere.example/x.png)', undefined],
  ['url(//elsewhere.example/x.png)', undefined],
  ['none', undefined],
  [undefined, undefined],
])('a cover %s is at %s of the server', (image, path) => {
  expect(coverPath(JSON.stringify({ 'background-image': image }))).toBe(path);
});

it('a record without a cover, or with one that cannot be read, has none', () => {
  expect([false as const, undefined, '', '{broken', 'null'].map(coverPath)).toEqual(Array(5).fill(undefined));
});

it('the first principal office gives the place, latitude first', () => {
  const office = (principal: boolean, point: string | false) => ({ principal, point, street: 'Calle Mayor 1', city: false }) as Office;
  const at = (...coordinates: unknown[]) => JSON.stringify({ coordinates });
  expect(principalPlace([office(false, at(9, 9)), office(true, at(-2.1, 79)), office(true, at(1, 1))])).toEqual({ geo: { lat: -2.1, lng: 79 }, address: 'Calle Mayor 1' });
  for (const point of [false as const, 'broken', at('1', '2'), at()]) expect(principalPlace([office(true, point)])).toBeUndefined();
});
