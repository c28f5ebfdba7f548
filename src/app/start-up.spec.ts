import { TestBed } from '@angular/core/testing';
import { NotificationProvider } from '../session/notification-provider';
import { SignIn } from '../session/sign-in';
import { TabBar } from '../shell/tab-bar';
import { OnClickEvents } from '../records/link-router';
import { Loadings } from '../navigation/loadings';
import { Pages } from '../navigation/pages';
import { fakePhone } from '../testing/fake-phone';
import { eventually } from '../testing/eventually';
import { StartUp } from './start-up';

const pages = { pushOverAll: vi.fn() };
const loadings = { alert: vi.fn() };
const records = { knows: vi.fn((url: string) => /\d/.test(url)), onClick_Component: vi.fn() };
const notifications = { setNotificatiosToken: vi.fn(), processOnNotificationOnline: vi.fn() };
const signIn = { resume: vi.fn(() => Promise.resolve(true)) };

beforeEach(() => {
  vi.clearAllMocks();
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: pages },
      { provide: OnClickEvents, useValue: records },
      { provide: NotificationProvider, useValue: notifications },
      { provide: SignIn, useValue: signIn },
    ],
  });
  TestBed.inject(TabBar).ready.set(true);
});
afterEach(() => vi.unstubAllGlobals());

it.each([
  ['/web/reset_password?token=a%2Bb', [['ResetPasswordPage', { token: 'a+b' }]], []],
  ['/web/reset_password', [['ResetPasswordPage', { token: '' }]], []],
  ['/law_firm/acme-12?x=1', [], [[{ url: '/law_firm/acme-12?x=1' }]]],
])('a browser that starts at %s', async (address, opened, handedOver) => {
  history.replaceState(null, '', address);
  const started = TestBed.inject(StartUp).run();
  history.replaceState(null, '', '/menu'); // as the first page does
  await started;
  await eventually(() => expect(pages.pushOverAll.mock.calls).toEqual(opened));
  await eventually(() => expect(records.onClick_Component.mock.calls).toEqual(handedOver));
  expect(console.error).not.toHaveBeenCalled();
});

it("a browser that starts at one of the app's own addresses does not load what opens records", async () => {
  history.replaceState(null, '', '/term');
  await TestBed.inject(StartUp).run();
  await import('../records/link-router');
  await new Promise((resolve) => setTimeout(resolve));
  expect(records.knows).not.toHaveBeenCalled();
});

it.each(['the sign-in', 'the tabs'])('a link waits for %s', async (late) => {
  const { ready } = TestBed.inject(TabBar);
  let arrive = () => ready.set(true);
  if (late === 'the tabs') ready.set(false);
  else signIn.resume.mockReturnValueOnce(new Promise((resolve) => (arrive = () => resolve(true))));
  history.replaceState(null, '', '/law_firm/acme-12');
  await TestBed.inject(StartUp).run();
  TestBed.tick();
  await vi.dynamicImportSettled();
  expect(records.onClick_Component).not.toHaveBeenCalled();
  arrive();
  await eventually(() => expect(records.onClick_Component).toHaveBeenCalledOnce());
});

it('a phone hands over its links, its push token and its messages', async () => {
  const send = new Map<unknown, (event: unknown) => void>();
  const addListener = ({ eventName }: Record<string, unknown>, listener: (event: unknown) => void) =>
    send.set(eventName, listener);
  vi.stubGlobal('ORVANE_PUSH_SYSTEMS', ['android']);
  fakePhone({
    App: { addListener, getLaunchUrl: () => undefined },
    PushNotifications: {
      addListener,
      checkPermissions: () => ({ receive: 'granted' }),
      register: () => send.get('registration')!({ value: 't' }),
    },
  });
  await TestBed.inject(StartUp).run();
  await eventually(() => expect(notifications.setNotificatiosToken).toHaveBeenCalledExactlyOnceWith('t'));
  await eventually(() => expect(send.has('appUrlOpen')).toBe(true)); // links and messages start side by side

  send.get('pushNotificationReceived')!({ title: 'Oferta', body: 'Nueva' });
  expect(notifications.processOnNotificationOnline).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ title: 'Oferta', body: 'Nueva' }),
  );

  send.get('appUrlOpen')!({ url: 'https://orvane.example/web/reset_password?token=abc' });
  send.get('appUrlOpen')!({ url: 'https://orvane.example/web#id=42&model=sale.order' });
  await eventually(() =>
    expect(pages.pushOverAll).toHaveBeenCalledExactlyOnceWith('ResetPasswordPage', { token: 'abc' }),
  );
  await eventually(() =>
    expect(records.onClick_Component).toHaveBeenCalledExactlyOnceWith({ url: '/web#id=42&model=sale.order' }),
  );

  send.get('appUrlOpen')!({ url: 'https://orvane.example/prices' });
  await eventually(() => expect(console.error).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('/prices')));
  await eventually(() => expect(loadings.alert).toHaveBeenCalledExactlyOnceWith('COMUN_LINK_UNKNOWN'));
  expect(records.onClick_Component).toHaveBeenCalledOnce();
});
