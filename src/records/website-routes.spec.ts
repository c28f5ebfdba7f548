import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { Pages } from '../navigation/pages';
import { Stacks } from '../navigation/stacks';
import { fakeServer, type Sent } from '../testing/fake-server';
import { OdooProvider } from '../server/odoo-provider';
import type { Values } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { type Opening, RecordOpener, type RelatedReads } from '../ui/record/record-opener';
import * as routes from './website-routes';
import { GetDataInvoice } from './invoices/invoices';
import { GetDataLawyers } from './providers/get-data-lawyers';
import { GetDataServices } from './providers/get-data-services';
import { GetDataDestiny } from './tourism/get-data-destiny';
import { GetDataPlace } from './tourism/get-data-place';
import { GetDataProduct } from './tourism/get-data-product';
import { productTemplateModel, productTemplateModelTXNBedType } from './tourism/product-template.fields';
import { Votes } from './votes/votes';

const loadings = { showLoading: () => Promise.resolve(null), dismissLoading: vi.fn(), showError: vi.fn() };
const push = vi.fn();
let server: OdooProvider;
let sent: Sent[];

function serve(answer: unknown): void {
  sent = fakeServer(({ params }) => (typeof params === 'string' ? Response.json(answer) : answer));
}

/** A form by its route and keys, a call by its model, first argument and rights, all else by its route and params. */
function told({ url, params }: Sent): string {
  const route = new URL(url).pathname;
  if (typeof params === 'string') return `${route} ${[...new URLSearchParams(params).keys()].join()}`;
  const { model, method, args, domain, offset, limit } = params as {
    model: string;
    method?: string;
    args: unknown[];
  } & Values;
  if (domain) return `${model} ${JSON.stringify([domain, offset, limit])}`;
  if (!method) return `${route} ${JSON.stringify(params)}`;
  return `${model} ${method} ${JSON.stringify(args[0] ?? [])}${params.kwargs?.context?.asAdmin ? ' as admin' : ''}`;
}

const open = (opening: Opening) => TestBed.inject(RecordOpener).open(opening, 3);
const complete = (record: object, related: RelatedReads) => TestBed.inject(RecordOpener).complete(record, related);

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: { push } },
      { provide: Stacks, useValue: { front: {} } },
    ],
  });
  TestBed.inject(LocalConfigProvider).setServer('https://one.example');
  server = TestBed.inject(OdooProvider);
});

// prettier-ignore
it.each<[string, () => Promise<unknown>, string[]]>([
  ['destinations', () => GetDataDestiny.getListDestinys(server, { page: 2, step: 5, search: [] }), ['/app/destinies search,step,page']],
  ['favourite destinations', () => GetDataDestiny.geListFavtDestinys(server, { sorting: 'name' }), ['/app/fav/destinies sorting']],
  ['places', () => GetDataPlace.getListPlaces(server, { page: 1 }), ['/app/place page']],
  ['some places', () => GetDataPlace.getPlaceOnDemand(server, [4], 10, 5), ['travel.place [[["id","in",[4]]],10,5]']],
  ['some templates', () => GetDataProduct.getProductTamplateOnDemand(server, [4], 10, 5), ['product.template [[["id","in",[4]]],10,5]']],
  ['tabs', () => GetDataProduct.getProductTabs(server, { id: 1 }), ['/tabs/products {"id":1}']],
  ['a search for firms', () => routes.getLawfirms(server, { name: 'a' }), ['/website/app/search/lawfirms {"name":"a"}']],
  ['the following of a firm', () => TestBed.inject(Votes).setFan({ id: 4 }, 'res.partner'), ['/website_wall/wall/toggle_follow {"id":4}']],
  ['salespeople', () => GetDataInvoice.getSalesListIds(server), ['res.users name_search []']],
  ['the items of a price list', () => complete({ item_ids: [1] }, routes.getSalesPriceListIds), ['product.pricelist.item read [1]']],
  ['the offices of a service', () => complete({ office_ids: [1] }, GetDataServices.getServicesIds), ['res.partner.office read [1] as admin']],
  ['what a professional has', () => complete({ lawyer_office_ids: [1], lawyer_service_ids: [2], lawyer_specialization_ids: [3] }, GetDataLawyers.getLawyersIds),
    ['res.partner.office read [1] as admin', 'product.product read [2] as admin', 'kexa.specialization read [3]']],
  ['what a destination has', () => complete({ package_ids: [1], lodging_ids: [2], excursion_ids: [3], place_ids: [4] }, GetDataDestiny.getDestinyIds),
    ['product.template read [1] as admin', 'product.template read [2] as admin', 'product.template read [3] as admin', 'travel.place read [4]']],
])('asks for %s', async (_, ask, requests) => {
  serve({ length: 0, records: [] });
  await ask();
  expect(sent.map(told).sort()).toEqual(requests.sort());
});

