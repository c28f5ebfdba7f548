import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { Saves } from '../../navigation/saves';
import { Stacks } from '../../navigation/stacks';
import { ThisPage } from '../../navigation/this-page';
import { type Sent, fakeServer, refusal } from '../../testing/fake-server';
import { AppFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { LocalConfigProvider, storageKeyFlag_QuotationDetailUpdate } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import { ChoiceField } from '../../ui/form/choice-field';
import { DateTool } from '../../ui/list/date-tool';
import { RecordOpener } from '../../ui/record/record-opener';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import type { LineEditor } from '../blocks/line-editor';
import { OfficeUser } from '../blocks/office-user';
import { QuotationsEditPage } from './quotations-edit.page';
import { QuotationsRenegotiatePage } from './quotations-renegotiate.page';
import { QuotationsViewPage } from './quotations-view.page';
import { QuotationsPage } from './quotations.page';
import type { SaleRecord } from './sale-record';
import { SalesOrdersViewPage } from './sales-orders-view.page';
import { SalesOrdersPage } from './sales-orders.page';

const pages = { push: vi.fn(), window: vi.fn(), prepare: vi.fn() };
const loadings = { showLoading: vi.fn(() => Promise.resolve(null)), dismissLoading: vi.fn(), showError: vi.fn() };
const close = vi.fn();
const OWN = ['user_id', '=', 2];
const user = {
  uid: 2,
  company: () => Promise.resolve(1),
  stored: () => Promise.resolve({ grups: {} }),
  refresh: () => Promise.resolve(null),
  ownDocuments: () => [OWN],
};
const line = {
  id: 21,
  name: 'Poder',
  product_id: [4, 'Poder'],
  product_uom: [1, 'Unidad'],
  product_uom_qty: 1,
  price_unit: 80,
  tax_id: [],
};
const order = {
  id: 7,
  name: 'SO007',
  state: 'draft',
  partner_id: [8, 'Ana'],
  date_order: '2026-01-05 10:00:33',
  validity_date: '2026-02-05',
  order_line: [21],
  ids: { orderLines: [line] },
};
let sent: Sent[];
/** By "model.method", or by the method alone. */
let answers: Values;

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockReturnValue();
  Element.prototype.scrollIntoView = vi.fn();
  localStorage.clear();
  answers = { 'sale.order.line.read': [line], name_get: [], name_search: [], create: 31, write: true };
  sent = fakeServer(({ params }) => {
    const { model, method = 'list' } = params as { model: string; method?: string };
    return answers[`${model}.${method}`] ?? answers[method] ?? (method === 'list' ? { length: 0, records: [] } : true);
  });
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: Loadings, useValue: loadings },
      { provide: OfficeUser, useValue: user },
      { provide: ThisPage, useValue: { close } },
    ],
  });
});

const asked = (method: string) => sent.map(({ params }) => params).filter((params) => params.method === method);

async function open(page: Type<unknown>, inputs: object) {
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const element = fixture.nativeElement as HTMLElement;
  const enter = async () => {
    element.dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await fixture.whenStable();
  };
  await fixture.whenStable();
  await enter();
  const labelOf = (button: Element) => button.getAttribute('aria-label') ?? button.textContent.trim();
  const buttons = (within = '') => [...element.querySelectorAll<HTMLElement>(`${within} :is(ion-button, button)`)];
  const choice = (label: string) =>
    fixture.debugElement
      .queryAll(By.directive(ChoiceField))
      .map((field) => field.componentInstance as ChoiceField)
      .find((field) => field.label().startsWith(label))!;
  return {
    fixture,
    element,
    choice,
    footer: () => buttons('ion-footer').map((button) => labelOf(button).replace('SALE_VIEW_BUTTON_', '')),
    tap: async (label: string) => {
      buttons()
        .find((button) => labelOf(button).includes(label))!
        .click();
      await fixture.whenStable();
    },
    save: () => buttons('ion-toolbar').at(-1)!.click(),
    /** As the picker's page hands it back. */
    pick: async (label: string, key: string, record: object) => {
      choice(label).openPage.emit();
      TestBed.inject(LocalConfigProvider).setObject(key, record);
      await enter();
    },
  };
}

/** The record has stood on the screen for a while: the next action looks first. */
function wait(): void {
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 6_000);
  onTestFinished(() => now.mockRestore());
}

