/*
 * Tests what happens between a tap on a record and its page. `RecordOpener` reads from a fake
 * server, and the page it opens is caught by the `push` mock, whose arguments the tests inspect.
 * The overlay, the navigation and the page in front are mocks shared by the whole file, so they
 * are cleared or set anew before each test, together with the answers stored on the phone. Many
 * tests hold an answer back and release it later, to check what happens in between.
 */
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AppFailure } from '../server/failures';
import { eventually } from '../testing/eventually';
import { fakeServer, refusal, type Sent, unreachable } from '../testing/fake-server';
import { OdooProvider } from '../server/odoo-provider';
import { db } from '../storage/database';
import { LocalConfigProvider } from '../storage/local-config';
import { Loadings } from '../navigation/loadings';
import { Pages } from '../navigation/pages';
import { moment, noteAsked } from '../ui/record/asked-at';
import { type Coming, type Opening, RecordOpener } from '../ui/record/record-opener';
import * as base from './router-openings';
import { GetDataLawfirms } from './providers/get-data-lawfirms';
import { GetDataServices } from './providers/get-data-services';
import { GetDataEvent } from './events/get-data-event';
import { onMyInvoiceSelected } from './invoices/invoices';
import { onQuoteSelected, onSaleSelected } from './sales/sales';
import type { Sale } from './sales/sales.fields';
import { Stacks } from '../navigation/stacks';

const { onLawfirmsSelected, readLawfirm } = GetDataLawfirms;
/**
 * Clearing the mocks between tests forgets their calls but keeps these implementations.
 */
const loadings = {
  showLoading: vi.fn((..._: unknown[]) => Promise.resolve({})),
  dismissLoading: vi.fn(() => Promise.resolve(null)),
  showError: vi.fn(),
};
const push = vi.fn();
/**
 * What `Stacks` reports as the page in front. Tests change it while a record is on its way.
 */
let front: { top: string; depth: number; slide?: Promise<void> };
let records: RecordOpener;

/** A server that answers model reads by model, and forms by route. */
function answers(table: Record<string, unknown>): Sent[] {
  // `set_app_viewed` is looked up by its method, as it comes with a model like other calls. A
  // form's params are a string without `model` or `method`, so the path of its address is the key:
  // a form to `/app/events` gets the entry of that name.
  return fakeServer(({ url, params }) => {
    const { model, method } = params as { model?: string; method?: string };
    const answer = table[method === 'set_app_viewed' ? method : (model ?? new URL(url).pathname)];
    // An Error in the table makes just that request fail, while the others are still answered.
    if (answer instanceof Error) throw answer;
    if (typeof params !== 'string') return answer;
    // A function in the table gets the parsed form, so it can note what was asked or answer by it.
    return Response.json(
      typeof answer === 'function'
        ? (answer as (form: URLSearchParams) => unknown)(new URLSearchParams(params))
        : answer,
    );
  });
}

beforeEach(async () => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // Answers stored by an earlier test could otherwise stand in for a server that cannot be
  // reached.
  await (await db()).clear('odooData');
  front = { top: 'HomePage', depth: 1 };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: { push } },
      {
        provide: Stacks,
        useValue: {
          // A getter, because some tests replace the whole object; a plain value would stay at the
          // one set here.
          get front() {
            return front;
          },
        },
      },
    ],
  });
  const config = TestBed.inject(LocalConfigProvider);
  config.setServer('https://one.example');
  await config.setPass('secret');
  records = TestBed.inject(RecordOpener);
});

