/*
 * Checks the form that the account requests send and how a reply becomes a page of a list. Each
 * form test reads the latest request back as pairs of key and value, so the order of the keys is
 * checked, too.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { fakeServer, type Sent } from '../../testing/fake-server';
import { accountPage, GetDataMyAccount } from './get-data-my-account';

let sent: Sent[];
let account: GetDataMyAccount;

beforeEach(() => {
  sent = fakeServer(() => Response.json({}));
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  account = TestBed.inject(GetDataMyAccount);
});

it('sends a form with the keys that are set, in the order of the route', async () => {
  const body = () => [...new URLSearchParams(sent.at(-1)!.params as unknown as string)];
  const fields = { network_order: ['code', { offer_ids: [] }] };
  await account.getListMyNetworkOrders({ page: 2, sorting: 'create_date', domain: [], fields });
  // The order is that of the route, though the call names `page` first. An empty domain counts as
  // set, and as text it is blank.
  expect(body()).toEqual([
    ['fields', JSON.stringify(fields)],
    ['domain', ''],
    ['sorting', 'create_date'],
    ['page', '2'],
  ]);
  // Page 0 and a blank sorting count as not set and are left out.
  await account.getListMyNetworkOrders({ page: 0, sorting: '', fields });
  expect(body().map(([key]) => key)).toEqual(['fields']);

  await account.getListMyPlans({ fields: { plans: [] }, filter: '' });
  expect(body().map(([key]) => key)).toEqual(['fields']);
  await account.getListMyPlans({ fields: { plans: [] }, filter: 'wait_confirmation' });
  expect(body().map(([key]) => key)).toEqual(['filter', 'fields']);
});

it('takes a list to its end by the pager, and a reply without one for the end', () => {
  const page = (number: number, pager?: { total: number; page_count: number }) =>
    accountPage({ orders: [1], pager }, 'orders', number);
  // Page 1 of 3 has more to come, page 3 of 3 has not.
  expect(page(1, { total: 30, page_count: 3 })).toMatchObject({ rows: [1], total: 30, last: false });
  expect(page(3, { total: 30, page_count: 3 }).last).toBe(true);
  expect(page(1).last).toBe(true);
  expect(accountPage({ pager: { total: 0, page_count: 0 } }, 'orders', 1)).toMatchObject({ rows: [], last: true });
});
