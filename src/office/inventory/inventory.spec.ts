/*
 * Tests the inventory pages against a fake server that records what is sent and answers from a
 * table that a test can change as it goes. Pages are created directly, without a router, and are
 * told by hand that they are being entered. The tests then compare the domains or method calls
 * that went out, or what the screen shows. `sent` and `answers` are shared but made anew before
 * each test, and whatever depends on a reply is awaited with `eventually`.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { type Sent, fakeServer, refusal } from '../../testing/fake-server';
import { eventually } from '../../testing/eventually';
import type { OfficeList } from '../blocks/office-list';
import { AllTransfersPage } from './all-transfers.page';
import { DeliveryOrdersPage } from './delivery-orders.page';
import { getDataInventory } from './get-data-inventory';
import { InventoryValuationViewPage } from './inventory-valuation-view.page';
import { InventoryValuationPage } from './inventory-valuation.page';
import { InventoryViewPage } from './inventory-view.page';
import { inventoryValuationViewModel } from './inventory.fields';
import { ReceiptsPage } from './receipts.page';
import { StockMovesPage } from './stock-moves.page';

/**
 * One set of mocks serves the whole run, so their recorded calls are cleared before each test;
 * otherwise `toHaveBeenCalledOnce` would count earlier refusals.
 */
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
let sent: Sent[];
/** By method; a list's read has none. */
let answers: Record<string, (sent: Sent) => unknown>;

beforeEach(() => {
  vi.clearAllMocks();
  answers = { list: () => ({ length: 0, records: [] }) };
  // The table is looked up at the time of the request, so a test may replace an answer after the
  // page has opened. A method without an entry is answered with undefined.
  sent = fakeServer((request) => answers[(request.params.method as string | undefined) ?? 'list']?.(request));
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: {} },
      { provide: ThisPage, useValue: {} },
    ],
  });
});
// Restores the clock here rather than in the test, so that a failed expectation cannot leave a
// fake date to the tests after it.
afterEach(() => vi.useRealTimers());

/**
 * Sets the inputs before the first change detection, since the pages build their first request
 * from them.
 */
async function open(page: Type<unknown>, inputs: object) {
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  // No Ionic outlet hosts the page here, so the event that it would send on entering is dispatched
  // by hand.
  (fixture.nativeElement as HTMLElement).dispatchEvent(new Event('ionViewWillEnter'));
  return fixture;
}

it('counts the first receipts and deliveries, and the internal transfers of every type', async () => {
  // The rows with 11 and 13 must not be counted, as they are the second incoming and outgoing
  // types, while the internal ones add up: 3 + 7 = 10.
  const types = [
    [1, 'incoming', 2],
    [2, 'internal', 3],
    [4, 'outgoing', 5],
    [5, 'internal', 7],
    [6, 'incoming', 11],
    [7, 'outgoing', 13],
  ];
  answers.list = () => ({
    length: 6,
    records: types.map(([id, code, count_picking_ready]) => ({ id, code, count_picking_ready })),
  });
  expect(await TestBed.inject(getDataInventory).countReady()).toEqual({ receipts: 2, deliveries: 5, internal: 10 });
  // With a limit on the read, internal types beyond it would be missing from the sum.
  expect(sent[0]!.params.limit).toBeFalsy();
});

describe('the lists', () => {
  // Months count from zero, so this is 20 May 2030, 15:00 in local time.
  const NOW = new Date(2030, 4, 20, 15);
  // Turns a local time into the server's form in UTC, such as `2030-05-20 15:00:00`. The
  // expectations go through it too, so they hold in whatever time zone the tests run.
  const utc = (local: Date) => local.toISOString().slice(0, 19).replace('T', ' ');
  const product = [['product_id', 'in', [42]]];
  const done = ['state', '=', 'done'];

  // The page's own domain comes first and the filter's after it. For deliveries the type appears
  // twice because the filter for done transfers repeats it; the conditions are joined by "and", so
  // the result is the same. A `transfer` of `other` adds no condition, while `internal` goes by
  // the code of the type.
  it.each([
    [
      ReceiptsPage,
      {},
      'INVENTORY_STATUS_LATE',
      [
        ['picking_type_id', '=', 1],
        ['min_date', '<', utc(new Date(2030, 4, 20))],
        ['state', 'not in', ['done', 'cancel']],
      ],
    ],
    [DeliveryOrdersPage, {}, 'INVENTORY_STATUS_DONE', [['picking_type_id', '=', 4], ['picking_type_id', '=', 4], done]],
    [AllTransfersPage, { transfer: 'other' }, 'INVENTORY_STATUS_DONE', [done]],
    [
      AllTransfersPage,
      { transfer: 'internal' },
      'INVENTORY_STATUS_DONE',
      [['picking_type_code', '=', 'internal'], done],
    ],
    [InventoryValuationPage, { product }, 'FILTER_NEGATIVE', [...product, ['qty', '<', 0]]],
    [
      StockMovesPage,
      { product },
      'FILTER_TODAY',
      [...product, ['date', '<=', utc(new Date(2030, 4, 20, 23, 59, 59))], ['date', '>=', utc(new Date(2030, 4, 20))]],
    ],
  ])('%o with %o under %s', async (page, inputs, filter, domain) => {
    const { list } = (await open(page, inputs)).componentInstance as { list: OfficeList<{ id: number }> };
    // Replaces `Date` alone: with timers faked as well, anything that waits on a timeout would
    // hang.
    vi.useFakeTimers({ toFake: ['Date'], now: NOW });
    list.filters.set(list.options.filters!.filter(({ name }) => name === filter));
    list.reload();
    // Opening the page may already have sent a read, so the last request is the one that counts.
    await eventually(() => expect(sent.at(-1)?.params.domain).toEqual(domain));
  });
});

