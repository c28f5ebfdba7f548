import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { OfflineData } from '../storage/offline-data';
import { OfflineIdRecord } from '../storage/offline-id-record';
import { fakeServer, unreachable } from './fake-server';
import { QuotationsOffline } from './offline-queue';

const account = { odooServer: 'https://one.example/', odooDB: '', odooUser: 'ana' };
const waiting = async () => ((await (await db()).getAll('offlineData')) as OfflineData[]).map((row) => row.args.name);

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

  const sent = requests.map(({ params }) => [params.model, params.method, params.args]);
  expect(sent).toHaveLength(2);
  expect(sent).toContainEqual(['purchase.order', 'create', [{ name: 'new' }]]);
  expect(sent).toContainEqual(['sale.order', 'write', [[4], { name: 'changed' }]]);
  expect(await OfflineIdRecord.get(-2)).toMatchObject({ idRecordOnline: 9 });
  expect(await waiting()).toEqual(['of eva']);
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

it('keeps creates that the server did not take, and fails when one failed', async () => {
  await queue.keep(account, 'sale.order', { name: 'A' });
  await queue.keep(account, 'sale.order', { name: 'B' });
  fakeServer(() => 0);
  await queue.saveAllOffline();
  fakeServer(({ params }) => ((params.args as [{ name: string }])[0].name === 'A' ? unreachable() : 9));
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
