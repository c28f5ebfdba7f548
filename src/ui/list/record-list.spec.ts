import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { RecordOpener } from '../record/record-opener';
import { LateSaves } from '../../navigation/late-saves';
import { Pages } from '../../navigation/pages';
import { Choices } from '../form/choices';
import { type PageRequest, RecordList } from './record-list';

const settle = () => new Promise((resolve) => setTimeout(resolve));
const ask = vi.fn();
let host: HTMLElement;
let asked: PageRequest[];
let list: RecordList<{ id: number }>;

const enter = async (): Promise<void> => {
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settle();
};
const shown = () => list.rows.rows().map(({ id }) => id);

beforeEach(async () => {
  host = document.createElement('div');
  asked = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: Pages, useValue: {} },
      { provide: ElementRef, useValue: new ElementRef(host) },
      { provide: Choices, useValue: { ask } },
      { provide: RecordOpener, useValue: {} },
    ],
  });
  const read = (request: PageRequest) => {
    asked.push(request);
    return Promise.resolve({ rows: [{ id: request.page }], total: 3, last: request.page === 3 });
  };
  const orders = [
    { name: 'A-Z', orderby: 'name ASC' },
    { name: 'Z-A', orderby: 'name DESC' },
  ];
  list = TestBed.runInInjectionContext(
    () =>
      new RecordList({ title: '', read, orders, row: () => ({}), open: () => undefined, leadsTo: 'MyOrdersViewPage' }),
  );
  await enter();
});

it('shows as many pages as before to whoever comes back', async () => {
  await list.rows.next();
  expect(shown()).toEqual([1, 2]);
  asked = [];
  await enter();
  expect(asked.map(({ page }) => page)).toEqual([1, 2]);
  expect(shown()).toEqual([1, 2]);
  await list.rows.next();
  expect([shown(), list.rows.more()]).toEqual([[1, 2, 3], false]);
});

it('reads again when a save succeeds after Back', async () => {
  TestBed.inject(LateSaves).announce();
  await settle();
  expect(asked.map(({ page }) => page)).toEqual([1, 1]);
});

it('starts again with another search or order, and keeps both', async () => {
  expect(asked).toEqual([{ page: 1, text: '', sort: '', filter: '' }]);
  await list.rows.next();
  list.search('a ');
  ask.mockResolvedValueOnce([1]).mockResolvedValueOnce(null);
  list.tools()[0]!.tap();
  await settle();
  list.tools()[0]!.tap();
  await settle();
  expect(asked.slice(2)).toEqual([
    { page: 1, text: 'a', sort: '', filter: '' },
    { page: 1, text: 'a', sort: 'name DESC', filter: '' },
  ]);
  expect([shown(), list.text(), list.tools()[0]!.count]).toEqual([[1], 'a ', 1]);
});
