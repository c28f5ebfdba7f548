import { ElementRef, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { RecordOpener } from './record-opener';
import { AppFailure, ChangedMeanwhile, MissingEntry, ServerFailure, TimeoutFailure } from '../../server/failures';
import { OdooProvider } from '../../server/odoo-provider';
import { LocalConfigProvider } from '../../storage/local-config';
import { Loadings } from '../../navigation/loadings';
import { LateSaves } from '../../navigation/late-saves';
import { Saves } from '../../navigation/saves';
import { Settling } from '../../navigation/settling';
import { ThisPage } from '../../navigation/this-page';
import { TextPrompt } from '../form/text-prompt';
import { editButton } from '../page/page-bar';
import { after } from './related-reads';
import { NewMessage } from './new-message';
import { type RecordData, RecordView, type RecordOptions } from './record-view';

interface Lead extends RecordData {
  name: string;
}

const settle = () => new Promise((resolve) => setTimeout(resolve));
const loadings = {
  showError: vi.fn(),
  showLoading: vi.fn(),
  dismissLoading: vi.fn(),
  confirm: vi.fn(),
  alert: vi.fn(),
};
const close = vi.fn();
const call = vi.fn();
const ask = vi.fn();
const actions = () => [{ text: 'WIN', handler: () => undefined }];
let host: HTMLElement;
let here: boolean;
let asked: { id: number; answer: (record?: Lead) => Promise<unknown> }[];

const read = (_: unknown, id: number) =>
  new Promise<Lead | undefined>((resolve) => asked.push({ id, answer: (record) => (resolve(record), settle()) }));

function make(options: Partial<RecordOptions<Lead>> = {}): RecordView<Lead> {
  const data = signal({ id: 1, name: 'one' });
  return TestBed.runInInjectionContext(
    () =>
      new RecordView<Lead>({
        title: '',
        data,
        itemsPages: signal([1, 2]),
        reading: { read },
        reread: 'shown again',
        head: ({ name }) => ({ name }),
        rows: () => [],
        ...options,
      }),
  );
}

async function enter(): Promise<void> {
  host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settle();
}

beforeEach(() => {
  host = document.createElement('div');
  asked = [];
  here = true;
  vi.resetAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: ElementRef, useValue: new ElementRef(host) },
      { provide: Loadings, useValue: loadings },
      { provide: ThisPage, useValue: { close } },
      { provide: TextPrompt, useValue: { ask } },
      { provide: NewMessage, useValue: {} },
      { provide: OdooProvider, useValue: { call } },
      {
        provide: RecordOpener,
        useValue: { complete: (record: Lead) => Promise.resolve(record), place: () => () => here },
      },
    ],
  });
});

describe('a record of the back office', () => {
  it('shows the record that the pager names, whichever answer comes last', async () => {
    const record = make();
    await enter();
    expect(asked).toEqual([]);
    await enter();
    void record.step.step(true);
    await settle();
    expect(asked.map(({ id }) => id)).toEqual([1, 2]);
    await asked[1]!.answer({ id: 2, name: 'two' });
    await asked[0]!.answer({ id: 1, name: 'one, changed' });
    expect([record.data()?.name, record.step.position()]).toEqual(['two', 2]);
  });

  it('is read again when a flag says so, once, and after a while away', async () => {
    const config = TestBed.inject(LocalConfigProvider);
    config.setFlag('changed', true);
    make({ reread: { flag: 'changed' } });
    await enter();
    expect([asked.length, config.getFlag('changed')]).toEqual([1, false]);
    await asked[0]!.answer({ id: 1, name: 'one' });
    await enter();
    expect(asked).toHaveLength(1);
    TestBed.inject(LateSaves).announce(true);
    expect(asked).toHaveLength(2);
  });

  it('takes one action at a time and reads the record again after it, also when it was refused', async () => {
    const record = make();
    await enter();
    const work = vi.fn().mockResolvedValue(true);
    void record.act(work);
    void record.act(work);
    await settle();
    expect([work.mock.calls.length, asked.length]).toEqual([1, 1]);
    await asked[0]!.answer({ id: 1, name: 'won' });
    expect(record.data()?.name).toBe('won');

    void record.act(() => Promise.reject(new Error('A colleague was quicker')));
    await settle();
    await asked[1]!.answer({ id: 1, name: 'won by a colleague' });
    expect([record.data()?.name, loadings.showError.mock.calls.length]).toEqual(['won by a colleague', 1]);
  });
});

