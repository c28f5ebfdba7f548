/*
 * Runs the device modules as on an Android phone, with only the native end of Capacitor's bridge
 * faked. A call goes from the module through the real plugin package to `nativePromise` or
 * `nativeCallback`, and from there to the function of that name in `PLUGINS`. The variables below
 * are the phone's state: tests set what it will answer and read what it was told. They outlive a
 * test, so a test that counts or compares must first reset what earlier ones left.
 */
import { setBadge } from './badge';
import { takePicture } from './camera';
import { onDeepLink } from './deep-links';
import { saveandOpenFile } from './files';
import { type PushMessage, startPush } from './push';
import { nativeSecureStore } from './secure-store';
import { leftOut, socialAccessToken } from './social-sign-in';
import { styleStatusBar } from './status-bar';

type Send = (event: unknown) => void;
/**
 * `send` matters only to `addListener`; the other methods answer by what they return.
 */
type Method = (options: Record<string, string>, send: Send) => unknown;

const LINK = 'https://orvane.example/web/reset_password?token=1';
const secrets = new Map<string, string>();
const listeners = new Map<string, Send>();
const written: unknown[] = [];
const badges: number[] = [];
let display = 'prompt';
/** What the user has answered about push messages, and how often they were asked. */
let receive = 'prompt';
let asked = 0;
/**
 * Keyed "StatusBar" for the plugin of that name, and by the `bar` option for SystemBars.
 */
const signs = new Map<string, string>();
let startLink: string | undefined;
let startEvent: string | undefined;

/** What the phone's side of the bridge answers. */
const PLUGINS: Record<string, Record<string, Method>> = {
  Badge: { checkPermissions: () => ({ display }), set: ({ count }) => badges.push(Number(count)) },
  App: {
    // Sends while the listener is being added, so `onDeepLink` has noted the link as seen before
    // it asks for the launch link.
    addListener: (_options, send) => startEvent && send({ url: startEvent }),
    getLaunchUrl: () => (startLink ? { url: startLink } : undefined),
  },
  Camera: { takePhoto: () => Promise.reject(Object.assign(new Error('cancelled'), { code: 'OS-PLUG-CAMR-0006' })) },
  FileOpener: { open: (options) => written.push(options) },
  Filesystem: { writeFile: (options) => (written.push(options), { uri: `file:///own/${options.path}` }) },
  PushNotifications: {
    addListener: ({ eventName }, send) => listeners.set(eventName!, send),
    checkPermissions: () => ({ receive }),
    // The user refuses, yet the test of push tokens still expects "token-1": a token does not
    // depend on the permission.
    requestPermissions: () => (asked++, { receive: 'denied' }),
    // Calls the listener at once, so `startPush` must have added it before registering; otherwise
    // there is nothing to call and this throws.
    register: () => listeners.get('registration')!({ value: 'token-1' }),
  },
  SocialLogin: {
    initialize: () => undefined,
    // Holds an ID token but no access token, so "graph" can only come from `getAuthorizationCode`.
    login: () => ({ provider: 'facebook', result: { idToken: 'jwt', isLimitedLogin: true } }),
    getAuthorizationCode: () => ({ accessToken: 'graph' }),
  },
  StatusBar: { setStyle: ({ style }) => signs.set('StatusBar', style!), setBackgroundColor: () => undefined },
  SystemBars: { setStyle: ({ style, bar }) => signs.set(bar!, style!) },
  SecureStorage: {
    internalGetItem: ({ prefixedKey }) => ({ data: secrets.get(prefixedKey!) ?? null }),
    internalSetItem: ({ prefixedKey, data }) => secrets.set(prefixedKey!, data!),
    internalRemoveItem: ({ prefixedKey }) => ({ success: secrets.delete(prefixedKey!) }),
  },
};