const house = { id: 3, service_type: 'rent_house' };

// prettier-ignore
it.each<[string, Opening, unknown, string, string | undefined]>([
  ['a destination', GetDataDestiny.onDestinySelected(), {}, '/app/destiny/3 fields', 'DestinyViewPage'],
  ['a place', GetDataPlace.onPlaceSelected({ page: 2 }), {}, '/app/place/3 page', 'PlaceViewPage'],
  ['a place by its model', GetDataPlace.onPlaceSelectedold, [{ id: 3 }], 'travel.place read [3] as admin', 'PlaceViewPage'],
  ['a house', GetDataProduct.onProductTemplateSelected(), { item: [house] }, '/app/product/3 fields', 'RenthouseViewPage'],
  ['a house by its model', GetDataProduct.onProductTemplateSelectedOLD, [house], 'product.template read [3] as admin', 'ProductTemplateViewPage'],
  ['no template that is gone', GetDataProduct.onProductTemplateSelected(), { item: [] }, '/app/product/3 fields', undefined],
  ['an own record', routes.onQuoteDirectSelected('sale.order', ['name'], 'MyQuotesViewPage'), '{"id":3}',
    String.raw`/app/my/details {"model":"sale.order","id":3,"fields":"[\"name\"]"}`, 'MyQuotesViewPage'],
  ['no record that is no JSON', routes.onQuoteDirectSelected('sale.order', [], 'MyQuotesViewPage'), '<html>',
    '/app/my/details {"model":"sale.order","id":3,"fields":"[]"}', undefined],
])('opens %s', async (_, opening, answer, request, page) => {
  serve(answer);
  await open(opening);
  expect(sent.map(told)).toContain(request);
  expect(push.mock.lastCall?.[0]).toBe(page);
  expect(loadings.showError).toHaveBeenCalledTimes(page ? 0 : 1);
});

it('puts the stages of a template in their order, and leaves its tags as they come', async () => {
  const [second, first] = [{ sequence: 2 }, { sequence: 1 }];
  serve([second, first]);
  expect(await complete({}, GetDataProduct.getProductTemplateIds)).toMatchObject({
    ids: { stage_ids: [first, second], tag_ids: [second, first] },
  });
});

it('knows all flags of a template, and names those that are set', () => {
  expect(new Set(productTemplateModel.filter((field) => field.startsWith('txn_'))).size).toBe(81);
  const names = (record: Values) =>
    GetDataProduct.getListOfTXN(TestBed.inject(TranslateService), record, productTemplateModelTXNBedType);
  expect(names({ txn_bed_type_king: true, txn_bed_type_twin: false })).toEqual([
    'MELVARO_PRODUCT_TXN_txn_bed_type_king',
  ]);
  expect(names({})).toBeNull();
});

it('sizes the pictures of products by their width, also when that is 0', () => {
  const address = (...size: number[]) => GetDataProduct.getImgQR(TestBed.inject(LocalConfigProvider), 3, ...size);
  const whole = 'https://one.example/web/image/product.template/3/qr_code/';
  expect([address(), address(120, 90), address(0, 90)]).toEqual([whole, `${whole}120x90`, `${whole}0x90`]);
});
