import { principalPlace } from './principal-place';
import type { Office } from './provider-records';

it('the first principal office gives the place, latitude first', () => {
  const office = (principal: boolean, point: string | false) =>
    ({ principal, point, street: 'Calle Mayor 1', city: false }) as Office;
  const at = (...coordinates: unknown[]) => JSON.stringify({ coordinates });
  expect(principalPlace([office(false, at(9, 9)), office(true, at(-2.1, 79)), office(true, at(1, 1))])).toEqual({
    geo: { lat: -2.1, lng: 79 },
    address: 'Calle Mayor 1',
  });
  for (const point of [false as const, 'broken', at('1', '2'), at()])
    expect(principalPlace([office(true, point)])).toBeUndefined();
});
