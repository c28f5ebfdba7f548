import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { LateSaves } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { eventually } from '../testing/eventually';
import { type Sent, fakeServer, refusal, unreachable } from '../testing/fake-server';
import { OdooProvider } from '../server/odoo-provider';
import { OdooRPCService } from '../server/odoo-rpc';
import { credentials } from '../storage/credentials';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { AppEvents } from './app-events';
import { NotificationProvider } from './notification-provider';
import { SignIn } from './sign-in';
import { User } from './user';

const reply = {
  uid: 7,
  session_id: 'new',
  username: 'ANA',
  company_id: 1,
  partner_id: 70,
  user_context: { uid: 7, lang: 'en_US' },
};
const alert = vi.fn(() => Promise.resolve());
const setRoot = vi.fn(() => Promise.resolve(true));
let config: LocalConfigProvider;
let signIn: SignIn;
/** What the server says to a sign-in. */
let answer: (sent: Sent) => unknown;
let asked: string[];

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.clearAllMocks();
  localStorage.clear();
  document.cookie = 'session_id=; path=/; max-age=0';
  await (await db()).clear('users');
  answer = () => reply;
  asked = [];
  fakeServer((request) => {
    asked.push(request.url);
    return request.url.includes('authenticate') ? answer(request) : true;
  });
  const loadings = { alert, showLoading: () => Promise.resolve(null), dismissLoading: () => Promise.resolve(null) };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: { setRoot } },
    ],
  });
  config = TestBed.inject(LocalConfigProvider);
  config.setServer('https://one.example');
  signIn = TestBed.inject(SignIn);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('signing in', () => {
  it('keeps the user under the name that was typed, whatever the server calls him', async () => {
    await signIn.signIn({ user: 'ana', password: 'secret' });
    expect(setRoot).toHaveBeenCalledWith('MenuPage');
    expect([config.getUser(), config.getPass(), config.getLang()]).toEqual(['ana', 'secret', 'en']);
    expect(await Users.getByUsername('ana')).toMatchObject({ uid: 7, partner_id: 70 });
  });

  it('takes no second tap while the menu is on its way', async () => {
    setRoot.mockReturnValueOnce(new Promise(() => undefined));
    void signIn.signIn({ user: 'ana', password: 'secret' });
    await eventually(() => expect(setRoot).toHaveBeenCalled());
    await signIn.signIn({ user: 'ana', password: 'secret' });
    expect(asked.filter((url) => url.endsWith('authenticate'))).toHaveLength(1);
  });

  it('leaves nobody half signed in when the user cannot be kept, and whoever is there signed in', async () => {
    const full = vi.spyOn(Users.prototype, 'save').mockResolvedValue(-1);
    await signIn.signIn({ user: 'ana', password: 'secret' });
    expect(alert).toHaveBeenCalledWith('COMUN_NO_STORAGE', 'COMUN_DIALOG_ERROR_TITLE');
    expect(setRoot).not.toHaveBeenCalled();
    expect(config.isLogin()).toBe(false);

    full.mockRestore();
    await signIn.signIn({ user: 'ana', password: 'secret' });
    vi.spyOn(Users.prototype, 'save').mockResolvedValue(-1);
    await signIn.signIn({ user: 'luis', password: 'other' });
    expect([config.getUser(), config.getPass()]).toEqual(['ana', 'secret']);
  });

  it.each(['', 'two.example', '//two.example', 'https://', 'ftp://two.example'])(
    'sends nothing to the server %j',
    async (server) => {
      const save = vi.fn();
      await signIn.tryOut({ server, user: 'ana', password: 'secret' }, save);
      await signIn.signIn({ server, user: 'ana', password: 'secret' });
      expect(alert.mock.calls).toEqual(Array(2).fill(['LOGIN_MSG_ERROR', 'COMUN_DIALOG_ERROR_TITLE']));
      expect([asked, save.mock.calls]).toEqual([[], []]);
    },
  );

  it.each([
    ['a refusal', () => ({ uid: false }), 'LOGIN_MSG_ERROR_USER'],
    [
      'a broken server',
      () => new Response('', { status: 500, statusText: 'Internal Server Error' }),
      'LOGIN_MSG_ERROR_CNX',
    ],
    ['no server', unreachable, 'LOGIN_MSG_ERROR'],
  ])('at another server goes on with the present account after %s', async (_, failure, text) => {
    await signIn.signIn({ user: 'ana', password: 'secret' });
    answer = failure;
    asked = [];
    await signIn.signIn({ server: 'https://two.example', user: 'luis', password: 'other' });
    expect(alert).toHaveBeenCalledWith(text, 'COMUN_DIALOG_ERROR_TITLE');
    expect(asked).toEqual(['https://two.example/web/session/app/authenticate']);
    expect([config.getServer(), config.getUser(), config.getPass()]).toEqual(['https://one.example', 'ana', 'secret']);
    const rpc = TestBed.inject(OdooRPCService);
    expect(rpc.getServer()).toBe('https://one.example');
    expect(await rpc.isLoggedIn(false)).toBe(true);
  });
});

