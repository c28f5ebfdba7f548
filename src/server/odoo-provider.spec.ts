import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { MultiInstances } from '../storage/multi-instances';
import { NotificationPush } from '../storage/notification-push';
import { OfflineData } from '../storage/offline-data';
import { Users } from '../storage/users';
import { eventually } from '../testing/eventually';
import { fakeServer, refusal, unreachable } from '../testing/fake-server';
import { OdooProvider } from './odoo-provider';
import { answerRow, storeAnswer } from './stored-answers';
import { syncdateOf } from './types';

const REFUSED = {
  code: 200,
  message: 'Odoo Server Error',
  data: { name: 'openerp.exceptions.AccessError', message: 'Timeout', exception_type: 'access_error' },
};
const stores = ['users', 'odooData', 'notificationPush', 'offlineData', 'offlineIdRecord', 'multiInstances'];

let odoo: OdooProvider;
let config: LocalConfigProvider;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  localStorage.clear();
  for (const store of stores) await (await db()).clear(store);
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  config = TestBed.inject(LocalConfigProvider);
  config.setServer('https://one.example/');
  config.setUser('ana');
  await config.setPass('secret');
  odoo = TestBed.inject(OdooProvider);
});

const list = (limit: number | null, context = {}, sort = '') =>
  odoo.searchRead4List('res.partner', [['name', '=', 'a']], ['name'], context, sort, 0, limit);

describe('a read', () => {
  it('is answered from the phone, with its date, when the server fails or refuses', async () => {
    fakeServer(({ params }) => (params.method ? [{ id: 1, name: 'Ana' }] : { length: 1, records: [{ id: 1 }] }));
    expect(syncdateOf(await list(10))).toBeUndefined();
    await odoo.call('res.partner', 'read', [[1], ['name']], {});

    fakeServer(unreachable);
    const offline = await list(10, { other: 1 });
    expect(offline).toMatchObject({ length: 1, records: [{ id: 1 }] });
    expect(syncdateOf(offline)).toMatch(/^\d\d\/\d\d\/\d{4} \d\d:\d\d (AM|PM)$/);
    expect(localStorage.getItem('flagoffline')).toBe('1');

    fakeServer(() => refusal(REFUSED));
    const records = await odoo.callPublic<object[]>('res.partner', 'read', [[1], ['name']], {});
    expect([...records]).toEqual([{ id: 1, name: 'Ana' }]);
    expect(syncdateOf(records)).toBeDefined();
    expect([offline.refused, records.refused]).toEqual([undefined, true]);
  });

  it.each([
    ['another limit', () => list(20)],
    ['another order', () => list(10, {}, 'name desc')],
    ['no limit given', () => list(null)],
  ])('fails without a stored answer: %s', async (_, ask) => {
    fakeServer(() => ({ length: 0, records: [] }));
    await list(10);
    await list(null);
    fakeServer(unreachable);
    await expect(ask()).rejects.toMatchObject({ status: 0 });
  });

  it('through a form is answered from the phone, too, by what the form stands for', async () => {
    const ask = (now: string, storedAs?: string) => odoo.readForm('/app/events', { now }, storedAs);
    fakeServer(() => Response.json({ items: [{ id: 1 }] }));
    await ask('10:00', 'coming');
    await ask('10:00');
    fakeServer(unreachable);
    expect(await ask('10:05', 'coming')).toEqual({ items: [{ id: 1 }], syncdate: expect.any(String) as string });
    await expect(ask('10:05')).rejects.toMatchObject({ status: 0 });
  });

  it('leaves out exactly the counts that are refused, finds them once for each user, and is stored as it was asked', async () => {
    const asked: unknown[] = [];
    const answers = (fields: string[]) => {
      asked.push(fields);
      const records = [{ id: 1, ...Object.fromEntries(fields.map((field) => [field, 7])) }];
      return fields.includes('total_invoiced') ? refusal(REFUSED) : records;
    };
    fakeServer(({ params }) =>
      params.fields
        ? { length: 1, records: answers(params.fields as string[]) }
        : answers((params.args as string[][])[1]!),
    );
    const fields = ['name', 'opportunity_count', 'sale_order_count', 'total_invoiced'];
    const read = async () => [...(await odoo.call<object[]>('res.partner', 'read', [[1], fields], {}))];
    const known = [{ id: 1, name: 7, opportunity_count: 7, sale_order_count: 7 }];
    expect(await read()).toEqual(known);
    const sales = ['opportunity_count', 'sale_order_count'];
    expect(asked.splice(0)).toEqual([fields, ['name'], sales, ['total_invoiced']]);

    const list = await odoo.searchRead4List('res.partner', [], fields, {}, '', 0, 5);
    expect([list.records, asked.splice(0)]).toEqual([known, [['name', ...sales]]]);
    await eventually(async () => expect(await (await db()).count('odooData')).toBe(2));
    fakeServer(unreachable);
    expect(await read()).toEqual(known);

    config.setUser('eva');
    const requests = fakeServer(() => refusal(REFUSED));
    await expect(read()).rejects.toMatchObject({ title: 'AccessError' });
    expect(requests[0]!.params.args).toEqual([[1], fields]);
  });

  it('gives an invoice also to whom its journal entries are closed', async () => {
    const entries = ['has_outstanding', 'outstanding_credits_debits_widget', 'payments_widget'];
    fakeServer(({ params }) => {
      const [, fields] = params.args as string[][];
      return fields!.some((field) => entries.includes(field)) ? refusal(REFUSED) : [{ id: 1, number: 'F-1' }];
    });
    const invoice = await odoo.call<object[]>('account.invoice', 'read', [[1], ['number', ...entries]], {});
    expect([...invoice]).toEqual([{ id: 1, number: 'F-1' }]);
  });

  it('finds stored lists by the words that were typed', async () => {
    fakeServer(() => ({ length: 1, records: [{ name: 'Notaría Ruiz' }] }));
    await list(10);
    fakeServer(unreachable);
    const ask = (words: string[]) => odoo.searchRead4List('res.partner', [], ['id'], {}, '', 0, 5, words);
    expect(await ask(['x', 'RUIZ'])).toMatchObject([{ length: 1 }]);
    expect(await ask(['x'])).toEqual([]);
  });

  it.each([
    ['sign-out', () => odoo.logout()],
    ['a switch to another account', () => Promise.resolve(config.setUser('eva'))],
  ])('that ends after %s leaves nothing on the phone', async (_, leave) => {
    let answer = (_: unknown): void => undefined;
    fakeServer(() => new Promise((resolve) => (answer = resolve)));
    const late = list(10);
    await leave();
    answer({ length: 0, records: [] });
    await late;
    expect(await (await db()).count('odooData')).toBe(0);
  });
});

