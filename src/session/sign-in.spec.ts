import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { fakeServer, unreachable } from '../server/fake-server';
import { OdooRPCService } from '../server/odoo-rpc';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { SignIn } from './sign-in';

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
let answer: () => unknown;
let asked: string[];

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.clearAllMocks();
  localStorage.clear();
  await (await db()).clear('users');
  answer = () => reply;
  asked = [];
  fakeServer(({ url }) => {
    asked.push(url);
    return url.includes('authenticate') ? answer() : true;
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

afterEach(() => vi.restoreAllMocks());

describe('signing in', () => {
  it('keeps the user under the name that was typed, whatever the server calls him', async () => {
    await signIn.signIn({ user: 'ana', password: 'secret' });
    expect(setRoot).toHaveBeenCalledWith('MenuPage');
    expect([config.getUser(), config.getPass(), config.getLang()]).toEqual(['ana', 'secret', 'en']);
    expect(await Users.getByUsername('ana')).toMatchObject({ uid: 7, partner_id: 70 });
  });

  it('leaves nobody half signed in when the user cannot be kept', async () => {
    vi.spyOn(Users.prototype, 'save').mockResolvedValue(-1);
    await signIn.signIn({ user: 'ana', password: 'secret' });
    expect(alert).toHaveBeenCalledWith('LOGIN_MSG_ERROR', 'COMUN_DIALOG_ERROR_TITLE');
    expect(setRoot).not.toHaveBeenCalled();
    expect(config.isLogin()).toBe(false);
  });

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
  it('does so after an earlier run only, and signs out only when the server refuses', async () => {
    await signIn.signIn({ user: 'ana', password: 'secret' });
    setRoot.mockClear();
    answer = unreachable;
    expect(await signIn.again()).toBe(true);
    expect(await signIn.again()).toBe(false);
    expect(config.isLogin()).toBe(true);
    answer = () => ({ uid: false });
    expect(await signIn.again()).toBe(false);
    expect(config.isLogin()).toBe(false);
    expect(setRoot).toHaveBeenCalledWith('LoginPage');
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
