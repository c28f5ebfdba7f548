import { mayHaveBeenWritten } from './failures';
import { fakeServer, refusal, unreachable } from '../testing/fake-server';
import { OdooRPCService } from './odoo-rpc';

const SIGNED_IN = { uid: 7, session_id: 'new', user_context: { uid: 7, lang: 'es_ES', tz: 'UTC' } };
const EXPIRED = { code: 100, message: 'Odoo Session Expired' };
const nobody = `Basic ${btoa('null')}`;

function client(): OdooRPCService {
  const rpc = new OdooRPCService();
  rpc.init({ odoo_server: 'https://one.example/' });
  return rpc;
}

beforeEach(() => {
  localStorage.clear();
  document.cookie = 'session_id=; path=/; max-age=0';
});

it('merges the user context into what a call sends, for that call alone', async () => {
  localStorage.setItem('user_context', '{"uid":7,"lang":"es_ES"}');
  const requests = fakeServer(() => true);
  const rpc = client();
  const kwargs = { context: { lang: 'en_US', bin_size: true } };

  await rpc.call('res.partner', 'read', [[1]], kwargs, true);
  await rpc.searchRead('res.partner', [], ['name'], 5, true);
  await rpc.callPublic('res.partner', 'read', [[1]]);

  expect(kwargs.context).toEqual({ uid: 7, lang: 'es_ES', bin_size: true, asAdmin: true });
  expect(requests[0]).toMatchObject({
    url: 'https://one.example/web/dataset/call_kw',
    headers: { 'Content-Type': 'application/json', 'X-Openerp-Session-Id': '', Authorization: nobody },
    params: { model: 'res.partner', method: 'read', args: [[1]], kwargs },
  });
  expect(requests[1]?.params).toEqual({
    model: 'res.partner',
    domain: [],
    fields: ['name'],
    limit: 5,
    context: { uid: 7, lang: 'es_ES', asAdmin: true },
  });
  expect(requests[2]?.params.kwargs?.context).toEqual({ uid: 7, lang: 'es_ES' });
});

it('takes a reply without a result for a success', async () => {
  fakeServer(() => Response.json({ jsonrpc: '2.0', id: null }));
  await expect(client().call('purchase.order', 'button_done', [[1]])).resolves.toBeUndefined();
});

it('sends forms, downloads and website requests with their own headers', async () => {
  const requests = fakeServer(() => new Response('{"total":1}'));
  const rpc = client();

  expect(await rpc.sendRequestNormal('/app/business', { domain: '[["a","=","ñ&"]]' })).toEqual({ total: 1 });
  expect(await (await rpc.sendRequestGet('/web/content/1')).text()).toBe('{"total":1}');
  await rpc.sendRequestGetChangeWebsiteLang('/website/lang/', 'es_ES');

  expect(requests.map(({ url }) => url)).toEqual([
    'https://one.example/app/business',
    'https://one.example/web/content/1',
    'https://one.example/website/lang/es_ES?r=%2F',
  ]);
  expect(requests[0]?.params).toBe('domain=%5B%5B%22a%22%2C%22%3D%22%2C%22%C3%B1%26%22%5D%5D');
  expect(requests.map(({ headers }) => headers.Authorization)).toEqual([nobody, nobody, undefined]);
});

describe('session', () => {
  it('opens at sign-in, and closes when the server says that it expired', async () => {
    const requests = fakeServer(({ url }) => (url.endsWith('authenticate') ? SIGNED_IN : refusal(EXPIRED)));
    const rpc = client();

    await rpc.login('ana', 'secret', null);
    expect(requests[0]?.params).toEqual({ login: 'ana', password: 'secret' });
    expect(document.cookie).toContain('session_id=new');
    expect(new OdooRPCService().getContext()).toEqual(SIGNED_IN.user_context);

    await expect(rpc.getSessionInfo()).rejects.toMatchObject({ title: 'session_expired', message: '' });
    await expect(rpc.getSessionInfo()).rejects.toThrow();
    expect(requests.map(({ headers }) => headers['X-Openerp-Session-Id'])).toEqual(['', 'new', '']);
  });

  it('outlives a late answer to the one before it', async () => {
    let expire = (_: unknown): void => undefined;
    fakeServer(({ url }) => (url.endsWith('authenticate') ? SIGNED_IN : new Promise((resolve) => (expire = resolve))));
    const rpc = client();
    const late = rpc.getSessionInfo();
    await rpc.login('ana', 'secret');
    expire(refusal(EXPIRED));
    await expect(late).rejects.toMatchObject({ title: 'session_expired' });
    expect(await rpc.isLoggedIn(false)).toBe(true);
  });

  it('is not put back by the cookie of a late answer', async () => {
    const requests = fakeServer(({ url }) => (url.endsWith('authenticate') ? SIGNED_IN : true));
    const rpc = client();
    for (const change of [() => rpc.login('ana', 'secret'), () => rpc.logout(false)]) {
      await change();
      document.cookie = 'session_id=former; path=/';
      await rpc.getSessionInfo();
      expect(document.cookie).not.toContain('former');
    }
    expect(requests.map(({ headers }) => headers['X-Openerp-Session-Id'])).toEqual(['', 'new', '']);
  });

  it('is dropped when the server refuses the user', async () => {
    document.cookie = 'session_id=old; path=/';
    fakeServer(() => ({ uid: false }));
    await expect(client().login('ana', 'wrong')).rejects.toMatchObject({
      title: 'wrong_login',
      fullTrace: { uid: false },
    });
    expect(document.cookie).not.toContain('old');
  });
});

