import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { fakeServer, type Sent, unreachable } from '../../testing/fake-server';
import { OdooProvider } from '../../server/odoo-provider';
import { db } from '../../storage/database';
import { LocalConfigProvider } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import { BrenkSelectorPage } from './brenk-selector.page';
import { Choices } from './choices';
import { PickedRecord } from './picked-record';
import { type PickerRow, type PickerSource, RecordPicker } from './record-picker';

const people = Array.from({ length: 60 }, (_, index) => ({ id: index + 1, name: `Person ${index + 1}` }));
const pages = { push: vi.fn() };
const thisPage = { close: vi.fn() };
let sent: Sent[];

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.clearAllMocks();
  localStorage.clear();
  sent = fakeServer(({ params }) => ({ length: people.length, records: people.slice(0, params.limit as number) }));
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: thisPage },
      { provide: Choices, useValue: { ask: () => Promise.resolve([2]) } },
    ],
  });
});

async function open<T>(page: Type<T>, inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  const rows = () => [...screen.querySelectorAll<HTMLElement>('ion-item[button]')];
  return {
    order: () => screen.querySelector<HTMLElement>('.tap')!.click(),
    rows: (...first: string[]) =>
      eventually(() => expect(rows().map((row) => row.textContent.trim().replace(/\s+/g, ' '))).toEqual(first)),
    search: (value: string) =>
      screen.querySelector('ion-searchbar')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value } })),
    submit: async (value: string) => {
      const field = await screen.querySelector('ion-searchbar')!.getInputElement();
      field.value = value;
      field.dispatchEvent(new Event('input', { bubbles: true }));
      field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
      await new Promise((resolve) => setTimeout(resolve, 300)); // the search bar tells of a pause, too
    },
    tap: (index: number) => eventually(() => rows()[index]!.click()),
  };
}

const asked = (params: object) => eventually(() => expect(sent.at(-1)!.params).toMatchObject(params));

describe('the record picker', { timeout: 20_000 }, () => {
  it('searches from two letters on, always from the first row, within the condition of its opener', async () => {
    const own = ['customer', '=', true];
    const picker = await open(BrenkSelectorPage, { model: 'res.partner', res: 'here', domain: own, fields: ['email'] });
    await asked({ model: 'res.partner', fields: ['name', 'email'], domain: [own], sort: '', offset: 0, limit: 50 });
    await picker.rows(...people.slice(0, 50).map(({ name }) => name));

    picker.search('an');
    await asked({ domain: [['name', 'ilike', 'an'], own], context: { show_sale: true, bin_size: true }, offset: 0 });
    picker.search('a');
    await asked({ domain: [own], offset: 0 });
    picker.order();
    await asked({ domain: [own], sort: 'name DESC,id', offset: 0 });
  });

  it('hands the tapped record over once, and nothing when it is left without a choice', async () => {
    const partner = TestBed.runInInjectionContext(() => new PickedRecord<PickerRow>('res_partner'));
    const config = TestBed.inject(LocalConfigProvider);
    config.setObject('res_partner', { id: 9, name: 'left over' });
    expect(partner.take()).toBeUndefined();

    void partner.open('BrenkSelectorPage', { model: 'res.partner' });
    expect(pages.push).toHaveBeenCalledWith('BrenkSelectorPage', { model: 'res.partner', res: 'res_partner' });
    expect(partner.take()).toBeUndefined();

    void partner.open('BrenkSelectorPage', { model: 'res.partner' });
    const picker = await open(BrenkSelectorPage, { model: 'res.partner', res: 'res_partner' });
    await picker.tap(1);
    await picker.tap(2); // too late
    expect(thisPage.close).toHaveBeenCalledOnce();
    expect([partner.take(), partner.take()]).toEqual([people[1], undefined]);
    expect(config.getObject('res_partner')).toBe(false);
  });

  it('leaves at once when it is not told where the record goes', async () => {
    await open(BrenkSelectorPage, { model: 'res.partner' });
    expect(thisPage.close).toHaveBeenCalledOnce();
    expect(sent).toEqual([]);
  });

  it('finds without the server what other lists have stored, when it belongs here', async () => {
    const products = [
      { id: 1, name: 'Poder notarial', default_code: 'N-1', list_price: 20, sale_ok: true },
      { id: 2, name: 'Poder general', default_code: false, list_price: 30, sale_ok: true },
      { id: 3, name: 'Poder interno', default_code: 'N-3', list_price: 0, sale_ok: false },
      { id: 4, name: 'Poder sin precio', default_code: 'N-4', sale_ok: true },
      { id: 5, name: 'Compraventa', default_code: 'N-5', list_price: 90, sale_ok: true },
    ];
    await TestBed.inject(LocalConfigProvider).setPass('secret');
    fakeServer(() => ({ length: products.length, records: products }));
    const odoo = TestBed.inject(OdooProvider);
    for (const offset of [0, 1]) await odoo.searchRead4List('product.product', [], ['name'], {}, '', offset, 25);
    await eventually(async () => expect(await (await db()).count('odooData')).toBe(2));

    fakeServer(unreachable);
    const source: PickerSource<(typeof products)[number]> = {
      model: 'product.product',
      fields: ['name', 'list_price'],
      condition: (search) => [['name', 'ilike', search]],
      searchOn: 'submit',
      code: ({ default_code }) => (default_code ? `[${default_code}]` : ''),
      offline: ({ sale_ok }) => sale_ok,
    };
    const picker = await open(RecordPicker, { source, res: 'here' });
    await picker.submit('N- poder');
    await picker.rows('[N-1] Poder notarial');
  });
});
