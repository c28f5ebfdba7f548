import assert from 'node:assert/strict';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import { type AddressInfo, createServer as createSocketServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, beforeEach, test } from 'node:test';
import { type DemoServer, startServer } from './server.ts';

interface Answer {
  result?: unknown;
  error?: {
    code: number;
    message: string;
    data: { name: string; message: string; arguments: unknown[]; exception_type: string };
  };
}
interface SignedIn {
  uid: number;
  session_id: string;
  partner_id: number;
}

let server: DemoServer;
let folder: string;

before(async () => {
  folder = await mkdtemp(join(tmpdir(), 'app-'));
  await mkdir(join(folder, 'app'));
  await writeFile(join(folder, 'secret.txt'), 'secret');
  await writeFile(join(folder, 'app/index.html'), '<p>app</p>');
  await writeFile(join(folder, 'app/chunk-Ab_d-234.js'), 'let a = 1;'.repeat(100));
  await mkdir(join(folder, 'app/assets'));
  await writeFile(join(folder, 'app/assets/cover-standard.svg'), '<svg/>');
  server = await startServer({ appDir: join(folder, 'app'), control: true });
});
after(async () => {
  await server.close();
  await rm(folder, { recursive: true });
});
beforeEach(() => post('/demo/reset', {}));

const post = (path: string, body: unknown, headers: Record<string, string> = {}) =>
  fetch(server.url + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });
const rpc = async (path: string, params: unknown, session = '') =>
  (await (
    await post(path, { jsonrpc: '2.0', method: 'call', params }, { 'X-Openerp-Session-Id': session })
  ).json()) as Answer;
const signIn = async (login: string, password = 'demo') =>
  (await rpc('/web/session/app/authenticate', { login, password })).result as SignedIn;
const call = (session: string, model: string, method: string, args: unknown[] = [], kwargs = {}) =>
  rpc('/web/dataset/call_kw', { model, method, args, kwargs }, session);

test('a session opens the data, and only a valid one does', async () => {
  assert.deepEqual(await signIn('lucia@example.com', 'wrong'), { uid: false });
  assert.deepEqual(await signIn('nobody@example.com'), { uid: false });
  const { session_id: session, uid } = await signIn('lucia@example.com');
  const read = { model: 'res.users', method: 'read', args: [[uid], ['login']], kwargs: {} };
  assert.deepEqual((await rpc('/web/dataset/call_kw', read, session)).result, [
    { id: uid, login: 'lucia@example.com' },
  ]);
  for (const other of ['', 'f00']) {
    const { error } = await rpc('/web/dataset/call_kw', read, other);
    assert.deepEqual([error?.code, error?.message], [100, 'Odoo Session Expired']);
  }
  const byCookie = await post('/web/dataset/call_kw', { params: read }, { Cookie: `a=b; session_id=${session}` });
  assert.ok(((await byCookie.json()) as Answer).result);
  await post('/demo/reset', {});
  assert.equal((await rpc('/web/dataset/call_kw', read, session)).error?.code, 100);
});

test("a partner's picture needs a session, and every answer repeats the cookie unless a header names it", async () => {
  const { session_id } = await signIn('lucia@example.com');
  const picture = async (headers: Record<string, string>) => {
    const answer = await fetch(`${server.url}/web/image/res.partner/1/image_small/48x48`, { headers });
    return [answer.status, answer.headers.get('set-cookie')?.split(';')[0]] as const;
  };
  const cookie = `session_id=${session_id}`;
  assert.deepEqual(await picture({ Cookie: cookie }), [200, cookie]);
  assert.deepEqual(await picture({ 'X-Openerp-Session-Id': session_id }), [200, undefined]);
  const [status, strangers] = await picture({});
  assert.equal(status, 403);
  assert.match(strangers!, /^session_id=\w+$/);
});

