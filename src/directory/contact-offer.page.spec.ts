import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { fakeServer, refusal, type Sent, unreachable } from '../testing/fake-server';
import { LocalConfigProvider, storageKeyFlag_QuotationDetailUpdate } from '../storage/local-config';
import { Loadings } from '../navigation/loadings';
import { Saves } from '../navigation/saves';
import { ContactOfferPage } from './contact-offer.page';

const thisPage = { close: vi.fn() };
const loadings = {
  showLoading: vi.fn(),
  dismissLoading: vi.fn(),
  showError: vi.fn(),
  confirm: vi.fn(),
  alert: vi.fn(),
};
const offered = {
  so: 8,
  state: 'offer',
  product_quantity: 1,
  product_subtotal: 850,
  currency: 'USD',
  note: false,
  author_last_note: 'Ana',
};
const SERVICE = '/website/app/service';
const DATA = '/website_social_crm/app/crm/offer/data';
const OFFER = '/website_social_crm/crm/offer';
const line = { id: 21, name: 'Visa', product_id: [7, 'Visa'], price_unit: 850, tax_id: [] };
const order = { state: 'offer', amount_total: 1380, amount_untaxed: 1200, order_line: [21] };
/** What the server has of the order that was opened; none when it was deleted. */
let sale: { order?: object; lines: object[] };
let answers: Record<string, () => unknown>;
let sent: Sent[];

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  answers = { [SERVICE]: () => ({ id: 7, lst_price: 900 }), [DATA]: () => offered, [OFFER]: () => true };
  loadings.alert.mockResolvedValue({ closed: Promise.resolve() });
  sent = fakeServer(({ url, params: { model } }) => {
    if (model === 'sale.order') return sale.order ? [sale.order] : [];
    return model ? sale.lines : answers[new URL(url).pathname]!();
  });
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: ThisPage, useValue: thisPage },
      { provide: Loadings, useValue: loadings },
    ],
  });
});

async function open(orderLines: object[] = [line], id = offered.so) {
  sale = { order: { ...order, id }, lines: orderLines };
  const fixture = TestBed.createComponent(ContactOfferPage);
  fixture.componentRef.setInput('data', { id, ids: { orderLines } });
  fixture.componentRef.setInput('fromNetworkOrder', true);
  const element = fixture.nativeElement as HTMLElement;
  const settle = async () => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    await fixture.whenStable();
  };
  await settle();
  const buttons = () => [...element.querySelectorAll<HTMLIonButtonElement>('ion-content ion-button')];
  return {
    element,
    buttons: () =>
      buttons().map(
        (button) =>
          `${button.textContent.trim().replace('CONTACT_OFFER_BUTTON_', '')}${button.disabled ? ' (off)' : ''}`,
      ),
    tap: async (name: string) => {
      buttons()
        .find((button) => button.textContent.includes(name))!
        .click();
      await settle();
    },
    price: () => element.querySelector('ion-input')?.value,
    type: async (value: string) => {
      const field = element.querySelector('ion-input')!;
      field.value = value;
      field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
      await settle();
    },
  };
}
const answered = () => sent.filter(({ url }) => url.endsWith(OFFER)).map(({ params }) => params);

it('accepts an offer as it stands, once, and has its views read it again', async () => {
  const form = await open();
  expect(form.buttons()).toEqual(['ACCEPT', 'MODIFY']);
  await Promise.all([form.tap('ACCEPT'), form.tap('ACCEPT')]);
  expect(answered()).toEqual([{ amount: null, comment: 'Acepto la oferta', product_id: 7, product_qty: 1 }]);
  expect(thisPage.close).toHaveBeenCalledOnce();
  expect(TestBed.inject(LocalConfigProvider).getFlag(storageKeyFlag_QuotationDetailUpdate)).toBe(true);
});

it('proposes another price when that is one, and begins again from the offer', async () => {
  answers[DATA] = () => ({ ...offered, state: 'offer_confirm' });
  const form = await open();
  expect(form.buttons()).toEqual(['MODIFY']);
  await form.tap('MODIFY');
  expect(form.price()).toBe('850');
  for (const price of ['', '0', '-5', '5o']) {
    await form.type(price);
    expect(form.buttons(), price).toEqual(['BACK', 'RENEGOTIATE (off)']);
  }
  await form.tap('BACK');
  await form.tap('MODIFY');
  expect(form.price()).toBe('850');
  await form.type('700,5');
  answers[OFFER] = unreachable;
  await form.tap('RENEGOTIATE');
  expect(loadings.showError).toHaveBeenCalledOnce();
  expect(thisPage.close).not.toHaveBeenCalled();
  answers[OFFER] = () => true;
  await form.tap('RENEGOTIATE');
  expect(answered().at(-1)).toEqual({ amount: 700.5, comment: '', product_id: 7, product_qty: 1 });
});

