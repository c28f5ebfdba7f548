import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { eventually } from '../testing/eventually';
import { fakeServer, unreachable } from '../testing/fake-server';
import { db } from '../storage/database';
import { ChoiceField } from '../ui/form/choice-field';
import { ListFilterPage } from './list-filter.page';

const close = vi.fn();
let page: ComponentFixture<ListFilterPage>;

const PLACES: Record<string, Record<number, [number, string][]>> = {
  'res.country.state': { 1: [[11, 'Norte']], 2: [[21, 'Sur']] },
  'res.city': {
    11: [
      [111, 'Lagos'],
      [112, 'Lagos'],
    ],
    21: [[211, 'Ribera']],
  },
};

/** Answers with the places inside those asked for. */
function places(): void {
  fakeServer(({ params }) => {
    if (!params.model) return { state: params.country_id !== 3 };
    if (params.domain) return { length: 1, records: [{ id: 5, name: 'Cinco' }] };
    const inside = PLACES[params.model as string];
    const [, domain] = params.args as [string, [string, string, number[]][]];
    return inside
      ? domain[0]![2].flatMap((id) => inside[id] ?? [])
      : [
          [1, 'Uno'],
          [2, 'Dos'],
          [3, 'Tres'],
        ];
  });
}

async function open(listFilters: string[], currentConfig: object | null = null): Promise<void> {
  page = TestBed.createComponent(ListFilterPage);
  page.componentRef.setInput('listFilters', listFilters);
  page.componentRef.setInput('currentConfig', currentConfig);
  await page.whenStable();
}

const fields = () =>
  page.debugElement
    .queryAll(By.directive(ChoiceField))
    .map(({ componentInstance }) => componentInstance as ChoiceField);
const options = () => fields().map((field) => (field.options() as [unknown, string][]).map(([, text]) => text).join());

async function choose(field: number, ...ids: (number | string)[]): Promise<void> {
  fields()[field]!.value.set(ids);
  await page.whenStable();
}

async function tap(text: string): Promise<unknown> {
  const buttons = [...(page.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('ion-button, button')];
  buttons.find(({ textContent }) => textContent.includes(text))!.click();
  await page.whenStable();
  return close.mock.lastCall?.[0];
}

beforeEach(() => {
  vi.resetAllMocks();
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: {} },
      { provide: ThisPage, useValue: { close } },
    ],
  });
  places();
});

it('offers the states and cities of all that is chosen around them, and forgets those of places that no longer are', async () => {
  await open(['country_Lawyers']);
  expect(options()).toEqual(['Uno,Dos,Tres', '', '']);
  await choose(0, 3, 2, 1);
  await choose(1, 11, 21);
  expect(options().slice(1)).toEqual(['Sur,Norte', 'Lagos,Ribera']);
  await choose(2, 'Lagos', 'Ribera');
  await choose(0, 2);
  expect(await tap('COMUN_FILTER')).toEqual({
    current: [
      ['country_id', 'in', [2]],
      ['state_id', 'in', [21]],
      ['city', 'in', ['Ribera']],
    ],
    currentConfig: { country_Lawyers: [2], state_Lawyers: [21], city_Lawyers: ['Ribera'] },
  });
  await choose(0);
  expect(await tap('COMUN_FILTER')).toEqual({ current: [], currentConfig: {} });
});

it('restores what was chosen, and gives conditions in the order that the server expects', async () => {
  const currentConfig = {
    country_Lawyers: [1],
    state_Lawyers: [11],
    lawfirm_Lawyers: [5],
    lang_Lawyers: ['es_ES'],
    lawyer_Service: [9],
  };
  await open(['country_Lawyers', 'lawfirm_Lawyers', 'lang_Lawyers'], currentConfig);
  const { lawyer_Service: _, ...own } = currentConfig;
  const conditions = [
    ['parent_id', 'in', [5]],
    ['lang', 'in', ['es_ES']],
    ['country_id', 'in', [1]],
    ['state_id', 'in', [11]],
  ];
  expect(await tap('COMUN_FILTER')).toEqual({ current: conditions, currentConfig: own });
  expect(await tap('COMUN_CLEAN')).toEqual({ current: null, currentConfig: null });
  expect(await tap('COMUN_BTN_CANCEL')).toBe(false);
});

it('services of one name are one choice, which stands for all of them, also for those that came later', async () => {
  const records = [
    { id: 9, name: 'Divorcio' },
    { id: 5, name: 'Divorcio' },
    { id: 7, name: 'Poder' },
  ];
  let answer = (_: object): void => undefined;
  const services = new Promise((resolve) => (answer = resolve));
  fakeServer(() => services);
  const opened = open(['service_Lawfirm'], { service_Lawfirm: [5] });
  const buttons = () => [...(page.nativeElement as HTMLElement).querySelectorAll('ion-button')];
  await eventually(() => expect(buttons().map(({ disabled }) => disabled)).toEqual([false, false, true]));
  answer({ length: 3, records });
  await opened;
  expect(options()).toEqual(['Divorcio,Poder']);
  expect(await tap('COMUN_FILTER')).toEqual({
    current: [['service_ids', 'in', [9, 5]]],
    currentConfig: { service_Lawfirm: [5] },
  });
});

it('choices that could not be read keep what was chosen, and can be read again', async () => {
  fakeServer(unreachable);
  await open(['lawfirm_Lawyers'], { lawfirm_Lawyers: [5] });
  expect(await tap('COMUN_FILTER')).toMatchObject({ current: [['parent_id', 'in', [5]]] });
  places();
  await tap('COMUN_BTN_RELOAD');
  expect(options()).toEqual(['Cinco']);
});

it('forgets the states and cities of a former country also when those of the new one cannot be read', async () => {
  const currentConfig = { country_Lawyers: [1], state_Lawyers: [11], city_Lawyers: ['Lagos'] };
  await open(['country_Lawyers'], currentConfig);
  await (await db()).clear('odooData');
  fakeServer(unreachable);
  await choose(0, 3);
  expect(await tap('COMUN_FILTER')).toMatchObject({ current: [['country_id', 'in', [3]]] });

  await open(['country_Lawyers'], currentConfig);
  expect(await tap('COMUN_FILTER')).toMatchObject({ currentConfig });
});

it('closes at once when there is nothing to filter by', async () => {
  await open([]);
  expect(close).toHaveBeenCalledWith(false);
});
