/*
 * Checks which cover styles `coverAddress` turns into an address on the server, and that
 * everything else gives undefined instead of an error.
 */
import { coverAddress } from './profile-head';

/**
 * Ends in a slash while each path begins with one; the expected address has just one between them.
 */
const config = { getServer: () => 'https://server.example/' };

it.each([
  ['url(/web/image/5/cover)', '/web/image/5/cover'],
  ["URL('/web/image/a(1).png')", '/web/image/a(1).png'],
  ['url(https://elsewhere.example/x.png)', undefined],
  ['url(//elsewhere.example/x.png)', undefined],
  ['none', undefined],
  [undefined, undefined],
])('a cover %s is at %s of the server', (image, path) => {
  expect(coverAddress(config, JSON.stringify({ 'background-image': image }))).toBe(
    path && `https://server.example${path}`,
  );
});

it('a record without a cover, or with one that cannot be read, has none', () => {
  // 'null' is valid JSON and gets past the `catch`, so it needs the fallback to an empty object.
  expect(
    [false as const, undefined, '', '{broken', 'null'].map((properties) => coverAddress(config, properties)),
  ).toEqual(Array(5).fill(undefined));
});