test('everyone sees and changes what is theirs', async () => {
  const [client, seller, lucia] = (await Promise.all(
    ['cliente', 'ventas', 'lucia'].map((name) => signIn(`${name}@example.com`)),
  )) as [SignedIn, SignedIn, SignedIn];
  const leads = async ({ session_id }: SignedIn) =>
    (await call(session_id, 'crm.lead', 'search_read', [[], ['user_id', 'partner_id']])).result as {
      id: number;
      user_id: [number, string] | false;
      partner_id: [number, string];
    }[];
  const [all, sold, bought] = (await Promise.all([lucia, seller, client].map(leads))) as [
    Awaited<ReturnType<typeof leads>>,
    ...Awaited<ReturnType<typeof leads>>[],
  ];
  assert.ok(
    sold!.length && sold!.length < all.length && sold!.every((lead) => !lead.user_id || lead.user_id[0] === seller.uid),
  );
  assert.ok(bought!.every((lead) => lead.partner_id[0] === client.partner_id));

  const foreign = all.find((lead) => lead.user_id && lead.user_id[0] !== seller.uid)!;
  const refused: [SignedIn, string, string, unknown[]][] = [
    [seller, 'crm.lead', 'read', [[foreign.id], ['name']]],
    [seller, 'crm.lead', 'write', [[foreign.id], { name: 'x' }]],
    [client, 'crm.lead', 'create', [{ name: 'x' }]],
    [client, 'project.task', 'search', [[]]],
    [client, 'res.users', 'write', [[lucia.uid], { lang: 'en_US' }]],
    [client, 'res.users', 'write', [[client.uid], { groups_id: [[4, 1]] }]],
    [client, 'res.partner', 'set_token', [lucia.partner_id]],
  ];
  for (const [{ session_id }, model, method, args] of refused) {
    const { error } = await call(session_id, model, method, args, { context: { asAdmin: true } });
    assert.equal(error?.data.exception_type, 'access_error', `${model} ${method}`);
  }
  assert.equal(
    (await rpc('/website_search/public/call_kw', { model: 'res.country', method: 'unlink', args: [[1]], kwargs: {} }))
      .error?.data.exception_type,
    'access_error',
  );
  assert.ok(
    (await rpc('/website_search/public/call_kw', { model: 'res.country', method: 'name_search', args: [], kwargs: {} }))
      .result,
  );

  const companies = async () =>
    (
      (await call(lucia.session_id, 'res.company', 'name_search', [], { context: { user_preference: true } }))
        .result as [number, string][]
    ).map(([id]) => id);
  const [, second] = await companies();
  assert.equal(
    (await call(lucia.session_id, 'res.users', 'write', [[lucia.uid], { company_id: second }])).result,
    true,
  );
  assert.equal(
    (await call(seller.session_id, 'res.users', 'write', [[seller.uid], { company_id: second }])).error?.data
      .exception_type,
    'validation_error',
  );
});

test('an account is made, and its password set anew by mail', async () => {
  const person = {
    login: 'new@example.com',
    name: 'New',
    password: 'a',
    confirm_password: 'a',
    accepted_legal_terms: 'on',
  };
  assert.equal(typeof (await rpc('/web/app/signup', { ...person, confirm_password: 'b' })).result, 'string');
  assert.equal((await rpc('/web/app/signup', person)).result, true);
  assert.equal(typeof (await rpc('/web/app/signup', person)).result, 'string');
  const { session_id: old } = await signIn('new@example.com', 'a');

  assert.equal((await rpc('/web/app/reset_password', { login: 'new@example.com' })).result, true);
  const [mail] = (await (await fetch(`${server.url}/demo/mails`)).json()) as { link: string }[];
  const token = new URL(mail!.link).searchParams.get('token');
  assert.deepEqual((await rpc('/web/app/token_user', { token })).result, { login: 'new@example.com', name: 'New' });
  const reset = { token, password: 'c', confirm_password: 'c', accepted_legal_terms: true };
  assert.equal((await rpc('/web/app/reset_password', reset)).result, true);
  assert.equal(typeof (await rpc('/web/app/reset_password', reset)).result, 'string');
  assert.deepEqual(await signIn('new@example.com', 'a'), { uid: false });
  assert.ok((await signIn('new@example.com', 'c')).uid);
  assert.equal((await call(old, 'res.users', 'search')).error?.code, 100);

  const log = await (await fetch(`${server.url}/demo/log`)).text();
  assert.ok(log.includes('"login":"new@example.com"') && !log.includes(token!));
});

