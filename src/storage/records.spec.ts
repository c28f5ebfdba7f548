import { openDB } from 'idb';
import { credentials } from './credentials';
import { appDB, DatabaseTool, db, upgrade } from './database';
import { MultiInstances } from './multi-instances';
import { NotificationPush } from './notification-push';
import { OdooData } from './odoo-data';
import { OfflineData } from './offline-data';
import { Users } from './users';

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const database = await db();
  for (const store of database.objectStoreNames) await database.clear(store);
});

it('keeps the rows of an older data base', async () => {
  const older = await openDB('older', 1, { upgrade });
  expect(older.objectStoreNames).not.toContain('multiInstances');
  await older.add('users', { uid: 7 });
  older.close();
  const newer = await openDB('older', appDB.length, { upgrade });
  expect(await newer.getAll('users')).toEqual([{ id: 1, uid: 7 }]);
  expect(await newer.count('multiInstances')).toBe(0);
});

describe('Users', () => {
  it('keep what a new sign-in does not know', async () => {
    const first = new Users(7, 'ana', 1, 2, { image: 'x', grups: { a: true }, userMail: 4, companys: [[1, 'One']] });
    await Promise.all([first.save(), new Users(7, 'ana', 3, 2).save()]);
    expect(await (await db()).count('users')).toBe(1);
    const user = await Users.getByUsername('ana');
    expect(user).toMatchObject({
      uid: 7,
      company_id: 3,
      image: 'x',
      grups: { a: true },
      companys: [[1, 'One']],
      userMail: 0,
    });
    expect(user).toBeInstanceOf(Users);
    expect([await Users.get(8), await Users.getByUsername('Ana')]).toEqual([null, null]);
  });

  it('report what came of it in place of failing', async () => {
    const user = new Users(7, 'ana');
    const outcomes = [
      await user.addFavorite(5),
      await user.addFavorite(5),
      await user.deleteFavorite(6),
      await user.deleteFavorite(5),
    ];
    expect(outcomes).toEqual([1, 0, 0, 1]);
    expect((await Users.get(7))?.patientFavorite).toEqual([]);
    expect([await Users.delete(7), await Users.delete(7)]).toEqual([1, -1]);
    expect(await new Users(null as unknown as number, 'nobody').save()).toBe(-1);
  });
});

describe('OdooData', () => {
  const answer = (fields: Partial<OdooData>, server = 'one') =>
    Object.assign(new OdooData(server, '', 'ana', 'res.partner'), fields);

  it('holds one answer a request', async () => {
    await answer({ offset: 0, requestData: 'old' }).save();
    await answer({ offset: 0, requestData: 'new' }).save();
    await answer({ offset: 25, requestData: 'next' }).save();
    expect(await (await db()).count('odooData')).toBe(2);
    expect((await answer({}).search())?.requestData).toBe('new');
    expect(await answer({}, 'two').search()).toBeUndefined();
  });

  it.each([null, true, undefined])('neither stores nor finds a request whose limit is %j', async (limit) => {
    const row = answer({ limit: limit as unknown as number });
    await expect(row.save()).rejects.toThrow();
    await expect(row.search()).rejects.toThrow();
  });

  it('finds answers of searches by words, oldest first', async () => {
    await answer({ domain: 'b', requestData: 'Notaría RUIZ' }).save();
    await answer({ domain: 'a', limit: 5, requestData: 'Ruiz' }).save();
    for (const other of [
      { odooDB: 'x' },
      { odooUser: 'ana2' },
      { model: 'res.users' },
      { method: 'read' },
      { args: '[1]' },
    ])
      await answer({ ...other, requestData: 'ruiz' }).save();
    await answer({ requestData: 'ruiz' }, 'two').save();
    const found = await answer({ limit: false as unknown as number }).searchList(['x', 'Ruiz']);
    expect(found.map((row) => row.domain)).toEqual(['b', 'a']);
    expect(await answer({}).searchList([])).toEqual([]);
  });
});

it.each([
  ['an answer gives way, and is stored once the page is shown again', new OdooData('one', '', 'ana', 'res.partner'), 1],
  ['a waiting write is stored all the same', new OfflineData('one', '', 'ana', 'sale.order', 'write', {}, {}, 4), 0],
])('when the page is left, %s', async (_, row, aborted) => {
  const abort = vi.spyOn(IDBTransaction.prototype, 'abort');
  vi.spyOn(IDBObjectStore.prototype, 'add').mockImplementationOnce(function (this: IDBObjectStore, value) {
    const request = this.add(value);
    dispatchEvent(new Event('pagehide'));
    return request;
  });
  expect(await row.save()).toBeGreaterThan(0);
  expect(abort).toHaveBeenCalledTimes(aborted);
  const { store } = row.constructor as typeof OdooData;
  expect(await (await db()).count(store)).toBe(1);
});

it('lists push messages newest first and marks them read', async () => {
  for (const title of ['a', 'b', 'c']) await Object.assign(new NotificationPush(title), { read: 0 }).save();
  const [newest] = await NotificationPush.all();
  expect(newest?.title).toBe('c');
  await newest?.markRead();
  expect(await NotificationPush.countUnread()).toBe(2);
  await NotificationPush.markAllRead();
  expect(await NotificationPush.countUnread()).toBe(0);
});

it('deletes the oldest waiting write of a record, and counts those of everybody', async () => {
  for (const [user, name] of [
    ['ana', 'first'],
    ['ana', 'second'],
    ['eva', 'third'],
  ] as const) {
    await new OfflineData('one', '', user, 'sale.order', 'write', { name }, {}, 4).save();
  }
  await OfflineData.deleteByIdRecord(4);
  expect(await OfflineData.countDataSync()).toBe(2);
  expect((await OfflineData.getDataOffline('one', '', 'ana', 'write', 'sale.order')).map((row) => row.args)).toEqual([
    { name: 'second' },
  ]);
});

it('keeps the password of a saved account apart from its row, until the account is deleted', async () => {
  await Object.assign(new MultiInstances('Old'), { user: 'eva', password: 'first' }).save();
  await Object.assign(new MultiInstances('Office'), { user: 'ana', password: 'secret' }).save();
  await DatabaseTool.cleanData();
  const [office, old] = await MultiInstances.all();
  expect([office?.password, old?.password]).toEqual(['secret', 'first']);
  expect(JSON.stringify(await (await db()).getAll('multiInstances'))).not.toContain('secret');
  await office?.delete();
  expect(await (await credentials()).get(`instance-${office?.id}`)).toBeNull();
});

it('stores credentials encrypted, by a key that cannot be taken out', async () => {
  await (await credentials()).set('pass', 'señal secreta');
  expect(await (await credentials()).get('pass')).toBe('señal secreta');
  const database = await openDB('orvane-credentials');
  const { text } = (await database.get('entries', 'pass')) as { text: ArrayBuffer };
  expect(new TextDecoder().decode(text)).not.toContain('secreta');
  const key = (await database.get('keys', 'key')) as CryptoKey;
  await expect(crypto.subtle.exportKey('raw', key)).rejects.toThrow();
});