/** A record's page, once it has read the record. */
async function view(page: Type<unknown>, values: object, inputs: object = {}) {
  answers['sale.order.read'] = [{ ...order, ...values, name: 'Leído' }];
  const opened = await open(page, { sale: { ...order, ...values }, ...inputs });
  await eventually(() => expect(opened.element.querySelector('h1')?.textContent).toContain('Leído'));
  return opened;
}

describe('the lists', () => {
  const states = ['draft', 'sent', 'cancel', 'offer_confirm', 'offer'];
  const product = [['product_id', '=', 4]];

  it.each([
    [
      "a salesman's quotations of an opportunity",
      QuotationsPage,
      { data: 3 },
      [['state', 'in', states], ['opportunity_id', '=', 3], OWN],
    ],
    ["a salesman's orders", SalesOrdersPage, {}, [['state', 'not in', states], OWN]],
    ['all of a customer, before a product', SalesOrdersPage, { client: 8, product }, [['partner_id', 'child_of', 8]]],
    ['all of a product', SalesOrdersPage, { product }, product],
  ])('show %s', async (_, page, inputs, domain) => {
    await open(page, inputs);
    await eventually(() => expect(sent[0]?.params.domain).toEqual(domain));
  });
});

describe('a quotation or an order', () => {
  it.each([
    [QuotationsViewPage, 'sent', 'no', ['CONFIRM', 'CANCEL']],
    [QuotationsViewPage, 'cancel', 'no', ['DRAFT']],
    [QuotationsViewPage, 'offer', 'no', ['RENEGOTIATE', 'CANCEL']],
    [QuotationsViewPage, 'offer_confirm', 'no', ['RENEGOTIATE', 'ACCEPT_OFFER', 'CANCEL']],
    [QuotationsViewPage, 'done', 'no', []],
    [SalesOrdersViewPage, 'sale', 'no', ['CREATEINV', 'CANCEL', 'DONE']],
    [SalesOrdersViewPage, 'sale', 'to invoice', ['CREATEINV', 'CANCEL', 'DONE']],
    [SalesOrdersViewPage, 'sale', 'invoiced', ['CANCEL', 'DONE']],
    [SalesOrdersViewPage, 'offer', 'no', ['RENEGOTIATE', 'CANCEL']], // some lists hold both
    [SalesOrdersViewPage, 'done', 'to invoice', []],
  ])('offers what its state allows (%#)', async (page, state, invoice_status, actions) => {
    const { footer, element } = await view(page, { state, invoice_status });
    expect(footer()).toEqual(actions);
    expect(element.querySelectorAll('app-page-bar ion-button')).toHaveLength(state === 'done' ? 0 : 1);
  });

  it.each([
    [QuotationsViewPage, 'draft', 'CONFIRM', 'action_confirm'],
    [SalesOrdersViewPage, 'sale', 'DONE', 'action_done'],
  ])('goes no further without lines (%#)', async (page, state, button, method) => {
    answers['sale.order.line.read'] = [];
    await (await view(page, { state })).tap(button);
    await eventually(() =>
      expect(loadings.showError.mock.lastCall).toMatchObject([{ message: 'PRODUCT_NO_ERROR' }, 'short']),
    );
    expect([asked(method), pages.push.mock.calls]).toEqual([[], []]);
  });

  it.each([
    ['opens as an order once it is confirmed', false, 1],
    ['opens nothing when the user has gone back while it was confirmed', true, 0],
  ])('%s', async (_, leaves, openings) => {
    const opened = vi.spyOn(RecordOpener.prototype, 'open').mockResolvedValue();
    const { fixture, tap } = await view(QuotationsViewPage, {});
    loadings.dismissLoading.mockImplementationOnce(() => leaves && fixture.destroy());
    await tap('CONFIRM');
    await eventually(() => expect(loadings.dismissLoading).toHaveBeenCalled());
    await new Promise((resolve) => setTimeout(resolve)); // what follows the overlay waits for nothing else
    expect(asked('action_confirm')).toHaveLength(1);
    expect(opened).toHaveBeenCalledTimes(openings);
    for (const syncdate of ['26/12/2030 08:00 PM', undefined])
      opened.mock.lastCall?.[0].open(TestBed.inject(Pages), { id: 7, syncdate }, []);
    expect(pages.push).toHaveBeenCalledTimes(openings); // what the phone has of it is still a quotation
    opened.mockRestore();
  });

  it('is shown as what it is when the arrows lead from an order to a quotation', async () => {
    const { tap, footer, element } = await view(SalesOrdersViewPage, { state: 'done' }, { itemsPages: [7, 9] });
    answers['sale.order.read'] = [{ ...order, id: 9, name: 'Otro' }];
    await tap('COMUN_NEXT');
    await eventually(() => expect(element.querySelector('h1')?.textContent).toContain('Otro'));
    expect(footer()).toEqual(['CONFIRM', 'CANCEL']);
    expect(element.querySelector('ion-title')?.textContent).toBe('QUOTATIONS_VIEW_TITLE');
  });

  it('is accepted only as it stands on the screen', async () => {
    const { tap, element } = await view(QuotationsViewPage, { state: 'offer_confirm', amount_total: 500 });
    answers['sale.order.read'] = [{ ...order, name: 'Leído', state: 'offer_confirm', amount_total: 400 }];
    wait();
    await tap('ACCEPT_OFFER');
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    expect(loadings.showError.mock.lastCall).toMatchObject([{ message: 'RECORD_CHANGED' }, 'short']);
    expect(asked('action_accept_offer')).toEqual([]);
    await eventually(() => expect(element.querySelector('.head .amount')?.textContent).toContain('$400.00'));
  });

  it('is not taken for changed when only the phone has answered whether it may be accepted', async () => {
    const { tap } = await view(QuotationsViewPage, { state: 'offer_confirm' });
    const stored = [{ ...order, ...line, state: 'offer_confirm' }];
    vi.spyOn(TestBed.inject(OdooProvider), 'call').mockResolvedValue(Object.assign(stored, { syncdate: '01/02/2026' }));
    wait();
    await tap('ACCEPT_OFFER');
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    expect(TestBed.inject(Saves).count(), 'what was read before is no older for it').toBe(0);
  });

  it('stays open when the server answers the lock with false', async () => {
    answers.action_done = false;
    const { tap, footer } = await view(SalesOrdersViewPage, { state: 'sale' });
    await tap('DONE');
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    expect(footer()).toContain('DONE');
  });

  it("is invoiced through the server's wizard, and read again", async () => {
    const about = { active_model: 'sale.order', active_id: 7, active_ids: [7] };
    await (await view(SalesOrdersViewPage, { state: 'sale', invoice_status: 'to invoice' })).tap('CREATEINV');
    await eventually(() => expect(asked('read').filter(({ model }) => model === 'sale.order')).toHaveLength(2));
    expect(asked('create')).toMatchObject([{ args: [{ advance_payment_method: 'all' }], kwargs: { context: about } }]);
    expect(asked('create_invoices')[0]?.args).toEqual([
      [31],
      { params: { id: 7, model: 'data.order', _push_me: false }, ...about },
    ]);
  });

  it('completes its price list with the items, for a window', async () => {
    answers['product.pricelist.read'] = [{ id: 1, item_ids: [5] }];
    answers['product.pricelist.item.read'] = [{ id: 5 }];
    TestBed.overrideProvider(Stacks, { useValue: { front: {} } });
    const { fixture } = await view(QuotationsViewPage, {});
    const screen = fixture.debugElement.query(By.directive(RecordViewScreen)).componentInstance as {
      record(): SaleRecord;
    };
    await screen.record().onClick_PriceList([1, 'Pública']);
    expect(pages.window).toHaveBeenCalledWith('PriceListPage', {
      pricelist: { id: 1, item_ids: [5], ids: { item_ids: [{ id: 5 }] } },
    });
  });
});