const SYNCDATE = '26/12/2030 08:00 PM';
const stored = { id: 1, name: 'one, as the phone has it', syncdate: SYNCDATE };
const refused = new ServerFailure('', 'No', { data: { exception_type: 'access_error' } });

describe('once something was saved', () => {
  const waits = (record: RecordView<Lead>) => record.actions().map(({ disabled }) => !!disabled);
  const lost = Object.assign(new TimeoutFailure(), { writeSent: true });
  const both = () => [...actions(), { text: 'PRINT', harmless: true as const, handler: () => undefined }];

  it.each([
    ['its own action', (record: RecordView<Lead>) => record.act(() => Promise.resolve(true))],
    ['an action without an answer', (record: RecordView<Lead>) => record.act(() => Promise.reject(lost))],
    ['an editor above it', () => (TestBed.inject(Saves).note(), enter())],
  ])('by %s, its buttons wait until the server itself has answered', async (_, save) => {
    const record = make({ actions: both, reread: { flag: 'another' } });
    await enter();
    void save(record);
    await settle();
    await asked[0]!.answer(stored);
    TestBed.inject(Settling).settling.set(false);
    expect([waits(record), record.warns()]).toEqual([[true, false], true]);

    void record.step.step(true);
    await asked[1]!.answer({ id: 2, name: 'two', syncdate: SYNCDATE });
    expect(waits(record)).toEqual([false, false]); // merely opened from the phone
    void record.step.step(false);
    await asked[2]!.answer(stored);
    expect(waits(record)).toEqual([true, false]);

    void record.refresh();
    await asked[3]!.answer({ id: 1, name: 'one, changed' });
    expect([waits(record), record.warns()]).toEqual([[false, false], false]);
  });

  it('that it could not be read again is said on the screen, and by no alert that reads as if the save had failed', async () => {
    const record = make({ reading: { read: () => Promise.reject(new TimeoutFailure()) } });
    await enter();
    expect(await record.act(() => Promise.resolve(true))).toBe(true);
    TestBed.inject(Settling).settling.set(false);
    expect([record.warns(), loadings.showError.mock.calls]).toEqual([true, []]);
  });

  it.each([
    ['the phone answers in its place', () => Promise.resolve(stored)],
    ['nothing does', () => Promise.reject(new TimeoutFailure())],
  ])('whoever asks for another reading hears that it has failed, when %s', async (_, answer) => {
    const record = make({ silent: true, reading: { read: answer } });
    await enter();
    TestBed.inject(Saves).note();
    await enter();
    expect(loadings.showError).not.toHaveBeenCalled();
    await record.tryAgain();
    expect(loadings.showError).toHaveBeenCalledOnce();
  });

  it('with another record on screen, the one before is as it was', async () => {
    const record = make({ actions });
    await enter();
    void record.step.step(true);
    await asked[0]!.answer({ id: 2, name: 'two' });
    TestBed.inject(Saves).note();
    void record.step.step(false);
    await asked[1]!.answer(stored);
    expect([waits(record), record.warns()]).toEqual([[false], false]);
  });

  it('the screen does not say so before the record could be read again', async () => {
    const record = make({ actions });
    await enter();
    TestBed.inject(Settling).begin();
    TestBed.inject(Saves).note(); // by the editor above it, which now slides out
    expect([waits(record), record.warns()]).toEqual([[true], false]);
  });

  it('it reads by itself when the phone is online again, once, in silence, and while it is in view', async () => {
    make({ actions });
    await enter();
    const online = async () => (dispatchEvent(new Event('online')), await settle(), asked.length);
    expect(await online()).toBe(0);
    TestBed.inject(Saves).note();
    expect([await online(), await online()]).toEqual([1, 1]);
    await asked[0]!.answer(stored);
    host.dispatchEvent(new CustomEvent('ionViewWillLeave'));
    expect([await online(), loadings.showError.mock.calls]).toEqual([1, []]);
  });

  it('an answer that was asked for before is too old', async () => {
    const record = make({ actions });
    await enter();
    void record.refresh();
    TestBed.inject(Saves).note();
    await asked[0]!.answer({ id: 1, name: 'one' });
    expect(waits(record)).toEqual([true]);
  });
});

