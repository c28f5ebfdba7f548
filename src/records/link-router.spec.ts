/*
 * Checks which opening and id, or which page, the two routers choose for a link or an action
 * number. `RecordOpener` and `Pages` are replaced by objects around the mocks `open` and `push`,
 * so no record is read and no page appears. `link` goes through `OnClickEvents` and `baseLink`
 * through `BaseOnClickEvents`; both return what the mocks received, which the tables compare with
 * the expected calls. Several expectations, such as those for `/partners/`, hold only while
 * `config_appname` is 'orvane'.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { BaseOnClickEvents, OnClickEvents } from './link-router';
import { Pages } from '../navigation/pages';
import { RecordOpener } from '../ui/record/record-opener';
import * as base from './router-openings';
import { GetDataLawfirms } from './providers/get-data-lawfirms';
import { GetDataLawyers } from './providers/get-data-lawyers';
import { GetDataServices } from './providers/get-data-services';
import { GetDataNetworkOrder } from './requests/get-data-network-order';
import { onProductSelected } from './products/products';
import { onOrderSelected, onQuoteSelected, onSaleSelected } from './sales/sales';

const { onLawfirmsSelected } = GetDataLawfirms;
const { onLawyersSelected } = GetDataLawyers;
const { onServicesSelected } = GetDataServices;
const { onNetworkOrderSelected } = GetDataNetworkOrder;
const open = vi.fn<(...call: unknown[]) => void>();
const push = vi.fn<(...call: unknown[]) => void>();

beforeEach(() => {
  // The mocks are made once for all tests, so without this `opened` would also return the calls of
  // earlier cases.
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: RecordOpener, useValue: { open } },
      provideTranslateService(),
      { provide: Pages, useValue: { push } },
    ],
  });
});

/** What was opened: a record by its opening and id, or a page by its name and parameters. */
const opened = (): unknown[] => [...open.mock.calls.map((call) => call.slice(0, 2)), ...push.mock.calls];
const link = async (url: string) => {
  // Model 1 with id 99 would open a law firm if it were used. The link takes precedence, so a link
  // without a record has to give an empty list and not firm 99.
  await TestBed.inject(OnClickEvents).onClick_Component({ url, model: 1, id: 99 });
  return opened();
};
const baseLink = async (url: string) => {
  await TestBed.inject(BaseOnClickEvents).onClick_Component({ url });
  return opened();
};

// The pattern that starts last in the path wins, and then the last "-number" after it:
// `/law_firms/acme-3/services/advice-9` gives service 9. In `/translator/ana-1999-ruiz-5&x=-6` the
// text is cut at "&", which leaves 1999 and 5, so 5 is taken. `/quote/42/abc-7` is first rewritten
// to `/quote/-42`, which keeps the 7 out.
it.each([
  ['/law_firms/some-firm-12', onLawfirmsSelected, 12],
  ['https://orvane.example/notary_office/x-5?utm=a-7#b-8', onLawfirmsSelected, 5],
  ['/translation_company/x-5/', onLawfirmsSelected, 5],
  ['/notary/x-5abc', onLawyersSelected, 5],
  ['/translator/ana-1999-ruiz-5&x=-6', onLawyersSelected, 5],
  ['/law_firms/acme-3/services/advice-9', onServicesSelected, 9],
  ['/law_firms/x-43?from=/services/a-136', onLawfirmsSelected, 43],
  ['/lawyers/x-43#/quote/7/', onLawyersSelected, 43],
  ['/product/melvaro-15', onProductSelected, 15],
  ['/web#id=42&view_type=form&model=sale.order', onSaleSelected, 42],
  ['/x?uid=3&next=/web#id=42&model=sale.order', onSaleSelected, 42],
  ['/web?model=sale.order&next=/web#id=42', onSaleSelected, 42],
  ['/web#id=7&model=network.order&action=', onNetworkOrderSelected, 7],
  ['/quote/42/abc-7', onQuoteSelected, 42],
  ['/my/orders/42', onOrderSelected, 42],
  ['/my/orders/42?access=x-1', onOrderSelected, 42],
])('%s names its record', async (url, opening, id) => {
  expect(await link(url)).toEqual([[opening, id]]);
});

