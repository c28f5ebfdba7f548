import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { fakeServer } from '../testing/fake-server';
import { eventually } from '../testing/eventually';
import { MyNetworkOrdersPage } from './my-network-orders.page';
import { MyNetworkOrdersViewPage } from './my-network-orders-view.page';

beforeEach(() =>
  TestBed.configureTestingModule({
    providers: [provideIonic(), provideTranslateService(), { provide: Pages, useValue: {} }],
  }),
);

it.each([
  ['all that the server can tell', { total: 3, page_count: 3 }, 'R-7', ['1 - 1 / 3', 'R-7']],
  ['neither a pager nor a code', undefined, false, ['1 - 1', '--']],
])('counts and names the requests of a reply with %s', async (_, pager, code, shown) => {
  fakeServer(() => Response.json({ network_order: [{ id: 7, code, state: 'on_hold' }], pager }));
  const screen = TestBed.createComponent(MyNetworkOrdersPage).nativeElement as HTMLElement;
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  const texts = () =>
    [...screen.querySelectorAll('.count, .name')].map(({ textContent }) => textContent.trim().replace(/\s+/g, ' '));
  await eventually(() => expect(texts()).toEqual(shown));
});

it('an open request shows the chosen category, and new offers when it comes into view again', async () => {
  const request = { id: 7, category_id: [1, 'Familia'], specialization_ids: [{ display_name: 'Arbitraje' }] };
  const offered = { ...request, offer_ids: [{ id: 5, name: 'OF5' }] };
  const sent = fakeServer(({ params }) => {
    const page = Number(new URLSearchParams(params as unknown as string).get('page'));
    return Response.json({ network_order: [page === 2 ? offered : { id: 8 }], pager: { total: 3, page_count: 3 } });
  });
  const page = TestBed.createComponent(MyNetworkOrdersViewPage);
  page.componentRef.setInput('data', request);
  const screen = page.nativeElement as HTMLElement;
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  await page.whenStable();
  expect(screen.textContent).toContain('Familia');
  expect(sent).toEqual([]);
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  await eventually(() => expect(screen.textContent).toContain('OF5'));
});
