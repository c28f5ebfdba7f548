import type { Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../navigation/provide-ionic';
import { AdsControl } from '../session/ads-control';
import { Pages } from '../navigation/pages';
import { fakeServer, type Sent } from '../testing/fake-server';
import { Choices } from '../ui/form/choices';
import { eventually } from '../testing/eventually';
import { groupRows } from '../ui/list/group-rows';
import { LawfirmsPage } from './lawfirms.page';
import { LawyersPage } from './lawyers.page';
import { ServicesPage } from './services.page';

const ask = vi.fn();
const window = vi.fn();
let sent: Sent[];
let page: ComponentFixture<unknown>;

async function open(
  component: Type<unknown>,
  reply: object = { items: [], pager: { total: 0, page_count: 0 }, search_count: 0 },
): Promise<void> {
  sent = fakeServer(() => Response.json(reply));
  page = TestBed.createComponent(component);
  await page.whenStable();
}

/** What the last request asked for, with the kind of record last. */
function asked(): unknown[] {
  const { search, sorting, page, step, ...more } = Object.fromEntries(
    new URLSearchParams(sent.at(-1)!.params as unknown as string),
  );
  const { fields: _, ...kind } = more;
  return [JSON.parse(search!), sorting, `${page}/${step}`, ...Object.values(kind)];
}

async function tap(tool: string): Promise<void> {
  const buttons = [...(page.nativeElement as HTMLElement).querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.includes(tool))!.click();
  await page.whenStable();
}

async function tell(selector: string, event: string, value: string): Promise<void> {
  (page.nativeElement as HTMLElement)
    .querySelector(selector)!
    .dispatchEvent(new CustomEvent(event, { detail: { value } }));
  await page.whenStable();
}

beforeEach(() => {
  vi.resetAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: AdsControl, useValue: { createAds: vi.fn() } },
      { provide: Choices, useValue: { ask } },
      { provide: Pages, useValue: { window, prepare: () => undefined } },
    ],
  });
});

it('a tap on the current kind of firm reads its services again', async () => {
  await open(ServicesPage);
  const element = page.nativeElement as HTMLElement;
  await eventually(() => expect(element.textContent).toContain('COMUN_LABEL_NODATALIST'));
  element.querySelector('ion-segment-button')!.dispatchEvent(new Event('click'));
  await page.whenStable();
  expect(sent).toHaveLength(2);
  expect(sent[1]).toEqual(sent[0]);
});

it('a tap on another kind of firm, which is a change and a click, asks once', async () => {
  await open(ServicesPage);
  const notaries = (page.nativeElement as HTMLElement).querySelectorAll('ion-segment-button')[1]!;
  const changed = tell('ion-segment', 'ionChange', 'notary_office');
  notaries.dispatchEvent(new Event('click'));
  await changed;
  expect(sent).toHaveLength(2);
});

it('the kind of firm is the last condition on services, whatever else is asked', async () => {
  const kind = (type: string) => ['law_firm_id.law_firm_type', 'in', [type]];
  await open(ServicesPage);
  expect(asked()).toEqual([[kind('law_firm')], undefined, '1/10']);
  await tell('ion-segment', 'ionChange', 'notary_office');
  await tell('ion-searchbar', 'ionInput', 'poder '); // keyboards put a blank behind each word that they offer
  window.mockResolvedValue({
    current: [['law_firm_id.city', 'in', ['Lagos']]],
    currentConfig: { city_Service: ['Lagos'] },
  });
  await tap('COMUN_FILTERBY');
  ask.mockResolvedValue([0, 8]);
  await tap('COMUN_ORDER');
  const filtered = [['law_firm_id.city', 'in', ['Lagos']], kind('notary_office')];
  expect(asked()).toEqual([[['name', 'ilike', 'poder'], ...filtered], 'list_price_desc,name', '1/10']);
  await tell('ion-searchbar', 'ionInput', 'p');
  expect(asked()[0]).toEqual(filtered);
  const requests = sent.length;
  window.mockResolvedValue(false);
  await tap('COMUN_FILTERBY');
  expect(sent).toHaveLength(requests);
  expect(window).toHaveBeenLastCalledWith(
    'ListFilterPage',
    expect.objectContaining({ currentConfig: { city_Service: ['Lagos'] } }),
  );
});

it('a grouping takes the place of the orders', async () => {
  await open(LawyersPage);
  ask.mockResolvedValue([6]);
  await tap('COMUN_ORDER');
  expect(asked()).toEqual([[], 'name', '1/10', 'lawyer']);
  ask.mockResolvedValue([2]);
  await tap('COMUN_GROUPSBY');
  expect(asked()).toEqual([[], 'lawyer_category_id', '1/10', 'lawyer']);
  ask.mockResolvedValue([0]);
  await tap('COMUN_GROUPSBY');
  expect(asked()[1]).toBe('name');
});

it('firms count their matches after a search, professionals always', async () => {
  const row = {
    id: 1,
    name: 'A',
    child_ids: [],
    service_ids: [],
    specialization_ids: [],
    lawyer_office_ids: [],
    lawyer_service_ids: [],
    lawyer_specialization_ids: [],
  };
  const reply = { items: [row], pager: { total: 40, page_count: 1 }, search_count: 3 };
  const counted = (text: string) =>
    eventually(() =>
      expect((page.nativeElement as HTMLElement).querySelector('.count')!.textContent.trim()).toBe(text),
    );
  await open(LawfirmsPage, reply);
  await counted('1 - 1 / 40');
  await tell('ion-searchbar', 'ionInput', 'ab');
  await counted('1 - 1 / 3');
  await open(LawyersPage, reply);
  await counted('1 - 1 / 3');
});

it('neighbours with the same record belong together, also across pages; equal names do not', () => {
  const at = (...countries: ([number, string] | false)[]) => countries.map((country_id) => ({ country_id }));
  const sizes = (rows: object[]) => groupRows(rows, 'country_id', 3).map(({ title, rows }) => [title, rows.length]);
  expect(sizes(at([1, 'Congo'], [1, 'Congo'], [2, 'Congo'], [2, 'Congo'], false, [3, 'Lagos, Norte'], false))).toEqual([
    ['Congo', 2],
    ['Congo', 2],
    [undefined, 1],
    ['Lagos, Norte', 1],
    [undefined, 1],
  ]);
  expect(sizes(at([1, 'A'], [2, 'A'], [1, 'A']))).toEqual([
    ['A', 2],
    ['A', 1],
  ]);
});
