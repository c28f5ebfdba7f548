import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { RecordOpener } from '../../ui/record/record-opener';
import { fakeServer, type Sent } from '../../testing/fake-server';
import { LocalConfigProvider, storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import { Loadings } from '../../navigation/loadings';
import type { FooterButton } from '../../ui/page/footer-buttons';
import { ActionSheet } from '../../ui/page/action-sheet';
import { ChoiceField } from '../../ui/form/choice-field';
import { CrmOrdersnetworkOfferEditPage } from './crm-ordersnetwork-offer-edit.page';
import { CrmOrdersnetworkViewPage } from './crm-ordersnetwork-view.page';

const pages = { push: vi.fn() };
const thisPage = { close: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
const opener = { open: vi.fn(), complete: (record: object) => Promise.resolve(record) };
const sheet = { show: vi.fn<(title: string, actions: FooterButton[]) => void>() };
const order = {
  id: 5,
  state: 'on_hold',
  partner_id: [8, 'Ana'],
  category_id: false,
  country_id: false,
  date: false,
  description: false,
};
let sent: Sent[];
let answers: Record<string, unknown>;

beforeEach(() => {
  vi.clearAllMocks();
  localStorage.clear();
  answers = {
    read: [{ ...order, state: 'negotiation' }],
    default_get: { state: 'offer', partner_id: 8 },
    name_search: [[9, 'Eva']],
    name_get: [[8, 'Ana']],
    create: 31,
    write: true,
  };
  sent = fakeServer(({ params }) => answers[params.method as string]);
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: thisPage },
      { provide: Loadings, useValue: loadings },
      { provide: RecordOpener, useValue: opener },
      { provide: ActionSheet, useValue: sheet },
    ],
  });
});

const written = () =>
  sent.filter(({ params }) => params.method === 'create' || params.method === 'write').map(({ params }) => params.args);

async function open(page: typeof CrmOrdersnetworkViewPage | typeof CrmOrdersnetworkOfferEditPage, inputs: object) {
  const fixture = TestBed.createComponent<unknown>(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  element.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await fixture.whenStable();
  return {
    tap: async (button: string) => {
      element.querySelector<HTMLElement>(button)!.click();
      await fixture.whenStable();
    },
    choose: async (id: number) => {
      const field = () => fixture.debugElement.query(By.directive(ChoiceField));
      await eventually(() => expect(field()).not.toBeNull());
      (field().componentInstance as ChoiceField).value.set(id);
      await fixture.whenStable();
    },
    leave: () => fixture.destroy(),
    buttons: () => element.querySelectorAll('ion-toolbar ion-button').length,
  };
}

describe('an answer to a request', () => {
  const offer = () => sheet.show.mock.lastCall![1][0]!.handler();

  it('is made only from the sheet, once, from what the server begins with, and opens', async () => {
    const page = await open(CrmOrdersnetworkViewPage, { data: order });
    await page.tap('ion-toolbar ion-button');
    expect(sent).toEqual([]);
    await Promise.all([offer(), offer()]);
    expect(written()).toEqual([[{ state: 'offer', partner_id: 8 }]]);
    expect(opener.open).toHaveBeenCalledExactlyOnceWith(expect.anything(), 31, {
      failure: 'ORDERSNETWORK_OFFER_MADE',
    });
  });

  it('does not open over the page that the user has gone back to meanwhile', async () => {
    const page = await open(CrmOrdersnetworkViewPage, { data: order });
    await page.tap('ion-toolbar ion-button');
    const made = offer();
    page.leave();
    await made;
    expect([written().length, opener.open.mock.calls.length]).toEqual([1, 0]);
  });

  it('is not made from nothing, nor when another has won', async () => {
    answers.default_get = {};
    const page = await open(CrmOrdersnetworkViewPage, { data: order });
    await page.tap('ion-toolbar ion-button');
    await offer();
    expect([written(), opener.open.mock.calls.length, loadings.showError.mock.calls.length]).toEqual([[], 0, 1]);
    expect((await open(CrmOrdersnetworkViewPage, { data: { ...order, state: 'won' } })).buttons()).toBe(0);
  });
});

describe("an offer's customer", () => {
  it.each([
    [
      'stays',
      { sale: { id: 3, partner_id: [8, 'Ana'], date_order: '2026-01-05 10:00:00' } },
      undefined,
      [[3], { id: 3 }],
    ],
    [
      'changes',
      { sale: { id: 3, partner_id: [8, 'Ana'] } },
      9,
      [[3], { id: 3, partner_id: 9, partner_invoice_id: 9, partner_shipping_id: 9 }],
    ],
    [
      'is that of the new offer',
      { dataauto: { partner_id: 8, order_line: [[0, 0, { product_id: 2 }]] } },
      undefined,
      [{ partner_id: 8, partner_invoice_id: 8, partner_shipping_id: 8, order_line: [[0, 0, { product_id: 2 }]] }],
    ],
    ['is unknown', { dataauto: { note: 'x' } }, undefined, [{ note: 'x' }]],
  ])('%s', async (_, inputs, chosen, args) => {
    const page = await open(CrmOrdersnetworkOfferEditPage, inputs);
    if (chosen) await page.choose(chosen);
    await page.tap('ion-toolbar ion-button');
    await eventually(() => expect(thisPage.close).toHaveBeenCalledOnce());
    expect(written()).toEqual([args]);
    expect(TestBed.inject(LocalConfigProvider).getFlag(storageKeyFlag_QuotationDetailUpdate)).toBe(true);
  });

  it('stays once a colleague has confirmed the offer', async () => {
    answers.read = [{ state: 'sale', partner_id: [8, 'Ana'] }];
    const sale = { id: 3, state: 'sent', partner_id: [8, 'Ana'] };
    const page = await open(CrmOrdersnetworkOfferEditPage, { sale });
    await page.choose(9);
    await page.tap('ion-toolbar ion-button');
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    await page.tap('ion-toolbar ion-button');
    await eventually(() => expect(thisPage.close).toHaveBeenCalledOnce());
    expect(written()).toEqual([[[3], { id: 3 }]]);
  });

  it('is not saved without an offer, and the page stays when the server refuses', async () => {
    await (await open(CrmOrdersnetworkOfferEditPage, {})).tap('ion-toolbar ion-button');
    answers.write = false;
    await (await open(CrmOrdersnetworkOfferEditPage, { sale: { id: 3 } })).tap('ion-toolbar ion-button');
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    expect([written(), thisPage.close.mock.calls]).toEqual([[[[3], { id: 3 }]], []]);
  });
});
