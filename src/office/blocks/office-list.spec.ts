import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LateSaves } from '../../navigation/late-saves';
import { Pages } from '../../navigation/pages';
import { Saves } from '../../navigation/saves';
import { TimeoutFailure } from '../../server/failures';
import { RecordOpener } from '../../ui/record/record-opener';
import { OdooProvider } from '../../server/odoo-provider';
import type { Domain } from '../../server/types';
import { Choices } from '../../ui/form/choices';
import { Loadings } from '../../navigation/loadings';
import { SignIn } from '../../session/sign-in';
import { User } from '../../session/user';
import type { ListOptions } from './list-options';
import { OfficeList } from './office-list';

interface Lead {
  id: number;
  share: number;
  money: number | false;
}

const leads = (count: number, from = 1): Lead[] =>
  Array.from({ length: count }, (_, index) => ({ id: from + index, share: 0, money: 10 }));
const lost = Object.assign(new TimeoutFailure(), { writeSent: true });
const settle = () => new Promise((resolve) => setTimeout(resolve));

let host: HTMLElement;
const server = { searchRead4List: vi.fn(), readGroup4List: vi.fn(), getContext: () => ({ uid: 7 }) };
const account = {
  loadLocalUserInfo: vi.fn(),
  getUserInfo2: vi.fn(),
  belongsGroup: (user: { grups?: string[] }, group: string) => !!user.grups?.includes(group),
};
const choices = { ask: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
const opened = vi.fn();

function make(options: Partial<ListOptions<Lead>> = {}): OfficeList<Lead> {
  return TestBed.runInInjectionContext(
    () =>
      new OfficeList<Lead>({
        title: '',
        model: 'crm.lead',
        fields: ['name'],
        domain: [['a', '=', 1]],
        search: ['name', ['partner_id', 'child_of']],
        row: () => ({}),
        open: opened,
        ...options,
        leadsTo: 'CrmLeadViewPage',
      }),
  );
}

async function enter(): Promise<void> {
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settle();
}

/** What pages of rows were asked for; the reads of all matches have no limit. */
const pages = () =>
  server.searchRead4List.mock.calls
    .filter((call) => call[6])
    .map((call) => ({
      domain: call[1] as Domain,
      sort: call[4] as string,
      offset: call[5] as number,
      limit: call[6] as number,
    }));

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  host = document.createElement('div');
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(host) },
      { provide: OdooProvider, useValue: server },
      { provide: Choices, useValue: choices },
      { provide: Loadings, useValue: loadings },
      { provide: User, useValue: account },
      { provide: SignIn, useValue: {} },
      { provide: Pages, useValue: {} },
      { provide: RecordOpener, useValue: {} },
    ],
  });
  server.searchRead4List.mockReset().mockResolvedValue({ length: 0, records: [] });
  server.readGroup4List.mockReset();
});