describe('its editor', () => {
  const open = vi.fn();
  const whole = { id: 1, name: 'one' };
  /** Handed the row of a list, which lacks a field. */
  const lost = Object.assign(() => Promise.reject(new Error('no')), { fields: ['name', 'message_ids'] });
  const row = { reread: 'shown', reading: { read: lost } } as const;

  it.each<[string, 'whole' | 'fresh', Partial<RecordOptions<Lead>>, (Lead | undefined)[], Lead[]]>([
    ['on what the server gave', 'fresh', {}, [], [whole]],
    ['on what the phone has, when it can save there', 'whole', { data: signal(stored) }, [], [stored]],
    ['once the server has answered', 'fresh', { data: signal(stored) }, [whole], [whole]],
    ['never on an answer of the phone', 'fresh', { data: signal(stored) }, [stored], []],
    ['never on the row of a list', 'whole', row, [], []],
  ])('opens %s', async (_, how, options, answers, opened) => {
    const record = make({ buttons: (data) => [editButton(() => open(data), true, how)], ...options });
    await enter();
    loadings.showError.mockClear();
    record.buttons()[0]!.tap();
    await settle();
    await asked[0]?.answer(answers[0]);
    expect(open.mock.calls.flat()).toEqual(opened);
    expect(loadings.showError.mock.calls).toEqual(
      opened.length ? [] : [[new AppFailure('RECORD_EDIT_UNREAD'), undefined]],
    );
  });
});

it('its editor does not blame the line when the record is gone', async () => {
  const reading = { read: () => Promise.reject(refused) };
  const record = make({ data: signal(stored), reading, buttons: () => [editButton(() => undefined)] });
  await enter();
  record.buttons()[0]!.tap();
  await settle();
  expect([record.gone(), loadings.showError.mock.calls]).toEqual([true, []]);
});

it('its editor waits for a new answer after some seconds, and one that can save on the phone for none', async () => {
  const open = vi.fn();
  const record = make({
    buttons: (data) => [editButton(() => open(data)), editButton(() => open('at once'), true, 'whole')],
  });
  const now = vi.spyOn(Date, 'now');
  await enter();
  now.mockReturnValue(Date.now() + 6_000);
  record.buttons()[0]!.tap();
  await settle();
  expect([open.mock.calls, record.buttons().map(({ disabled }) => !!disabled)]).toEqual([[], [true, false]]);
  await asked[0]!.answer({ id: 1, name: 'one, changed by a colleague' });
  expect(open).toHaveBeenCalledExactlyOnceWith({ id: 1, name: 'one, changed by a colleague' });
  now.mockRestore();
});

const head = () => ({ name: '' });
const fact = ({ name }: Lead) => ({ label: '', value: name });

it.each<[string, Partial<RecordOptions<Lead>>]>([
  ['a head that', {}],
  ['facts that', { head, rows: (lead) => [fact(lead)] }],
  ['lines that', { head, segments: [{ title: 'LINES', sections: [{ rows: (lead) => [{ lines: [fact(lead)] }] }] }] }],
])('an action on %s stood there for some seconds looks first, and does nothing unseen', async (_, options) => {
  const record = make(options);
  const work = vi.fn().mockResolvedValue(true);
  const now = vi.spyOn(Date, 'now');
  for (const name of ['changed by a colleague', 'changed by a colleague', 'done']) {
    if (!asked.length) await enter();
    now.mockReturnValue(Date.now() + 6_000);
    void record.act(work);
    await settle();
    while (asked.length) await asked.shift()!.answer({ id: 1, name });
  }
  now.mockRestore();
  expect(work).toHaveBeenCalledExactlyOnceWith({ id: 1, name: 'changed by a colleague' }, '');
});

it('an action on a row of the list, whose record could not be read, looks first, however new the screen', async () => {
  const work = vi.fn().mockResolvedValue(true);
  const read = vi.fn().mockResolvedValue({ id: 1, name: 'changed by a colleague' }).mockRejectedValueOnce(new Error());
  const record = make({ reread: 'shown', reading: { read } });
  await enter();
  await record.act(work);
  expect([work.mock.calls, record.data()?.name]).toEqual([[], 'changed by a colleague']);
});

