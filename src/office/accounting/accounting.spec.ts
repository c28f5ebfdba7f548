import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { BaseOnClickEvents } from '../../records/link-router';
import { fakeServer, refusal, type Sent } from '../../testing/fake-server';
import { mayHaveBeenWritten } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import { db } from '../../storage/database';
import { eventually } from '../../testing/eventually';
import { Download } from '../../ui/page/download';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import { OfficeUser } from '../blocks/office-user';
import { PaymentListModel } from './accounting.fields';
import { BalanceSheetViewPage } from './balance-sheet-view.page';
import { FinancialReportsViewPage } from './financial-reports-view.page';
import { GeneralLedgerViewPage } from './general-ledger-view.page';
import { InvoicesViewPage } from './invoices-view.page';
import { InvoicesPage } from './invoices.page';
import { JournalEntriesViewPage } from './journal-entries-view.page';
import { PaymentEditPage } from './payment-edit.page';
import { PaymentViewPage } from './payment-view.page';
import { PaymentPage } from './payment.page';
import { ProfitAndLossViewPage } from './profit-and-loss-view.page';
import { TrialBalanceViewPage } from './trial-balance-view.page';

const USER = { uid: 2, lang: 'es_ES' };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
let sent: Sent[];

const asked = (method: string) => sent.filter(({ params }) => params.method === method).map(({ params }) => params);
const listed = () => sent.filter(({ url }) => url.endsWith('/search_read')).map(({ params }) => params.domain);

/** `answers` goes by "model method", by the method alone or by the route; all else is refused. */
async function open(page: Type<unknown>, inputs: Values, answers: Values) {
  sent = fakeServer(({ url, params: { model, method } }) => {
    const route = Object.keys(answers).find((key) => key.startsWith('/') && url.endsWith(key)) ?? '';
    const answer = answers[`${model as string} ${method as string}`] ?? answers[method as string] ?? answers[route];
    return answer ?? refusal({ message: 'No' });
  });
  vi.spyOn(TestBed.inject(OdooProvider), 'getContext').mockReturnValue(USER);
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  const show = () => screen.dispatchEvent(new Event('ionViewWillEnter'));
  const buttons = () => [...screen.querySelectorAll<HTMLIonButtonElement>('ion-footer ion-button')];
  const editor = () =>
    (
      fixture.debugElement.query(By.directive(OfficeEditorScreen)).componentInstance as OfficeEditorScreen<Values>
    ).editor();
  show();
  return {
    screen,
    show,
    facts: () =>
      [...screen.querySelectorAll('.pair')].map((pair) => [...pair.children].map((part) => part.textContent).join(' ')),
    buttons: () => buttons().map((button) => button.textContent.trim()),
    tap: async (text: string) => {
      const button = () => buttons().find((one) => one.textContent.includes(text));
      await eventually(() => expect(button()?.disabled).toBe(false));
      button()!.click();
    },
    values: () => editor().form.values(),
    save: (typed: Values = {}) => {
      editor().form.values.update((values) => ({ ...values, ...typed }));
      return editor().save();
    },
  };
}

