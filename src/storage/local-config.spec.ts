import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { config_inicial_server_url } from '../config';
import { dayjs } from '../dates';
import { credentials } from './credentials';
import { LocalConfigProvider } from './local-config';

let config: LocalConfigProvider;

/** The settings as the next run of the app finds them. */
async function restart(): Promise<LocalConfigProvider> {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const fresh = TestBed.inject(LocalConfigProvider);
  await fresh.load();
  return fresh;
}

beforeEach(async () => {
  localStorage.clear();
  await (await credentials()).remove('pass');
  config = await restart();
});

it('starts with defaults, also for emptied settings', () => {
  const read = () => [
    config.getServer(),
    config.getLang(),
    config.getUser(),
    config.getPass(),
    config.isLogin(),
    config.getNotifications(),
  ];
  const defaults = [config_inicial_server_url, 'es', '', '', false, true];
  expect(read()).toEqual(defaults);
  config.setServer('');
  config.setLang('');
  expect(read()).toEqual(defaults);
});

it('knows the password at once and after a restart, until the user signs out', async () => {
  const stored = config.setPass('secret');
  expect(config.isLogin()).toBe(true);
  await stored;
  config = await restart();
  expect(config.getPass()).toBe('secret');
  await Promise.all([config.setPass('another'), config.setPass('')]);
  expect((await restart()).isLogin()).toBe(false);
});

it.each([
  ['en', 'en'],
  ['es', 'es'],
  ['fr', 'es'],
])('stores the language %s and shows %s', (code, shown) => {
  config.setLang(code);
  expect(config.getLang()).toBe(code);
  expect([TestBed.inject(TranslateService).getCurrentLang(), dayjs.locale(), document.documentElement.lang]).toEqual([
    shown,
    shown,
    shown,
  ]);
});

it('keeps flags and objects', () => {
  const flags = [0, '', null, undefined, false, 'false', 1, []].map((value) => {
    config.setFlag('flag', value);
    return config.getFlag('flag');
  });
  expect(flags).toEqual([false, false, false, false, false, true, true, true]);
  for (const value of [0, '', null, { a: [1] }]) {
    config.setObject('object', value);
    expect(config.getObject('object')).toEqual(value);
  }
  config.removeObject('object');
  expect(config.getObject('object')).toBeNull();
});

it('never gives the same temporary id twice', async () => {
  expect([config.getNumberAutoIncrementOffline(), config.getNumberAutoIncrementOffline()]).toEqual([-2, -3]);
  expect((await restart()).getNumberAutoIncrementOffline()).toBe(-4);
});