it.each([
  ['are others by now, stops', () => Promise.resolve([{ debit: 20 }]), 0],
  ['the server refuses by now, goes on', () => Promise.reject(refused), 1],
])('an action whose later lines %s', async (_, again, times) => {
  const lines = vi.fn(again as () => Promise<object[]>).mockResolvedValueOnce([{ debit: 10 }]);
  const work = vi.fn().mockResolvedValue(true);
  const reading = { read: () => Promise.resolve({ id: 1, name: 'one' }) };
  const sections = [{ rows: ({ ids }: Lead) => [{ lines: [JSON.stringify({ ids })] }] }];
  const record = make({ reading, later: { reads: { lines } }, sections });
  await enter();
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 6_000);
  await record.act(work);
  now.mockRestore();
  expect(work).toHaveBeenCalledTimes(times);
});

it('an action waits for no face', async () => {
  const faces = Object.assign(() => new Promise(() => undefined), { adorns: true as const });
  const read = () => Promise.resolve({ id: 1, name: 'one' });
  const work = vi.fn().mockResolvedValue(true);
  const record = make({ reading: { read }, later: { reads: { faces } } });
  await enter();
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 6_000);
  void record.act(work);
  await settle();
  now.mockRestore();
  expect(work).toHaveBeenCalledOnce();
});

it('an action that opens a window tells first what has become of the record, and an edit button opens on it', async () => {
  const [handler, edit] = [vi.fn(), vi.fn()];
  const record = make({
    actions: () => [{ text: 'HAND_ON', needs: 'fresh', handler }],
    buttons: () => [editButton(edit)],
  });
  await enter();
  const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 6_000);
  record.actions()[0]!.handler();
  await settle();
  await asked.shift()!.answer({ id: 1, name: 'changed by a colleague' });
  expect(handler).not.toHaveBeenCalled();
  expect(loadings.showError).toHaveBeenCalledExactlyOnceWith(new ChangedMeanwhile('RECORD_CHANGED'), undefined);
  record.actions()[0]!.handler();
  expect(handler).toHaveBeenCalledOnce();
  await settle();
  now.mockReturnValue(Date.now() + 6_000);
  record.buttons()[0]!.tap();
  await settle();
  await asked.shift()!.answer({ id: 1, name: 'changed once more' });
  now.mockRestore();
  expect(edit).toHaveBeenCalledOnce();
});

it('its editor opens once, however often it is tapped while the phone looks for what waits', async () => {
  let found = (_?: unknown): void => undefined;
  const open = vi.fn(() => new Promise((resolve) => (found = resolve)));
  const record = make({ buttons: () => [editButton(open)] });
  await enter();
  for (const _ of [1, 2]) record.buttons()[0]!.tap();
  expect(open).toHaveBeenCalledOnce();
  found();
  await settle();
  record.buttons()[0]!.tap();
  expect(open).toHaveBeenCalledTimes(2);
});

it('whoever goes elsewhere while it is read for its editor stays there', async () => {
  const open = vi.fn();
  const record = make({ data: signal(stored), buttons: (data) => [editButton(() => open(data))] });
  await enter();
  record.buttons()[0]!.tap();
  void record.step.step(true);
  await settle();
  await asked[1]!.answer({ id: 2, name: 'two' });
  await asked[0]!.answer({ id: 1, name: 'one' });
  void record.step.step(false);
  await asked[2]!.answer(stored);
  record.buttons()[0]!.tap();
  await settle();
  here = false;
  await asked[3]!.answer({ id: 1, name: 'one' });
  expect([open.mock.calls, loadings.showError.mock.calls]).toEqual([[], []]);
});

