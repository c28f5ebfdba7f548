import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Pages } from '../../navigation/pages';
import { RecordOpener } from '../../ui/record/record-opener';
import { OdooProvider } from '../../server/odoo-provider';
import type { Domain } from '../../server/types';
import { Choices } from '../../ui/form/choices';
import { Loadings } from '../../navigation/loadings';
import { type ListOptions, OfficeList } from './office-list';

interface Lead {
  id: number;
  share: number;
  money: number | false;
}

const leads = (count: number, from = 1): Lead[] =>
  Array.from({ length: count }, (_, index) => ({ id: from + index, share: 0, money: 10 }));
const settle = () => new Promise((resolve) => setTimeout(resolve));

let host: HTMLElement;
const server = { searchRead4List: vi.fn(), readGroup4List: vi.fn() };
const choices = { ask: vi.fn() };
const loadings = { showError: vi.fn() };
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
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  host = document.createElement('div');
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(host) },
      { provide: OdooProvider, useValue: server },
      { provide: Choices, useValue: choices },
      { provide: Loadings, useValue: loadings },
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
        sort: 'a ASC,b DESC',
      },
      {
        domain: [['a', '=', 1], ['date', '<', '2020'], '|', ['name', 'ilike', 'xy'], ['partner_id', 'child_of', 'xy']],
        sort: 'a ASC,b DESC',
      },
    ]);
  });

  it('asks for a base that failed once more, and then no more', async () => {
    const domain = vi.fn().mockRejectedValueOnce(new Error('gone')).mockResolvedValue([]);
    const list = make({ domain });
    await enter();
    expect(list.rows.pages.state()).toBe('failed');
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
      ],
    });
    const values = () => list.totals()?.map(({ value }) => value);
    await enter();
    expect(values()).toEqual([undefined, undefined]);
    list.search('xy');
    await settle();
    answers[1]!([
      { id: 1, share: 0, money: 5 },
      { id: 2, share: 50, money: false },
      { id: 3, share: 100, money: 7.5 },
    ]);
    await settle();
    answers[0]!(leads(9));
    await settle();
    expect(values()).toEqual([75, 12.5]);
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
      groups: { kind: '', hideEmpty: true, fields: ['money'], by: [{ name: 'MONTH', parameter: 'create_date:month' }] },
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
});