describe('a record read by its model', () => {
  const community = { id: 4, display_name: 'Acme' };

  it('is counted as viewed, completed and shown', async () => {
    const sent = answers({ 'res.partner': [community] });
    await records.open(base.onCommunitySelected, 4);
    expect(push).toHaveBeenCalledExactlyOnceWith('CommunityViewPage', {
      data: { ...community, ids: { lawyers_ids: [community] } },
    });
    // Being viewed is reported first, without admin rights. The community has no `lawyers_ids`, so
    // that part is read with an empty list of ids. The fake answers by model alone, which is why
    // the community appears among its own lawyers above.
    expect(
      sent.map(({ params }) => [params.method, (params.args as unknown[])[0], params.kwargs?.context?.asAdmin]),
    ).toEqual([
      ['set_app_viewed', [4], undefined],
      ['read', [4], true],
      ['read', [], true],
    ]);
    expect((sent[1]!.params.args as unknown[])[1]).toContain('website_short_description');
    expect(loadings.dismissLoading).toHaveBeenCalledTimes(1);
  });

  it('comes from the phone with its date, or not at all when a part of it was never read', async () => {
    answers({ 'network.order': [{ id: 7, offer_ids: [1] }], 'product.product': [], 'sale.order': [{ id: 1 }] });
    await records.open(base.onNetworkOrderSelected, 7);
    // From here only what the first opening stored can answer.
    fakeServer(unreachable);
    await records.open(base.onNetworkOrderSelected, 7);
    const { data } = push.mock.lastCall![1] as { data: { syncdate: string; ids: { offers: object[] } } };
    expect(data.syncdate).toMatch(/^\d\d\/\d\d\/\d{4} /);
    // Spread into a plain array, so that just the records are compared.
    expect([...data.ids.offers]).toEqual([{ id: 1 }]);

    // Order 8 was not read before, so nothing stored can replace its failing part: the push count
    // stays at 2 and one error is shown.
    answers({ 'network.order': [{ id: 8, offer_ids: [2] }], 'product.product': [], 'sale.order': new Error('gone') });
    await records.open(base.onNetworkOrderSelected, 8);
    expect(push).toHaveBeenCalledTimes(2);
    expect(loadings.showError).toHaveBeenCalledOnce();
    // what the server said of a part is not told
    expect(loadings.showError.mock.lastCall![0]).not.toHaveProperty('status');
  });

  it('opens in an editor on what the server itself has said, of its parts as well', async () => {
    const all = { 'network.order': [{ id: 7, offer_ids: [1] }], 'product.product': [], 'sale.order': [{ id: 1 }] };
    const edit = (atHand?: object) => records.edit<object>(base.onNetworkOrderSelected, 7, atHand);
    answers(all);
    await edit();
    const atHand = { id: 7 };
    // Set after the first edit, so it counts only later reads of the record. The pairs below are
    // pages opened and reads made.
    const read = vi.spyOn(base.onNetworkOrderSelected, 'read');
    // Marks the record at hand as asked for just now, so the editor opens on it without another
    // read: 2 pages, 0 reads.
    noteAsked([atHand], moment());
    await edit(atHand);
    expect([push.mock.calls.length, read.mock.calls.length]).toEqual([2, 0]);
    // Only `Date` is faked, so timers still run. After 61 seconds the same record is no longer
    // fresh enough and is read again: 3 pages, 1 read.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 61_000 });
    await edit(atHand);
    vi.useRealTimers();
    expect([push.mock.calls.length, read.mock.calls.length]).toEqual([3, 1]);
    // The sale order was read before and then fails. A stored copy of a part is not enough for an
    // editor, so no page opens and the count stays at 3.
    answers({ ...all, 'sale.order': new Error('gone') });
    await edit({ id: 7, syncdate: '26/12/2030 08:00 PM' });
    expect(push).toHaveBeenCalledTimes(3);
    fakeServer(() => refusal({ data: { exception_type: 'access_error' } }));
    await edit(); // the phone still has it
    await records.open(base.onNetworkOrderSelected, 7);
    // One message for each of the last three attempts, in order: the part that could not be read,
    // then the refusal met by the editor and by the plain opening.
    const told = ['RECORD_EDIT_UNREAD', 'RECORD_GONE', 'RECORD_GONE'].map((text) => [new AppFailure(text), undefined]);
    expect([loadings.showError.mock.calls, push.mock.calls.length]).toEqual([told, 3]);
  });

  it('opens while the overlay still fades', async () => {
    answers({ 'res.partner': [community] });
    // This promise never settles, so an opening that waited for the overlay to go would never
    // finish.
    loadings.dismissLoading.mockReturnValueOnce(new Promise(() => undefined));
    await records.open(base.onCommunitySelected, 4);
    expect(push).toHaveBeenCalledOnce();
  });

  it('that does not exist is an error', async () => {
    answers({ 'product.product': [] });
    await records.open(base.onProductSelected, 9);
    expect(loadings.showError).toHaveBeenCalledExactlyOnceWith(new AppFailure('RECORD_GONE'), undefined);
    expect(push).not.toHaveBeenCalled();
  });

  it('and made just before is told to stand when it cannot be opened', async () => {
    fakeServer(unreachable);
    // The given `failure` is shown in place of the error of the read.
    await records.open(base.onProductSelected, 9, { failure: 'MADE' });
    expect(loadings.showError).toHaveBeenCalledExactlyOnceWith('MADE');
  });
});

