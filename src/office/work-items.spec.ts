import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { user_group_project_manager, user_group_project_manager_yourdocs, user_group_project_user } from '../config';
import { Loadings } from '../navigation/loadings';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { type Sent, fakeServer, refusal } from '../testing/fake-server';
import { AppFailure } from '../server/failures';
import { OdooProvider } from '../server/odoo-provider';
import type { Values } from '../server/types';
import { SignIn } from '../session/sign-in';
import { User } from '../session/user';
import type { Users } from '../storage/users';
import { eventually } from '../testing/eventually';
import type { OfficeEditor } from './blocks/office-editor';
import { OfficeUser } from './blocks/office-user';
import { iconsOf } from './blocks/work-item';
import { HelpdeskEditPage } from './helpdesk/helpdesk-edit.page';
import { TicketEditPage } from './helpdesk/ticket-edit.page';
import { TicketViewPage } from './helpdesk/ticket-view.page';
import { TicketPage } from './helpdesk/ticket.page';
import { GetDataProject } from './projects/get-data-project';
import { ProjectEditPage } from './projects/project-edit.page';
import { TaskChangeStatePage } from './projects/task-change-state.page';
import { TaskEditPage } from './projects/task-edit.page';
import { TaskReassignPage } from './projects/task-reassign.page';
import { TaskPage } from './projects/task.page';
import { TaskViewPage } from './projects/task-view.page';

const ME = 2;
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };
const thisPage = { close: vi.fn() };
const session = { again: vi.fn(() => Promise.resolve(true)) };
let sent: Sent[];

beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.stubEnv('TZ', 'Asia/Tokyo'); // nine hours ahead: midnight here is the day before in UTC
});
afterEach(() => vi.unstubAllEnvs());

const calls = (method: string, model?: string) =>
  sent.map(({ params }) => params).filter((one) => one.method === method && (!model || one.model === model));
const searches = () => sent.filter(({ params }) => params.limit === 25).map(({ params }) => params.domain);

async function open(page: Type<unknown>, inputs: Values, answers: Values = {}, groups: string[] = []) {
  const usual: Values = {
    name_search: [[ME, 'Lucía']],
    name_get: [],
    read: [],
    write: true,
    create: 9,
    search_read: [],
  };
  sent = fakeServer(({ params }) =>
    params.method ? { ...usual, ...answers }[params.method as string] : { length: 0, records: answers.rows ?? [] },
  );
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: loadings },
      { provide: Pages, useValue: { preload: vi.fn() } },
      { provide: SignIn, useValue: session },
      { provide: ThisPage, useValue: thisPage },
    ],
  });
  const user = { company_id: 1, grups: Object.fromEntries(groups.map((group) => [group, true])) } as Users;
  vi.spyOn(TestBed.inject(OdooProvider), 'getContext').mockReturnValue({ uid: ME });
  vi.spyOn(TestBed.inject(User), 'getUser').mockResolvedValue(user);
  for (const way of ['stored', 'refresh'] as const) vi.spyOn(TestBed.inject(OfficeUser), way).mockResolvedValue(user);

  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  element.dispatchEvent(new Event('ionViewWillEnter'));
  const { editor } = fixture.componentInstance as { editor: OfficeEditor };
  return {
    element,
    footer: () => [...element.querySelectorAll('ion-footer ion-button')].map((one) => one.textContent.trim()),
    /** Changes these fields and saves; gives what was written or created. */
    save: async (changes: Values = {}) => {
      editor.form.values.update((values) => ({ ...values, ...changes }));
      await editor.save();
      return ([...calls('write'), ...calls('create')][0]?.args as unknown[] | undefined)?.at(-1);
    },
  };
}