it('tries a sign-in elsewhere without touching the account at hand, and takes it over on demand', async () => {
  const requests = fakeServer(({ url }) => (url.endsWith('authenticate') ? SIGNED_IN : true));
  const rpc = client();
  document.cookie = 'session_id=mine; path=/';
  const other = OdooRPCService.separate('https://two.example/');

  await other.login('ana', 'secret');
  await rpc.getSessionInfo();
  expect(requests[0]).toMatchObject({ credentials: 'omit', headers: { 'X-Openerp-Session-Id': '' } });
  expect(requests[1]).toMatchObject({
    url: 'https://one.example/web/session/get_session_info',
    headers: { 'X-Openerp-Session-Id': 'mine' },
  });
  expect(rpc.getContext()).toEqual({ lang: 'en_US' });
  expect(localStorage.getItem('user_context')).toBeNull();

  rpc.adopt(other);
  await rpc.getSessionInfo();
  expect(requests[2]).toMatchObject({
    url: 'https://two.example/web/session/get_session_info',
    headers: { 'X-Openerp-Session-Id': 'new' },
  });
  expect(new OdooRPCService().getContext()).toEqual(SIGNED_IN.user_context);
});

it.each(['no JSON', 'null', '5'])('starts with a stored user context of %j', (text) => {
  localStorage.setItem('user_context', text);
  expect(client().getContext()).toEqual({ lang: 'en_US' });
});

describe('transport failures', () => {
  it.each([
    ['an unreachable server', unreachable, 0],
    ['a status outside 200 to 299', () => new Response('', { status: 502, statusText: 'Bad Gateway' }), 502],
    ['a page in place of an answer', () => new Response('<html>'), 200],
  ])('tell %s', async (_, answer, status) => {
    fakeServer(answer);
    await expect(client().getDbList()).rejects.toMatchObject({
      status,
      message: expect.stringContaining('Http failure') as string,
    });
  });

  it('tell a time-out, 30 seconds unless told otherwise, even where nothing stops the request', async () => {
    vi.useFakeTimers();
    try {
      fakeServer(() => new Promise(() => undefined));
      const failed: unknown[] = [];
      const photo = 'x'.repeat(5_000_000);
      for (const [timeout, file] of [[0], [60000], [0, photo]] as const) {
        client()
          .sendRequest('/', { file }, timeout)
          .catch(
            (failure: Error) => failure.message === 'Timeout has occurred' && failed.push(file ? 'file' : timeout),
          );
      }
      await vi.advanceTimersByTimeAsync(29999);
      expect(failed).toEqual([]);
      await vi.advanceTimersByTimeAsync(1);
      expect(failed).toEqual([0]);
      await vi.advanceTimersByTimeAsync(30000);
      expect(failed).toEqual([0, 60000]);
      await vi.advanceTimersByTimeAsync(60000);
      expect(failed).toEqual([0, 60000, 'file']);
    } finally {
      vi.useRealTimers();
    }
  });
});

describe('a lost answer', () => {
  const lost = (send: (rpc: OdooRPCService) => Promise<unknown>, rpc = client()) =>
    send(rpc).then(() => expect.unreachable(), mayHaveBeenWritten);

  it.each([
    ['a method that writes', (rpc) => rpc.call('crm.lead', 'action_set_won', [[1]]), true],
    ['a route that writes', (rpc) => rpc.sendRequest('/votes/set_vote/', { object_id: 1 }), true],
    ['the contact with a firm', (rpc) => rpc.sendRequest('/website_law_firm/crm/contact', { name: 'Ana' }), true],
    ['a form that writes', (rpc) => rpc.sendRequestNormal('/app/subscription/next', { plan: '4' }), true],
    ['a read', (rpc) => rpc.call('crm.lead', 'read', [[1]]), false],
    ['the preparation of a write', (rpc) => rpc.call('crm.lead', 'default_get', [['name']]), false],
    ['the opening of a chat', (rpc) => rpc.call('mail.channel', 'channel_get_and_minimize', [[7]]), false],
    ['a route that reads', (rpc) => rpc.sendRequest('/app/wall', { page: 1 }), false],
    ['a download', (rpc) => rpc.sendRequestGet('/web/content/1'), false],
    ['the sign-in', (rpc) => rpc.login('ana', 'secret'), false],
  ] satisfies [string, (rpc: OdooRPCService) => Promise<unknown>, boolean][])(
    'hides a write or not: %s',
    async (_, send, written) => {
      fakeServer(unreachable);
      expect(await lost(send)).toBe(written);
    },
  );

  it('hides none when the write did not leave the phone, or was refused', async () => {
    const write = (rpc: OdooRPCService) => rpc.call('crm.lead', 'write', [[1], {}]);
    fakeServer(() => new Response('', { status: 404 }));
    expect(await lost(write)).toBe(false);

    fakeServer(unreachable);
    const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    expect(await lost(write)).toBe(false);
    online.mockRestore();

    // The session had ended, and the sign-in that the write waits for takes too long.
    fakeServer(() => refusal(EXPIRED));
    const rpc = client();
    rpc.keeper.signInAgain = () => new Promise(() => undefined);
    expect(await lost((rpc) => rpc.call('crm.lead', 'write', [[1], {}], {}, false, 20), rpc)).toBe(false);
  });
});

it('hands the long poll the whole reply', async () => {
  fakeServer(() => refusal(EXPIRED));
  const replies: unknown[] = [];
  await new Promise<void>((complete) => {
    client()
      .sendRequestObservable('/longpolling/poll', {})
      .subscribe({ next: (reply) => replies.push(reply), complete });
  });
  expect(replies).toEqual([{ error: EXPIRED }]);
});