it('invites an offer only when it is known that there is none', async () => {
  answers[DATA] = unreachable;
  const form = await open();
  expect(form.element.querySelector('ion-input')).toBeNull();
  expect(loadings.showError).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ status: 0 }));
  answers[DATA] = () => ({ so: false });
  await form.tap('COMUN_BTN_RELOAD');
  expect(form.buttons()).toEqual(['OFFER']);
  expect(form.price()).toBe('900');
  expect((await open([])).buttons()).toEqual(['OFFER (off)']);
});

it('says that the server has another open offer on the service, and asks before it answers that one', async () => {
  const form = await open(undefined, 6);
  expect(form.element.querySelector('[role=status]')?.textContent).toBe('CONTACT_OFFER_ANOTHER');
  loadings.confirm.mockResolvedValueOnce(false);
  await form.tap('ACCEPT');
  expect(answered()).toEqual([]);
  loadings.confirm.mockResolvedValueOnce(true);
  await form.tap('ACCEPT');
  expect(answered()).toHaveLength(1);
  expect(loadings.confirm).toHaveBeenCalledTimes(2);
  answers[DATA] = () => ({ ...offered, so: true }); // says no more than that there is one
  expect((await open()).element.querySelector('[role=status]')).toBeNull();
});

it('says what an acceptance covers when the order that was opened has more than the service shown', async () => {
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('es', { CONTACT_OFFER_WHOLE: '{{count}} services, {{amount}}' });
  translate.use('es');
  const lines = [line, { ...line, id: 22, product_id: [8, 'Poder'] }];
  const told = async (...order: Parameters<typeof open>) =>
    (await open(...order)).element.querySelector('.head p:not(.note)')?.textContent.trim();
  expect(await told(lines)).toBe('2 services, $1,200.00 USD');
  expect(await told()).toBeUndefined();
  expect(await told(lines, 6), 'the answer goes to another offer').toBeUndefined();
});

it('answers an offer on a service that the marketplace does not show', async () => {
  answers[SERVICE] = () => refusal({ message: 'Record does not exist' });
  const form = await open();
  await form.tap('ACCEPT');
  expect(answered()).toMatchObject([{ product_id: 7 }]);
});

it('names no author for a comment that nobody has written', async () => {
  answers[DATA] = () => ({ ...offered, author_last_note: false });
  const { element } = await open();
  expect(element.querySelector('.head .note')?.textContent.trim()).toMatch(/NO_NOTE$/);
});

it.each<[string, () => unknown]>([
  ['the price of the service', () => (answers[DATA] = () => ({ ...offered, product_subtotal: 900 }))],
  ['what stands beside it', () => (sale.lines = [line, { ...line, id: 22, name: 'Poder' }])],
])('answers nothing when %s has changed meanwhile, and keeps what was typed', async (_, change) => {
  const form = await open();
  await form.tap('MODIFY');
  await form.type('700');
  change();
  await form.tap('RENEGOTIATE');
  expect(loadings.showError).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ message: 'CONTACT_OFFER_CHANGED' }),
  );
  expect([answered(), form.price()]).toEqual([[], '700']);
  expect(TestBed.inject(Saves).count(), 'the page beneath reads it again').toBe(1);
  await form.tap('RENEGOTIATE');
  expect(answered()).toMatchObject([{ amount: 700 }]);
});

it.each([
  ['withdrawn', 'cancel', 'CONTACT_OFFER_WITHDRAWN'],
  ['confirmed as an order', 'sale', 'CONTACT_OFFER_CLOSED'],
])('invites no new offer where the firm has %s the one that was opened', async (_, state, told) => {
  const form = await open();
  answers[DATA] = () => ({ so: false });
  sale.order = { ...order, id: 8, state };
  await form.tap('ACCEPT');
  expect(loadings.alert).toHaveBeenCalledExactlyOnceWith(told, 'CONTACT_OFFER_TITLE');
  expect([answered(), thisPage.close.mock.calls]).toEqual([[], [[]]]);
});

it('invites no new offer on a service in whose place the firm offers another', async () => {
  answers[DATA] = () => ({ so: false });
  const opening = open();
  sale.lines = [{ ...line, product_id: [8, 'Poder'] }];
  expect((await opening).buttons(), 'nothing has failed').toEqual([]);
  expect(loadings.alert).toHaveBeenCalledExactlyOnceWith('CONTACT_OFFER_CHANGED', 'CONTACT_OFFER_TITLE');
});
