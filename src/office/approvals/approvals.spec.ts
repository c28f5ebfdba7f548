import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { type Sent, fakeServer } from '../../testing/fake-server';
import { OdooProvider } from '../../server/odoo-provider';
import { eventually } from '../../testing/eventually';
import type { RecordView } from '../../ui/record/record-view';
import type { OfficeEditor } from '../blocks/office-editor';
import type { OfficeList } from '../blocks/office-list';
import type { ApprovalRequest, ApprovalStep } from './approval.fields';
import { ApprovalEditPage } from './approval-edit.page';
import { ApprovalRequestEditPage } from './approval-request-edit.page';
import { ApprovalRequestViewPage } from './approval-request-view.page';
import { ApprovalRequestPage } from './approval-request.page';
import { ApprovalViewPage } from './approval-view.page';
import { GetDataApproval } from './get-data-approval';

const pages = { push: vi.fn() };
let sent: Sent[];
/** By model for what is read, else by method. */
let answers: Record<string, unknown>;

beforeEach(() => {
  vi.clearAllMocks();
  answers = { create: 9, write: true };
  sent = fakeServer(({ params }) => answers[params.method as string] ?? answers[params.model as string] ?? false);
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() } },
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: { close: vi.fn() } },
    ],
  });
});

const listed = (...records: object[]) => ({ length: records.length, records });

async function open<Fields>(page: Type<unknown>, inputs: object = {}) {
  const fixture = TestBed.createComponent(page);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  return { screen, ...(fixture.componentInstance as Fields) };
}

it("approves and cancels in the user's context, and declines in that of the step alone", async () => {
  const user = { uid: 2, lang: 'es_ES' };
  vi.spyOn(TestBed.inject(OdooProvider), 'getContext').mockReturnValue(user);
  const approvals = TestBed.inject(GetDataApproval);
  await approvals.approve(5);
  await approvals.cancel(7);
  await approvals.decline(5, 'Ask <ana@example.com>');
  expect(sent.map(({ params }) => [params.method, params.args])).toEqual([
    ['action_approve', [[5], user]],
    ['action_cancel', [[7], user]],
    ['create', [{ decline_reason: 'Ask &#60;ana@example.com&#62;' }]],
    [
      'action_decline_reason_apply',
      [[9], { active_id: 5, active_ids: [5], active_model: 'flow.approval.line.action' }],
    ],
  ]);
});

it.each([
  ['text', { description: '480 dólares' }],
  ['process', { flow_approval_id: [4, 'Compras'] }],
])('approves no request whose %s has changed since it was read', async (_, change) => {
  const approval = {
    id: 5,
    state: 'pending',
    active: true,
    description: '180 dólares',
    flow_approval_id: [3, 'Viajes'],
  };
  Object.assign(answers, {
    'flow.approval.line.action': [approval],
    'flow.approval.line.view': [],
    'res.users': listed(),
  });
  const { record } = await open<{ record: RecordView<ApprovalStep> }>(ApprovalViewPage, { approval });
  await eventually(() => expect(record.reading()).toBe(false));
  answers['flow.approval.line.action'] = [{ ...approval, ...change }];
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 6_000);
  onTestFinished(() => now.mockRestore());
  await record.actions()[0]!.handler();
  expect(sent.map(({ params }) => params.method)).not.toContain('action_approve');
  expect(record.data()).toMatchObject(change);
});

it('lists the pending requests of every type, and groups only the generic ones', async () => {
  Object.assign(answers, { 'flow.subscription': listed(), read_group: [] });
  const pending = ['state', '=', 'pending'];
  const { list } = await open<{ list: OfficeList<{ id: number }> }>(ApprovalRequestPage);
  await eventually(() => expect(sent.map(({ params }) => params.domain)).toEqual([[pending], [pending]]));
  list.grouping.set(list.options.groups!.by[0]);
  list.reload();
  await eventually(() => expect(sent[2]?.params.kwargs).toMatchObject({ domain: [['type', '=', 'generic'], pending] }));
});