it('shows the history of a quant as unread until it is read, not as empty', async () => {
  const quant = { ...Object.fromEntries(inventoryValuationViewModel.map((name) => [name, false])), id: 8 };
  const move = { id: 3, picking_id: [5, 'WH/IN/0005'] };
  // The quant names move 3 in its history, but the read of that move is refused, so an empty list
  // would be untrue.
  answers.read = ({ params }) =>
    params.model === 'stock.quant' ? [{ ...quant, history_ids: [3] }] : refusal({ message: 'No' });
  const screen = (await open(InventoryValuationViewPage, { data: quant })).nativeElement as HTMLElement;
  const history = new CustomEvent('ionChange', { detail: { value: 'INVENTORY_HISTORY' } });
  screen.querySelector('ion-segment')!.dispatchEvent(history);
  await eventually(() => expect(screen.querySelector('app-list-state [role=alert]')).not.toBeNull());

  // The moves are now answered, and the button in the error state has to fetch them without the
  // page being opened again.
  answers.read = ({ params }) => (params.model === 'stock.quant' ? [quant] : [move]);
  screen.querySelector<HTMLElement>('app-list-state ion-button')!.click();
  await eventually(() => expect(screen.textContent).toContain('WH/IN/0005'));
});

describe('a transfer', () => {
  const [VALIDATE, CANCEL] = ['INVOICES_VIEW_BTN_VALIDATE', 'SALE_VIEW_BUTTON_CANCEL'];
  const IMMEDIATE = { res_model: 'stock.immediate.transfer', res_id: 3 };
  // Gives the method and its first argument, the ids, of what was sent, leaving out reads of the
  // operations, which would blur the order of the calls.
  const calls = () =>
    sent
      .filter(({ params }) => params.model !== 'stock.pack.operation')
      .map(({ params }) => [params.method, (params.args as unknown[])[0]]);

  // Opens a transfer in the given state and returns the footer's buttons by label. No translations
  // are loaded, so a label is its own key. It waits for both opening requests and for the progress
  // bar to go, because a late one would otherwise be taken for the effect of a tap.
  async function openTransfer(state: string) {
    const data = { id: 7, name: 'BOD/ENT/7', state };
    answers.read = ({ params }) => (params.model === 'stock.picking' ? [data] : []);
    const fixture = await open(InventoryViewPage, { data });
    const screen = fixture.nativeElement as HTMLElement;
    await eventually(() => expect(sent).toHaveLength(2));
    await eventually(() => expect(screen.querySelector('ion-progress-bar')).toBeNull());
    // Emptied in place, because the fake server goes on adding to this same array.
    sent.length = 0;
    return new Map(
      [...screen.querySelectorAll<HTMLElement>('ion-footer ion-button')].map((button) => [
        button.textContent.trim(),
        button,
      ]),
    );
  }

  it.each([
    ['draft', [VALIDATE, CANCEL]],
    ['waiting', [CANCEL]],
    ['confirmed', [CANCEL]],
    ['partially_available', [VALIDATE, CANCEL]],
    ['assigned', [VALIDATE]],
    ['done', []],
  ])('that is %s offers %o', async (state, buttons) => {
    // A map keeps the order of insertion, so this checks the order of the buttons as well as their
    // presence.
    expect([...(await openTransfer(state)).keys()]).toEqual(buttons);
  });

  // Only the immediate wizard is processed, by its `res_id` 3. An answer of nothing needs no
  // further call, and a backorder wizard is reported as an error instead. In all three cases the
  // transfer is read again.
  it.each([
    ['the wizard for all of it', IMMEDIATE, [['process', [3]]], []],
    ['nothing', undefined, [], []],
    [
      'the wizard for a part',
      { res_model: 'stock.backorder.confirmation', res_id: 3 },
      [],
      ['INVENTORY_PARTIAL_TRANSFER'],
    ],
  ])('is validated when the server answers with %s', async (_, answer, processed, told) => {
    Object.assign(answers, { do_new_transfer: () => answer, process: () => true });
    (await openTransfer('assigned')).get(VALIDATE)!.click();
    await eventually(() => expect(calls()).toEqual([['do_new_transfer', [7]], ...processed, ['read', [7]]]));
    expect(loadings.showError.mock.calls.map(([error]) => (error as Error).message)).toEqual(told);
  });

  // Starts from a draft, since that state offers both buttons. Validation gets its wizard and is
  // refused one step later, at `process`, so the comparison takes just the last two calls.
  it.each([
    [VALIDATE, 'process'],
    [CANCEL, 'action_cancel'],
  ])('tells that %s was refused, and is read again', async (button, method) => {
    Object.assign(answers, { do_new_transfer: () => IMMEDIATE, [method]: () => refusal({ message: 'No' }) });
    (await openTransfer('draft')).get(button)!.click();
    await eventually(() =>
      expect(
        calls()
          .slice(-2)
          .map(([name]) => name),
      ).toEqual([method, 'read']),
    );
    expect(loadings.showError).toHaveBeenCalledOnce();
  });
});