describe('the editor', () => {
  const eva = ['SALE_VIEW_LABEL_CUSTOMER', 'res_quotations_edit_client', { id: 9, name: 'Eva' }] as const;
  const toEva = { partner_id: 9, partner_invoice_id: 9, partner_shipping_id: 9 };
  const dataauto = { partner_id: false, opportunity_id: 3, date_order: '2026-01-05 10:00:33' };

  it.each([
    ['nothing but the id of an untouched order', { sale: order }, false, [[7], { id: 7 }]],
    ["another customer with that one's addresses", { sale: order }, true, [[7], { id: 7, ...toEva }]],
    ["an opportunity's defaults with the chosen customer", { dataauto }, true, [{ ...dataauto, ...toEva }]],
    ['a new quotation, valid today', {}, true, [{ partner_id: 9, validity_date: DateTool.getThisDayNoHour() }]],
  ])('sends %s', async (_, inputs, picks, args) => {
    const page = await open(QuotationsEditPage, inputs);
    if (picks) await page.pick(...eva);
    page.save();
    await eventually(() => expect(close).toHaveBeenCalledOnce());
    expect([...asked('write'), ...asked('create')].map((params) => params.args)).toEqual([args]);
    expect(TestBed.inject(LocalConfigProvider).getFlag(storageKeyFlag_QuotationDetailUpdate)).toBe(true);
  });

  it('leaves an order its customer and its lines once a colleague has confirmed it', async () => {
    answers['sale.order.read'] = [{ ...order, state: 'sale', write_uid: [3, 'Luis'] }];
    const page = await open(QuotationsEditPage, { sale: order });
    const isRemovable = () => !!page.element.querySelector('[aria-label*=COMUN_BTN_REMOVE]');
    expect(isRemovable()).toBe(true);
    await page.pick(...eva);
    page.save();
    // not "save once more": the customer is past changing
    await eventually(() => expect(loadings.showError.mock.calls[0]?.[0]).toEqual(new AppFailure('EDIT_OTHER_STATE')));
    await page.fixture.whenStable();
    expect(page.element.textContent).not.toContain('Eva');
    expect(isRemovable()).toBe(false);
    page.save();
    await eventually(() => expect(close).toHaveBeenCalledOnce());
    expect(asked('write').map(({ args }) => args)).toEqual([[[7], { id: 7 }]]);
  });

  it('sells a picked product in its own unit, at its price and with its taxes', async () => {
    answers['account.tax.name_search'] = [[2, 'IVA']];
    const page = await open(QuotationsEditPage, { sale: order });
    await page.tap('COMUN_BTN_REMOVE');
    await page.tap('COMUN_LINE_ADD');
    const coffee = { id: 6, name: 'Café', list_price: 12, taxes_id: [2], uom_id: [3, 'kg'] };
    await page.pick('SALE_VIEW_LABEL_ORDENLINE_NAME', 'res_quotations_edit_productedit', coffee);
    page.save();
    const values = {
      product_id: 6,
      name: 'Café',
      product_uom: 3,
      price_unit: 12,
      tax_id: [[6, false, [2]]],
      sequence: 10,
    };
    await eventually(() =>
      expect(asked('write')).toMatchObject([
        {
          args: [
            [7],
            {
              order_line: [
                [2, 21, false],
                [0, false, values],
              ],
            },
          ],
        },
      ]),
    );
  });
});