it.each(['message_post', 'default_get'])(
  'never answers %s from the phone, even with an answer stored',
  async (method) => {
    const ask = () => odoo.call('sale.order', method, [], {});
    fakeServer(() => ({ name: 'SO7' }));
    await ask();
    expect(await (await db()).count('odooData')).toBe(0);

    const kwargs = JSON.stringify({ context: odoo.getContext() });
    storeAnswer(answerRow(config.getAccount(), { model: 'sale.order', method, args: '[]', kwargs }), { name: 'SO7' });
    await eventually(async () => expect(await (await db()).count('odooData')).toBe(1));
    fakeServer(unreachable);
    await expect(ask()).rejects.toMatchObject({ status: 0 });
  },
);

describe('a create or write', () => {
  const save = () => odoo.objectSave('sale.order', { name: 'A' }, false, true);
  const update = () => odoo.objectupdate('sale.order', '4', { id: 4, name: 'B' }, false, true);
  const notFound = () => new Response('', { status: 404 });

  it.each([
    ['a create without a server', save, unreachable, [{ method: 'create', args: { name: 'A' }, idRecord: -2 }]],
    [
      'a write that meets an HTTP failure',
      update,
      notFound,
      [{ method: 'write', args: { id: 4, name: 'B' }, idRecord: 4 }],
    ],
    ['a refused write', update, () => refusal(REFUSED), []],
    ['a write that nobody asked to keep', () => odoo.objectupdate('sale.order', 4, {}), unreachable, []],
    ['a write that was kept before', () => odoo.objectupdate('sale.order', 4, {}, true, true), unreachable, []],
  ])('fails, and waits on the phone only for want of the server: %s', async (_, write, answer, kept) => {
    fakeServer(answer);
    await expect(write()).rejects.toThrow();
    const rows = await OfflineData.all('https://one.example/', '', 'ana');
    expect(rows).toMatchObject(kept);
    expect(rows).toHaveLength(kept.length);
  });

  it('waits under the account that made it, whoever has signed in meanwhile', async () => {
    let fail = (): void => undefined;
    fakeServer(() => new Promise((_, reject) => (fail = reject)));
    const late = save();
    config.setUser('eva');
    fail();
    await expect(late).rejects.toThrow();
    expect(await OfflineData.all('https://one.example/', '', 'ana')).toHaveLength(1);
  });

  it('is not sent for whoever has signed in while it asked what it would write over', async () => {
    const sent = fakeServer(({ params }) => params.method !== 'read' || (config.setUser('eva'), [{ name: 'A' }]));
    const saved = odoo.objectupdate('crm.lead', 4, { name: 'B' }, false, false, { known: { name: 'A' } });
    await expect(saved).rejects.toThrow();
    expect(sent.map(({ params }) => params.method)).toEqual(['read']);
  });
});

describe('forgetting', () => {
  const kept = async () => {
    const database = await db();
    return Promise.all(stores.map((store) => database.count(store)));
  };

  beforeEach(async () => {
    await new Users(1, 'ana').save();
    await new NotificationPush('News').save();
    await new MultiInstances('Office').save();
    fakeServer(unreachable);
    await odoo.objectSave('sale.order', {}, false, true).catch(() => undefined);
    fakeServer(() => ({ length: 0, records: [] }));
    await list(10);
  });

  it('at sign-out spares saved accounts and writes that were never sent', async () => {
    expect(await kept()).toEqual([1, 1, 1, 1, 0, 1]);
    const done = odoo.logout();
    expect([config.isLogin(), config.getUser()]).toEqual([false, 'ana']);
    await done;
    expect(await kept()).toEqual([0, 0, 0, 1, 0, 1]);
  });

  it('at a company switch spares the user too, and happens only when the switch is complete', async () => {
    fakeServer(({ params }) => (params.method === 'write' ? true : unreachable()));
    await expect(odoo.setCompany(1, 2)).rejects.toThrow('Http failure');
    expect(await kept()).toEqual([1, 1, 1, 1, 0, 1]);
    const requests = fakeServer(() => true);
    expect(await odoo.setCompany(1, 2)).toBe(1);
    expect(requests.map(({ params }) => [params.method, params.args])).toEqual([
      ['write', [[1], { company_id: 2 }]],
      ['preference_save', [[1]]],
    ]);
    expect(await kept()).toEqual([1, 0, 0, 1, 0, 1]);
    expect(await Users.get(1)).toMatchObject({ company_id: 2 });
  });
});