describe('an order', () => {
  const order = { id: 5, name: 'SO5', order_line: [1, 2], payment_acquirer_id: [3, 'Transfer'] };
  // A function, so that each answer has fresh objects and a change to the lines in one opening
  // cannot reach the next.
  const lines = () => [
    { id: 1, tax_id: [6] },
    { id: 2, tax_id: [7, 6] },
  ];

  const NAMES = [
    [6, 'IVA'],
    [7, 'ICE'],
  ];
  // The ids of each line become pairs of id and name, in the order of that line: `[7, 6]` turns
  // into ICE, then IVA.
  const named = [[NAMES[0]], [NAMES[1], NAMES[0]]];
  // Reads the taxes from the page's data at the time of the call, so names filled in after the
  // push are seen.
  const taxes = () => (push.mock.lastCall![1] as { sale: Sale }).sale.ids?.orderLines.map(({ tax_id }) => tax_id);

  /** Gives what the server was asked about taxes. */
  function serve(names: () => unknown): unknown[] {
    const asked: unknown[] = [];
    fakeServer(({ params: { model, args } }) => {
      if (model === 'sale.order') return [order];
      if (model === 'sale.order.line') return lines();
      // What is neither the order nor its lines counts as the question about taxes.
      asked.push(args);
      return names();
    });
    return asked;
  }

  it.each([
    ['the names of their taxes, read in one request', () => NAMES, named],
    ['the ids of their taxes when the names fail', unreachable, [[6], [7, 6]]],
  ])('shows its lines with %s', async (_, names, shown) => {
    const asked = serve(names);
    await records.open(onSaleSelected, 5);
    // The page may be pushed before the names arrive, so the check is repeated until they are
    // there.
    await eventually(() => expect(taxes()).toEqual(shown));
    // Tax 6 is on both lines but is asked for once: `[6]` and `[7, 6]` make one request for `[6,
    // 7]`.
    expect(asked).toEqual([[[6, 7]]]);
  });

  it.each([
    ['the staff', onSaleSelected],
    ['a client', onQuoteSelected],
  ])('opens for %s before the names of the taxes are there, and then shows them', async (_, opening) => {
    let answer: (names: unknown) => void = () => undefined;
    // Keeps the tax request open until the test calls `answer`.
    const coming = new Promise((resolve) => (answer = resolve));
    serve(() => coming);
    await records.open(opening, 5);
    // A computed value is kept until a signal it has read changes. The names appear below only if
    // the data announces them through a signal; a silent change of the object would leave the ids.
    const shown = computed(taxes);
    expect(shown()).toEqual([[6], [7, 6]]);
    answer(NAMES);
    await eventually(() => expect(shown()).toEqual(named));
  });

  it('of a link brings its payment, too', async () => {
    // The transaction comes as an object with `records`, the order, its lines and the acquirer as
    // plain lists. The page gets the first record of each single part.
    const table: Record<string, unknown> = {
      'sale.order': [order],
      'sale.order.line': lines(),
      'payment.transaction': { length: 1, records: [{ id: 8, state: 'done' }] },
      'payment.acquirer': [{ id: 3, done_msg: 'Thanks' }],
      'account.tax': NAMES,
    };
    answers(table);
    // The opening for links, from the router openings, not the one of the same name from the
    // sales.
    await records.open(base.onQuoteSelected, 5);
    await eventually(() => expect(taxes()).toEqual(named));
    // The mock keeps the pushed object itself, so names that came after the push show here; hence
    // the wait before.
    expect(push).toHaveBeenCalledWith('MyQuotesViewPage', {
      sale: {
        ...order,
        ids: {
          orderLines: [
            { id: 1, tax_id: named[0] },
            { id: 2, tax_id: named[1] },
          ],
          transaction: { id: 8, state: 'done' },
          acquirer: { id: 3, done_msg: 'Thanks' },
        },
      },
    });
  });
});

/**
 * An invoice shows its taxes as records, where an order shows pairs of id and name.
 */
