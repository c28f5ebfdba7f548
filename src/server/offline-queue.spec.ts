import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { OfflineData } from '../storage/offline-data';
import { OfflineIdRecord } from '../storage/offline-id-record';
import { Users } from '../storage/users';
import { eventually } from '../testing/eventually';
import { fakeServer, refusal, type Sent, unreachable } from '../testing/fake-server';
import { OdooProvider } from './odoo-provider';
import { QuotationsOffline } from './offline-queue';

const account = { odooServer: 'https://one.example/', odooDB: '', odooUser: 'ana' };
const waiting = async () => ((await (await db()).getAll('offlineData')) as OfflineData[]).map((row) => row.args.name);

/** A server that tells its version, and does with creates and writes as told. Gives the names in what it was sent. */
function server(answer: (sent: Sent) => unknown): () => unknown[] {
  const requests = fakeServer((sent) => (sent.params.method ? answer(sent) : {}));
  return () => requests.flatMap(({ params }) => (params.args as { name: string }[] | undefined)?.at(-1)?.name ?? []);
}
const takes = ({ params }: Sent) => (params.method === 'create' ? 9 : true);
const status = (status: number) => () => new Response('', { status });
const anotherTab = () => TestBed.runInInjectionContext(() => new QuotationsOffline());

let queue: QuotationsOffline;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  localStorage.clear();
  await (await db()).clear('offlineData');
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const config = TestBed.inject(LocalConfigProvider);
  config.setServer(account.odooServer);
  config.setUser(account.odooUser);
  await config.setPass('secret');
  queue = TestBed.inject(QuotationsOffline);
});

it('sends the waiting writes of every model, of this account alone, each once', async () => {
  await queue.keep(account, 'purchase.order', { name: 'new' });
  await queue.keep(account, 'sale.order', { name: 'changed' }, 4);
  await queue.keep({ ...account, odooUser: 'eva' }, 'sale.order', { name: 'of eva' }, 4);
  const requests = fakeServer(({ params }) => (params.method === 'create' ? 9 : true));

  await Promise.all([queue.saveAllOffline(), queue.saveAllOffline()]);

  const sent = requests
    .filter(({ params }) => params.method)
    .map(({ params }) => [params.model, params.method, params.args]);
  expect(sent).toHaveLength(2);
  expect(sent).toContainEqual(['purchase.order', 'create', [{ name: 'new' }]]);
  expect(sent).toContainEqual(['sale.order', 'write', [[4], { name: 'changed' }]]);
  expect(await OfflineIdRecord.get(-2)).toMatchObject({ idRecordOnline: 9 });
  expect(await waiting()).toEqual(['of eva']);
});

it('never keeps both a create and its new id, even when the app is ended between the two', async () => {
  await (await db()).clear('offlineIdRecord');
  await queue.keep(account, 'sale.order', { name: 'new' });
  server(takes);
  const ended = vi.spyOn(IDBObjectStore.prototype, 'delete').mockImplementation(() => {
    throw new Error('ended');
  });
  onTestFinished(() => ended.mockRestore());
  await expect(queue.saveAllOffline()).rejects.toThrow('ended');
  expect([await waiting(), await (await db()).count('offlineIdRecord')]).toEqual([['new'], 0]);
});

it('holds back later writes of a record after a failed one, so that older values never win', async () => {
  await queue.keep(account, 'sale.order', { name: 'first' }, 4);
  await queue.keep(account, 'sale.order', { name: 'second' }, 4);
  await queue.keep(account, 'sale.order', { name: 'other' }, 5);
  let failing = true;
  const requests = fakeServer(() => (failing ? ((failing = false), unreachable()) : true));

  await expect(queue.saveAllOffline()).resolves.toBe(true);
  expect(await waiting()).toEqual(['first', 'second']);
  await queue.saveAllOffline();
  expect(await waiting()).toEqual([]);
  const names = requests.map(({ params }) => (params.args as [unknown, { name: string }])[1].name);
  expect(names).toEqual(['first', 'other', 'first', 'second']);
});

it('asks before a waiting write goes over what a colleague has written since, and again when that changes', async () => {
  await queue.keep(account, 'sale.order', { name: 'mine' }, 4, { known: { name: 'before' } });
  let name = 'theirs';
  const sent = server(({ params }) => params.method !== 'read' || [{ name, write_uid: [3, 'Eva'] }]);
  for (const theirs of ['theirs', 'theirs again']) {
    name = theirs;
    for (const _ of [1, 2]) await queue.saveAllOffline();
    const [row] = await queue.waiting();
    expect([sent(), row!.inDoubt, row!.overtaken]).toEqual([[], true, { name }]);
    await queue.release(row!);
  }
  await queue.saveAllOffline();
  expect([sent(), await waiting()]).toEqual([['mine'], []]);
});

