/*
 * Tests the plan pages and `Place` against a fake server, with the messages and the current page
 * replaced by mocks. A test first sets `answer`, which makes the reply to each request, and then
 * opens a page with `open` or makes a `Place`. The requests gather in `sent`, and `eventually`
 * waits for effects that come after the call has returned.
 */
import type { Type } from '@angular/core';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { PAGE_TABLE } from '../navigation/page-names';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { type Sent, fakeServer, unreachable } from '../testing/fake-server';
import { eventually } from '../testing/eventually';
import { MyPaymentPage } from './my-payment.page';
import { MyPlansListPage } from './my-plans-list.page';
import { MyPlansSubscriptionFormPage } from './my-plans-subscription-form.page';
import { MyPlansPage } from './my-plans.page';
import { Place } from './place';

/**
 * These mocks outlive a test; `beforeEach` clears their calls so that `toHaveBeenCalledOnce`
 * counts within one test.
 */
const thisPage = { close: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn(), alert: vi.fn() };
/**
 * Looked up at each request, so a test can set it after `beforeEach` has built the server. It must
 * be set before the first request.
 */
let answer: (path: string, params: Sent['params']) => unknown;
let sent: Sent[];

/**
 * Leaves out other requests, such as the form's read of the countries, so that the subscription
 * requests can be compared exactly.
 */
const posts = () =>
  sent.filter(({ url }) => url.includes('/app/')).map(({ url, params }) => [new URL(url).pathname, params]);

beforeEach(() => {
  vi.clearAllMocks();
  for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => undefined);
  sent = fakeServer(({ url, params }) => answer(new URL(url).pathname, params));
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: PAGE_TABLE, useValue: {} },
      { provide: ThisPage, useValue: thisPage },
      { provide: Loadings, useValue: loadings },
    ],
  });
});

async function open(page: Type<unknown>, inputs: object = {}): Promise<HTMLElement> {
  const fixture = TestBed.createComponent(page);
  // Inputs are set before the first rendering, because `ngOnInit` and required inputs need them by
  // then.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // No Ionic outlet moves the page into view here, so its event is sent by hand.
  element.dispatchEvent(new Event('ionViewWillEnter'));
  return element;
}

describe('country, state and city', () => {
  // The list of countries can stay empty, as `onClic_Country` does not look its argument up in it.
  const place = () => TestBed.runInInjectionContext(() => new Place(signal([])));
  /** Place 3 has nothing within it; the others have one. */
  const world = (path: string, { country_id, state_id, args }: Sent['params']) => {
    if (path.startsWith('/profile/')) return { state: (country_id ?? state_id) !== 3 };
    // Takes the id out of the search that `offer` sends: `['', [['country_id', '=', 1]]]` gives 1,
    // and the reply is `[[10, 'In 1']]`. State 10 then leads to city 100.
    const [, [[, , within]]] = args as [string, [[string, string, number]]];
    return [[within * 10, `In ${within}`]];
  };

  it('clears what depended on another choice, and keeps it for the same', async () => {
    answer = world;
    const at = place();
    await at.onClic_Country(1);
    await at.onClic_State(10);
    at.city_id.set(100);
    // The same country again skips the clearing and only asks for its states anew.
    await at.onClic_Country(1);
    expect([at.state_id(), at.city_id(), at.city_ids()]).toEqual([10, 100, [[100, 'In 10']]]);
    await at.onClic_Country(3);
    expect([at.state_id(), at.city_id(), at.state_ids(), at.city_ids()]).toEqual([false, false, [], []]);
  });

  it('offers the states of the latest country, whichever answer comes last', async () => {
    let release: (() => void) | undefined;
    answer = async (path, params) => {
      // Holds back the first list of options alone. Once `release` is set, later lists are
      // answered at once.
      if (!path.startsWith('/profile/') && !release) await new Promise<void>((resolve) => (release = resolve));
      return world(path, params);
    };
    const at = place();
    const slow = at.onClic_Country(1);
    // Without this wait, country 2 could be chosen before the list for country 1 is asked for. Its
    // own list would then be the one held back, and the next await would never end.
    await eventually(() => expect(release).toBeDefined());
    await at.onClic_Country(2);
    release!();
    await slow;
    expect(at.state_ids()).toEqual([[20, 'In 2']]);
  });

  it('tells when the server cannot be asked', async () => {
    answer = unreachable;
    await place().onClic_Country(1);
    expect(loadings.showError).toHaveBeenCalledOnce();
  });
});

describe('the subscription form', () => {
  async function save(next: unknown, taps = 1): Promise<void> {
    // Only the subscription routes get the reply under test; the read of the countries gets an
    // empty list.
    answer = (path) => (path.startsWith('/app/') ? Response.json(next) : []);
    const form = await open(MyPlansSubscriptionFormPage, { plan: { id: 4 } });
    const name = form.querySelector('ion-input')!;
    // A single space is enough to get past the check of the name.
    name.value = ' ';
    name.dispatchEvent(new CustomEvent('ionInput', { detail: { value: ' ' } }));
    for (let tap = 0; tap < taps; tap++) form.querySelector<HTMLElement>('ion-buttons[slot=end] ion-button')!.click();
  }

  it('starts once, with the plan alone', async () => {
    // The two taps follow each other without a wait, so the second falls while the first save is
    // still running.
    await save(true, 2);
    await eventually(() => expect(thisPage.close).toHaveBeenCalledOnce());
    expect(posts()).toEqual([
      ['/app/subscription/next', 'plan=4'],
      ['/app/subscription/data', 'plan=4'],
    ]);
  });

  // Each of these is falsy, so `start` throws after its first request; hence one post and no
  // closing.
  it.each([false, null, 0, ''])('tells of the reply %j, and stays', async (reply) => {
    await save(reply);
    await eventually(() => expect(loadings.showError).toHaveBeenCalledOnce());
    expect(posts()).toHaveLength(1);
    expect(thisPage.close).not.toHaveBeenCalled();
  });
});

it('takes the first reply for all subscriptions, and shifts no day', async () => {
  // The start date has no time and must still read as the 1st. There is no order, so `--` is
  // expected, and 0 free days must give no line. The `page_count` of 3 must not bring up a way to
  // load more.
  const plans = [{ id: 1, plan_id: [2, 'Pro'], start_date: '2026-03-01', state: 'active', free_days: 0 }];
  answer = () => Response.json({ plans, pager: { total: 1, page_count: 3 } });
  const list = await open(MyPlansPage);
  // No translations are loaded, so the keys themselves appear as text.
  await eventually(() => expect(list.textContent).toMatch(/MYPLANS_ORDER #:\s+--.*01 \w+ 2026/));
  expect(list.textContent).not.toContain('MYPLANS_FREE_DAYS');
  expect(list.querySelector('app-more-rows')?.children).toHaveLength(0);
});

// The failure has to show in the page itself, together with the text of the reload button. `%#`
// puts the index of the case into the title.
it.each([
  [MyPlansPage, {}],
  [MyPlansListPage, {}],
  [MyPaymentPage, { data: { id: 1, name: 'Poder', website_price: 9 } }],
])('says that it could not be read: page %#', async (page, inputs) => {
  answer = unreachable;
  const element = await open(page, inputs);
  await eventually(() => expect(element.querySelector('[role=alert]')?.textContent).toContain('COMUN_BTN_RELOAD'));
});