const [IVA, ICE] = [
  { id: 6, display_name: 'IVA' },
  { id: 7, display_name: 'ICE' },
];
it.each([
  ['names the taxes of each line once their names have come', () => [IVA, ICE], [[IVA], [ICE, IVA]]],
  ['opens without the names of taxes that cannot be read', unreachable, [[], []]],
])('an invoice %s', async (_, taxes, shown) => {
  const lines = (): object[] => [
    { id: 1, invoice_line_tax_ids: [6] },
    { id: 2, invoice_line_tax_ids: [7, 6] },
  ];
  let answer = (): void => undefined;
  // A promise runs its function at once, so `answer` is the real resolver before the records are
  // opened.
  const coming = new Promise<void>((resolve) => (answer = resolve));
  // The outcome is produced only after `answer()`, so the failing case fails late as well.
  const asked = vi.fn(() => coming.then(taxes));
  fakeServer(({ params: { model } }) => {
    if (model === 'account.invoice') return [{ id: 5, invoice_line_ids: [1, 2] }];
    return model === 'account.invoice.line' ? lines() : asked();
  });
  await records.open(onMyInvoiceSelected, 5);
  const withTaxes = (named: unknown[]) => ({
    sale: {
      id: 5,
      invoice_line_ids: [1, 2],
      ids: { orderLines: lines().map((line, place) => ({ ...line, ids: { invoice_line_tax_ids: named[place] } })) },
    },
  });
  // Until the names come, each line has an empty list, not the bare ids that an order shows.
  expect(push).toHaveBeenCalledExactlyOnceWith('MyInvoicesViewPage', withTaxes([[], []]));
  answer();
  // Still exactly one push: the names are filled into the page's data, and no second page opens.
  await eventually(() => expect(push).toHaveBeenCalledExactlyOnceWith('MyInvoicesViewPage', withTaxes(shown)));
  expect(asked).toHaveBeenCalledOnce();
});

describe('the records to step through', () => {
  const firm = { id: 5, law_firm_type: 'notary_office' };

  it('are those that the caller shows, else all of the kind', async () => {
    const kinds: (string | null)[] = [];
    // Notes the kind asked for, then gives the same two rows.
    const all = (form: URLSearchParams) => (kinds.push(form.get('business_type')), { items: [{ id: 4 }, { id: 5 }] });
    answers({ '/app/partner/view': { item: [firm] }, '/app/business': all });
    const shown = () => (push.mock.lastCall![1] as { coming: Coming }).coming.itemsPages;
    // The rows on show settle the order: the one without an id is dropped, which leaves 5 and 9.
    // No list is asked for, so `kinds` stays empty.
    await records.open(onLawfirmsSelected, 5, { datas: [{ id: 5 }, {}, { id: 9 }] });
    expect(await shown()).toEqual([5, 9]);
    // Without rows the list is read by the firm's own type, `notary_office`; a `config` given by
    // the caller takes its place in the next opening.
    await records.open(onLawfirmsSelected, 5);
    expect(await shown()).toEqual([4, 5]);
    await records.open(onLawfirmsSelected, 5, { config: 'law_firm' });
    // The list request must have been made before `kinds` is compared.
    await shown();
    expect(kinds).toEqual(['notary_office', 'law_firm']);
  });

  it('are read by their own kind, or by their ids when they are of another one', async () => {
    const asked: (string | null)[] = [];
    const none = (form: URLSearchParams) => (asked.push(form.get('business_type'), form.get('search')), { items: [] });
    answers({ '/app/partner/view': { item: [firm] }, '/app/business': none });
    // The search among the law firms finds nothing, as the firm is a notary office, and the result
    // is the firm from `/app/partner/view`.
    expect(await readLawfirm(TestBed.inject(OdooProvider), 5, 'law_firm')).toEqual(firm);
    expect(asked).toEqual(['law_firm', '[["id","=",5]]']);
  });

  it('may fail without the record', async () => {
    // A form with a search reads the record itself; the one without asks for the neighbours and
    // gets a reply that has no items.
    answers({ '/app/events': (form: URLSearchParams) => (form.get('search') ? { items: [{ id: 5 }] } : {}) });
    await records.open(GetDataEvent.onMyEventSelected, 5);
    expect(push).toHaveBeenLastCalledWith('MyEventsViewPage', { data: { id: 5 }, itemsPages: [] });
    expect(loadings.showError).not.toHaveBeenCalled();
  });
});