test('a provider’s token becomes a sign-in', async () => {
  const [provider] = (await rpc('/web/app/oauth/providers', {})).result as { state: string }[];
  const signin = async (access_token: string) =>
    (await rpc('/web/app/oauth/signin', { state: provider!.state, access_token })).result as Record<string, string>;
  assert.ok((await signin('wrong')).error);
  const { login, access_token } = await signin('demo-token');
  assert.ok((await signIn(login!, access_token)).uid);
});

test('a message on a record reaches its readers, and wakes their long poll', async () => {
  const [lucia, client] = await Promise.all([signIn('lucia@example.com'), signIn('cliente@example.com')]);
  const poll = (last: number) => rpc('/longpolling/poll', { channels: [], last, options: {} }, client.session_id);
  const waiting = poll(0);
  const context = { default_model: 'crm.lead', default_res_id: 3, default_partner_ids: [] };
  const fields = ['subject', 'res_id', 'model', 'is_log', 'partner_ids'];
  const defaults = (await call(lucia.session_id, 'mail.compose.message', 'default_get', [fields], { context }))
    .result as { subject: string };
  assert.match(defaults.subject, /^Re: /);
  const values = { ...defaults, body: 'Hola', partner_ids: [[6, false, [client.partner_id]]] };
  const composer = (await call(lucia.session_id, 'mail.compose.message', 'create', [values], { context })).result;
  await rpc(
    '/web/dataset/call_button',
    { model: 'mail.compose.message', method: 'send_mail_action', args: [[composer], context] },
    lucia.session_id,
  );

  const [notice] = (await waiting).result as { id: number }[];
  assert.ok(notice);
  const [lead] = (await call(lucia.session_id, 'crm.lead', 'read', [[3], ['message_ids']])).result as {
    message_ids: number[];
  }[];
  const message = (
    await call(client.session_id, 'mail.message', 'read', [lead!.message_ids, ['body', 'author_id', 'needaction']])
  ).result;
  assert.deepEqual(message, [
    {
      id: lead!.message_ids[0],
      body: 'Hola',
      author_id: [lucia.partner_id, 'Andrade & Vega Abogados, Lucía Andrade'],
      needaction: true,
    },
  ]);

  const held = poll(notice.id);
  await post('/demo/reset', {}); // lets go of held polls
  assert.deepEqual((await held).result, []);
});

test('replies have the oddities of the real ones', async () => {
  const { session_id: session } = await signIn('lucia@example.com');
  const { data } = (await call(session, 'crm.lead', 'write', [[99_999], {}])).error!;
  assert.equal(data.message, `${data.arguments[0] as string}\nNone`);

  const wizard = (await call(session, 'crm.lead2opportunity.partner', 'create', [{}])).result;
  assert.deepEqual(await call(session, 'crm.lead2opportunity.partner', 'action_apply', [[wizard]]), {
    jsonrpc: '2.0',
    id: null,
  });
  const bare = await rpc('/web/dataset/call_kw', { model: 'crm.lead', method: 'search', args: [[]] }, session);
  assert.equal(bare.error?.data.name, 'exceptions.TypeError');
  const past = await rpc('/web/dataset/search_read', { model: 'crm.lead', offset: 9000 }, session);
  assert.deepEqual(past.result, { length: 0, records: [] });

  const [link] = (await call(session, 'ir.attachment', 'search', [[['type', '=', 'url']]])).result as number[];
  const headers = { 'X-Openerp-Session-Id': session };
  const content = await fetch(`${server.url}/web/content/${link}`, { headers, redirect: 'manual' });
  assert.deepEqual([content.status, content.headers.get('location')], [301, 'https://files.example.com/carpeta']);
  assert.equal((await fetch(`${server.url}/web/content/${link}`, { headers, method: 'POST' })).status, 400);
  assert.equal((await fetch(`${server.url}/app/subscription/cancel?plan=1`, { headers })).status, 405);
});