beforeEach(async () => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  await (await db()).clear('odooData');
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: BaseOnClickEvents, useValue: { tapOn: vi.fn() } },
      { provide: Loadings, useValue: loadings },
      { provide: OfficeUser, useValue: { company: () => Promise.resolve(3), refresh: vi.fn() } },
      { provide: Pages, useValue: { prepare: vi.fn() } },
      { provide: ThisPage, useValue: { close: vi.fn() } },
    ],
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('the lists', () => {
  const NONE = { '/search_read': { length: 0, records: [] } };
  const order = { dataid: 5, datamodel: 'purchase.order' };
  const own = [['partner_id', '=', 7]];

  // prettier-ignore
  it.each([
    ['customers', InvoicesPage, {}, false, [['type', 'in', ['out_invoice', 'out_refund']]]],
    ['vendors', InvoicesPage, { invoice_type: 'purchases' }, false, [['type', 'in', ['in_invoice', 'in_refund']]]],
    ['a partner', InvoicesPage, { invoice_type: 'purchases', client: own }, false, own],
    ['one invoice', InvoicesPage, { dataid: 5 }, false, [['id', '=', 5]]],
    ['an order with one', InvoicesPage, order, { res_id: 9, domain: own }, [['id', '=', 9]]],
    ['an order that lists them', InvoicesPage, order, { res_id: 0, domain: own }, own],
    ['an order that names them in source text', InvoicesPage, order, { res_id: 0, domain: "[('id','in',[8,9])]" }, [['id', 'in', [8, 9]]]],
    ['payments to vendors', PaymentPage, { payment_type: 'purchases' }, false, [['partner_type', '=', 'supplier']]],
    ['payments of a contract', PaymentPage, { client: own }, false, own],
  ])('hold those of %s', async (_, page, inputs, action_view_invoice, domain) => {
    await open(page, inputs, { ...NONE, action_view_invoice, read: [{ id: 5, invoice_ids: [8, 9] }] });
    await eventually(() => expect(listed()[0]).toEqual(domain));
  });

  it('sum what is due and the whole amounts apart', async () => {
    const records = [
      { id: 1, residual_signed: 15, amount_total_signed: 115 },
      { id: 2, residual_signed: 0, amount_total_signed: 1000 },
    ];
    const { screen } = await open(InvoicesPage, {}, { '/search_read': { length: 2, records } });
    const totals = () => [...screen.querySelectorAll('.totals > div')].map((total) => total.textContent);
    await eventually(() =>
      expect(totals()).toEqual(['SALE_VIEW_LABEL_AMOUNT_DUE$15.00', 'SALE_VIEW_LABEL_TOTAL$1,115.00']),
    );
  });

  it('ask for payments in an order without ties, for drafts of a day share their name', async () => {
    await open(PaymentPage, {}, NONE);
    await eventually(() => expect(sent.at(-1)?.params.sort).toBe('payment_date desc,name desc,id'));
  });

  it('search among no invoices while the order has not named its own', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { screen } = await open(InvoicesPage, order, NONE);
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    screen.querySelector('ion-searchbar')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'FAC' } }));
    await eventually(() => expect(loadings.showError).toHaveBeenCalledTimes(2));
    expect(listed()).toEqual([]);
    expect(asked('action_view_invoice')[0]?.args).toEqual([
      [5],
      { params: { model: 'purchase.order', _push_me: false }, show_sale: true },
    ]);
  });
});

describe('the buttons', () => {
  const sale = { journal_type: 'sale', type: 'out_invoice', uid: 2 };
  const bill = { journal_type: 'purchase', type: 'in_invoice', uid: 2 };
  const entry = { search_default_misc_filter: 1, uid: 2 };
  const [VALIDATE, CANCEL, PRINT] = ['INVOICES_BUTTON_VALIDATE', 'SALE_VIEW_BUTTON_CANCEL', 'INVOICES_BUTTON_PRINT'];

  // prettier-ignore
  it.each([
    ['action_invoice_open', InvoicesViewPage, {}, 'draft', [VALIDATE, CANCEL], sale],
    ['action_invoice_cancel', InvoicesViewPage, { invoice_type: 'purchases' }, 'proforma2', [CANCEL], bill],
    ['action_invoice_draft', InvoicesViewPage, {}, 'cancel', ['INVOICES_BUTTON_DRAFT'], sale],
    ['post', PaymentViewPage, {}, 'draft', [VALIDATE], { default_partner_type: 'customer', default_payment_type: 'inbound' }],
    ['cancel', PaymentViewPage, { payment_type: 'purchases' }, 'sent', [CANCEL], { default_partner_type: 'supplier', default_payment_type: 'outbound' }],
    ['post', JournalEntriesViewPage, {}, 'draft', ['JOURNALENTRIES_POST', PRINT], entry],
    ['button_cancel', JournalEntriesViewPage, {}, 'posted', ['JOURNALENTRIES_CANCEL', PRINT], entry],
  ])('send %s with just its own context', async (method, page, inputs, state, buttons, context) => {
    const data = { id: 5, state };
    const lines = { 'account.invoice.line read': [], 'account.move.line read': [] };
    const shown = await open(page, { ...inputs, data }, { ...lines, read: [data], [method]: false });
    await shown.tap(buttons[0]!);
    expect(shown.buttons()).toEqual(buttons);
    await eventually(() => expect(asked(method)[0]?.args).toEqual([[5], context]));
    expect(asked(method)[0]?.context_id).toBe(method === 'action_invoice_open' ? undefined : 2);
  });
});