const HTML = '<p>Ver <a href="https://example.com">esto</a></p>';
const ITEM = { id: 5, name: 'Poder', tag_ids: [], description: HTML, date_deadline: '2030-01-10' };
const TICKET = {
  ...ITEM,
  team_id: [3, 'Ventas'],
  company_id: [4, 'Otra'],
  partner_id: [7, 'Ana'],
  date: '2030-01-01 22:30:15',
};
const TASK = { ...ITEM, project_id: [7, 'Fusión'], stage_id: [3, 'En curso'], date_start: '2030-01-01 22:30:15' };
const PROJECT = {
  ...{ id: 5, name: 'Fusión', project_key: 'FUS', notes: HTML, date_start: '2030-01-01', favorite_user_ids: [8] },
  ...Object.fromEntries(
    ['user_id', 'type_id', 'supervisor', 'workflow_id', 'partner_id'].map((name) => [name, [8, 'X']]),
  ),
};

it.each([
  [TaskPage, {}],
  [TaskViewPage, { data: TASK }],
])('a task shows "--" where the server lacks the field: %o', async (page, inputs) => {
  const { element } = await open(page, inputs, { rows: [TASK], read: [TASK] });
  await eventually(() => expect(element.textContent).toContain('TASK_PROGRESS'));
  expect(element.textContent).toMatch(/TASK_PROGRESS:? ?--/);
  expect(element.textContent).not.toContain('undefined');
});

describe('editors', () => {
  // prettier-ignore
  it.each<[string, Type<unknown>, Values, Values, Values | undefined]>([
    ['an untouched ticket keeps its date and its markup', TicketEditPage, { data: TICKET }, {}, { id: 5 }],
    ["a ticket's date keeps its time, its deadline its day; a cleared customer goes", TicketEditPage, { data: TICKET },
      { date: '2030-02-01 20:00:00', date_deadline: '2030-02-03', partner_id: false },
      { id: 5, date: '2030-02-01 20:00:00', date_deadline: '2030-02-03', partner_id: false }],
    ["a ticket without a company gets the user's", TicketEditPage, { data: { ...TICKET, company_id: false } }, {}, { id: 5, company_id: 1 }],
    ['a row that does not say its company keeps it', TicketEditPage, { data: { ...TICKET, company_id: undefined } }, {}, { id: 5 }],
    ["a new ticket is its team's", TicketEditPage, { team_id: 3, have_team: true }, { name: 'Copia' },
      { name: 'Copia', description: '', team_id: 3, user_id: 0, priority_id: 0, company_id: 1 }],
    ['a new ticket needs a team', TicketEditPage, { team_id: 3, have_team: false }, { name: 'Copia' }, undefined],
    ['a team loses its supervisor and its members', HelpdeskEditPage, { data: { ...ITEM, supervisor_id: [8, 'X'], member_ids: [8] } },
      { supervisor_id: false, member_ids: [] }, { id: 5, supervisor_id: false, member_ids: [[6, false, []]] }],
    ["a task's cleared deadline is false", TaskEditPage, { data: TASK }, { date_deadline: false, date_end: '2030-01-02 16:00:00' },
      { id: 5, date_deadline: false, date_end: '2030-01-02 16:00:00' }],
    ['a new task names its project by a number', TaskEditPage, { project_id: '7', have_project: true }, { name: 'Acta' },
      { name: 'Acta', description: '', project_id: 7, user_id: 0, type_id: 0, priority_id: 0 }],
    ['a task without a project needs one', TaskEditPage, { data: { ...TASK, project_id: false } }, {}, undefined],
    ["a project's day stays the one picked", ProjectEditPage, { data: PROJECT }, { date_end: '2030-03-01', partner_id: false },
      { id: 5, date_end: '2030-03-01', partner_id: false }],
    ['a new project is led and favoured by its maker', ProjectEditPage, {}, { name: 'A', project_key: 'A', type_id: 1, supervisor: 8, workflow_id: 1 },
      { name: 'A', project_key: 'A', type_id: 1, supervisor: 8, workflow_id: 1, user_id: ME, favorite_user_ids: [[6, false, [ME]]], restrict_automatic_task_follow: true }],
  ])('%s', async (_, page, inputs, changes, expected) => {
    const { save } = await open(page, inputs);
    expect(await save(changes)).toEqual(expected);
  });

  it('a task without a project is offered one', async () => {
    const { element, save } = await open(TaskEditPage, { data: { ...TASK, project_id: false } });
    await eventually(() => expect(element.querySelector('ion-select')?.label).toBe('PROJECT_TITLE *'));
    expect(await save({ project_id: 7 })).toEqual({ id: 5, project_id: 7 });
  });

  it("a ticket's choices are those of its own team and company", async () => {
    await open(TicketEditPage, { data: TICKET });
    const last = (model: string) => (calls('name_search', model)[0]?.kwargs as { args: unknown[] }).args.at(-1);
    await eventually(() =>
      expect(['res.users', 'res.partner', 'project.project'].map(last)).toEqual([
        ['helpdesk_team_ids', '=', [3]],
        ['company_id', '=', 4],
        ['company_id', '=', 4],
      ]),
    );
  });

  it.each([
    [TicketEditPage, { have_team: true, team_id: '0' }],
    [TaskEditPage, { have_project: true }],
    [TaskChangeStatePage, {}],
    [TaskReassignPage, {}],
  ])('%o closes when it is handed %o', async (page, inputs) => {
    await open(page, inputs);
    expect(thisPage.close).toHaveBeenCalled();
    expect(sent).toEqual([]);
  });
});

