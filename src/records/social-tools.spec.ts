import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { SERVER_DATETIME, dayjs } from '../dates';
import { Loadings } from '../navigation/loadings';
import { Pages } from '../navigation/pages';
import { Stacks } from '../navigation/stacks';
import { fakeServer } from '../testing/fake-server';
import { OdooProvider } from '../server/odoo-provider';
import { LocalConfigProvider } from '../storage/local-config';
import { RecordOpener } from '../ui/record/record-opener';
import * as follow from './communities/leagues-and-teams';
import { GetDataCommunity } from './communities/get-data-community';
import { eventFilterNexts, eventsRegistration } from './events/event-registration';
import { GetDataEvent } from './events/get-data-event';
import { OnClickEvents } from './link-router';
import { getMembers } from './members/member-list';
import { SocialVotes } from './votes/social-votes';

const push = vi.fn();
let config: LocalConfigProvider;
let server: OdooProvider;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Loadings, useValue: { showLoading: () => Promise.resolve(null), dismissLoading: vi.fn() } },
      { provide: Pages, useValue: { push } },
      { provide: Stacks, useValue: { front: {} } },
    ],
  });
  config = TestBed.inject(LocalConfigProvider);
  config.setServer('https://one.example');
  server = TestBed.inject(OdooProvider);
});
afterEach(() => vi.unstubAllEnvs());

const people = () => TestBed.inject(RecordOpener).complete({ child_ids: [4] }, GetDataCommunity.getCommunityIds);

// prettier-ignore
it.each<[string, () => Promise<unknown>, object | string]>([
  ['/website/app/top/league', () => follow.getLeagueFav(server), {}],
  ['/website/app/search/league', () => follow.getLeague(server, { name: 'A' }), { name: 'A' }],
  ['/website/app/search/team', () => follow.getTeams(server, { page: 2 }), { page: 2 }],
  ['/website/app/fan/to', () => follow.setFanTeam(server, 3), { model: 'vorq.team', ids: 3 }],
  ['/web/dataset/call_kw', () => follow.setIsConfigured(server, 3), { model: 'res.partner', method: 'write', args: [[3], { is_configured: true }] }],
  ['/web/dataset/call_kw', people, { model: 'res.partner', args: [[4], expect.arrayContaining(['qr_code'])], kwargs: { context: { asAdmin: true } } }],
  ['/app/members', () => getMembers(server, { search: [], page: 0, sorting: '', step: 5 }), 'search=%5B%5D&step=5'],
  ['/app/event/7/registration/confirm', () => eventsRegistration(server, 7, { name: 'Ana', seats: 0 }), 'name=%22Ana%22&seats=0'],
])('asks %s (%#)', async (route, ask, params) => {
  const sent = fakeServer(() => []);
  await ask();
  expect(sent).toMatchObject([{ url: expect.stringContaining(`https://one.example${route}`) as unknown, params }]);
});

it('a member opens among the users of the rows shown, or among all members', async () => {
  fakeServer(() => Response.json({ items: [{ id: 3 }, { id: 4 }] }));
  const links = TestBed.inject(OnClickEvents);
  const datas = [
    { id: 1, user_id: [{ id: 11 }], user_ids: [{ id: 99 }] },
    { id: 2, user_id: false, user_ids: [{ id: 12 }] },
  ];
  await links.onClick_Component({ model: 17, id: 3, datas });
  expect(push).toHaveBeenLastCalledWith('MembersViewPage', { data: { id: 3 }, itemsPages: [11, 12] });
  await links.onClick_Component({ model: 17, id: 3 });
  expect(push).toHaveBeenLastCalledWith('MembersViewPage', { data: { id: 3 }, itemsPages: [3, 4] });
});

it('a guest does not vote; a user moves the vote', async () => {
  const sent = fakeServer(() => ({ likes: 8, dislikes: 1 }));
  const isLogin = vi.spyOn(config, 'isLogin').mockReturnValue(false);
  const record = { id: 3, likes: 0, dislikes: 1, iam_like: false, iam_dislike: true };
  const votes = TestBed.inject(SocialVotes);
  await votes.setSocialLike(record, 'res.partner');
  await votes.setSocialDisLike(record, 'res.partner');
  expect(sent).toEqual([]);
  isLogin.mockReturnValue(true);
  await votes.setSocialLike(record, 'res.partner');
  expect(record).toMatchObject({ likes: 8, iam_like: true, iam_dislike: false });
  await votes.setSocialDisLike(record, 'res.partner');
  expect(sent.map(({ params }) => params.type)).toEqual(['like', 'dislike']);
});

it('an event is saved in UTC and with ids', () => {
  vi.stubEnv('TZ', 'America/Guayaquil');
  const values = { date_begin: '2026-03-05T10:00:00Z', date_end: false, organizer_id: [3, 'Firma'], user_id: 4 };
  expect(GetDataEvent.repairEventsToSave(values)).toEqual({
    ...values,
    date_begin: '2026-03-05 15:00:00',
    organizer_id: 3,
  });
});

it('events that are over are not among the next', () => {
  vi.stubEnv('TZ', 'America/Guayaquil');
  const at = (hours: number) => dayjs.utc().add(hours, 'hour').format(SERVER_DATETIME);
  const [over, running, coming] = [-3, -1, 24].map((hours) => ({ date_begin: at(hours), date_end: at(hours + 2) }));
  expect(eventFilterNexts([over!, running!, coming!])).toEqual([running, coming]);
});