test('the app is served, and nothing beside it', async () => {
  const get = (path: string, accept = 'text/html') =>
    fetch(server.url + path, { headers: { accept, 'accept-encoding': 'gzip, br' } });
  const cases: [string, number, string][] = [
    ['/', 200, '<p>app</p>'],
    ['/lawfirms?x=1', 200, '<p>app</p>'],
    ['/profile', 200, '<p>app</p>'],
    ['/web/reset_password?token=1', 200, '<p>app</p>'],
    ['/missing.js', 404, 'Not found'],
    ['/..%2fsecret.txt', 404, ''],
    ['/%2e%2e%2fsecret.txt', 404, ''],
    ['/%', 404, ''],
    ['//web/image/res.country/1/image', 404, '404: Not Found'],
    ['/web/content/1', 404, '404: Not Found'],
    ['/web/nothing', 404, '404: Not Found'],
  ];
  for (const [path, status, text] of cases) {
    const response = await get(path);
    assert.deepEqual([response.status, await response.text()], [status, text], path);
  }
  const script = await get('/chunk-Ab_d-234.js');
  assert.match(script.headers.get('cache-control')!, /immutable/);
  assert.equal(script.headers.get('content-encoding'), 'br');
  for (const path of ['/', '/assets/cover-standard.svg']) {
    assert.equal((await get(path)).headers.get('cache-control'), 'no-cache', path);
  }
});

test('tests make the server slow, failing or silent', async () => {
  const ask = () => post('/web/webclient/version_info', {});
  await post('/demo/control', { fail: 500, times: 1 });
  assert.equal((await ask()).statusText, 'Internal Server Error');
  assert.equal((await ask()).status, 200);
  await post('/demo/control', { fail: 'close', only: '/web/webclient' });
  await assert.rejects(ask());
  assert.equal((await post('/web/database/get_list', {})).status, 200);
  await post('/demo/control', { delay: 150 });
  const start = performance.now();
  await ask();
  assert.ok(performance.now() - start >= 145);

  const closed = await startServer();
  const headers = { 'Content-Type': 'application/json' };
  const refusal = await fetch(`${closed.url}/demo/control`, { method: 'POST', headers, body: '{}' });
  await closed.close();
  assert.equal(refusal.status, 403);
});

test('a real server answers in place of this one', async () => {
  const real = createServer((request, response) => {
    response.writeHead(201, {
      'Set-Cookie': 'session_id=1; Domain=example.com; Secure; Path=/',
      Location: `http://${request.headers.host}/next`,
    });
    void request
      .toArray()
      .then((body) => response.end(JSON.stringify([request.url, request.headers.cookie, String(body)])));
  });
  await new Promise<void>((resolve) => real.listen(0, '127.0.0.1', resolve));
  const front = await startServer({
    appDir: join(folder, 'app'),
    odooUrl: `http://127.0.0.1:${(real.address() as AddressInfo).port}/odoo`,
    control: true,
  });
  try {
    const response = await fetch(`${front.url}//app/events?a=1`, {
      method: 'POST',
      body: 'x=1',
      headers: { Cookie: 'other=1; session_id=2' },
    });
    assert.deepEqual(
      [response.status, response.headers.get('set-cookie'), response.headers.get('location')],
      [201, 'session_id=1; Path=/', '/next'],
    );
    assert.deepEqual(await response.json(), ['/odoo//app/events?a=1', 'session_id=2', 'x=1']);
    assert.equal(await (await fetch(`${front.url}/lawfirms`)).text(), '<p>app</p>');
  } finally {
    await front.close();
    real.closeAllConnections();
    real.close();
  }
});

test('a far answer with a bad status line fails its own request and no other', async () => {
  const lines = ['HTTP/1.1 099 Odd', 'HTTP/1.1 200 O\x01K', 'HTTP/1.1 200 OK'];
  const real = createSocketServer((socket) =>
    socket.once('data', () => socket.end(`${lines.shift()}\r\nConnection: close\r\nContent-Length: 0\r\n\r\n`)),
  );
  await new Promise<void>((resolve) => real.listen(0, '127.0.0.1', resolve));
  const front = await startServer({ odooUrl: `http://127.0.0.1:${(real.address() as AddressInfo).port}` });
  try {
    for (const status of [502, 502, 200]) assert.equal((await fetch(`${front.url}/web/x`)).status, status);
  } finally {
    await front.close();
    real.close();
  }
});