describe('signing in again with what is stored', () => {
  it('happens once a run, and has the news counted when it succeeds late', async () => {
    config.setUser('ana');
    await config.setPass('secret');
    const counted = vi.fn();
    TestBed.inject(AppEvents).on('notification:update', counted);
    answer = unreachable;
    expect([await signIn.again(), config.isLogin()]).toEqual([false, true]);
    answer = () => reply;
    expect([await signIn.again(), await signIn.again()]).toEqual([true, true]);
    expect(asked.filter((url) => url.endsWith('authenticate'))).toHaveLength(2);
    expect(counted).toHaveBeenCalledOnce();
    expect(setRoot).not.toHaveBeenCalled();
  });

  it('leaves the language that the user has chosen meanwhile, and tells the server', async () => {
    config.setUser('ana');
    await config.setPass('secret');
    answer = unreachable;
    await signIn.resume();
    await TestBed.inject(User).setLang('es_ES');
    answer = () => reply;
    asked = [];
    await signIn.resume();
    expect(config.getLang()).toBe('es');
    await eventually(() => expect(asked.at(-1)).toMatch(/call_kw$/));
  });

  it('takes the password that another tab has stored since, before it counts one as refused', async () => {
    config.setUser('ana');
    await config.setPass('secret');
    const passwords: unknown[] = [];
    fakeServer(({ params }) => {
      if (params.password) passwords.push(params.password);
      return params.password === 'secret' ? { uid: false } : reply;
    });
    await (await credentials()).set('pass', 'fresh');
    expect(await signIn.resume()).toBe(true);
    expect([passwords, config.getPass()]).toEqual([['secret', 'fresh'], 'fresh']);
  });

  it.each([
    ['accepts', reply],
    ['refuses', { uid: false }],
  ])('leaves everything alone when somebody else has signed in before the server %s', async (_, late) => {
    config.setUser('ana');
    await config.setPass('secret');
    let reach: (answer: unknown) => void = () => undefined;
    answer = () => new Promise((resolve) => (reach = resolve));
    const again = signIn.again();
    config.setUser('luis');
    await (await db()).clear('users');
    reach(late);
    expect(await again).toBe(false);
    expect([config.isLogin(), await Users.getByUsername('ana')]).toEqual([true, null]);
    expect(setRoot).not.toHaveBeenCalled();
  });
});

