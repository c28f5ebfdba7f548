import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { fakeServer } from '../testing/fake-server';
import { eventually } from '../testing/eventually';
import { MyNetworkOrdersPage } from './my-network-orders.page';

it.each([
  ['all that the server can tell', { total: 3, page_count: 3 }, 'R-7', ['1 - 1 / 3', 'R-7']],
  ['neither a pager nor a code', undefined, false, ['1 - 1', '--']],
])('counts and names the requests of a reply with %s', async (_, pager, code, shown) => {
  TestBed.configureTestingModule({
    providers: [provideIonic(), provideTranslateService(), { provide: Pages, useValue: {} }],
  });
  fakeServer(() => Response.json({ network_order: [{ id: 7, code, state: 'on_hold' }], pager }));
  const screen = TestBed.createComponent(MyNetworkOrdersPage).nativeElement as HTMLElement;
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  const texts = () =>
    [...screen.querySelectorAll('.count, .name')].map(({ textContent }) => textContent.trim().replace(/\s+/g, ' '));
  await eventually(() => expect(texts()).toEqual(shown));
});