describe('a list of the back office', () => {
  it('asks for the base, the chosen filters and any of the search terms; one letter counts as none', async () => {
    const list = make({
      filters: [
        { name: 'MINE', domain: [['user_id', '=', 7]] },
        { name: 'OLD', domain: [['date', '<', '2020']] },
      ],
      filtered: ['OLD'],
      orders: [
        { name: 'A', orderby: 'a ASC' },
        { name: 'B', orderby: 'b DESC' },
      ],
    });
    await enter();
    list.search('x');
    choices.ask.mockResolvedValue([0, 1]);
    await list.tools()[0]!.tap();
    list.search('xy');
    await settle();
    expect(pages()).toMatchObject([
      {
        domain: [
          ['a', '=', 1],
          ['date', '<', '2020'],
        ],
        sort: '',
      },
      {
        domain: [
          ['a', '=', 1],
          ['date', '<', '2020'],
        ],
        sort: 'a ASC,b DESC,id',
      },
      {
        domain: [['a', '=', 1], ['date', '<', '2020'], '|', ['name', 'ilike', 'xy'], ['partner_id', 'child_of', 'xy']],
        sort: 'a ASC,b DESC,id',
      },
    ]);
    const ids = server.searchRead4List.mock.calls.findLast((call) => !call[6])!;
    expect(ids[4], 'the pager steps in the order of the rows').toBe('a ASC,b DESC,id');
  });

  it('asks for a base that failed once more, and then no more', async () => {
    const domain = vi.fn().mockRejectedValueOnce(new Error('gone')).mockResolvedValue([]);
    const list = make({ domain, alert: 'short' });
    await enter();
    expect(list.rows.pages.state()).toBe('failed');
    expect([pages(), loadings.showError.mock.calls]).toEqual([[], [[new Error('gone'), 'short']]]);
    list.reload();
    await settle();
    expect(list.rows.pages.state()).toBe('empty');
    await enter();
    expect(domain).toHaveBeenCalledTimes(2);
  });

  it('totals what matches the last search, whichever answer comes last', async () => {
    const answers: ((records: Lead[]) => void)[] = [];
    server.searchRead4List.mockImplementation((...[, , , , , , limit]: unknown[]) =>
      limit
        ? Promise.resolve({ length: 1, records: leads(1) })
        : new Promise((resolve) => answers.push((records) => resolve({ length: 1, records }))),
    );
    const list = make({
      totals: [
        { label: 'SHARE', average: 'share' },
        { label: 'MONEY', sum: 'money' },
        { label: 'QUANTITY', sum: 'money', money: false },
      ],
    });
    const values = () => list.totals()?.map(({ text }) => text);
    await enter();
    expect(values()).toEqual(['', '', '']);
    list.search('xy');
    await settle();
    answers[1]!([
      { id: 1, share: 0, money: 5 },
      { id: 2, share: 50, money: false },
      { id: 3, share: 100, money: 1007.5 },
    ]);
    await settle();
    answers[0]!(leads(9));
    await settle();
    expect(values()).toEqual(['75.00', '$1,012.50', '1,012.5']);
  });

  it.each<[string, (list: OfficeList<Lead>) => Promise<void>]>([
    ['a button of a row', (list) => list.act(() => Promise.resolve(true))],
    ['one whose answer was lost', (list) => list.act(() => Promise.reject(lost))],
    ['a save on another page', () => (TestBed.inject(Saves).note(), enter())],
  ])('after %s, lets no row be acted on before the server itself has answered', async (_, write) => {
    const rows = { length: 1, records: leads(1) };
    const stored = { ...rows, syncdate: '01/02/2026 10:00 AM' };
    server.searchRead4List.mockResolvedValue(rows);
    const list = make({ reload: (first) => first });
    const { pages } = list.rows;
    const waits = () => [pages.outdated(), pages.stale(), pages.rows().length];
    await enter();
    server.searchRead4List.mockResolvedValue(stored);
    await list.act(() => Promise.reject(new Error('No right')));
    await settle();
    expect(waits()).toEqual([false, false, 1]);

    await write(list);
    await settle();
    expect(waits()).toEqual([true, true, 1]);
    list.search('xy');
    await settle();
    expect([waits(), pages.syncdate()], 'the phone still answers').toEqual([[true, true, 1], stored.syncdate]);
    server.searchRead4List.mockResolvedValue(rows);
    await pages.restart({ keep: true });
    expect(waits()).toEqual([false, false, 1]);
  });

  it('is read again after a while away, also where it is not when it is shown again', async () => {
    server.searchRead4List.mockResolvedValue({ length: 1, records: leads(1) });
    make({ reload: (first) => first });
    await enter();
    await enter();
    expect(pages()).toHaveLength(1);
    TestBed.inject(LateSaves).announce(true);
    await settle();
    expect(pages()).toHaveLength(2);
  });

  it('neither sums nor steps by what the phone has stored once the server has answered with the rows', async () => {
    const stored = { length: 9, records: leads(9), syncdate: '01/02/2026 10:00 AM' };
    const fresh = { length: 1, records: leads(1) };
    let page: object = stored;
    server.searchRead4List.mockImplementation((...[, , , , , , limit]: unknown[]) =>
      Promise.resolve(limit ? page : stored),
    );
    const list = make({ totals: [{ label: 'MONEY', sum: 'money' }] });
    const known = () => {
      list.open(list.rows.pages.rows()[0]!);
      return [list.totals()![0]!.value, list.unsummed(), (opened.mock.lastCall![1] as number[]).length];
    };
    await enter();
    expect(known()).toEqual([90, true, 9]);
    page = fresh;
    await enter();
    expect(known()).toEqual([undefined, true, 0]);
  });

  it('shows as many rows as before when it is shown again, or without the server what the phone has', async () => {
    server.searchRead4List.mockImplementation((...[, , , , , offset, limit]: number[]) =>
      Promise.resolve({ length: 60, records: leads(limit || 60, offset! + 1) }),
    );
    const list = make();
    await enter();
    await list.rows.pages.next();
    await enter();
    expect(list.rows.pages.rows()).toHaveLength(50);
    list.open(list.rows.pages.rows()[3]!);
    expect(opened.mock.lastCall).toEqual([expect.objectContaining({ id: 4 }), leads(60).map(({ id }) => id)]);

    server.searchRead4List.mockImplementation((...[, , , , , , limit]: number[]) =>
      limit === 25
        ? Promise.resolve({ length: 60, records: leads(25), syncdate: '01/02/2026 10:00 AM' })
        : Promise.reject(new Error('gone')),
    );
    await enter();
    expect([list.rows.pages.rows().length, list.rows.pages.syncdate()]).toEqual([25, '01/02/2026 10:00 AM']);
  });

  it('reads groups, and their rows when they are opened, and keeps the open ones', async () => {
    const groups = [
      { 'create_date:month': 'mayo 2026', create_date_count: 2, money: 30, __domain: [['month', '=', 5]] },
      { 'create_date:month': 'junio 2026', create_date_count: 0, __domain: [['month', '=', 6]] },
    ];
    server.readGroup4List.mockResolvedValue(groups);
    server.searchRead4List.mockResolvedValue({ length: 2, records: leads(2, 8) });
    const list = make({
      groups: { hideEmpty: true, fields: ['money'], by: [{ name: 'MONTH', parameter: 'create_date:month' }] },
    });
    await enter();
    choices.ask.mockResolvedValue([1]);
    await list.tools()[0]!.tap();
    await settle();
    expect(server.readGroup4List.mock.lastCall![2]).toMatchObject({
      groupby: ['create_date:month'],
      fields: ['create_date', 'money'],
      domain: [['a', '=', 1]],
      lazy: true,
    });
    const [may, ...others] = list.groups.rows();
    expect([may!.value, may!.count, others]).toEqual(['mayo 2026', 2, []]);

    may!.toggle();
    await settle();
    expect(pages().at(-1)!.domain).toEqual([['month', '=', 5]]);
    list.open(may!.rows.pages.rows()[0]!, may);
    expect(opened.mock.lastCall![1]).toEqual([8, 9]);
    await enter();
    expect(list.groups.rows()[0]!.open()).toBe(true);

    server.readGroup4List.mockRejectedValue(new Error('gone'));
    await enter();
    expect(loadings.showError).toHaveBeenCalledOnce();
    expect(list.groups.rows()).toHaveLength(1);
  });

  it('takes the totals from the groups, and keeps both when others cannot be read', async () => {
    server.readGroup4List.mockResolvedValue([
      { state: 'open', state_count: 1, money: 30, __domain: [] },
      { state: 'paid', state_count: 1, money: -50, __domain: [] },
    ]);
    const by = [
      { name: 'STATE', parameter: 'state', fields: ['date'] },
      { name: 'USER', parameter: 'user_id' },
    ];
    const list = make({
      totals: [{ label: 'MONEY', sum: 'money' }],
      groups: { fields: ['name'], domain: [['b', '=', 2]], by },
    });
    const groupBy = async (choice: number) => {
      choices.ask.mockResolvedValue([choice]);
      await list.tools()[0]!.tap();
      await settle();
      const { fields, domain } = server.readGroup4List.mock.lastCall![2] as { fields: string[]; domain: Domain };
      return [
        fields.join(),
        domain.length,
        list.groups.rows().map(({ parameter }) => parameter),
        list.totals()![0]!.value,
      ];
    };
    expect(await groupBy(1)).toEqual(['state,date,money', 2, ['state', 'state'], -20]);
    server.readGroup4List.mockRejectedValue(new Error('gone'));
    expect(await groupBy(2)).toEqual(['user_id,name,money', 2, ['state', 'state'], -20]);
    expect([list.groups.stale(), server.searchRead4List.mock.calls]).toEqual([true, []]);
    await groupBy(0);
    expect(pages()[0]!.domain).toEqual([['a', '=', 1]]);
  });

  it('asks a filter for its bounds at each reading, not at each page', async () => {
    server.searchRead4List.mockImplementation((...[, , , , , offset]: number[]) =>
      Promise.resolve({ length: 60, records: leads(25, offset! + 1) }),
    );
    let now = 0;
    const list = make({
      domain: [],
      search: ['name'],
      searchFrom: 1,
      filters: [
        { name: 'LATE', domain: () => [['date', '<', ++now]] },
        { name: 'MINE', domain: [['user_id', '=', 7]], show: () => false },
      ],
      filtered: ['LATE', 'MINE'],
    });
    await enter();
    await list.rows.pages.next();
    list.search('x');
    await settle();
    expect(pages().map(({ domain }) => domain.join(' '))).toEqual(['date,<,1', 'date,<,1', 'date,<,2 name,ilike,x']);
  });

  it.each([
    ['stay', ['seller'], ['seller'], ['user_id,=,7'], ['user_id,=,7']],
    ['change', ['seller'], ['seller', 'boss'], ['user_id,=,7'], ['user_id,=,7', '']],
    ['are not known', undefined, ['seller'], [], ['user_id,=,7']],
  ])('reads with the stored groups, and again only if need be, when they %s', async (_, stored, fresh, first, all) => {
    let answer = (_: object): void => undefined;
    account.loadLocalUserInfo.mockResolvedValue({ grups: stored });
    account.getUserInfo2.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    make({ domain: [], own: { all: ['boss'], own: ['seller'] } });
    const asked = () => pages().map(({ domain }) => domain.join());
    await enter();
    expect(asked()).toEqual(first);
    answer({ grups: fresh });
    await settle();
    expect(asked()).toEqual(all);
  });
});
