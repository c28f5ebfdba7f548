/*
 * Runs the user service against a fake server and the local database, with the name ana and a
 * password already stored. A test calls serve to replace single answers, acts on the service, and
 * then looks at the returned row, the row read back from the database, or the list of sent
 * requests. The service saves a refreshed row without waiting for it, so the stored row is polled
 * with eventually instead of being read once.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { user_grups } from '../config';
import { eventually } from '../testing/eventually';
import { type Sent, fakeServer, unreachable } from '../testing/fake-server';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { Users } from '../storage/users';
import { User } from './user';

/**
 * Taken from the configuration, because the service asks about exactly these groups; the first two
 * serve as one the user has and one the user lacks.
 */
const [granted, refused] = user_grups as [string, string];
const chats = (...unread: number[]) => unread.map((message_unread_counter) => ({ message_unread_counter }));

let config: LocalConfigProvider;
let user: User;
let requests: Sent[];

/** The server as it should be, but for what a test says of it. */
function serve(changes: Record<string, () => unknown> = {}): void {
  // Keyed by the RPC method or, where a request has none, by the last part of its path:
  // /mail/client_action is answered by client_action.
  const usual: Record<string, () => unknown> = {
    read: () => [{ id: 7, display_name: 'Ana Ruiz', image: 'new', company_id: [3, 'Three'] }],
    client_action: () => ({
      needaction_inbox_counter: 4,
      channel_slots: { channel_direct_message: chats(0, 2), channel_channel: chats(1), channel_private_group: [] },
    }),
    has_groups: () => ({ [granted]: true, [refused]: false }),
    name_search: () => [[3, 'Three']],
  };
  requests = fakeServer(({ url, params }) => {
    const name = (params.method as string | undefined) ?? url.split('/').at(-1) ?? '';
    // Looked up and run anew for every request, so an answer may count its calls or act in the
    // middle of a refresh.
    return (changes[name] ?? usual[name])?.();
  });
}

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  localStorage.clear();
  // Database and localStorage outlive a test, and so would a stored row or the count of local
  // answers.
  for (const store of ['users', 'odooData']) await (await db()).clear(store);
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  config = TestBed.inject(LocalConfigProvider);
  // Must equal the username of the rows below: the service finds the row by this name and saves a
  // refreshed one only if it matches.
  config.setUser('ana');
  await config.setPass('secret');
  user = TestBed.inject(User);
  serve();
});

const kept = () => Users.getByUsername('ana');

describe('the row of the signed-in user', () => {
  it('answers three times before the server is asked again, at once while it has no name', async () => {
    await new Users(7, 'ana').save();
    const asked: boolean[] = [];
    for (let time = 0; time < 6; time++) {
      // Emptied in place, since the fake server goes on writing to this same array.
      requests.length = 0;
      await user.getUser();
      asked.push(requests.length > 0);
    }
    expect(asked).toEqual([true, false, false, false, true, false]);

    // Number makes NaN of this, and NaN < 3 is false, so the server is asked and the count starts
    // again at 0.
    localStorage.setItem('objectnumeruserserverget', 'no number');
    await user.getUser();
    expect(localStorage.getItem('objectnumeruserserverget')).toBe('0');
  });

  // The first request fails and leaves the granted group as the row had it; the later answer of
  // false removes the other.
  it('keeps a group that could not be asked for as it was', async () => {
    let asked = 0;
    serve({ has_group: () => (asked++ ? false : unreachable()) });
    const row = new Users(7, 'ana', 1, 70, { grups: [granted, refused] });
    expect((await user.getUserInfo(row)).grups).toEqual([granted]);
  });

  it('takes what the server says and keeps the rest', async () => {
    const row = new Users(7, 'ana', 1, 70, { display_name: 'Ana', grups: [refused], userMail: 9 });
    await row.save();
    serve({ has_groups: unreachable, name_search: unreachable });
    expect(await user.getUserInfo2(row)).toBe(row);
    await eventually(async () =>
      expect(await kept()).toMatchObject({ display_name: 'Ana Ruiz', image: 'new', company_id: 3 }),
    );
    // The unread counters 0, 2 and 1 must give 2, not their sum of 3. The groups stay because
    // their request failed.
    expect(await kept()).toMatchObject({ partner_id: 70, userMail: 4, userChat: 2, grups: [refused] });
    serve({ client_action: unreachable });
    expect(await user.getUserInfo2(row)).toMatchObject({
      userMail: 4,
      grups: { [granted]: true },
      companys: [[3, 'Three']],
    });
  });

  it('keeps its groups and company in the small refresh, whose name and picture show everywhere', async () => {
    serve({ read: () => [{ id: 7, display_name: 'Ana Ruiz', image: 'new' }], has_group: () => true });
    const row = await user.getFirmUserInfo(new Users(7, 'ana', 1, 70, { grups: [refused] }));
    expect(row).toMatchObject({ company_id: 1, grups: [refused], group_medical_admin: true });
    expect(user.face()).toMatchObject({ display_name: 'Ana Ruiz', image: 'new' });
    await eventually(async () => expect(await kept()).toMatchObject({ group_medical_admin: true }));
  });

  // Leaving happens inside the answer to client_action, after the refresh has noted the account it
  // began with.
  it.each([
    ['signing out', () => void config.setPass('')],
    ['a switch to a namesake on another server', () => config.setServer('https://two.example')],
  ])('does not come back when the answers arrive after %s', async (_, leave) => {
    const row = new Users(7, 'ana');
    serve({ client_action: leave });
    await user.getUserInfo2(row);
    // That nothing was saved cannot be polled for, so a late save gets time to show itself.
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(await kept()).toBeNull();
  });
});

// Without a language in the context the first call sends nothing; the one request comes from the
// guest call.
it("switches the website's language for a guest alone", () => {
  user.setLoginLang({ user_context: {} });
  user.setLoginLang({ user_context: {} }, true);
  expect(requests.map(({ url }) => url.split('/website/')[1])).toEqual(['lang/es_ES?r=%2F']);
});

it.each([
  ['a map', { [granted]: true, [refused]: false }, true, false],
  ['a list', [granted], true, false],
  ['nothing', undefined, false, false],
])('knows groups from %s', (_, grups, one, both) => {
  const row = new Users(7, 'ana', 1, 70, { grups });
  expect([user.belongsGroup(row, granted), user.belongsGroups(row, [granted, refused])]).toEqual([one, both]);
  expect(user.belongsGroups(null, [granted])).toBe(false);
});
