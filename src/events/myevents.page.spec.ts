import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../navigation/provide-ionic';
import { User } from '../session/user';
import { dayjs } from '../dates';
import { OnClickEvents } from '../records/link-router';
import { Pages } from '../navigation/pages';
import { fakeServer, type Sent } from '../server/fake-server';
import { Choices } from '../ui/form/choices';
import { MyEventsPage } from './myevents.page';

const ask = vi.fn();
let sent: Sent[];
let page: ComponentFixture<unknown>;
const element = () => page.nativeElement as HTMLElement;

async function tap(tool: string): Promise<void> {
  [...element().querySelectorAll('.tools button')]
    .find(({ textContent }) => textContent.includes(tool))!
    .dispatchEvent(new MouseEvent('click'));
  await page.whenStable();
}

async function tell(selector: string, event: string, value: string): Promise<void> {
  element()
    .querySelector(selector)!
    .dispatchEvent(new CustomEvent(event, { detail: { value } }));
  await page.whenStable();
}

function asked() {
  const {
    search,
    sorting,
    page: number,
    step,
  } = Object.fromEntries(new URLSearchParams(sent.at(-1)!.params as unknown as string));
  return { search: JSON.parse(search!) as unknown[], sorting, page: number, step };
}

beforeEach(async () => {
  sent = fakeServer(() => Response.json({ items: [], pager: { total: 0, page_count: 0 }, search_count: 0 }));
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Choices, useValue: { ask } },
      { provide: OnClickEvents, useValue: {} },
      { provide: Pages, useValue: {} },
      { provide: User, useValue: { loadLocalUserInfo: () => Promise.resolve({ partner_id: 7 }) } },
    ],
  });
  page = TestBed.createComponent(MyEventsPage);
  element().dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await page.whenStable();
});

it('asks for all coming events at once for the calendar, by the clock of the server', () => {
  const { search, ...rest } = asked();
  expect(rest).toEqual({ sorting: 'date_begin', page: undefined, step: '50000' });
  expect(search.slice(0, 2)).toEqual(['&', ['state', '!=', 'cancel']]);
  const [field, operator, now] = search[2] as string[];
  expect([field, operator]).toEqual(['date_end', '>']);
  expect(Math.abs(dayjs.utc(now).diff(dayjs(), 'second'))).toBeLessThan(60);
});

it('orders, groups and filters the list', async () => {
  await tell('ion-segment', 'ionChange', 'list');
  expect(asked()).toMatchObject({ sorting: 'date_begin', page: '1', step: undefined });
  ask.mockResolvedValueOnce([1, 3]);
  await tap('COMUN_ORDER');
  expect(asked().sorting).toBe('name DESC,date_begin ASC');
  ask.mockResolvedValueOnce([1]);
  await tap('COMUN_GROUPSBY');
  expect(asked().sorting).toBe('country_id');
  await tap('EVENT_IATTEND_BTN');
  expect(asked().search).toEqual([['registration_ids.partner_id', 'in', [7]]]);
  await tap('EVENT_FILTER_NEXT');
  expect(asked().search).toHaveLength(3);
});

it('searches by two letters or more', async () => {
  await tell('ion-segment', 'ionChange', 'list');
  const before = sent.length;
  await tell('ion-searchbar', 'ionInput', 'l');
  expect(sent).toHaveLength(before);
  await tell('ion-searchbar', 'ionInput', 'law');
  expect(asked().search[0]).toEqual(['name', 'ilike', 'law']);
});

it('the calendar is narrowed no more by a search that was shortened to one letter', async () => {
  await tell('ion-searchbar', 'ionInput', 'la');
  expect(asked().search[0]).toEqual(['name', 'ilike', 'la']);
  await tell('ion-searchbar', 'ionInput', 'l');
  expect(asked().search[0]).toBe('&');
});
