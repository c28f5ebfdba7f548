import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { fakeServer, type Sent, unreachable } from '../testing/fake-server';
import { OdooProvider } from '../server/odoo-provider';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { PickedRecord } from '../ui/form/picked-record';
import type { PickerRow } from '../ui/form/record-picker';
import { eventually } from '../testing/eventually';
import { SelectorClientPage } from './selector-client.page';
import { type PickedProduct, SelectorProductPage } from './selector-product.page';

const pages = { push: vi.fn() };
const thisPage = { close: vi.fn() };
const power = {
  id: 1,
  name: 'Poder notarial',
  list_price: 40,
  qty_available: 0,
  default_code: 'LEG-1',
  barcode: false,
  categ_id: [1, 'Servicios'],
  taxes_id: [2],
  uom_id: [1, 'Unidad'],
  sale_ok: true,
  law_firm_id: false,
};

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.clearAllMocks();
  localStorage.clear();
  await (await db()).clear('odooData');
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: thisPage },
    ],
  });
  await TestBed.inject(LocalConfigProvider).setPass('secret');
});

/** A picker as its caller opens it. */
async function open(page: Type<unknown>, picked: PickedRecord<unknown>, params: object) {
  await picked.open(page === SelectorProductPage ? 'SelectorProductPage' : 'SelectorClientPage', params);
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(pages.push.mock.lastCall![1] as object))
    fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  const rows = () => [...screen.querySelectorAll<HTMLElement>('ion-item[button]')];
  return {
    shows: (...names: string[]) =>
      eventually(() => expect(rows().map((row) => row.textContent.trim().replace(/\s+/g, ' '))).toEqual(names)),
    /** Types fast, and enter at once. */
    search: async (value: string) => {
      const field = await screen.querySelector('ion-searchbar')!.getInputElement();
      field.value = value;
      field.dispatchEvent(new Event('input', { bubbles: true })); // a scanner leaves no pause before Enter
      field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
      await new Promise((resolve) => setTimeout(resolve, 300)); // the search bar tells of a pause, too
    },
    tap: () => rows()[0]!.click(),
  };
}

const pick = <T>(key: string) => TestBed.runInInjectionContext(() => new PickedRecord<T>(key));
const stored = (count: number) => eventually(async () => expect(await (await db()).count('odooData')).toBe(count));
const asked = (sent: Sent[], domain: unknown[]) => eventually(() => expect(sent.at(-1)!.params.domain).toEqual(domain));

it('finds a product by all words of a search and hands it over with its price and taxes', async () => {
  const service = { ...power, law_firm_id: [8, 'Vega'] };
  const sent = fakeServer(() => ({ length: 1, records: [service] }));
  const product = pick<PickedProduct>('res_product');
  const picker = await open(SelectorProductPage, product, { model: 'product.product' });
  await asked(sent, [['sale_ok', '=', 1]]);
  const group = (word: string, rest: string) => [
    '|',
    '|',
    '|',
    ['default_code', 'ilike', word],
    ['name', 'ilike', word],
    ['barcode', 'ilike', word],
    ['categ_id', 'child_of', rest],
  ];
  await picker.search(' poder  general');
  await asked(sent, [['sale_ok', '=', 1], '&', ...group('poder', 'poder general'), ...group('general', 'general')]);
  await picker.shows('[LEG-1] Poder notarial · Vega');
  picker.tap();
  expect(product.take()).toEqual(service);
});

it('finds a customer by all words of the name, among those that the caller wants', async () => {
  const sent = fakeServer(() => ({ length: 1, records: [{ id: 5, name: 'Café Nómada' }] }));
  const client = pick<PickerRow>('res_client');
  const own = [
    ['customer', '=', true],
    ['parent_id', '=', false],
  ];
  const picker = await open(SelectorClientPage, client, { model: 'res.partner', domain: own });
  await asked(sent, own);
  await picker.search('café nóm');
  await asked(sent, [['name', 'ilike', 'café'], ['name', 'ilike', 'nóm'], ...own]);
  await picker.shows('Café Nómada');
  picker.tap();
  expect(client.take()).toEqual({ id: 5, name: 'Café Nómada' });
});

it('offers without the server what was read before, but no product without price and taxes or that is not sold', async () => {
  const odoo = TestBed.inject(OdooProvider);
  fakeServer(() => ({
    length: 2,
    records: [
      { id: 8, name: 'Poder interno', sale_ok: true },
      { ...power, id: 9, name: 'Poder retirado', sale_ok: false },
    ],
  }));
  await odoo.searchRead4List('product.product', [], ['name'], {}, '', 0, 25);
  await stored(1);
  fakeServer(({ params }) =>
    params.model === 'res.partner'
      ? { length: 1, records: [{ id: 5, name: 'Poderosa S. A.' }] }
      : { length: 1, records: [power] },
  );
  const product = pick<PickedProduct>('res_product');
  await (await open(SelectorProductPage, product, { model: 'product.product' })).shows('[LEG-1] Poder notarial');
  await (await open(SelectorClientPage, pick('res_client'), { model: 'res.partner' })).shows('Poderosa S. A.');
  await stored(3);

  fakeServer(unreachable);
  const client = await open(SelectorClientPage, pick('res_client'), { model: 'res.partner' });
  await client.search('poder');
  await client.shows('Poderosa S. A.');
  const picker = await open(SelectorProductPage, product, { model: 'product.product' });
  await picker.search('leg poder');
  await picker.shows('[LEG-1] Poder notarial');
  picker.tap();
  expect(product.take()).toMatchObject({ list_price: 40, taxes_id: [2] });
});
