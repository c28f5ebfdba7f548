import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../navigation/provide-ionic';
import { User } from '../session/user';
import { dayjs } from '../dates';
import { OnClickEvents } from '../records/link-router';
import { Pages } from '../navigation/pages';
import { fakeServer, refusal, type Sent } from '../testing/fake-server';
import { eventually } from '../testing/eventually';
import { Choices } from '../ui/form/choices';
import type { PagedRows } from '../ui/list/paged-rows';
import { MyEventsPage } from './myevents.page';

const ask = vi.fn();
let sent: Sent[];
let page: ComponentFixture<MyEventsPage>;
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

async function enter(): Promise<void> {
  element().dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await page.whenStable();
}

function serve({ items = [], cart = { records: [] } }: { items?: object[]; cart?: object } = {}): void {
  const events = { items, pager: { total: items.length * 2, page_count: items.length * 2 } };
  sent = fakeServer(({ url }) => (url.endsWith('/app/events') ? Response.json(events) : cart));
}

function asked() {
  const {
    search,
    sorting,
    page: number,
    step,
  } = Object.fromEntries(
    new URLSearchParams(sent.findLast(({ url }) => url.endsWith('/app/events'))!.params as unknown as string),
  );
  return { search: JSON.parse(search!) as unknown[], sorting, page: number, step };
}

beforeEach(async () => {
  serve();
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
  await enter();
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

it('the rows that one letter has left standing go on with their own search', async () => {
  serve({ items: [{ id: 1, name: 'Law', event_ticket_ids: [], registration_ids: [] }] });
  const { list } = page.componentInstance as unknown as { list: PagedRows<unknown> };
  await tell('ion-segment', 'ionChange', 'list');
  await tell('ion-searchbar', 'ionInput', 'law');
  await eventually(() => expect(list.rows()).toHaveLength(1));
  await tell('ion-searchbar', 'ionInput', 'l');
  await list.next();
  expect(asked().page).toBe('2');
  expect(asked().search[0]).toEqual(['name', 'ilike', 'law']);
});

it('counts the cart at each showing, and keeps the count when that is refused', async () => {
  serve({ cart: { records: [{ product_uom_qty: 2 }, { product_uom_qty: 0.5 }] } });
  await enter();
  await eventually(() => expect(page.componentInstance.cartMenuBadge()).toBe(3));

  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  serve({ cart: refusal({ data: { name: 'odoo.exceptions.AccessError' } }) });
  await enter();
  await eventually(() => expect(warn).toHaveBeenCalledWith('MyEventsPage.loadCartInfo:', expect.anything()));
  expect(page.componentInstance.cartMenuBadge()).toBe(3);
});

it('the calendar is narrowed no more by a search that was shortened to one letter', async () => {
  await tell('ion-searchbar', 'ionInput', 'la');
  expect(asked().search[0]).toEqual(['name', 'ilike', 'la']);
  await tell('ion-searchbar', 'ionInput', 'l');
  expect(asked().search[0]).toBe('&');
});