describe('with a server that keeps sessions', () => {
  const EXPIRED = { code: 100, message: 'Odoo Session Expired' };
  const sessionOf = ({ headers }: Sent) => headers['X-Openerp-Session-Id'] ?? '';
  const nameOf = ({ url, params }: Sent) => (params?.method as string | undefined) ?? url.split('/').at(-1);
  /** What was asked, and in which session. */
  const log = () => sent.map((request) => `${nameOf(request)} ${sessionOf(request)}`.trim());
  let odoo: OdooProvider;
  let open: Set<string>;
  /** Whose sessions they are. */
  let owner: number;
  let sent: Sent[];
  /** Answers to "slow" wait for it. */
  let held: Promise<unknown>;

  beforeEach(async () => {
    odoo = TestBed.inject(OdooProvider);
    open = new Set();
    owner = 7;
    let sessions = 0;
    answer = () => {
      open.add(`s${++sessions}`);
      return { ...reply, session_id: `s${sessions}`, user_context: { uid: 7 } };
    };
    sent = fakeServer(async (request) => {
      if (nameOf(request) === 'authenticate') return answer(request);
      if (nameOf(request) === 'slow') await held;
      if (open.has(sessionOf(request))) {
        return { read: [{ id: 1 }], get_session_info: { uid: owner } }[nameOf(request) ?? ''] ?? true;
      }
      if (nameOf(request) === 'form')
        return Object.defineProperty(new Response('<html>'), 'url', {
          value: 'https://one.example/web/login?redirect=',
        });
      return nameOf(request) === 'file' ? new Response('', { status: 404 }) : refusal(EXPIRED);
    });
    await signIn.signIn({ user: 'ana', password: 'secret' });
    await TestBed.inject(NotificationProvider).setNotificatiosToken('push');
    sent.length = 0;
    setRoot.mockClear();
  });

  it('one sign-in serves all requests that found theirs ended, and each goes once more', async () => {
    open.clear();
    await Promise.all([
      odoo.objectSave('crm.lead', {}),
      odoo.sendRequestNormal('/app/form', {}),
      odoo.sendRequestGet('/web/file'),
    ]);
    expect(
      log()
        .filter((line) => !line.endsWith('s1'))
        .sort(),
    ).toEqual(['authenticate', 'create s2', 'file s2', 'form s2']);
  });

  it('a start without the password ends the session that is left, and shows nothing of its user', async () => {
    await (await credentials()).remove('pass'); // over plain http, none outlives the page
    await config.load();
    expect(await signIn.resume()).toBe(false);
    await odoo.sendRequest('/count', {}).catch(() => undefined);
    expect(log()).toEqual(['destroy s1', 'count']);
    expect(config.getAccount().odooUser).toBe('');
  });

  it('what is asked during a sign-in waits for its session', async () => {
    open.clear();
    await Promise.all([TestBed.inject(OdooRPCService).keeper.renew(), odoo.sendRequest('/count', {})]);
    expect(log()).toEqual(['authenticate', 'count s2']);
  });

  it('whoever comes back after a while is answered as themselves: one look at the session goes first', async () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const hidden = vi.spyOn(document, 'hidden', 'get');
    const old = vi.spyOn(TestBed.inject(LateSaves), 'announce');
    const comeBackAfter = (seconds: number) => {
      for (const gone of [true, false]) {
        hidden.mockReturnValue(gone);
        document.dispatchEvent(new Event('visibilitychange'));
        if (gone) vi.setSystemTime(Date.now() + seconds * 1000);
      }
      sent.length = 0;
      return Promise.all([odoo.sendRequest('/firms', {}), odoo.sendRequest('/lawyers', {})]);
    };
    await comeBackAfter(20);
    expect(log(), 'from another window').toEqual(['firms s1', 'lawyers s1']);
    expect(old).not.toHaveBeenCalled();
    await comeBackAfter(600);
    expect(old, 'what is in view reads again').toHaveBeenCalledExactlyOnceWith(true);
    expect(log()).toEqual(['get_session_info s1', 'firms s1', 'lawyers s1']);
    open.clear();
    await comeBackAfter(600);
    expect(log()).toEqual(['get_session_info s1', 'authenticate', 'firms s2', 'lawyers s2']);
    owner = 8;
    await comeBackAfter(600);
    expect(log(), 'somebody else has taken over the session').toEqual([
      'get_session_info s2',
      'authenticate',
      'firms s3',
      'lawyers s3',
    ]);

    const accept = answer;
    answer = unreachable;
    open.clear();
    await expect(comeBackAfter(600)).rejects.toThrow();
    answer = accept;
    await comeBackAfter(0);
    expect(log().slice(1), 'the line is back').toEqual(['authenticate', 'firms s4', 'lawyers s4']);
  });

  it('the stored answer stands in only when that sign-in fails too', async () => {
    const read = () => odoo.call('res.partner', 'read', [[1]], {});
    await read();
    open.clear();
    expect(await read()).not.toHaveProperty('syncdate');
    open.clear();
    answer = unreachable;
    expect(await read()).toHaveProperty('syncdate');
    expect(config.isLogin()).toBe(true);
  });

  it.each([
    ['create', () => odoo.objectSave('crm.lead', {})],
    ['read', () => odoo.objectupdate('crm.lead', 4, { name: 'B' }, false, false, { known: { name: 'A' } })],
  ])(
    'a refusal of that sign-in leads out the usual way, also for a save that begins with a %s',
    async (first, save) => {
      open.clear();
      answer = () => ({ uid: false });
      await expect(save()).rejects.toMatchObject({ title: 'session_expired' });
      await eventually(() => expect(setRoot).toHaveBeenCalledExactlyOnceWith('LoginPage'));
      expect(sent.map(nameOf).slice(0, 3)).toEqual([first, 'authenticate', 'set_token']);
      expect(sent.filter((request) => nameOf(request) === 'authenticate')).toHaveLength(1);
      expect(config.isLogin()).toBe(false);
    },
  );

  it.each([
    ['a sign-out', () => Promise.all([signIn.signOut(), signIn.signOut()])],
    ['a switch', () => Promise.resolve()],
  ])('%s withdraws the push token, then ends the session, and repeats nothing as the next user', async (_, leave) => {
    let release = (): void => undefined;
    held = new Promise<void>((resolve) => (release = resolve));
    const slow = odoo.sendRequest('/slow', {});
    await leave();
    await signIn.signIn({ user: 'luis', password: 'other' });
    open.delete('s1');
    release();
    await expect(slow).rejects.toMatchObject({ title: 'session_expired' });
    expect(log().filter((line) => line.endsWith('s1'))).toEqual(['slow s1', 'set_token s1', 'destroy s1']);
    expect(log()).not.toContain('slow s2');
  });

  it('a switch tells whatever holds something of the former user', async () => {
    const ended = vi.fn();
    TestBed.inject(AppEvents).on('session:ended', ended);
    await signIn.signIn({ user: 'luis', password: 'other' });
    expect(ended).toHaveBeenCalledOnce();
  });

  it('a sign-out counts at the tap, and withdraws the push token though the session had ended and the line is slow', async () => {
    let release = (): void => undefined;
    held = new Promise<void>((resolve) => (release = resolve));
    const accept = answer;
    answer = (request) => held.then(() => accept(request));
    open.clear();
    const leaving = signIn.signOut();
    expect(config.isLogin()).toBe(false);
    await leaving;
    expect(setRoot).toHaveBeenCalledExactlyOnceWith('LoginPage');
    expect(await (await credentials()).get('pass')).toBeNull();
    release();
    await eventually(() => expect(log()).toEqual(['set_token s1', 'authenticate', 'set_token s2', 'destroy s2']));
    expect(config.isLogin()).toBe(false);
  });

  it.each([
    ['setting a new one', 'ana'],
    ['a switch to another account', 'luis'],
  ])('the refusal of an old password does not undo %s', async (_, next) => {
    const accept = answer;
    answer = (request) => (request.params.password === 'fresh' ? accept(request) : { uid: false });
    const change = async () => {
      open.clear();
      if (next === 'ana')
        await expect(odoo.sendRequest('/count', {})).rejects.toMatchObject({ title: 'session_expired' });
      return true;
    };
    await signIn.setPassword(next, 'fresh', change);
    await signIn.signIn({ user: next, password: 'fresh' });
    await eventually(() =>
      expect(sent.filter((request) => nameOf(request) === 'authenticate').length).toBeGreaterThan(1),
    );
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(setRoot.mock.calls).toEqual([['MenuPage']]);
    expect([config.isLogin(), config.getUser(), config.getPass()]).toEqual([true, next, 'fresh']);
  });

  it.each([
    ['a sign-out', '', 'LoginPage'],
    ['a switch', 'other', 'MenuPage'],
  ])('%s in another tab counts here at once, and this tab follows', async (_, password, page) => {
    const there = TestBed.runInInjectionContext(() => new LocalConfigProvider());
    await signIn.follow();
    expect(setRoot).not.toHaveBeenCalled();
    there.setUser('luis');
    await there.setPass(password);
    expect(config.isLogin()).toBe(false);
    await Promise.all([signIn.follow(), signIn.follow()]);
    expect(setRoot).toHaveBeenCalledExactlyOnceWith(page);
    expect([config.getPass(), log()]).toEqual([password, ['destroy s1']]);
  });
});
