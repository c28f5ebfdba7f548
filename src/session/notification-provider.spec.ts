import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { fakeServer, refusal, unreachable } from '../testing/fake-server';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { NotificationPush } from '../storage/notification-push';
import { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { eventually } from '../testing/eventually';
import { AppEvents } from './app-events';
import { NotificationProvider } from './notification-provider';

const ANA = 11;
const LUIS = 12;
const alert = vi.fn(() => Promise.resolve());
let config: LocalConfigProvider;
let notifications: NotificationProvider;
/** What the server was told: whose partner, which token, added or withdrawn. */
let told: string[];
let answer: () => unknown;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  localStorage.clear();
  for (const store of ['users', 'notificationPush']) await (await db()).clear(store);
  await new Users(1, 'ana', 1, ANA).save();
  await new Users(2, 'luis', 1, LUIS).save();
  told = [];
  answer = () => true;
  fakeServer(({ url, params }) => {
    const { args, kwargs } = params as unknown as {
      args: unknown[];
      kwargs: { token: string | null; lan: string; add: boolean };
    };
    told.push(`${kwargs.add ? '+' : '-'} ${args.join()} ${kwargs.token} ${kwargs.lan}`);
    expect(url).toBe(new URL('/web/dataset/call_kw', config.getServer()).href);
    return answer();
  });
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: Loadings, useValue: { alert } }],
  });
  config = TestBed.inject(LocalConfigProvider);
  config.setServer('https://one.example');
  notifications = TestBed.inject(NotificationProvider);
});

function signIn(user: string): Promise<void> {
  config.setUser(user);
  void config.setPass('secret');
  return notifications.updateToken();
}

describe('the push token', () => {
  it('of a phone where nobody is signed in waits for the sign-in', async () => {
    await notifications.setNotificatiosToken('t');
    expect(told).toEqual([]);
    await signIn('ana');
    expect(told).toEqual([`+ ${ANA} t es`]);
  });

  it('is registered once, however often it is reported, but again after a failure or a change', async () => {
    await signIn('ana');
    answer = unreachable;
    await notifications.setNotificatiosToken('t');
    answer = () => true;
    await Promise.all([notifications.setNotificatiosToken('t'), notifications.setNotificatiosToken('t')]);
    expect(told).toEqual([`+ ${ANA} t es`, `+ ${ANA} t es`]);
    await notifications.setNotificatiosToken('t2');
    expect(told).toHaveLength(3);
  });

  it('leaves the former partner first when somebody else signs in, also if the server refuses that', async () => {
    await notifications.setNotificatiosToken('t');
    await signIn('ana');
    await signIn('luis');
    expect(told.splice(0)).toEqual([`+ ${ANA} t es`, `- ${ANA} t es`, `+ ${LUIS} t es`]);
    answer = () => (told.length === 1 ? refusal({ code: 200, message: 'Odoo Server Error' }) : true);
    await signIn('ana');
    expect(told).toEqual([`- ${LUIS} t es`, `+ ${ANA} t es`]);
  });

  it('is withdrawn and forgotten at sign-out, and registered for whoever signs in next', async () => {
    await notifications.setNotificatiosToken('t');
    await signIn('ana');
    const withdrawn = notifications.deleteToken();
    expect(config.getObject('objectnotificationpushtoken')).toBeNull();
    expect(await withdrawn).toBe(1);
    await signIn('luis');
    expect(told).toEqual([`+ ${ANA} t es`, `- ${ANA} t es`, `+ ${LUIS} t es`]);
  });

  it('that could not be withdrawn is withdrawn before the next registration', async () => {
    await notifications.setNotificatiosToken('t');
    await signIn('ana');
    answer = unreachable;
    expect(await notifications.deleteToken()).toBe(-1);
    answer = () => true;
    told = [];
    await signIn('luis');
    expect(told).toEqual([`- ${ANA} t es`, `+ ${LUIS} t es`]);
  });

  it('stays on the phone when notices are not wanted or the user is unknown', async () => {
    config.setNotifications(false);
    await signIn('ana');
    await notifications.setNotificatiosToken('t');
    config.setNotifications(true);
    await signIn('nobody');
    expect(config.getObject('objectnotificationpushtoken')).toBe('t');
    expect(await notifications.deleteToken()).toBe(-1);
    expect(told).toEqual([]);
  });
});

describe('a push message', () => {
  const message = {
    title: 'Oferta',
    body: '<b>1 < 2</b>',
    data: { type: '4', idevent: '17', date: '2018-03-01 14:05' },
  };

  it('makes the open screens count again, and is shown when it says something', () => {
    const counted = vi.fn();
    TestBed.inject(AppEvents).on('notification:update', counted);
    notifications.processOnNotificationOnline({ ...message, title: '', body: '' });
    expect(counted).toHaveBeenCalledExactlyOnceWith({ update: true });
    expect(alert).not.toHaveBeenCalled();
    notifications.processOnNotificationOnline(message);
    expect(alert).toHaveBeenCalledExactlyOnceWith(message.body, message.title, 'COMUN_BTN_OK');
  });

  it('can be kept on the phone, with its date in local time', async () => {
    vi.stubEnv('TZ', 'America/Guayaquil');
    notifications.processOnNotificationLocal(message);
    await eventually(async () =>
      expect(await NotificationPush.all()).toMatchObject([
        { title: 'Oferta', type: 4, idevent: 17, date: '2018-03-01 09:05 am', read: 0 },
      ]),
    );
    vi.unstubAllEnvs();
  });
});