describe('while it is read', () => {
  it.each([
    ['its buttons wait', {}, [true]],
    ['it has no actions that need a reading', { actionsOnceRead: true }, []],
  ])('%s', async (_, options, waiting) => {
    const record = make({ reread: 'shown', actions, ...options });
    const state = () => [record.reading(), record.actions().map(({ disabled }) => !!disabled)];
    await enter();
    expect(state()).toEqual([true, waiting]);
    await asked[0]!.answer({ id: 1, name: 'one' });
    expect(state()).toEqual([false, [false]]);
  });

  it('whose actions need a reading that has failed offers to try again, and reads by itself once online', async () => {
    const fails = () => Promise.reject(new Error('no'));
    const reads = vi.fn(read).mockImplementationOnce(fails).mockImplementationOnce(fails);
    const reading = { read: Object.assign(reads, { fields: ['name'] }) };
    const record = make({ reread: 'shown', actions, actionsOnceRead: true, reading });
    const offered = () => record.actions().map(({ text }) => text);
    await enter();
    expect(offered()).toEqual(['COMUN_BTN_RELOAD']);
    dispatchEvent(new Event('online'));
    await settle();
    expect([reads.mock.calls.length, offered()]).toEqual([2, ['COMUN_BTN_RELOAD']]);
    record.actions()[0]!.handler();
    await asked[0]!.answer({ id: 1, name: 'one' });
    // a late second tap would press what has come to stand there
    expect([offered(), TestBed.inject(Settling).settling()]).toEqual([['WIN'], true]);
  });

  it('does not offer it twice where a section that was not read does', async () => {
    const reading = { read: Object.assign(() => Promise.reject(new Error('no')), { fields: ['name'] }) };
    const sections = [{ of: 'lines' as never }];
    const record = make({ reread: 'shown', actions, actionsOnceRead: true, reading, sections });
    await enter();
    expect(record.actions()).toEqual([]);
    record.data.set({ id: 1, name: 'one', ids: { lines: [] } });
    expect(record.actions()).toHaveLength(1);
  });

  it.each([
    [{ alert: 'short' }, [[expect.any(Error), 'short']]],
    [{ silent: true }, []],
  ] as const)('with %o, a record that cannot be read stays, and is told as %o', async (options, told) => {
    const record = make({ reread: 'shown', ...options, reading: { read: () => Promise.reject(new Error('no')) } });
    await enter();
    expect([record.shown()?.name, record.reading(), loadings.showError.mock.calls]).toEqual(['one', false, told]);
  });

  it.each<[string, () => unknown, boolean]>([
    ['is gone when the server has none', () => [], true],
    ['is gone when the server refuses it', () => Promise.reject(refused), true],
    [
      'is gone when the phone stands in for that refusal',
      () => Object.assign([stored], { syncdate: SYNCDATE, refused: true }),
      true,
    ],
    ['is not when only the phone has none', () => Object.assign([], { syncdate: SYNCDATE }), false],
  ])('%s, with all that could be done with it', async (_, answer, gone) => {
    call.mockImplementation(() => Promise.resolve(answer()));
    const read = async (server: OdooProvider) => (await server.call<Lead[]>('crm.lead', 'read', [], {}))[0];
    const record = make({ reading: { read }, buttons: () => [editButton(vi.fn())], actions });
    await enter();
    TestBed.inject(Saves).note();
    await enter();
    const left = record.buttons().length + record.actions().length;
    expect([record.gone(), record.warns(), left]).toEqual(gone ? [true, false, 0] : [false, true, 2]);
    expect(loadings.showError).not.toHaveBeenCalled();
  });

  it('a record that was opened by its id loads, fails and can be tried again', async () => {
    const reads = vi.fn(read).mockRejectedValueOnce(new Error('no'));
    const record = make({
      data: signal(undefined),
      dataId: signal(4),
      itemsPages: undefined,
      reading: { read: reads },
    });
    host.dispatchEvent(new CustomEvent('ionViewWillEnter'));
    expect(record.absent()).toBe('loading');
    await settle();
    expect(record.absent()).toBe('failed');
    void record.refresh();
    expect(asked[0]?.id).toBe(4);
    await asked[0]!.answer({ id: 4, name: 'four' });
    expect(record.data()?.name).toBe('four');
  });

  it('a page without a record reads nothing, leaves the flag alone, and may close', async () => {
    const config = TestBed.inject(LocalConfigProvider);
    config.setFlag('changed', true);
    make({ data: signal(undefined), reread: { flag: 'changed' }, closesWithoutRecord: true });
    await enter();
    expect([asked, config.getFlag('changed'), close.mock.calls.length]).toEqual([[], true, 1]);
  });

  it('the pager passes a record that is gone', async () => {
    const reads = vi.fn(read).mockRejectedValueOnce(refused);
    const record = make({ itemsPages: signal([1, 2, 4, 3]), reading: { read: reads } });
    await enter();
    void record.step.step(true);
    await settle();
    await asked[0]!.answer(undefined);
    await asked[1]!.answer({ id: 3, name: 'three' });
    expect([record.data()?.name, record.step.ids(), loadings.showError.mock.calls]).toEqual(['three', [1, 3], []]);
  });
});

