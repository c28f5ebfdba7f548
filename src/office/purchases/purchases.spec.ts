import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { user_group_purchase_manager, user_group_purchase_user } from '../../config';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { onProductSelected } from '../../records/products/products';
import { type Sent, fakeServer, refusal } from '../../testing/fake-server';
import type { Values } from '../../server/types';
import { LocalConfigProvider } from '../../storage/local-config';
import { Users } from '../../storage/users';
import { eventually } from '../../testing/eventually';
import { RecordOpener } from '../../ui/record/record-opener';
import type { EditorForm } from '../blocks/editor-form';
import type { LineEditor } from '../blocks/line-editor';
import type { OfficeEditor } from '../blocks/office-editor';
import { OfficeUser } from '../blocks/office-user';
import { getDataPurchase } from './get-data-purchase';
import { OrdersPurchasesViewPage } from './orders-purchases-view.page';
import { OrdersPurchasesPage } from './orders-purchases.page';
import { ProductViewPage } from './product-view.page';
import { PurchaseRequisitionViewPage } from './purchase-requisition-view.page';
import type { Purchase } from './purchases.fields';
import { QuotationsPurchasesEditPage } from './quotations-purchases-edit.page';
import { QuotationsPurchasesViewPage } from './quotations-purchases-view.page';
import { QuotationsPurchasesPage } from './quotations-purchases.page';

const pages = { push: vi.fn(), preload: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
let sent: Sent[];
let answers: Record<string, unknown>;
let groups: string[];

const line = (id: number, taxes_id: unknown[]) => ({
  id,
  name: `Line ${id}`,
  product_id: [7, 'Paper'],
  product_qty: 2,
  price_unit: 5,
  taxes_id,
});
const order = {
  id: 4,
  name: 'OC4',
  state: 'draft',
  partner_id: [9, 'Printer'],
  req_notify_user_id: [2, 'Lucía'],
  date_order: '2030-01-01 12:00:00',
  date_planned: false,
  order_line: [1],
  ids: { orderLines: [line(1, [3])] },
};

beforeEach(() => {
  vi.clearAllMocks();
  vi.stubEnv('TZ', 'America/Guayaquil');
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  answers = { name_search: [[2, 'Lucía']], 'account.tax name_search': [[3, 'VAT']], create: 5, write: true };
  groups = [];
  sent = fakeServer(({ params: { model, method } }) =>
    method
      ? (answers[`${model as string} ${method as string}`] ?? answers[method as string] ?? refusal({ message: 'No' }))
      : { length: 0, records: [] },
  );
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: { close: vi.fn() } },
    ],
  });
  const user = TestBed.inject(OfficeUser);
  const row = () =>
    Promise.resolve(
      Users.parseIUsers({
        uid: 2,
        username: '',
        company_id: 6,
        grups: Object.fromEntries(groups.map((group) => [group, true])),
      }),
    );
  vi.spyOn(user, 'uid', 'get').mockReturnValue(2);
  vi.spyOn(user, 'stored').mockImplementation(row);
  vi.spyOn(user, 'refresh').mockImplementation(row);
});

afterEach(() => vi.unstubAllEnvs());

async function open(page: Type<unknown>, inputs: Values = {}) {
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  const enter = () => screen.dispatchEvent(new Event('ionViewWillEnter'));
  enter();
  const texts = (selector: string) => [...screen.querySelectorAll(selector)].map((one) => one.textContent.trim());
  return { screen, enter, texts, instance: fixture.componentInstance };
}

const calls = (method: string) => sent.filter(({ params }) => params.method === method).map(({ params }) => params);

describe('the lists', () => {
  const requests = ['state', 'in', ['draft', 'sent', 'bid', 'cancel', 'confirmed']];
  const orders = ['state', 'not in', ['draft', 'sent', 'bid', 'confirmed']];
  const own = ['user_id', '=', 2];
  const buyer = [user_group_purchase_user];

  it.each([
    [QuotationsPurchasesPage, {}, [], [requests]],
    [QuotationsPurchasesPage, {}, buyer, [requests, own]],
    [OrdersPurchasesPage, {}, buyer, [orders, own]],
    [OrdersPurchasesPage, {}, [...buyer, user_group_purchase_manager], [orders]],
    [OrdersPurchasesPage, { client: 9 }, buyer, [['partner_id', 'child_of', 9]]],
    [OrdersPurchasesPage, { product: [['product_id', 'in', [7]]] }, buyer, [['product_id', 'in', [7]]]],
  ])('%o opened with %o by somebody of %o', async (page, inputs, granted, domain) => {
    groups = granted;
    await open(page, inputs);
    await eventually(() => expect(sent[0]?.params.domain).toEqual(domain));
  });
});