describe('lists', () => {
  const own = ['user_id', '=', ME];
  it.each<[Values, string[], unknown[]]>([
    [{ data: 7, client: 12 }, [user_group_project_user], [['project_id', '=', 7]]],
    [{ data: '0', client: 12 }, [user_group_project_user], [['partner_id', '=', 12], own]],
    [{ data: 0, client: false }, [user_group_project_user], [own]],
    [{ data: '' }, [user_group_project_manager_yourdocs], [own]],
    [{}, [user_group_project_manager, user_group_project_user], []],
    [{}, [], []],
  ])('tasks opened with %o by %o', async (inputs, groups, domain) => {
    await open(TaskPage, inputs, {}, groups);
    await eventually(() => expect(searches()).toEqual([domain]));
    expect(calls('search_read', 'project.project')).toHaveLength(inputs.data === 7 ? 1 : 0);
  });

  it("a team's tickets are searched from the first letter, without another sign-in", async () => {
    const { element } = await open(TicketPage, { data: 3 });
    element.querySelector('ion-searchbar')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '7' } }));
    const terms = ['name', 'number', 'team_id', 'user_id'].map((name) => [name, 'ilike', '7']);
    await eventually(() => expect(searches().at(-1)).toEqual([['team_id', '=', 3], '|', '|', '|', ...terms]));
    expect(session.again).not.toHaveBeenCalled();
  });

  it('all tickets are read again after the sign-in', async () => {
    let accept!: (signedIn: boolean) => void;
    session.again.mockReturnValueOnce(new Promise((resolve) => (accept = resolve)));
    await open(TicketPage, { data: 0 });
    await eventually(() => expect(searches()).toEqual([[]]));
    accept(true);
    await eventually(() => expect(searches()).toEqual([[], []]));
  });

  it("an icon's address tells the hour by the 12-hour clock", () => {
    const config = { getServer: () => 'https://example.com/' };
    expect(iconsOf(config, { __last_update: '2019-03-05 20:30:12' }, { a: [3, 'Alta'], b: false })).toEqual([
      'https://example.com/web/image?model=a&field=icon&id=3&unique=20190305083012',
    ]);
  });
});

it.each<[string, boolean, string[]]>([
  ['draft', true, ['HELPDESK_BTN_NOTIFY', 'SALE_VIEW_BUTTON_CANCEL', 'HELPDESK_BTN_REVIEW']],
  ['reopen', true, ['SALE_VIEW_BUTTON_CANCEL', 'HELPDESK_BTN_REVIEW', 'HELPDESK_BTN_CLOSED']],
  ['resend', false, ['HELPDESK_BTN_TAKEIT', 'HELPDESK_BTN_REVIEW', 'HELPDESK_BTN_CLOSED']],
  ['testing', true, ['HELPDESK_BTN_CLOSED']],
  ['unheard of', true, []],
])('a ticket that is %s (own: %s) offers %o, and as a row only to take it', async (state, own, buttons) => {
  let answer!: (records: unknown) => void;
  const read = new Promise((resolve) => (answer = resolve));
  const { footer } = await open(TicketViewPage, { data: { ...TICKET, its_assign_user_logged: false } }, { read });
  expect(footer()).toEqual(['HELPDESK_BTN_TAKEIT']);
  answer([{ ...TICKET, state, its_assign_user_logged: own }]);
  await eventually(() => expect(footer()).toEqual(buttons));
});