it('later reads join the record one after the other, stay when they fail, and never reach its neighbour', async () => {
  const steps: { resolve: (ids: number[]) => void; reject: (error: Error) => void }[] = [];
  const reads = {
    steps: () => new Promise((resolve, reject) => steps.push({ resolve, reject })),
    users: after('steps', (_, ids: number[]) => Promise.resolve(ids.map((id) => `user ${id}`))),
  };
  const record = make({ later: { reads, tell: true } });
  await enter();
  steps[0]!.resolve([7]);
  await settle();
  const landed = { steps: [7], users: ['user 7'] };
  expect(record.data()?.ids).toEqual(landed);

  await enter();
  await asked[0]!.answer({ id: 1, name: 'one, changed' });
  steps[1]!.reject(new Error('no'));
  await settle();
  expect([record.data()?.ids, loadings.showError.mock.calls.length]).toEqual([landed, 1]);

  TestBed.inject(Saves).note();
  await enter();
  await asked[1]!.answer({ id: 1, name: 'one, saved' });
  steps[2]!.reject(new Error('no'));
  await settle();
  expect(record.data()?.ids).toEqual({}); // what was there is of before the save

  await enter();
  await asked[2]!.answer({ id: 1, name: 'one' });
  void record.step.step(true);
  await asked[3]!.answer({ id: 2, name: 'two' });
  steps[3]!.resolve([8]);
  await settle();
  expect(record.data()).toEqual({ id: 2, name: 'two' });
});

describe('an action', () => {
  const work = vi.fn<(record: Lead, typed: string) => Promise<unknown>>();
  let record: RecordView<Lead>;

  beforeEach(async () => {
    record = make();
    await enter();
  });

  it('sends nothing when its question is declined, takes an empty text, and is the last on a page that closes', async () => {
    loadings.confirm.mockResolvedValue(false);
    ask.mockResolvedValueOnce(null).mockResolvedValue('');
    expect(await record.act(work, { confirm: { title: 'DELETE', text: 'SURE' } })).toBe(false);
    expect(await record.act(work, { prompt: 'REASON', done: 'close' })).toBe(false);
    expect(await record.act(work, { prompt: 'REASON', done: 'close' })).toBe(true);
    await record.act(work);
    expect([work.mock.calls, close.mock.calls.length, asked]).toEqual([[[record.data(), '']], 1, []]);
  });

  it('offers again what was typed for it, on the same record, until it has succeeded', async () => {
    ask.mockResolvedValue('Too dear');
    work.mockRejectedValueOnce(new Error('no')).mockResolvedValue(true);
    const decline = () => record.act(work, { prompt: 'REASON', done: {} });
    void decline();
    await settle();
    await asked[0]!.answer({ id: 1, name: 'one, changed' });
    void record.step.step(true);
    await asked[1]!.answer({ id: 2, name: 'two' });
    await decline();
    void record.step.step(false);
    await asked[2]!.answer({ id: 1, name: 'one' });
    for (const _ of [1, 2]) await decline();
    expect(ask.mock.calls.map(([, value]) => (value as string) || '')).toEqual(['', '', 'Too dear', '']);
  });

  it('changes the record on the phone, unless the server answers false', async () => {
    const options = { falseFails: true, done: { name: 'locked' } };
    work.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
    void record.act(work, options);
    await settle();
    expect([record.data()?.name, loadings.showError.mock.calls.length]).toEqual(['one', 1]);
    await asked[0]!.answer({ id: 1, name: 'one' });
    await record.act(work, options);
    expect([record.data()?.name, asked.length, record.outdated()]).toEqual(['locked', 1, false]);
  });

  it('reads again when its notice is closed, and not after a failure that says nothing of the record', async () => {
    let closeNotice = (_?: unknown): void => undefined;
    loadings.alert.mockResolvedValue({ closed: new Promise((resolve) => (closeNotice = resolve)) });
    record.segment.set('msg');
    void record.act(work, { notice: { title: 'TICKET', text: 'YOURS' }, segment: 'info' });
    await settle();
    expect(asked).toEqual([]);
    closeNotice();
    await settle();
    expect([asked.length, record.segment()]).toEqual([1, 'info']);
    await asked[0]!.answer({ id: 1, name: 'one' });

    for (const failure of [new TimeoutFailure(), new MissingEntry('NO_LINES')])
      // neither left the phone
      await record.act(() => Promise.reject(failure));
    expect([asked.length, record.outdated()]).toEqual([1, false]);
  });
});