describe('a slow answer', () => {
  const event = { items: [{ id: 5 }] };
  // One turn of the timer, in which the opening can send its request before the test goes on.
  const settle = () => new Promise((resolve) => setTimeout(resolve));

  // Each row is a way to move on before the answer comes. Another tab has the same top and depth
  // but is a new object, so comparing those two values would miss it. For Back, the third argument
  // of `showLoading` is called, as the overlay would do.
  it.each([
    ['another page', () => (front.depth = 2)],
    ['another tab', () => (front = { ...front })],
    ['the list after Back', () => (loadings.showLoading.mock.lastCall![2] as () => unknown)()],
    ['another record', () => records.open(GetDataEvent.onMyEventSelected, 6, { datas: [] })],
  ])('opens nothing over %s', async (_, go) => {
    let answer = (_: Response): void => undefined;
    // Holds back only the request for record 5; the one for record 6 is answered at once.
    fakeServer(({ params }) =>
      new URLSearchParams(params as unknown as string).get('search')?.includes('5')
        ? new Promise((resolve) => (answer = resolve))
        : Response.json({ items: [{ id: 6 }] }),
    );
    const opening = records.open(GetDataEvent.onMyEventSelected, 5, { datas: [] });
    await settle();
    await go();
    // In the last case record 6 has rightly opened its page; that push is forgotten, so only one
    // for the late record 5 would count.
    push.mockClear();
    answer(Response.json(event));
    await opening;
    expect(push).not.toHaveBeenCalled();
    expect(loadings.showError).not.toHaveBeenCalled();
  });

  it('opens once, however often the row is tapped until its page stands', async () => {
    fakeServer(() => Response.json(event));
    let stand = (): void => undefined;
    // The push stays pending until `stand()`, as for a page that is still coming in. A tap during
    // that time is dropped; one after it opens the page again, which makes 2.
    push.mockReturnValueOnce(new Promise<void>((resolve) => (stand = resolve)));
    const tap = () => records.open(GetDataEvent.onMyEventSelected, 5, { datas: [] });
    const first = tap();
    await eventually(() => expect(push).toHaveBeenCalled());
    await tap();
    expect(push).toHaveBeenCalledOnce();
    stand();
    await first;
    await tap();
    expect(push).toHaveBeenCalledTimes(2);
  });

  it('opens over the page that was coming back into view when it was asked for', async () => {
    let [answer, rest] = [(_: Response): void => undefined, (): void => undefined];
    fakeServer(({ url }) => (url.endsWith('/app/events') ? new Promise((resolve) => (answer = resolve)) : true));
    // During the slide the page that is leaving still counts as the front, at depth 2.
    front = { top: 'CrmLeadViewPage', depth: 2, slide: new Promise((resolve) => (rest = resolve)) };
    const opening = records.open(GetDataEvent.onMyEventSelected, 5, { datas: [] });
    await settle();
    // The same object now tells of the page below. Its top and depth differ from those at the tap,
    // yet the opening must go on, because that change was already under way.
    Object.assign(front, { top: 'CrmLeadPage', depth: 1, slide: undefined });
    rest();
    answer(Response.json(event));
    await opening;
    expect(push).toHaveBeenCalledOnce();
  });
});

describe('a page that opens at once', () => {
  const opening: Opening = {
    atOnce: true,
    read: async (server, id) => (await GetDataServices.getServices(server, { search: [['id', '=', id]] })).items[0],
    // Resolves whatever the server does, so the failing test below shows what the opener itself
    // makes of the neighbours.
    neighbours: () => Promise.resolve([{ id: 4 }, { id: 5 }]),
    open: (pages, data, itemsPages, _, coming) => pages.push('HomePage', { data, itemsPages, coming }),
  };
  const opened = () => push.mock.lastCall![1] as { data: object; itemsPages: number[]; coming: Coming };

  it('shows what the caller has of the record, then the record and its neighbours', async () => {
    answers({ '/app/services': { items: [{ id: 5, name: 'Whole' }] } });
    await records.open(opening, 5, { row: { id: 5, name: 'Row' } });
    // The page starts with the caller's row and no neighbours; the whole record and the ids follow
    // through `coming`.
    expect(opened()).toMatchObject({ data: { id: 5, name: 'Row' }, itemsPages: [] });
    expect(await opened().coming.record).toEqual({ id: 5, name: 'Whole' });
    expect(await opened().coming.itemsPages).toEqual([4, 5]);
    // Here the row with id 5 in `datas` is the first data, and the ids `[5, 9]` are known at once.
    await records.open(opening, 5, { datas: [{ id: 5 }, { id: 9 }] });
    expect(opened()).toMatchObject({ data: { id: 5 }, itemsPages: [5, 9] });
    expect(loadings.showLoading).not.toHaveBeenCalled();
  });

  it('can read again what failed', async () => {
    fakeServer(unreachable);
    await records.open(opening, 5);
    // The page is already open when the read fails, so the failure reaches it through
    // `coming.record`. The neighbours then come as an empty list.
    await expect(opened().coming.record).rejects.toBeDefined();
    expect(await opened().coming.itemsPages).toEqual([]);
    answers({ '/app/services': { items: [{ id: 5 }] } });
    // Gives new promises, for the record and for its neighbours; the rejected one stays as it is.
    const again = opened().coming.again();
    expect([await again.record, await again.itemsPages]).toEqual([{ id: 5 }, [4, 5]]);
  });
});