describe("a task's windows", () => {
  it('a task without a stage is offered those of its project, and one must be chosen', async () => {
    const answers = { read_group: [{ stage_id: [4, 'B'] }, { stage_id: false }], read: [{ id: 4, display_name: 'B' }] };
    const { element, save } = await open(TaskChangeStatePage, { data: { ...TASK, stage_id: false } }, answers);
    await eventually(() => expect(element.querySelectorAll('ion-radio')).toHaveLength(1));
    expect(calls('read')[0]?.args).toEqual([[4], ['display_name']]);
    expect(await save()).toBeUndefined();
    expect(await save({ stage_id: 4 })).toEqual({ stage_id: 4 });
    expect(thisPage.close).toHaveBeenCalledWith(false);
  });

  it('a task that a colleague has finished meanwhile stays so, and the window gives way to it', async () => {
    const read = [{ id: 4, display_name: 'B', stage_id: [9, 'Terminada'], write_uid: [8, 'Rafael'] }];
    const answers = { read_group: [{ stage_id: [4, 'B'] }], read };
    const { element, save } = await open(TaskChangeStatePage, { data: TASK }, answers);
    await eventually(() => expect(element.querySelectorAll('ion-radio')).toHaveLength(1));
    expect(await save({ stage_id: 4 })).toBeUndefined();
    expect(loadings.showError).toHaveBeenCalledExactlyOnceWith(new AppFailure('RECORD_CHANGED'));
    expect(thisPage.close).toHaveBeenCalledWith(false);
  });

  it.each([
    ['have not come', new Promise(() => undefined)],
    ['could not be read', refusal({ message: 'No' })],
    ['do not include the user', [[8, 'Rafael']]],
  ])('nobody gets the task unasked while the people %s', async (_, name_search) => {
    const { element, save } = await open(TaskReassignPage, { data: TASK }, { name_search });
    if (Array.isArray(name_search)) await eventually(() => expect(element.querySelector('ion-select')).not.toBeNull());
    if (name_search instanceof Response) await eventually(() => expect(loadings.showError).toHaveBeenCalled());
    expect(await save()).toBeUndefined();
  });

  it('a task that a colleague has handed on meanwhile is not handed on unseen', async () => {
    const { element, save } = await open(TaskReassignPage, { data: TASK }, { read: [{ user_id: [8, 'Rafael'] }] });
    await eventually(() => expect(element.querySelector('ion-select')?.selectedText).toBe('Lucía'));
    expect(await save()).toBeUndefined();
    expect(await save()).toMatchObject({ new_responsible: ME });
  });

  it('the wizard is made for the project and run for the task', async () => {
    const { element, save } = await open(TaskReassignPage, { data: TASK });
    await eventually(() => expect(element.querySelector('ion-select')?.selectedText).toBe('Lucía'));
    expect(await save()).toEqual({ new_responsible: ME, comment: '', project_id: 7 });
    expect(calls('reassign_task')[0]?.args).toMatchObject([[9], { active_model: 'project.task', active_id: 5 }]);
  });
});

it('the preparations take clock times with or without a "Z", pairs and a single favourite, and leave their argument', () => {
  const task = Object.freeze({
    date_start: '2019-03-05T03:30:00Z',
    date_end: '2019-03-05 10:30:00',
    user_id: [7, 'Ana'],
  });
  expect(GetDataProject.repairTasksToSave(task)).toEqual({
    date_start: '2019-03-04 18:30:00',
    date_end: '2019-03-05 01:30:00',
    user_id: 7,
  });
  expect(
    GetDataProject.repairProjectToSave({ date_start: '2019-03-05T00:00:00Z', date_end: false, favorite_user_ids: 12 }),
  ).toEqual({ date_start: '2019-03-05', date_end: false, favorite_user_ids: [12] });
});