it('a payment that cannot be read shows what its list had of it', async () => {
  const data = { id: 5, ...Object.fromEntries(PaymentListModel.map((field) => [field, false])), amount: 77 };
  const { facts } = await open(PaymentViewPage, { data }, {});
  await eventually(() => expect(facts()).toContain('PAYMENT_AMOUNT $77.00'));
});

describe('an invoice', () => {
  const data = { id: 5, state: 'paid', partner_id: [7, 'Ana'], reference: 'R-1', user_id: [2, 'Lucía'] };
  const amounts = { amount_untaxed: 100, amount_tax: 15, amount_total: 115, amount_ret_ir: 0, t_iva: 1200.5 };
  const named = { fields: ['ret_id', 't_iva', 'unknown', 'amount_ret_ir', 'reference'] };

  // prettier-ignore
  it.each([
    ['sales', '/l10n/out_invoice/fields', ['PAYMENT_CLIENT Ana', 'INVOICES_SALESPERSON Lucía', 'INVOICES_AMOUNT_RET_IR 0.00', 'INVOICES_T_IVA 1,200.50']],
    ['purchases', '/l10n/in_invoice/fields', ['PAYMENT_VENDOR Ana', 'PAYMENTTRANSACTIONS_VIEW_LABEL_VENDORREFERENCE R-1', 'INVOICES_REFERENCE R-1', 'INVOICES_T_IVA 1,200.50', 'INVOICES_RET_ID --']],
  ])('of %s shows the rows of its side, and the taxes that the server names', async (invoice_type, route, rows) => {
    const answers = { [route]: named, 'account.invoice read': [{ ...data, ...amounts, ret_id: false }], read: [] };
    const { facts } = await open(InvoicesViewPage, { data, invoice_type }, answers);
    await eventually(() => expect(facts().slice(0, -3)).toEqual(rows));
    expect(facts().at(-1)).toBe('SALE_VIEW_LABEL_TOTAL $115.00');
  });

  it('has its total at the top, first as its list has it, and a refund has a minus', async () => {
    let read = (_: unknown[]): void => undefined;
    const answers = { 'account.invoice read': new Promise((resolve) => (read = resolve)), read: [] };
    const refund = { ...data, type: 'out_refund' };
    const { screen } = await open(InvoicesViewPage, { data: { ...refund, amount_total_signed: -90 } }, answers);
    const total = () => screen.querySelector('.head .amount')?.textContent;
    expect(total()).toBe('-$90.00');
    read([{ ...refund, ...amounts }]);
    await eventually(() => expect(total()).toBe('-$115.00'));
  });

  it('lists the taxes of a line one below the other', async () => {
    const { screen } = await open(
      InvoicesViewPage,
      { data },
      {
        'account.invoice read': [{ ...data, invoice_line_ids: [1] }],
        'account.invoice.line read': [{ id: 1, invoice_line_tax_ids: [4, 3] }],
        'account.tax read': [
          { id: 3, display_name: 'Renta 1,75 %' },
          { id: 4, display_name: 'IVA' },
        ],
      },
    );
    screen
      .querySelector('ion-segment')!
      .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'CRM_FILTER_PRODUCTS' } }));
    await eventually(() => expect(screen.textContent).toContain('\n- IVA\n- Renta 1,75 %'));
  });

  it('that cannot be read shows no fact as empty, and can be tried again', async () => {
    const answers: Values = {};
    const { facts, screen } = await open(InvoicesViewPage, { data }, answers);
    await eventually(() => expect(screen.querySelector('app-list-state [role=alert]')).not.toBeNull());
    expect(facts()).toEqual([]);
    Object.assign(answers, { 'account.invoice read': [{ ...data, ...amounts }], read: [] });
    screen.querySelector<HTMLElement>('app-list-state ion-button')!.click();
    await eventually(() => expect(facts()[0]).toBe('PAYMENT_CLIENT Ana'));
  });
});