it.each([ApprovalViewPage, ApprovalRequestViewPage])(
  '%o hides steps out of turn, yet its line runs on to them',
  async (page) => {
    const ids = [11, 12, 13];
    const approval = { id: 7, state: 'pending', active: true, approvals_ids: ids, approvals_list_view_ids: ids };
    const entries = ['draft', 'pending', 'done'].map((state, index) => ({
      id: ids[index],
      state,
      user_id: [index + 1, 'Ana Paz'],
    }));
    Object.assign(answers, {
      'flow.subscription': [approval],
      'flow.approval.line.action': [approval],
      'flow.approval.line.view': entries,
      'res.users': listed({ id: 2, image: 'AAAA' }, { id: 3, image: false }),
    });
    const { screen } = await open(page, { approval });
    const rows = () => [...screen.querySelectorAll<HTMLElement>('app-approval-timeline button')];
    await eventually(() =>
      expect(rows().map((row) => row.querySelector('img')?.src)).toEqual(['data:image/png;base64,AAAA', undefined]),
    );
    expect(rows().map((row) => [...row.querySelector('.marker')!.classList].sort())).toEqual([
      ['marker'],
      ['done', 'last', 'marker'],
    ]);
    rows()[0]!.click();
    expect(pages.push).toHaveBeenCalledWith('ApprovalViewPage', {
      approval: { ...entries[1], approvals_list_view_ids: ids },
    });
  },
);

it('a request keeps the text that the server has just given, though its timeline comes from the phone', async () => {
  const stored = Object.assign([{ id: 7, description: 'Old' }], { syncdate: '26/12/2030 08:00 PM' });
  vi.spyOn(TestBed.inject(OdooProvider), 'call').mockImplementation((_model, _method, args) => {
    const forTimeline = (args[1] as string[]).length === 4;
    return Promise.resolve(forTimeline ? stored : [{ id: 7, description: 'New' }]) as Promise<never>;
  });
  const { record } = await open<{ record: RecordView<ApprovalRequest> }>(ApprovalRequestViewPage, {
    approval: { id: 7 },
  });
  await eventually(() => expect(record.data()?.ids).toHaveProperty('steps'));
  expect(record.data()?.description).toBe('New');
});

describe('the editor', () => {
  const request = {
    id: 7,
    flow_approval_id: [3, 'Viajes'],
    user_id: [2, 'Ana'],
    description: '<p>Hotel &amp; <b>tren</b></p>',
  };
  const always = { id: 7, approvals_ids: '', user_id: 2 };
  const travel = { flow_approval_id: 3, name: 'Viajes', tag_id: 8 };
  const fresh = {
    active: true,
    cancelled: false,
    requested: false,
    message_follower_ids: false,
    message_ids: false,
    model_id: false,
    type: 'generic',
  };

  it.each([
    ['an untouched request', ApprovalRequestEditPage, request, {}, { ...always, ...travel }],
    [
      'a new text',
      ApprovalRequestEditPage,
      request,
      { description: 'a < b\nc' },
      { ...always, ...travel, description: 'a &#60; b<br>c' },
    ],
    [
      'a process without category',
      ApprovalRequestEditPage,
      request,
      { flow_approval_id: 4 },
      { ...always, flow_approval_id: 4, name: 'Otros' },
    ],
    [
      'a process without category, in place of one with',
      ApprovalRequestEditPage,
      { ...request, tag_id: [8, 'Gastos'] },
      { flow_approval_id: 4 },
      { ...always, flow_approval_id: 4, name: 'Otros', tag_id: false },
    ],
    [
      'a process that is no longer offered',
      ApprovalRequestEditPage,
      { ...request, flow_approval_id: [5, 'Viejo'] },
      {},
      undefined,
    ],
    ['no description, where one is needed', ApprovalRequestEditPage, undefined, { flow_approval_id: 3 }, undefined],
    [
      'no description, where none is needed',
      ApprovalEditPage,
      undefined,
      { flow_approval_id: 3 },
      { ...fresh, ...travel },
    ],
  ])('saves %s as it should', async (_, page, data, typed, saved) => {
    answers['flow.approval'] = listed(
      { id: 3, name: 'Viajes', tag_id: [8, 'Gastos'] },
      { id: 4, name: 'Otros', tag_id: false },
    );
    const { editor, screen } = await open<{ editor: OfficeEditor }>(page, { data });
    await eventually(() => expect(screen.querySelector('ion-select')).not.toBeNull());
    expect(editor.form.values().description).toBe(data ? 'Hotel & tren' : '');
    editor.form.values.update((values) => ({ ...values, ...typed }));
    await editor.save();
    const write = sent.find(({ params }) => ['create', 'write'].includes(params.method as string));
    expect((write?.params.args as unknown[] | undefined)?.at(-1)).toEqual(saved);
  });
});