it('asks as well when the user has confirmed the record elsewhere, but not about their own last save', async () => {
  const known = { name: 'before', state: 'draft' };
  for (const id of [4, 5]) await queue.keep(account, 'sale.order', { name: `mine ${id}` }, id, { known });
  const now = (id: unknown) => [{ name: 'own', state: id === 4 ? 'sale' : 'draft', write_uid: false }];
  const sent = server(({ params }) => params.method !== 'read' || now((params.args as [[number]])[0][0]));
  await queue.saveAllOffline();
  expect([sent(), await waiting()]).toEqual([['mine 5'], ['mine 4']]);
});

it('does not go over an order that was locked meanwhile until that is unlocked', async () => {
  await queue.keep(account, 'sale.order', { name: 'mine' }, 4, { known: { state: 'sale' } });
  let state = 'done';
  const sent = server(({ params }) => params.method !== 'read' || [{ state, write_uid: false }]);
  await queue.saveAllOffline();
  const [row] = await queue.waiting();
  expect([sent(), row!.inDoubt, row!.refusal]).toEqual([[], false, 'WAITING_LOCKED']);
  state = 'sale';
  await queue.saveAllOffline();
  expect([sent(), await waiting()]).toEqual([['mine'], []]);
});

it('does not ask when all is as it would write it, whoever wrote last: its first try may have arrived', async () => {
  const mine = { name: 'mine', user_id: 7, tag_ids: [[6, false, [5, 3]]] };
  await queue.keep(account, 'crm.lead', mine, 4, { known: { name: 'before', user_id: false, tag_ids: [5] } });
  const now = { name: 'mine', user_id: [7, 'Eva'], tag_ids: [3, 5], write_uid: [1, 'Administrator'] };
  const sent = server(({ params }) => params.method !== 'read' || [now]);
  await queue.saveAllOffline();
  expect([sent(), await waiting()]).toEqual([['mine'], []]);
});

it('keeps creates that the server did not take, and fails when one failed', async () => {
  await queue.keep(account, 'sale.order', { name: 'A' });
  await queue.keep(account, 'sale.order', { name: 'B' });
  fakeServer(() => 0);
  await queue.saveAllOffline();
  server(({ params }) => ((params.args as [{ name: string }])[0].name === 'A' ? unreachable() : 9));
  await expect(queue.saveAllOffline()).rejects.toMatchObject({ status: 0 });
  expect(await waiting()).toEqual(['A']);
});

it('stops when the user signs out', async () => {
  await queue.keep(account, 'sale.order', { name: 'A' }, 4);
  await queue.keep(account, 'sale.order', { name: 'B' }, 5);
  fakeServer(() =>
    TestBed.inject(LocalConfigProvider)
      .setPass('')
      .then(() => true),
  );
  await queue.saveAllOffline();
  expect(await waiting()).toEqual(['B']);
});

it('is not sent for whoever signs in while it is asked what it would go over', async () => {
  await queue.keep(account, 'sale.order', { name: 'mine' }, 4, { known: { name: 'before' } });
  const sent = server(async ({ params }) => {
    if (params.method !== 'read') return true;
    TestBed.inject(LocalConfigProvider).setUser('eva');
    await TestBed.inject(LocalConfigProvider).setPass('other');
    return [{ name: 'before', write_uid: false }];
  });
  await queue.saveAllOffline();
  expect([sent(), await waiting()]).toEqual([[], ['mine']]);
});

describe('what may have arrived', () => {
  it.each([
    ['no connection', () => fakeServer(unreachable), ['A', 'lines']],
    ['a gateway without a server', () => fakeServer(status(502)), ['A', 'lines']],
    ['an unknown address', () => server(status(404)), ['A', 'lines']],
    ['a connection that broke', () => server(unreachable), []],
    ['a gateway that gave up', () => server(status(504)), []],
    ['a reply that breaks off', () => server(() => new Response('{"resu')), []],
  ])('is not sent again unasked: a save that met %s', async (_, meet, again) => {
    const odoo = TestBed.inject(OdooProvider);
    const lines = { name: 'lines', order_line: [[0, false, {}]] };
    meet();
    await expect(odoo.objectSave('sale.order', { name: 'A' }, false, true)).rejects.toThrow();
    await expect(odoo.objectupdate('sale.order', 4, lines, false, true)).rejects.toThrow();
    expect(await waiting()).toEqual(['A', 'lines']);
    const sent = server(takes);
    await queue.saveAllOffline();
    expect(sent().sort()).toEqual(again);
  });

  it.each([
    ['a server that is still away', () => fakeServer(unreachable), ['A']],
    ['a refusal', () => server(() => refusal({ code: 200 })), ['A']],
    ['a connection that broke', () => server(unreachable), []],
    ['a server that broke down', () => server(status(500)), []],
  ])('is not sent again unasked: a replay that met %s', async (_, meet, again) => {
    await queue.keep(account, 'sale.order', { name: 'A' });
    meet();
    await expect(queue.saveAllOffline()).rejects.toThrow();
    const sent = server(takes);
    await queue.saveAllOffline();
    expect(sent()).toEqual(again);
  });

  it('is known after the app was ended in the middle, for creates and for new lines', async () => {
    await queue.keep(account, 'sale.order', { name: 'new' });
    await queue.keep(account, 'sale.order', { name: 'lines', order_line: [[0, false, {}]] }, 4);
    const hanging = server(() => new Promise(() => undefined));
    void queue.saveAllOffline();
    await eventually(() => expect(hanging()).toHaveLength(2));

    const sent = server(takes);
    await anotherTab().saveAllOffline();
    expect([sent(), await waiting()]).toEqual([[], ['new', 'lines']]);
  });
});

