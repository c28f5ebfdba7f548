/*
 * Checks that redirects do not carry the session's headers to another host. For a browser the test
 * reads the options handed to `fetch`; for the faked phone, `fetch` answers from a table and each
 * address asked is recorded.
 */
import { fakePhone } from '../testing/fake-phone';
import { fetchFromHost } from './http';

const headers = { 'X-Openerp-Session-Id': 'secret' };
const redirect = (status: number, Location: string) => new Response(null, { status, headers: { Location } });

afterEach(() => vi.unstubAllGlobals());

it('keeps a browser from following a redirect to another host', async () => {
  const sent = vi.fn<typeof fetch>();
  vi.stubGlobal('fetch', sent);
  await fetchFromHost(`${location.origin}/web/content/1`, { headers });
  await fetchFromHost('https://one.example/web/content/1', { headers });
  expect(sent.mock.calls.map(([, init]) => init)).toMatchObject([{ mode: 'same-origin' }, { redirect: 'error' }]);
});

it('follows redirects on a phone only within the host', async () => {
  // The loop stays on one host, so only the count ends it: five redirects are followed and the
  // sixth answer throws. "/link" is refused by its origin, before a second request goes out.
  const answers: Record<string, () => Response> = {
    'https://one.example/moved': () => redirect(303, '/file'),
    'https://one.example/file': () => new Response(new Uint8Array([0, 255]), { headers: { 'Content-Type': 'a/b' } }),
    'https://one.example/link': () => redirect(301, 'https://other.example/'),
    'https://one.example/loop': () => redirect(302, '/loop'),
  };
  const asked: string[] = [];
  fakePhone({});
  vi.stubGlobal('fetch', (url: string) => (asked.push(url), answers[url]!()));

  const file = await fetchFromHost('https://one.example/moved', { headers });
  expect([file.url, file.headers.get('Content-Type')]).toEqual(['https://one.example/file', 'a/b']);
  // Bytes 0 and 255 show that the body comes through as bytes, not as text.
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0, 255]);
  await expect(fetchFromHost('https://one.example/link', { headers })).rejects.toThrow('Redirect');
  await expect(fetchFromHost('https://one.example/loop', { headers })).rejects.toThrow('Redirect');
  expect(asked).not.toContain('https://other.example/');
});