describe('on a phone', () => {
  beforeAll(() => {
    const call = (plugin: string, method: string, options: Record<string, string>, send: Send) =>
      Promise.resolve(PLUGINS[plugin]![method]!(options, send));
    // Capacitor takes the platform for Android when this global exists.
    vi.stubGlobal('androidBridge', {});
    // Capacitor finds a plugin's methods in `PluginHeaders` and picks the bridge function by
    // `rtype`. With "promise", `addListener` would lose its callback.
    vi.stubGlobal('Capacitor', {
      isNativePlatform: () => true,
      nativePromise: call,
      nativeCallback: call,
      PluginHeaders: Object.entries(PLUGINS).map(([name, methods]) => ({
        name,
        methods: Object.keys(methods).map((method) => ({
          name: method,
          rtype: method === 'addListener' ? 'callback' : 'promise',
        })),
      })),
    });
  });
  // Not after each test: that would take away the bridge as well. Tests therefore stub anew the
  // build's keys they rely on.
  afterAll(() => vi.unstubAllGlobals());

  it.each([
    ['named by the shell and sent as an event', LINK, LINK, false, 1],
    ['only named by the shell', LINK, undefined, false, 1],
    ['still named after the page was loaded anew', LINK, undefined, true, 0],
    ['sent as an event later on', undefined, LINK, true, 1],
    ['none', undefined, undefined, false, 0],
  ])('opens the starting link once: %s', async (_case, named, sent, restarted, times) => {
    [startLink, startEvent] = [named, sent];
    // Clearing makes a fresh start. The restarted cases need the mark that an earlier case left in
    // the session, so the order of the table matters.
    if (!restarted) sessionStorage.clear();
    const opened: string[] = [];
    await onDeepLink((link) => opened.push(link.href));
    expect(opened).toEqual(Array(times).fill(LINK));
  });

  it.each([
    ['Android 16; Chrome/140.0.1', 'LIGHT'],
    ['Android 9; Chrome/138.0.1', undefined],
    ['iPhone; Version/26.0', undefined],
  ])('has light signs on the navy strip, and dark ones on a light foot: %s', async (userAgent, foot) => {
    // Without this, "LIGHT" from the first case would linger where the next ones expect nothing to
    // be set. The names tell the background: "DARK" gives light signs, "LIGHT" dark ones.
    signs.clear();
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
    await styleStatusBar();
    expect([signs.get('StatusBar'), signs.get('NavigationBar')]).toEqual(['DARK', foot]);
  });

  it("writes a file into the app's own folder and opens it by its bare type", async () => {
    await saveandOpenFile(new Blob(['hola'], { type: 'text/csv;charset=utf-8' }), '../INV/1.csv');
    // The order counts: first the options of the write, then those of the opening, whose path is
    // the `uri` that the write returned. "../INV/1.csv" becomes "..-INV-1.csv" and loses its
    // leading dots.
    expect(written).toEqual([
      expect.objectContaining({ path: '-INV-1.csv', data: 'aG9sYQ==', directory: 'EXTERNAL' }),
      { filePath: 'file:///own/-INV-1.csv', contentType: 'text/csv' },
    ]);
  });

  it('keeps a password as typed, also one that looks like a date', async () => {
    const store = (await nativeSecureStore())!;
    await store.set('pass', '2026-01-01T00:00:00.000Z');
    expect(await store.get('pass')).toBe('2026-01-01T00:00:00.000Z');
    await store.remove('pass');
    expect(await store.get('pass')).toBeNull();
  });

  // The fake rejects with a code listed in `CANCELLED`, which becomes an empty choice; another
  // code would be thrown on.
  it('takes a closed camera for no picture', async () => expect(await takePicture()).toBeNull());

  it('leaves out push messages and networks whose keys the build did not have', async () => {
    // The faked phone is an Android, so a build with push for iOS alone must refuse.
    vi.stubGlobal('ORVANE_PUSH_SYSTEMS', ['ios']);
    vi.stubGlobal('ORVANE_SOCIAL_APPS', { google: {} });
    const token = vi.fn();
    await expect(startPush({ token, message: vi.fn() })).rejects.toThrow('not available here');
    expect(token).not.toHaveBeenCalled();
    expect([leftOut('facebook'), leftOut('google')]).toEqual([true, false]);
  });

  it('gets the token of a network that Android leaves out beside an ID token', async () => {
    vi.stubGlobal('ORVANE_SOCIAL_APPS', { facebook: {} });
    expect(await socialAccessToken('facebook')).toBe('graph');
  });

  // With push, 0 and 3 are both held back while the user is undecided; the call without a count
  // then sets the remembered 3. Without push nothing else will ask, so 3 is set at once, and only
  // the first 0 is dropped, as it is not worth a question.
  it.each([
    [['android'], [0, 3, undefined], [3]],
    [[], [0, 3, 0], [3, 0]],
  ])('a badge never asks before push messages have: build with push for %j', async (systems, counts, set) => {
    vi.stubGlobal('ORVANE_PUSH_SYSTEMS', systems);
    badges.length = 0;
    display = 'prompt';
    await setBadge(counts[0]);
    await setBadge(counts[1]);
    display = 'granted'; // the user has answered
    await setBadge(counts[2]);
    expect(badges).toEqual(set);
  });

  it('hands over push tokens and the texts of messages, received or tapped', async () => {
    vi.stubGlobal('ORVANE_PUSH_SYSTEMS', ['android']);
    const tokens: string[] = [];
    const messages: PushMessage[] = [];
    await startPush({ token: (token) => tokens.push(token), message: (message) => messages.push(message) });
    // A second token, as when the system renews it, must be handed over like the first.
    listeners.get('registration')!({ value: 'token-2' });
    listeners.get('pushNotificationReceived')!({ title: 'Oferta', body: 'Nueva', data: {} });
    // A tapped message has its texts in the notification's `data`, a received one at the top.
    listeners.get('pushNotificationActionPerformed')!({ notification: { data: { title: 'Cita', body: 'Mañana' } } });
    expect(tokens).toEqual(['token-1', 'token-2']);
    expect(messages.map(({ title, body }) => `${title}: ${body}`)).toEqual(['Oferta: Nueva', 'Cita: Mañana']);
  });

  it.each([
    ['nothing yet', 'prompt', 1],
    ['no, once', 'prompt-with-rationale', 0],
  ])('asks whether push messages may show when the user has answered %s', async (_, answer, times) => {
    vi.stubGlobal('ORVANE_PUSH_SYSTEMS', ['android']);
    // `asked` still counts requests from earlier tests. "prompt-with-rationale" is Android's state
    // after one refusal, and must not lead to another question.
    [receive, asked] = [answer, 0];
    await startPush({ token: vi.fn(), message: vi.fn() });
    expect(asked).toBe(times);
  });
});