// Each link lacks a known pattern or an id above 0. `sale.order.line` fails because the model must
// end right after `sale.order`; `/law_firms/acme-3/services/` because the last pattern counts and
// no number follows it; `/services/?page=-3` because the query is cut off first. `/place/` is
// known to the shared table, but with action 0.
it.each([
  '/web#id=42&model=sale.order.line',
  '/web#id=&model=sale.order&x=7',
  '/web#id=new&model=sale.order',
  '/web?uid=3&model=sale.order',
  '/law_firms/acme',
  '/law_firms/acme-0',
  '/law_firms/acme-3/services/',
  '/services/?page=-3',
  '/search?next=/services/a-136',
  '/my/orders/',
  '/my/quotes/42',
  '/partners/acme-4',
  '/place/x-3',
  '/web/reset_password',
  'any text of a code',
])('%s opens nothing', async (url) => {
  expect(await link(url)).toEqual([]);
});

// The wall and the invoices are the two actions that go without an id. A missing id becomes 0, for
// which the wall gets empty parameters instead of `specific`.
it.each([
  ['/wall/news/title-77', ['Tab1Page', { specific: 77 }]],
  ['/wall/news/', ['Tab1Page', {}]],
  ['/my/invoices', ['MyInvoicesPage']],
])('%s opens a page that reads for itself', async (url, page) => {
  expect(await link(url)).toEqual([page]);
});

// The base router overrides the 0 that `/destiny/` and `/place/` have in the shared table. Their
// openings come from modules loaded on demand, so they are recognised by `viewed`.
it.each([
  ['/partners/acme-4', base.onCommunitySelected, 4],
  ['/law_firms/acme-4', base.onLawfirmsSelected, 4],
  ['/destiny/x-3', expect.objectContaining({ viewed: 'travel.destiny' }), 3],
  ['/place/x-3', expect.objectContaining({ viewed: 'travel.place' }), 3],
])('%s means something else to the base router', async (url, opening, id) => {
  expect(await baseLink(url)).toEqual([[opening, id]]);
});

it('opens by number, each router by its own', async () => {
  const [events, baseEvents] = [TestBed.inject(OnClickEvents), TestBed.inject(BaseOnClickEvents)];
  const datas = [{ id: 4 }, { id: 5 }];
  await events.onClick_Component({ model: events.onClick_accionservices, id: '5', datas });
  // The id given as '5' arrives as a number, and what is left of the argument, here `datas`, is
  // handed on as the third parameter.
  expect(open).toHaveBeenLastCalledWith(onServicesSelected, 5, { datas });
  await baseEvents.onClick_Component({ model: baseEvents.onClick_accionproject, id: 5 });
  expect(push).toHaveBeenLastCalledWith('TaskPage', { data: 5 });
  // None of these three opens anything, so the count stays at two: 15 has no action in
  // `OnClickEvents`, a null id parses to NaN, which is not above 0, and an empty url counts as no
  // link, after which the missing model becomes 0.
  await events.onClick_Component({ model: baseEvents.onClick_accionproject, id: 5 });
  await events.onClick_Component({ model: events.onClick_accionservices, id: null });
  await events.onClick_Component({ url: '', id: 5 });
  expect(opened()).toHaveLength(2);
});

// `/wall/news/` is known without an id, `/law_firms/acme` is not. The foreign address has a number
// but no pattern, so its action is 0.
it('says beforehand whether a link opens anything', () => {
  const links = TestBed.inject(BaseOnClickEvents);
  const known = ['/partners/acme-4', '/wall/news/', '/law_firms/acme', 'https://elsewhere.example/a-5', ''].map((url) =>
    links.knows(url),
  );
  expect(known).toEqual([true, true, false, false, false]);
});
