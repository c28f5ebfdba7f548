import { TestBed } from '@angular/core/testing';
import { CommunicationProvider } from '../session/communication-provider';
import { User } from '../session/user';
import { BaseOnClickEvents } from '../records/link-router';
import { OdooProvider } from '../server/odoo-provider';
import { eventually } from '../testing/eventually';
import { Loadings } from '../navigation/loadings';
import { NotificationPush } from '../storage/notification-push';
import { LocalNotifications } from './local-notifications';
import { Notifications } from './notifications';

/** Newest first, as the server keeps them; `needaction` changes when one is marked. */
let stored: { id: number; needaction: boolean; url: string | false }[];
let user: { partner_id: number };
const getUserInfo = vi.fn();
const links = { onClick_Component: vi.fn() };
const loadings = {
  showError: vi.fn(),
  confirm: () => Promise.resolve(true),
  showLoading: () => Promise.resolve(null),
  dismissLoading: () => Promise.resolve(null),
};
const server = {
  getXmlId: () => Promise.resolve(4),
  searchRead4List: vi.fn(
    (...[, , , , , offset, limit]: [string, unknown, unknown, unknown, string, number, number]) => {
      const sorted = [
        ...stored.filter(({ needaction }) => needaction),
        ...stored.filter(({ needaction }) => !needaction),
      ];
      return Promise.resolve({
        length: stored.length,
        records: sorted.slice(offset, offset + limit).map((row) => ({ ...row })),
      });
    },
  ),
  call: vi.fn(),
};
const mark = (...[, , [, [[, , ids]]]]: [string, string, [null, [[string, string, number | number[]]]]]) => {
  for (const row of stored) if ([ids].flat().includes(row.id)) row.needaction = false;
  return Promise.resolve([]);
};

async function open(): Promise<Notifications> {
  TestBed.configureTestingModule({
    providers: [
      { provide: BaseOnClickEvents, useValue: links },
      { provide: CommunicationProvider, useValue: {} },
      { provide: Loadings, useValue: loadings },
      { provide: OdooProvider, useValue: server },
      { provide: User, useValue: { getUserInfo, loadLocalUserInfo: () => Promise.resolve(user) } },
    ],
  });
  const notifications = TestBed.runInInjectionContext(() => new Notifications());
  await notifications.enter();
  return notifications;
}

beforeEach(() => {
  user = { partner_id: 7 };
  stored = Array.from({ length: 60 }, (_, index) => ({ id: 100 - index, needaction: index < 40, url: false }));
  for (const mock of [getUserInfo, links.onClick_Component, loadings.showError]) mock.mockReset();
  server.call.mockReset().mockImplementation(mark);
});

it('neither skips nor repeats any when some were read between two pages', async () => {
  const notifications = await open();
  const { list } = notifications;
  for (const row of list.rows().slice(0, 5)) notifications.itemSelected(row);
  await eventually(() => expect(stored.filter(({ needaction }) => needaction)).toHaveLength(35));
  while (list.more()) await list.next();
  const ids = list.rows().map(({ id }) => id);
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids).toHaveLength(60);
  expect(server.searchRead4List.mock.lastCall![4], 'ties keep their places').toMatch(/,id$/);
});

it('counts as read at once, and as unread again when that fails, which is told', async () => {
  const notifications = await open();
  const [first, second] = notifications.list.rows();
  server.call.mockRejectedValue(new Error('gone'));
  notifications.itemSelected(first!);
  expect(notifications.list.rows()[0]!.needaction).toBe(false);
  await eventually(() => expect(notifications.list.rows()[0]!.needaction).toBe(true));
  expect(loadings.showError).toHaveBeenCalledTimes(1);

  notifications.itemSelected({ ...second!, url: '/law_firms/acme-3' });
  await eventually(() => expect(notifications.list.rows()[1]!.needaction).toBe(true));
  expect(links.onClick_Component).toHaveBeenCalledExactlyOnceWith({ url: '/law_firms/acme-3' });
  expect(loadings.showError).toHaveBeenCalledTimes(2);
});

it('marks those on screen, and shows the others first then', async () => {
  const notifications = await open();
  await notifications.showConfirmUnreadAll();
  expect(notifications.list.rows()[0]).toMatchObject({ id: 75, needaction: true });
  expect(stored.filter(({ needaction }) => needaction)).toHaveLength(15);
});

it('refreshes the user at each showing, and keeps its rows', async () => {
  const notifications = await open();
  await notifications.list.next();
  await notifications.enter();
  expect(getUserInfo).toHaveBeenCalledTimes(2);
  expect(notifications.list.rows()).toHaveLength(50);
});

it('refreshes whoever has signed in while the rows were read, not the former user', async () => {
  const next = { partner_id: 8 };
  server.searchRead4List.mockImplementationOnce(() => {
    user = next;
    return Promise.resolve({ length: 0, records: [] });
  });
  await open();
  expect(getUserInfo).toHaveBeenCalledExactlyOnceWith(next);
});

it('what the phone has kept is shown as text, read and deleted', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: Loadings, useValue: loadings }] });
  for (const title of ['A', 'B', '<i>'])
    await Object.assign(new NotificationPush(title), { date: '2026-01-05 15:30 pm', read: 0 }).save();
  const local = TestBed.runInInjectionContext(() => new LocalNotifications());
  const unread = () => local.list.rows().map(({ needaction }) => needaction);
  await local.refresh();
  expect(local.list.rows()[0]!.body).not.toContain('<i>');
  expect(new Date(`${local.list.rows()[0]!.date}Z`)).toEqual(new Date(2026, 0, 5, 15, 30));
  await local.itemSelected(local.list.rows()[0]!);
  await local.onClick_delete(local.list.rows()[1]!);
  expect([unread(), local.menuBadge()]).toEqual([[false, true], 1]);
  await local.showConfirmUnreadAll();
  expect(unread()).toEqual([false, false]);
  await local.showConfirmDeleteAll();
  expect(unread()).toEqual([]);
});
