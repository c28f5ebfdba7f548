/*
 * Runs the partner list and the partner card as real components against a fake server, with
 * navigation, choices and loadings replaced by mocks. Each test starts the server, shows a page
 * with its inputs, taps by visible text, and then checks the requests sent or the pages pushed.
 * The mocks and the tax answer are shared by the tests, so they are reset before each one.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { Stacks } from '../../navigation/stacks';
import { eventually } from '../../testing/eventually';
import { fakeServer } from '../../testing/fake-server';
import { db } from '../../storage/database';
import { Choices } from '../../ui/form/choices';
import { Loadings } from '../../navigation/loadings';
import { ClientPage } from './client.page';
import { ClientViewPage } from './client-view.page';

const pages = { prepare: vi.fn(), push: vi.fn() };
const thisPage = { close: vi.fn() };
const choices = { ask: vi.fn() };
const loadings = { showLoading: vi.fn(() => Promise.resolve({})), dismissLoading: vi.fn(), showError: vi.fn() };
/**
 * The fields are picked for the tests: customer is true so that the invoiced row shows, parterel
 * is empty, and tipoprov_ext holds a code that has no translation.
 */
const vendor = {
  id: 7,
  display_name: 'Agua Clara',
  customer: true,
  supplier: true,
  is_company: true,
  category_id: [],
  message_ids: [],
  total_invoiced: 1200.5,
  vat: '17',
  parterel: false,
  tipoprov_ext: 'zz',
};
const bought = [
  ['type', 'in', ['out_invoice']],
  ['partner_id', 'child_of', [7]],
];
const vendors = [
  ['supplier', '=', true],
  ['parent_id', '=', false],
] as const;
/**
 * What the server answers about tax fields; a test sets it before showing the card.
 */
let fiscal: unknown;

beforeEach(async () => {
  // The mocks live as long as the module, and without this a check for exactly one call would
  // count those of earlier tests.
  vi.clearAllMocks();
  // Empties the stored records, so that a test does not start with what another one left.
  await (await db()).clear('odooData');
  fiscal = {};
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: thisPage },
      { provide: Choices, useValue: choices },
      { provide: Loadings, useValue: loadings },
      { provide: Stacks, useValue: { front: { top: '', depth: 1 } } },
    ],
  });
});

/**
 * Two addresses have answers of their own. Any other request gets the vendor, bare in a list for a
 * 'read' and otherwise wrapped with a length, as a search answers.
 */
const server = () =>
  fakeServer(({ url, params }) => {
    if (url.endsWith('/partner_fields')) return fiscal;
    if (url.endsWith('/call_button')) return { domain: bought };
    return params.method === 'read' ? [vendor] : { length: 1, records: [vendor] };
  });

async function show(page: typeof ClientPage | typeof ClientViewPage, inputs: object) {
  const fixture = TestBed.createComponent<object>(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const screen = fixture.nativeElement as HTMLElement;
  // Ionic's outlet sends these events when it moves between pages. No outlet is used here, so they
  // are sent by hand, after the inputs are set, because entering already looks at them.
  for (const event of ['ionViewWillEnter', 'ionViewDidEnter']) screen.dispatchEvent(new CustomEvent(event));
  await fixture.whenStable();
  return {
    fixture,
    screen,
    // Searches the screen anew at every tap and throws if no element has the text. Where a row may
    // still be on its way, the call therefore goes inside eventually.
    tap: (text: string) =>
      [...screen.querySelectorAll<HTMLElement>('ion-item, .row, .tap')]
        .find((element) => element.textContent.includes(text))!
        .click(),
  };
}

it('vendors stay vendors under a filter and without it, and open as vendors', async () => {
  const sent = server();
  const { screen, tap } = await show(ClientPage, { domain: vendors, partner_type: 'vendor' });
  expect(screen.querySelector('ion-title')!.textContent).toBe('ACCOUNTING_VENDORS');
  const asked = (domain: unknown[]) => eventually(() => expect(sent.at(-1)!.params.domain).toEqual(domain));
  await asked([...vendors]);
  // The first answer picks the filter at index 1, persons, which adds is_company = 0 to the
  // vendors' domain. The second picks nothing, and the domain must return to the vendors alone,
  // not to the default customers.
  choices.ask.mockResolvedValueOnce([1]).mockResolvedValueOnce([]);
  tap('COMUN_FILTERBY');
  await asked([...vendors, ['is_company', '=', 0]]);
  tap('COMUN_FILTERBY');
  await asked([...vendors]);

  await eventually(() => tap('Agua Clara'));
  await eventually(() =>
    expect(pages.push).toHaveBeenCalledWith(
      'ClientViewPage',
      expect.objectContaining({ partner_type: 'vendor', itemsPages: [7] }),
    ),
  );
});

it('a card tells the tax fields that the country has and the partner fills, and opens the invoices that the server names', async () => {
  fiscal = { fields: ['tipoprov_ext', 'parterel', 'vat'] };
  server();
  const { screen, tap } = await show(ClientViewPage, { data: vendor, partner_type: 'vendor' });
  const segments = () => [...screen.querySelectorAll('ion-segment-button')].map(({ textContent }) => textContent);
  await eventually(() => expect(segments()).toEqual(['PROFILE_INFO', 'PROFILE_INFO_FISCAL', 'TASK_MESSAGES']));
  // The amount 1200.5 is found by its formatted text, and the tap makes the card ask the server
  // for the domain it pushes.
  tap('$1,200.50');
  await eventually(() =>
    expect(pages.push).toHaveBeenCalledExactlyOnceWith('InvoicesPage', { invoice_type: 'purchases', client: bought }),
  );

  screen
    .querySelector('ion-segment')!
    .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'PROFILE_INFO_FISCAL' } }));
  const facts = () =>
    [...screen.querySelectorAll('.pair')].map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
  // The country has three fields but only two show: parterel is empty. The code 'zz' appears as it
  // is, and each label runs straight into its value because the text of the whole pair is read.
  await eventually(() =>
    expect(facts()).toEqual(['PROFILE_VIEW_LABEL_TYPEPROVIDERIDzz', 'PROFILE_VIEW_LABEL_FISCALID17']),
  );
});

it('a card without a partner closes and asks nothing', async () => {
  const sent = server();
  await show(ClientViewPage, {});
  expect(thisPage.close).toHaveBeenCalledOnce();
  // Covers the tax fields as well as the record itself: neither may be requested.
  expect(sent).toEqual([]);
});