describe('an order', () => {
  it('has the taxes of all its lines named by one request, and opens without them, too', async () => {
    answers['purchase.order.line read'] = [line(1, [3, 8]), line(2, [3])];
    const opened = async () => {
      const { ids } = await TestBed.inject(RecordOpener).complete(
        { order_line: [1, 2] } as Purchase,
        getDataPurchase.related,
      );
      return () => ids?.orderLines.map(({ taxes_id }) => taxes_id);
    };
    expect((await opened())()).toEqual([[3, 8], [3]]);
    answers.name_get = [
      [3, 'VAT'],
      [8, 'Zero'],
    ];
    const taxes = await opened();
    await eventually(() =>
      expect(taxes()).toEqual([
        [
          [3, 'VAT'],
          [8, 'Zero'],
        ],
        [[3, 'VAT']],
      ]),
    );
    expect(calls('name_get').map(({ args }) => args)).toEqual([[[3, 8]], [[3, 8]]]);
  });

  const cancel = 'SALE_VIEW_BUTTON_CANCEL';
  it.each([
    ['draft', ['PURCHASE_QUOTATIONS_VIEW_BUTTON_CONFIRM', cancel], [cancel]],
    ['to approve', [cancel], [cancel]],
    ['purchase', [cancel], [cancel, 'SALE_VIEW_BUTTON_DONE']],
    ['done', [], ['PURCHASE_QUOTATIONS_STATUS_UNLOCK']],
    ['cancel', ['SALE_VIEW_BUTTON_DRAFT'], ['SALE_VIEW_BUTTON_DRAFT']],
    ['bid', [], []],
  ])('in "%s" offers %o as a request and %o as an order', async (state, asRequest, asOrder) => {
    const buttons = async (page: Type<unknown>) =>
      (await open(page, { data: { ...order, state } })).texts('ion-footer ion-button');
    expect(await buttons(QuotationsPurchasesViewPage)).toEqual(asRequest);
    expect(await buttons(OrdersPurchasesViewPage)).toEqual(asOrder);
  });
});

describe('the editor', () => {
  const product = {
    id: 11,
    name: 'Coffee',
    list_price: 20,
    taxes_id: [1],
    standard_price: 12,
    supplier_taxes_id: [3],
    uom_id: [5, 'kg'],
  };
  const type = (form: EditorForm, values: Values) => form.values.update((all) => ({ ...all, ...values }));

  async function edit(purchase?: object) {
    const { instance, enter } = await open(QuotationsPurchasesEditPage, { purchase });
    const { editor, lines } = instance as { editor: OfficeEditor; lines: LineEditor };
    const addCoffee = () => {
      lines.add();
      lines.form.openPicker(lines.form.fields[0]!);
      TestBed.inject(LocalConfigProvider).setObject('res_quotations_purchases_edit_productedit', product);
      enter();
    };
    return { editor, lines, addCoffee };
  }
  const coffee = (date_planned: unknown) => [
    0,
    false,
    {
      product_id: 11,
      name: 'Coffee',
      price_unit: 12,
      taxes_id: [[6, false, [3]]],
      product_uom: 5,
      product_qty: 1,
      sequence: 10,
      date_planned,
    },
  ];

  it("orders a product at its cost, with its vendor's taxes and its unit, for the planned date", async () => {
    answers['res.users read'] = [{ company_id: [8, 'Another'] }]; // changed elsewhere: the phone knows the former one
    const { editor, addCoffee } = await edit();
    addCoffee();
    type(editor.form, { partner_id: 9, req_notify_user_id: 2, date_order: '2030-01-01 03:00:00' });
    await editor.save();
    expect(calls('create')).toEqual([]);

    const date_planned = '2030-01-05 02:30:00';
    type(editor.form, { date_planned });
    await editor.save();
    expect(calls('create')[0]?.args).toEqual([
      {
        partner_id: 9,
        req_notify_user_id: 2,
        date_order: '2030-01-01 03:00:00',
        date_planned,
        order_line: [coffee(date_planned)],
      },
    ]);
    expect(pages.push).toHaveBeenCalledWith('SelectorProductPage', expect.objectContaining({ purchase: true }));
    expect(calls('name_search').find(({ model }) => model === 'account.tax')?.kwargs).toMatchObject({
      args: [
        ['type_tax_use', '=', 'purchase'],
        ['company_id', '=', 8],
      ],
    });
  });

  it('saves an order without a planned date, but no line without a product', async () => {
    const { editor, lines, addCoffee } = await edit(order);
    lines.add();
    type(lines.form, { name: 'Something' });
    await editor.save();
    expect(calls('write')).toEqual([]);

    lines.edit();
    addCoffee();
    await editor.save();
    const justNow = expect.toSatisfy(
      (time: string) => Math.abs(Date.parse(`${time}Z`) - Date.now()) < 60_000,
    ) as unknown;
    expect(calls('write')[0]?.args).toEqual([[4], { id: 4, order_line: [coffee(justNow)] }]);
  });
});

it('an agreement is read by its id; its days are the same everywhere, its deadline is in local time', async () => {
  answers['purchase.requisition read'] = [
    { id: 3, name: 'AC3', line_ids: [], ordering_date: '2030-01-01', date_end: '2030-02-01 02:00:00' },
  ];
  answers['purchase.requisition.line read'] = [];
  const { texts } = await open(PurchaseRequisitionViewPage, { dataId: 3 });
  await eventually(() => expect(texts('.pair .value')).toEqual(['31/01/2030 09:00 PM', '01/01/2030']));
});

it.each([
  ['service', ['OrdersPurchasesPage', 'SalesOrdersPage']],
  ['consu', ['OrdersPurchasesPage', 'SalesOrdersPage', 'StockMovesPage']],
  ['product', ['OrdersPurchasesPage', 'SalesOrdersPage', 'InventoryValuationPage', 'StockMovesPage']],
])('a product of the type "%s" leads to %o, also when it is gone from the server', async (type, lists) => {
  const data = {
    ...Object.fromEntries(onProductSelected.read.fields!.map((field) => [field, false])),
    id: 7,
    name: 'Paper',
    type,
  };
  answers.read = [];
  const { screen } = await open(ProductViewPage, { data });
  await eventually(() => expect(calls('read')).toHaveLength(1));
  for (const row of screen.querySelectorAll('ion-item')) row.click();
  expect(pages.push.mock.calls.map(([page]) => page as string)).toEqual(lists);
  await eventually(() => expect(screen.querySelector('[aria-busy]')).toBeNull());
  expect(loadings.showError).not.toHaveBeenCalled();
});