it('an entry stays when its items cannot be read, and a draft is printed under its id', async () => {
  const report = vi.spyOn(Download.prototype, 'report').mockResolvedValue();
  const entry = { id: 5, state: 'draft', name: '/', date: '2030-03-05', other_info: ' ', line_ids: [1] };
  const shown = await open(JournalEntriesViewPage, { dataId: 5 }, { 'account.move read': [entry] });
  await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
  expect(loadings.showError).toHaveBeenCalledWith(
    expect.objectContaining({ cause: expect.anything() as unknown }),
    'short',
  );
  await shown.tap('INVOICES_BUTTON_PRINT');
  expect(shown.facts()).toEqual([
    'JOURNALENTRIES_TEMPLATE COMUN_NO',
    'COMUN_DATE 2030-03-05',
    'JOURNALENTRIES_REFERENCE --',
  ]);
  expect(report).toHaveBeenCalledExactlyOnceWith('multi_l10n_base.multi_account_move_report', 5, '5.pdf');
});

describe('a payment', () => {
  const answers = {
    name_search: [[4, 'Banco']],
    read: [{ outbound_payment_method_ids: [2, 6] }],
    create: 9,
    write: true,
  };
  const typed = { partner_id: 7, journal_id: 4, amount: 10, payment_date: '2030-03-05' };

  it.each([
    ['sales', 'at_least_one_inbound', { partner_type: 'customer', payment_type: 'inbound', payment_method_id: 1 }],
    [
      'purchases',
      'at_least_one_outbound',
      { partner_type: 'supplier', payment_type: 'outbound', payment_method_id: 2 },
    ],
  ])(
    'of %s is made with a method of its direction, a plain day and no transaction',
    async (payment_type, able, own) => {
      const { save } = await open(PaymentEditPage, { payment_type }, answers);
      await save({ ...typed, amount: 0 });
      await save(typed);
      expect(asked('create').map(({ args }) => args)).toEqual([[{ ...typed, ...own, company_id: 3 }]]);
      const offered = (of: string) => asked('name_search').find(({ model }) => model === of)?.kwargs;
      expect(offered('account.journal')).toMatchObject({
        args: [
          [able, '=', true],
          ['type', 'in', ['bank', 'cash']],
          ['company_id', '=', 3],
        ],
      });
      expect(offered('res.partner')).toMatchObject({
        args: [['parent_id', '=', false], '|', ['company_id', '=', false], ['company_id', '=', 3]],
      });
    },
  );

  it.each([
    ['its amount', 5, { amount: 12 }, {}],
    ['a journal that knows its method', 6, { journal_id: 8 }, {}],
    ['a journal that does not', 5, { journal_id: 8 }, { payment_method_id: 2 }],
  ])('to a vendor changes to %s', async (_, method, changes, follows) => {
    const data = { ...typed, id: 1, journal_id: [4, 'Banco'], payment_method_id: [method, 'Cheque'] };
    await (await open(PaymentEditPage, { payment_type: 'purchases', data }, answers)).save(changes);
    expect(asked('write')[0]?.args).toEqual([[1], { id: 1, ...changes, ...follows }]);
  });

  it('that a colleague has posted meanwhile keeps the amount of its entry', async () => {
    const data = { ...typed, id: 1, journal_id: [4, 'Banco'], payment_method_id: [5, 'Cheque'], state: 'draft' };
    const now = { 'account.payment read': [{ state: 'posted', write_uid: [9, 'Eva'] }] };
    const { save } = await open(PaymentEditPage, { payment_type: 'purchases', data }, { ...answers, ...now });
    for (const amount of [12, 13]) await save({ amount });
    expect(asked('write')).toEqual([]);
  });
});