describe('the renegotiation', () => {
  const context = {
    active_id: 7,
    active_ids: [7],
    active_model: 'sale.order',
    default_line_ids: [21],
    default_offer_id: 7,
    hide_sale: true,
  };

  async function renegotiate(inputs: object = {}, data: object = { ...order, state: 'offer' }) {
    answers['sale.order.read'] = [data];
    const page = await open(QuotationsRenegotiatePage, { data, ...inputs });
    page.element.querySelector('ion-textarea')!.value = 'Con traslados';
    page.element
      .querySelector('ion-textarea')!
      .dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'Con traslados' } }));
    await page.fixture.whenStable();
    return { ...page, send: () => page.tap('CONTACT_OFFER_BUTTON_RENEGOTIATE') };
  }

  it.each([
    [false, context],
    [true, { ...context, no_send_social_notify: true }],
  ])('keeps untouched lines; for a new offer (%s) nobody is notified', async (fromNetworkOrder, told) => {
    await (await renegotiate({ fromNetworkOrder })).send();
    await eventually(() => expect(close).toHaveBeenCalledOnce());
    expect(asked('create')).toMatchObject([
      { args: [{ comment: 'Con traslados', line_ids: [[6, false, [21]]] }], kwargs: { context: told } },
    ]);
    expect(asked('renegotiate')[0]?.args).toEqual([[31], told]);
  });

  it('hides the totals once a line is gone, and lets a product fill only what the line lacks', async () => {
    const records = [
      { id: 5, name: 'Minuta', lst_price: 40, taxes_id: [2], uom_id: [1, 'Unidad'], law_firm_id: [8, 'Vega'] },
      { id: 6, name: 'Café', lst_price: 12, taxes_id: [], uom_id: [3, 'kg'], law_firm_id: false },
    ];
    answers['product.product.list'] = { length: 2, records };
    answers['account.tax.name_search'] = [[2, 'IVA']];
    const page = await renegotiate();
    expect(page.element.textContent).toContain('SALE_VIEW_LABEL_TOTAL');
    await page.tap('COMUN_BTN_REMOVE');
    expect(page.element.textContent).not.toContain('SALE_VIEW_LABEL_TOTAL');

    await page.tap('COMUN_LINE_ADD');
    const product = page.choice('SALE_VIEW_LABEL_ORDENLINE_NAME');
    const offered = [
      [5, 'Minuta · Vega'],
      [6, 'Café'],
    ];
    await eventually(() => expect(product.options()).toEqual(offered));
    for (const { id, name } of records) {
      product.value.set(id);
      product.choice.emit([[id, name]]);
    }
    await page.send();
    const tax_id = [[6, false, [2]]];
    const values = { order_id: 7, product_id: 6, product_uom: 3, name: 'Minuta', price_unit: 40, tax_id };
    await eventually(() =>
      expect(asked('create')).toMatchObject([
        {
          args: [
            {
              line_ids: [
                [6, false, []],
                [0, false, values],
              ],
            },
          ],
        },
      ]),
    );
  });

  it('goes over no acceptance or proposal that the user has not heard of, and keeps what was done to the lines', async () => {
    const page = await renegotiate();
    await page.tap('COMUN_BTN_REMOVE');
    const added = { ...line, id: 22, name: 'Copia' };
    answers['sale.order.read'] = [{ ...order, state: 'offer_confirm', order_line: [21, 22] }];
    answers['sale.order.line.read'] = [line, added];
    await page.send();
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    expect(loadings.showError.mock.lastCall).toMatchObject([{ message: 'QUOTATIONS_RENEGOTIATE_ACCEPTED' }, 'short']);
    expect(asked('create')).toEqual([]);
    expect(page.element.querySelector('tbody')?.textContent).toMatch(/^\s*Copia/);
    await page.send();
    await eventually(() => expect(asked('create')).toMatchObject([{ args: [{ line_ids: [[6, false, [22]]] }] }]));
  });

  it('a failed send may have changed, added and dropped lines: the next one tells only what others have done', async () => {
    const [stored, dropped] = [line, { ...line, id: 20, name: 'Acta' }];
    const data = { ...order, state: 'offer', order_line: [20, 21], ids: { orderLines: [dropped, stored] } };
    answers['sale.order.line.read'] = data.ids.orderLines;
    const page = await renegotiate({}, data);
    const { lines } = page.fixture.componentInstance as { lines: LineEditor };
    const keep = (values: Values) => {
      lines.form.values.update((before) => ({ ...before, ...values }));
      lines.keep();
    };
    lines.remove(lines.rows()[0]!);
    lines.edit(lines.rows()[0]);
    keep({ price_unit: 90 });
    lines.add();
    keep({ name: 'Copia', price_unit: 5 });
    answers.renegotiate = refusal({ message: 'No' });
    await page.send();
    await eventually(() => expect(loadings.showError).toHaveBeenCalledTimes(1));

    const taken = (price_unit: number) => [
      { ...line, price_unit },
      { ...line, id: 22, name: 'Copia', price_unit: 5, discount: 0 },
    ];
    answers['sale.order.read'] = [{ ...data, order_line: [21, 22], amount_total: 95 }];
    answers['sale.order.line.read'] = taken(90);
    await page.send();
    await eventually(() => expect(loadings.showError).toHaveBeenCalledTimes(2));
    expect(asked('create'), 'nothing but the own send has happened').toHaveLength(2);

    answers['sale.order.line.read'] = taken(70);
    await page.send();
    await eventually(() => expect(loadings.showError).toHaveBeenCalledTimes(3));
    expect(loadings.showError.mock.lastCall).toMatchObject([{ message: 'QUOTATIONS_RENEGOTIATE_CHANGED' }, 'short']);
    expect(asked('create')).toHaveLength(2);
    await page.send();
    await eventually(() => expect(asked('create')).toHaveLength(3));
  });

  it.each([
    ['refuses', () => refusal({ message: 'No' })],
    ['answers no id', () => false],
  ])('stays open and presses no button when the server %s', async (_, answer) => {
    answers.create = answer();
    await (await renegotiate()).send();
    await eventually(() => expect(loadings.showError).toHaveBeenCalledWith(expect.anything(), 'short'));
    expect([asked('renegotiate'), close.mock.calls]).toEqual([[], []]);
  });
});
