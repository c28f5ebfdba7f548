/*
 * Runs CommunicationProvider and AppEvents against a fake server, mainly to test the long poll and
 * the unread count. TestBed gives each test its own instances, and `published` lists the names of
 * the events they tell, in order. What a poll asked is read from the requests sent, where the
 * parameter `last` is the cursor. Tests that depend on time move the date alone or control all
 * timers, so that long pauses cost no real time.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { fakeServer, refusal, unreachable, type Sent } from '../testing/fake-server';
import { fakePhone } from '../testing/fake-phone';
import { eventually } from '../testing/eventually';
import { LocalConfigProvider } from '../storage/local-config';
import { AppEvents } from './app-events';
import { CommunicationProvider } from './communication-provider';

const badges: unknown[] = [];
let communication: CommunicationProvider;
let events: AppEvents;
let published: string[];

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  vi.spyOn(Math, 'random').mockReturnValue(1); // no retry comes sooner than a test ends
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  vi.spyOn(TestBed.inject(LocalConfigProvider), 'isLogin').mockReturnValue(true);
  communication = TestBed.inject(CommunicationProvider);
  events = TestBed.inject(AppEvents);
  // The handlers keep the array of their own test through `heard`, while `published` moves on to
  // the next one; a late event therefore lands in a list that is no longer looked at.
  const heard: string[] = (published = []); // polls of earlier tests are still held, and tell of it
  for (const name of ['notification:update', 'communication:poll_update', 'notification:update:menu'] as const) {
    events.on(name, () => heard.push(name));
  }
});

afterEach(() => {
  // Restoring the mocks would not bring the real clock back.
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const isPoll = ({ url }: Sent): boolean => url.endsWith('/longpolling/poll');

describe('the long poll', () => {
  /** Holds every poll open until the test answers it. */
  function heldPolls(): { cursors: () => unknown[]; answer: (reply: unknown) => Promise<void> } {
    let reply: (value: unknown) => void;
    // Only the date is faked: `eventually` and the pause at the end of `answer` need real timers.
    vi.useFakeTimers({ toFake: ['Date'] });
    const sent = fakeServer(() => new Promise((resolve) => (reply = resolve)));
    return {
      cursors: () => sent.map(({ params }) => params.last),
      answer: async (value) => {
        // Makes the poll look held for 50 s. Without the jump an empty list would come within the
        // 1000 ms of `SHORT` and end the polling.
        vi.setSystemTime(Date.now() + 50_000);
        reply(value);
        // The provider writes one debug line for each reply, with news or without, so this tells
        // that the reply has been taken. Clearing the mock makes the next answer wait for a line
        // of its own.
        await eventually(() => expect(console.debug).toHaveBeenCalled());
        vi.mocked(console.debug).mockClear();
        // Gives the loop a turn to send its next poll before the test reads the cursors.
        await new Promise((resolve) => setTimeout(resolve));
      },
    };
  }

  it('runs once at a time, moves its cursor forward by news only and stops when an answer brings no list', async () => {
    const { answer, cursors } = heldPolls();
    communication.poll();
    communication.poll();
    await answer([{ id: 3 }, { id: 7 }]);
    expect(published).toEqual(['communication:poll_update', 'notification:update']);
    communication.poll();
    await answer([]);
    // An id below the cursor still counts as news and tells the screens, but the cursor stays at
    // the higher of 7 and 5. Three lists at two events each make the 6 expected below.
    await answer([{ id: 5 }]);
    expect(published).toHaveLength(6);
    await answer(refusal({ code: 100, message: 'Odoo Session Expired' }));
    expect(published).toHaveLength(6);
    expect(cursors()).toEqual([0, 7, 7, 7]);

    communication.poll();
    expect(cursors()).toEqual([0, 7, 7, 7, 7]);
    // The poll under way belongs to the server it was sent to, so 9 is stored as that one's cursor
    // and the next poll starts from 0 for the new server.
    TestBed.inject(LocalConfigProvider).setServer('https://two.example');
    await answer([{ id: 9 }]);
    expect(cursors().at(-1)).toBe(0); // each server has a count of its own
  });

  it('begins anew when the phone is online again or the app in front, and open screens look for news', async () => {
    const { cursors } = heldPolls();
    const isLogin = vi.spyOn(TestBed.inject(LocalConfigProvider), 'isLogin').mockReturnValue(false);
    communication.poll();
    dispatchEvent(new Event('online'));
    await new Promise((resolve) => setTimeout(resolve));
    expect(cursors(), 'of a guest').toEqual([]);
    isLogin.mockReturnValue(true);
    communication.poll();
    for (const [count, back] of [
      [2, () => dispatchEvent(new Event('online'))],
      [3, () => document.dispatchEvent(new Event('visibilitychange'))],
    ] as const) {
      published.length = 0;
      back();
      // The fake server never answers here, so a further request proves that the held poll was
      // dropped and a new one begun. The count includes those dropped.
      await eventually(() => expect(cursors()).toHaveLength(count));
      expect(published).toEqual(['communication:poll_update', 'notification:update']);
    }
  });

  it('that has failed tries again by itself, soon and then less often, for whoever is still there and looks', async () => {
    vi.useFakeTimers();
    vi.mocked(Math.random).mockReturnValue(0.5); // of each pause, so that not all apps ask at once
    const isLogin = vi.spyOn(TestBed.inject(LocalConfigProvider), 'isLogin').mockReturnValue(true);
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
    const start = Date.now();
    const tries: number[] = [];
    let answer: () => unknown = unreachable;
    fakeServer(() => {
      // With a random share of 0.5, doubling the seconds gives the full pauses: 5, 10, 20, then 30
      // at most, hence 0, 5, 15, 35, 65, 95.
      tries.push((2 * (Date.now() - start)) / 1000);
      return answer();
    });
    communication.poll();
    await vi.advanceTimersByTimeAsync(15_000);
    answer = () => refusal({ code: 200, message: 'Odoo Server Error' }); // a server without a bus
    await vi.advanceTimersByTimeAsync(40_000);
    expect(tries).toEqual([0, 5, 15, 35, 65, 95]);

    // The faked clock stands still between question and answer, so the empty list took 0 ms and
    // counts as a failure: the pause stays at its longest, 30.
    answer = () => (tries.length < 20 ? [] : unreachable()); // at once: a bus that does not wait for news
    await vi.advanceTimersByTimeAsync(30_000);
    expect(tries.slice(6)).toEqual([125, 155]);

    // The ninth try brings news, which resets the pause. The tenth follows at once, at 185 again,
    // fails, and is repeated after 5.
    answer = () => (tries.length === 9 ? [{ id: 1 }] : unreachable());
    await vi.advanceTimersByTimeAsync(10_500);
    expect(published).toEqual(['communication:poll_update', 'notification:update']);
    expect(tries.slice(8), 'soon again').toEqual([185, 185, 190]);

    // The next try is left hanging. After a second of that the screens are told without any
    // answer, because the pause has already grown beyond its first value.
    answer = () => new Promise(() => undefined);
    published.length = 0;
    await vi.advanceTimersByTimeAsync(10_000);
    expect(published, 'the server is back').toEqual(['communication:poll_update', 'notification:update']);
    answer = unreachable;
    dispatchEvent(new Event('online'));
    await vi.advanceTimersByTimeAsync(0);

    // A retry timer is pending when each round begins. It fires without polling and sets no
    // successor, so 200 s pass without a request.
    for (const away of [() => hidden.mockReturnValue(true), () => isLogin.mockReturnValue(false)]) {
      tries.length = 0;
      away();
      await vi.advanceTimersByTimeAsync(200_000);
      expect(tries).toEqual([]);
      hidden.mockReturnValue(false);
      // Fails again and so leaves a new retry timer, which the second round needs.
      communication.poll();
      await vi.advanceTimersByTimeAsync(0);
    }
  });

  it('can start again after a handler has failed', async () => {
    const { answer, cursors } = heldPolls();
    const drop = events.on('notification:update', () => {
      throw new Error('broken screen');
    });
    communication.poll();
    await answer([{ id: 1 }]);
    // The error ends the loop before a second request. The cursor was stored before the screens
    // were told, so the next poll asks from 1.
    expect(cursors()).toEqual([0]);
    drop();
    communication.poll();
    expect(cursors()).toEqual([0, 1]);
  });
});