describe('a report', () => {
  const answers = {
    default_get: { journal_ids: [[6, 0, [1, 2]]] },
    'account.journal read': [{ id: 1 }, { id: 2 }],
    name_search: [[7, 'IVA']],
    create: 9,
    check_report: { res_id: 30 },
    read: [{ id: 30, filename: 'Mayor 1/2.pdf' }],
  };
  const statement = {
    ...{ date_from_cmp: false, date_to_cmp: false, enable_filter: false, filter_cmp: 'filter_no', label_filter: false },
    ...{ debit_credit: false, monthly_comparison: false },
  };
  const ledger = { sortby: 'sort_journal_partner', initial_balance: false, journal_ids: [[6, false, [1, 2]]] };
  const downloads = () => vi.spyOn(Download.prototype, 'file').mockResolvedValue();

  // prettier-ignore
  it.each([
    ['account.report.general.ledger', GeneralLedgerViewPage, {}, { display_account: 'movement', ...ledger }],
    ['account.balance.report', TrialBalanceViewPage, {}, { display_account: 'movement' }],
    ['accounting.report', BalanceSheetViewPage, {}, { ...statement, account_report_id: 4, type_balance: 'bg' }],
    ['accounting.report', ProfitAndLossViewPage, {}, { ...statement, account_report_id: 1, type_balance: 'pyg' }],
    ['accounting.report', FinancialReportsViewPage, { account_report_id: 7 }, { ...statement, account_report_id: 7, type_balance: 'bg' }],
  ])("fills %s for the phone's day, and opens its file", async (model, page, chosen, values) => {
    vi.setSystemTime(new Date(2030, 2, 5, 23, 30));
    const file = downloads();
    const form = await open(page, {}, answers);
    await eventually(() => expect(form.values().journal_ids).not.toEqual([]));
    await form.save(chosen);
    const today = { target_move: 'posted', date_from: '2030-03-05', date_to: '2030-03-05' };
    expect(asked('create').map((call) => [call.model, call.args])).toEqual([[model, [{ ...today, ...values }]]]);
    expect(asked('check_report')[0]?.args).toEqual([[9], USER]);
    expect(file).toHaveBeenCalledExactlyOnceWith('/web/content/base.file.report/30/file/Mayor%201%2F2.pdf', 'Mayor 1/2.pdf');
  });

  it.each([
    ['no file', { check_report: { type: 'ir.actions.report.xml' } }],
    ['no name', { read: [] }],
    ['no answer', { check_report: new Response('', { status: 502 }) }],
  ])('can be tried again after %s', async (_, answer) => {
    const file = downloads();
    await (await open(TrialBalanceViewPage, {}, { ...answers, ...answer })).save();
    expect(loadings.showError).toHaveBeenCalledOnce();
    expect(mayHaveBeenWritten(loadings.showError.mock.calls[0]![0])).toBe(false);
    expect(file).not.toHaveBeenCalled();
  });

  it('waits for a choice, and keeps that alone when it is shown again', async () => {
    downloads();
    const form = await open(FinancialReportsViewPage, {}, answers);
    await form.save();
    expect(asked('create')).toEqual([]);
    await form.save({ account_report_id: 7, target_move: 'all' });
    form.show();
    expect(form.values()).toMatchObject({ account_report_id: 7, target_move: 'posted' });
  });
});
