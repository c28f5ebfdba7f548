import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { fakeServer, type Sent } from '../../testing/fake-server';
import { eventually } from '../../testing/eventually';
import { Choices } from '../../ui/form/choices';
import { ActivityPage } from './activity.page';
import { CrmOpportunityPage } from './crm-opportunity.page';
import { MeetingPage } from './meeting.page';

const thisPage = { close: vi.fn() };
let sent: Sent[];

beforeEach(() => {
  vi.clearAllMocks();
  sent = fakeServer(() => ({ length: 0, records: [] }));
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: {} },
      { provide: ThisPage, useValue: thisPage },
    ],
  });
});

async function open(
  page: typeof MeetingPage | typeof ActivityPage,
  inputs: Record<string, unknown>,
): Promise<HTMLElement> {
  const fixture = TestBed.createComponent<MeetingPage | ActivityPage>(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  return screen;
}

it.each([
  [MeetingPage, { data: 7, client: 'Ana' }, 'calendar.event', [['name', 'ilike', 'ab']], ['opportunity_id', '=', 7]],
  [MeetingPage, { client: 'Ana' }, 'calendar.event', [['name', 'ilike', 'ab']], ['partner_ids', 'ilike', 'Ana']],
  [
    ActivityPage,
    { data: 7, client: 3 },
    'crm.activity.report',
    ['|', ['subtype_id', 'ilike', 'ab'], ['subject', 'ilike', 'ab']],
    ['opportunity_id', '=', 7],
  ],
  [
    ActivityPage,
    { client: 3 },
    'crm.activity.report',
    ['|', ['subtype_id', 'ilike', 'ab'], ['subject', 'ilike', 'ab']],
    ['partner_id', '=', 3],
  ],
])('%o lists what belongs to %o', async (page, inputs, model, search, own) => {
  const screen = await open(page, inputs);
  const type = (value: string) =>
    screen.querySelector('ion-searchbar')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  await eventually(() => expect(sent.map(({ params }) => [params.model, params.domain])).toEqual([[model, [own]]]));
  type('a');
  type('ab');
  await eventually(() => expect(sent.slice(1).map(({ params }) => params.domain)).toEqual([[...search, own]]));
});

it.each([MeetingPage, ActivityPage])('%o closes when it is opened for nobody', async (page) => {
  await open(page, {});
  expect(thisPage.close).toHaveBeenCalledOnce();
  expect(sent).toEqual([]);
});

it("asks for today's activities also when the list was opened yesterday", async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 2, 14, 22) });
  const ask = (_: string, choices: readonly { name: string; value: number }[]) =>
    Promise.resolve([choices.find(({ name }) => name === 'CRM_FILTER_ACTIVITIES_TODAY')!.value]);
  TestBed.overrideProvider(Choices, { useValue: { ask } });
  const fixture = TestBed.createComponent(CrmOpportunityPage);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  vi.setSystemTime(new Date(2030, 2, 15, 8));
  const filter = () =>
    [...screen.querySelectorAll('button')].find((button) => button.textContent.includes('FILTERBY'))!;
  await eventually(() => expect(filter().disabled).toBe(false));
  filter().click();
  await eventually(() => expect(JSON.stringify(sent)).toContain('["date_action","=","2030-03-15"]'));
  vi.useRealTimers();
});
