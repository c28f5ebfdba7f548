import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { dayjs } from '../dates';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { MissingEntry } from '../server/failures';
import { fakeServer, refusal, type Sent } from '../testing/fake-server';
import { LateSaves } from '../navigation/late-saves';
import { eventually } from '../testing/eventually';
import { Loadings } from '../navigation/loadings';
import { MyNetworkOrdersAddPage } from './my-network-orders-add.page';

const pages = { push: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
let sent: Sent[];
let answer: () => unknown;

beforeEach(() => {
  vi.clearAllMocks();
  answer = () => true;
  sent = fakeServer(({ url, params }) => {
    if (url.endsWith('/network/request')) return answer();
    return params.method ? [{ id: 4, display_name: 'Familia' }] : { length: 1, records: [{ id: 7, name: 'Adopción' }] };
  });
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: Loadings, useValue: loadings },
    ],
  });
});

async function open() {
  const fixture = TestBed.createComponent(MyNetworkOrdersAddPage);
  const element = fixture.nativeElement as HTMLElement;
  const settle = async () => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    await fixture.whenStable();
  };
  await settle();
  const button = (text: string) =>
    [...element.querySelectorAll<HTMLElement>('ion-button, .categories button')].find((one) =>
      one.textContent.includes(text),
    )!;
  return {
    element,
    leave: () => fixture.destroy(),
    tap: async (...texts: string[]) => {
      for (const text of texts) {
        button(text).click();
        await settle();
      }
    },
    check: async (checked: boolean) => {
      element.querySelector('ion-checkbox')!.dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
      await settle();
    },
    describe: async (text: string) => {
      const field = element.querySelector('ion-textarea')!;
      field.value = text;
      field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: text }, bubbles: true }));
      await settle();
    },
  };
}
const published = () => sent.filter(({ url }) => url.endsWith('/network/request')).map(({ params }) => params);
const NEXT = 'BTN_NEXT';
const PUBLISH = 'BTN_PUBLISH';

it('publishes an urgent request without a category, and what was left open without a country and for today', async () => {
  const page = await open();
  await page.tap('Familia');
  await page.check(true);
  await page.tap(NEXT);
  await page.describe(' ');
  await page.tap(NEXT);
  expect(page.element.textContent).toContain(dayjs().format('DD/MM/YYYY'));
  await page.tap(PUBLISH);
  expect(published()).toEqual([
    { category_id: 0, conclusion_date: dayjs().format('MM/DD/YYYY'), description: ' ', specialization_ids: [] },
  ]);
  expect(pages.push).toHaveBeenCalledWith('MyNetworkOrdersPage');
});

it('publishes once, keeps everything when that fails, and is empty after it succeeded', async () => {
  const page = await open();
  await page.tap('Familia', 'Familia', NEXT);
  expect(loadings.showError).toHaveBeenLastCalledWith(new MissingEntry('REQUEST_ERROR1'));
  await page.tap('Familia', NEXT, NEXT);
  expect(loadings.showError).toHaveBeenLastCalledWith(new MissingEntry('REQUEST_DESCRIPTION'));
  await page.describe('Dos hijos');
  await page.tap(NEXT);

  answer = () => refusal({ code: 200, message: 'no' });
  await page.tap(PUBLISH);
  expect(loadings.showError).toHaveBeenCalledTimes(3);
  expect(page.element.textContent).toContain('Dos hijos');

  let arrive: (value: unknown) => void = () => undefined;
  answer = () => new Promise((resolve) => (arrive = resolve));
  await page.tap(PUBLISH, PUBLISH);
  arrive(true);
  await page.tap('BTN_BACK');
  expect(published().map(({ category_id, description }) => [category_id, description])).toEqual([
    [4, 'Dos hijos'],
    [4, 'Dos hijos'],
  ]);
  expect(page.element.querySelector('.categories [aria-pressed=true]')).toBeNull();
  await page.tap('Familia', NEXT);
  expect(page.element.querySelector('ion-textarea')!.value).toBe('');
});

it('opens no list over the page that the user has gone back to meanwhile', async () => {
  const announce = vi.spyOn(TestBed.inject(LateSaves), 'announce');
  const page = await open();
  await page.tap('Familia', NEXT);
  await page.describe('Dos hijos');
  answer = () => page.leave();
  await page.tap(NEXT, PUBLISH);
  await eventually(() => expect(announce).toHaveBeenCalledOnce());
  expect(pages.push).not.toHaveBeenCalled();
});