describe('the unread count', () => {
  const permitted = () => ({ display: 'granted' });
  beforeAll(() => fakePhone({ Badge: { checkPermissions: permitted, set: ({ count }) => badges.push(count) } }));
  afterAll(() => vi.unstubAllGlobals());

  // Direct messages add up to 2 + 0 + 3 = 5; the 4 of the other channel is not counted.
  const chats = {
    channel_slots: {
      channel_direct_message: [
        { message_unread_counter: 2 },
        { message_unread_counter: 0 },
        { message_unread_counter: 3 },
      ],
      channel_channel: [{ message_unread_counter: 4 }],
    },
  };

  // A count that fails becomes 0 and leaves the other one standing. With a total of 0 the menu is
  // not told, yet the badge is still set, to 0.
  it.each([
    ['both answer', () => 6, () => chats, { notification: 6, chats: 5, total: 11 }, ['notification:update:menu']],
    ['one fails', unreachable, () => chats, { notification: 0, chats: 5, total: 5 }, ['notification:update:menu']],
    ['both fail', unreachable, unreachable, { notification: 0, chats: 0, total: 0 }, []],
  ])(
    'adds notifications and direct messages, sets the badge and starts the poll: %s',
    async (_, news, state, count, told) => {
      badges.length = 0;
      const sent = fakeServer((request) => {
        // A poll that stays open adds no events of its own to `published`.
        if (isPoll(request)) return new Promise(() => undefined);
        return request.url.endsWith('/news_count') ? news() : state();
      });
      expect(await communication.getNewsCommunicationCount()).toEqual(count);
      expect(published).toEqual(told);
      await eventually(() => expect(sent.filter(isPoll)).toHaveLength(1));
      await eventually(() => expect(badges).toEqual([count.total]));
    },
  );

  it('ends with the session, as does the poll: the next user has their own', async () => {
    // The bare 6 serves as a count of notifications but holds no chats, so the total is 6 and not
    // 12.
    const sent = fakeServer((request) => (isPoll(request) ? new Promise(() => undefined) : 6));
    await communication.getNewsCommunicationCount();
    expect(communication.news().total).toBe(6);
    events.publish('session:ended', { update: true });
    expect(communication.news().total).toBe(0);
    await communication.getNewsCommunicationCount();
    await eventually(() => expect(sent.filter(isPoll)).toHaveLength(2));
  });

  it('of somebody who has signed out meanwhile is forgotten', async () => {
    // Somebody is signed in only at the first question, when the count begins. Once the replies
    // are in, the account is no longer current, and the count stops before it touches news, events
    // or the poll.
    vi.spyOn(TestBed.inject(LocalConfigProvider), 'isLogin').mockReturnValueOnce(true).mockReturnValue(false);
    const sent = fakeServer(() => 6);
    expect(await communication.getNewsCommunicationCount()).toBeNull();
    expect([communication.news().total, published, sent.filter(isPoll)]).toEqual([0, [], []]);
  });
});

it('an event reaches each handler once, and leaving drops only the own one', () => {
  const calls: string[] = [];
  const menu = (): unknown => calls.push('menu');
  const leaveMenu = events.on('notification:update', menu);
  // Handlers are kept in a set, so the same function added twice runs once, and one call of
  // `leaveMenu` removes it altogether.
  events.on('notification:update', menu);
  events.on('notification:update', () => calls.push('bar'));
  events.publish('notification:update', { update: true });
  leaveMenu();
  events.publish('notification:update', { update: true });
  expect(calls).toEqual(['menu', 'bar', 'bar']);
});
