import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { OdooProvider } from '../../server/odoo-provider';
import { SignIn } from '../../session/sign-in';
import { User } from '../../session/user';
import { eventually } from '../../testing/eventually';
import { type HubOptions, TileHub } from './tile-hub';

let host: HTMLElement;
const account = {
  loadLocalUserInfo: vi.fn(() => Promise.resolve({ grups: ['sales'] })),
  getUserInfo2: vi.fn(),
  belongsGroup: (user: { grups: string[] } | null, group: string) => !!user?.grups.includes(group),
};
const loadings = { showError: vi.fn() };
const pages = { prepare: vi.fn() };

const rows: HubOptions['rows'] = [
  [
    { title: 'ALL', icon: '', page: 'CrmPage' },
    { title: 'KNOWN', icon: '', page: 'ClientPage', groups: 'any user' },
  ],
  [
    { title: 'SALES', icon: '', page: 'CrmLeadPage', groups: ['sales'] },
    { title: 'EVENTS', icon: '', page: 'EventPage', groups: ['events'] },
  ],
];
const make = (options: Partial<HubOptions> = {}) =>
  TestBed.runInInjectionContext(() => new TileHub({ title: '', rows, ...options }));
const titles = (hub: TileHub) => hub.rows().map((row) => row.map(({ title }) => title).join());

async function enter(): Promise<void> {
  for (const event of ['ionViewWillEnter', 'ionViewDidEnter']) host.dispatchEvent(new Event(event));
  await new Promise((resolve) => setTimeout(resolve));
  TestBed.tick();
}

beforeEach(() => {
  vi.clearAllMocks();
  host = document.createElement('div');
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(host) },
      { provide: Loadings, useValue: loadings },
      { provide: OdooProvider, useValue: {} },
      { provide: Pages, useValue: pages },
      { provide: SignIn, useValue: {} },
      { provide: User, useValue: account },
    ],
  });
});

it('shows the tiles of the stored groups and loads their pages ahead, then follows the server', async () => {
  let answer = (_: object): void => undefined;
  account.getUserInfo2.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const hub = make();
  await enter();
  expect(titles(hub)).toEqual(['ALL,KNOWN', 'SALES']);
  expect(new Set(pages.prepare.mock.calls.flat())).toEqual(new Set(['CrmPage', 'ClientPage', 'CrmLeadPage']));
  answer({ grups: ['events'] });
  await eventually(() => expect(titles(hub)).toEqual(['ALL,KNOWN', 'EVENTS']));
});

it('counts once; what failed is told and counted at the next showing', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const ready = vi.fn().mockResolvedValue({ ready: 3 });
  const all = vi.fn().mockRejectedValueOnce(new Error('gone')).mockResolvedValue({ all: 9 });
  const hub = make({ counts: [ready, all] });
  await enter();
  expect(hub.counts()).toEqual({ ready: 3 });
  await enter();
  expect(hub.counts()).toEqual({ ready: 3, all: 9 });
  expect([ready.mock.calls.length, loadings.showError.mock.calls.length]).toEqual([1, 1]);
});

it('says when its counts come from the phone, until the server has counted', async () => {
  const stored = { all: 7, syncdate: '27-12-2026 10:00' };
  const all = vi.fn().mockResolvedValueOnce(stored).mockResolvedValue({ all: 9 });
  const hub = make({ counts: [all, () => Promise.resolve({ ready: 3 })] });
  await enter();
  expect([hub.counts(), hub.syncdate()]).toMatchObject([{ all: 7, ready: 3 }, stored.syncdate]);
  await enter();
  expect([hub.counts(), hub.syncdate()]).toMatchObject([{ all: 9, ready: 3 }, '']);
  expect(loadings.showError).not.toHaveBeenCalled();
});

it('asks for nobody when it is a plain menu', async () => {
  const hub = make({ local: true });
  await enter();
  expect([titles(hub), account.getUserInfo2.mock.calls]).toEqual([['ALL'], []]);
});