it.each([
  ['a refusal with words', () => refusal({ data: { message: 'Bloqueado' } }), 'Bloqueado'],
  ['a file that is too large', status(413), 'COMUN_FILE_TOO_LARGE'],
  ['a request that the server does not take', status(400), 'HTTP 400'],
  ['an ended session', () => refusal({ code: 100, message: 'Odoo Session Expired' }), undefined],
  ['a server that broke down', status(500), undefined],
])('tells why the server does not want a waiting write: %s', async (_, answer, refusalText) => {
  await queue.keep(account, 'sale.order', { name: 'A' }, 4);
  server(answer);
  await queue.saveAllOffline();
  expect((await queue.waiting())[0]?.refusal).toBe(refusalText);
});

it('keeps a create for the company under which it was made, and under the name of its record', async () => {
  await new Users(7, 'ana', 3).save();
  const odoo = TestBed.inject(OdooProvider);
  fakeServer(unreachable);
  await odoo.objectSave('sale.order', { name: 'A' }, false, 'Café de Altura').catch(() => undefined);
  await odoo.objectupdate('sale.order', 4, { name: 'B' }, false, true).catch(() => undefined);
  expect((await queue.waiting()).map(({ name, args }) => [name, args])).toEqual([
    ['Café de Altura', { name: 'A', company_id: 3 }],
    [undefined, { name: 'B' }],
  ]);
});

it('doubts no write that the phone could not send for want of a network', async () => {
  const odoo = TestBed.inject(OdooProvider);
  fakeServer(unreachable);
  await odoo.objectupdate('sale.order', 4, { name: 'A' }, false, true).catch(() => undefined);
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  onTestFinished(() => online.mockRestore());
  await odoo.objectupdate('sale.order', 5, { name: 'B' }, false, true).catch(() => undefined);
  expect((await queue.waiting()).map(({ sent }) => sent)).toEqual([true, false]);
});

it('hears of the changes of other tabs', async () => {
  const before = queue.changes();
  await anotherTab().keep(account, 'sale.order', { name: 'A' }, 4);
  await eventually(() => expect(queue.changes()).toBe(before + 1));
});

it('sends each write once when two tabs replay at the same time', async () => {
  let last: Promise<unknown> = Promise.resolve();
  const locks = { request: (_: string, work: () => Promise<unknown>) => (last = last.then(work)) };
  vi.stubGlobal('navigator', { locks });
  onTestFinished(() => void vi.unstubAllGlobals());
  await queue.keep(account, 'sale.order', { name: 'A' }, 4);
  await queue.keep(account, 'sale.order', { name: 'B' }, 4);
  const sent = server(takes);
  await Promise.all([queue.saveAllOffline(), anotherTab().saveAllOffline()]);
  expect(sent()).toEqual(['A', 'B']);
});

it.each([
  ['go first', takes, true, ['old', 'new'], ['other']],
  ['take it in behind them without a server', unreachable, 'Http failure', ['old'], ['old', 'other', 'new']],
  ['hold it up when they are refused', () => refusal({}), 'WAITING_EARLIER_WRITE', ['old'], ['old', 'other']],
])('before a newer write of a record, its waiting ones %s', async (_, answer, outcome, names, left) => {
  await queue.keep(account, 'sale.order', { name: 'old' }, 4);
  await queue.keep(account, 'purchase.order', { name: 'other' }, 4);
  const sent = server(answer);
  const saved = TestBed.inject(OdooProvider).objectupdate('sale.order', 4, { name: 'new' }, false, true);
  await (outcome === true ? expect(saved).resolves.toBe(true) : expect(saved).rejects.toThrow(outcome));
  expect([sent(), await waiting()]).toEqual([names, left]);
});

it('does not let a save pass for waiting when the phone cannot keep it', async () => {
  fakeServer(unreachable);
  const unstorable = { name: 'A', toString: () => 'A' };
  const saved = TestBed.inject(OdooProvider).objectSave('sale.order', unstorable, false, true);
  await expect(saved).rejects.toThrow('WAITING_NOT_KEPT');
});
