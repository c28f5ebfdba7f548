import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { storePicture, trimPictures } from '../storage/stored-pictures';
import { eventually } from '../testing/eventually';
import { type Sent, fakeServer, unreachable } from '../testing/fake-server';
import { OdooProvider } from './odoo-provider';
import { Pictures } from './pictures';

const PATH = '/web/image/res.partner/7/image';
const kept = async () => (await db()).getAllKeys('pictures');

let odoo: OdooProvider;
let pictures: Pictures;
let sent: Sent[];
/** What the server has at the path. */
let file: () => Blob;

const picture = (text: string, type = 'image/png') => (file = () => new Blob([text], { type }));

/** What was painted, in its order. */
async function shown(): Promise<string[]> {
  const painted: string[] = [];
  await pictures.show(PATH, (data) => painted.push(atob(data.split(',')[1]!)));
  return painted;
}

function start(): Promise<void> {
  TestBed.resetTestingModule().configureTestingModule({ providers: [provideTranslateService()] });
  odoo = TestBed.inject(OdooProvider);
  pictures = TestBed.inject(Pictures);
  return TestBed.inject(LocalConfigProvider).setPass('secret');
}

const later = () => vi.setSystemTime(Date.now() + 1000);

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  localStorage.setItem('server', 'https://one.example/');
  document.cookie = 'session_id=mine; path=/';
  await (await db()).clear('pictures');
  sent = fakeServer(({ url }) => {
    if (!url.endsWith(PATH)) return true;
    const blob = file();
    return Object.assign(new Response(), { blob: () => Promise.resolve(blob) });
  });
  picture('old');
  await start();
});
afterEach(() => vi.useRealTimers());

it('is fetched once, with the session, and stands in at the next start while the server is asked or gone', async () => {
  expect(await Promise.all([shown(), shown()])).toEqual([['old'], ['old']]);
  expect(await shown()).toEqual(['old']);
  expect(sent.map(({ headers }) => headers['X-Openerp-Session-Id'])).toEqual(['mine']);
  later();
  await start();
  file = unreachable;
  expect(await shown()).toContain('old');
  picture('new');
  expect(await shown()).toEqual(['old', 'new']);
});

it('is asked for again after the clock was set back', async () => {
  await shown();
  vi.setSystemTime(Date.now() - 3_600_000);
  await start();
  picture('new');
  expect(await shown()).toEqual(['old', 'new']);
});

it('that was written shows at once, and never the former one first', async () => {
  await shown();
  later();
  picture('new');
  await odoo.objectupdate('res.partner', 7, { name: 'Ana' });
  expect(await shown()).toEqual(['old']);
  await odoo.objectupdate('res.partner', 7, { background_image: 'bmV3' });
  expect(await shown()).toEqual(['new']);
});

it('is not kept when it is a page, nor after a sign-out', async () => {
  picture('<html>', 'text/html');
  await expect(shown()).rejects.toThrow('No picture');
  picture('old');
  await shown();
  expect(await kept()).toHaveLength(1);
  await odoo.logout();
  await shown();
  expect(await kept()).toEqual([]);
});

it.each([
  ['https://one.example//web/image/1', '/web/image/1'],
  ['https://one.example/web/image/1', '/web/image/1'],
  ['https://one.example.evil.test/web/image/1', undefined],
  ['https://one.example/web/image/../session/logout', undefined],
  ['assets/imgs/user-avatar.png', undefined],
])('gets the session only from the own server: %s', (address, path) => {
  expect(pictures.pathOf(address)).toBe(path);
});

it('makes room by dropping the oldest', async () => {
  for (const [id, time] of Object.entries({ a: 3, b: 1, c: 2 })) await storePicture({ id, time, data: '1234' });
  await trimPictures(9);
  expect(await kept()).toEqual(['a', 'c']);
});

it('makes room when a picture comes to a full store', async () => {
  await (await db()).put('pictures', { id: 'huge', time: 1, data: '', size: Number.MAX_SAFE_INTEGER });
  await shown();
  await eventually(async () => expect(await kept()).toEqual([expect.stringContaining(PATH)]));
});
