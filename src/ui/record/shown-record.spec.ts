import { TestBed } from '@angular/core/testing';
import type { Coming } from './record-opener';
import { Loadings } from '../../navigation/loadings';
import { ThisPage } from '../../navigation/this-page';
import { ShownRecord } from './shown-record';

interface Row {
  id: number;
  name: string;
}

const read = vi.fn<(id: number, shown?: Row) => Promise<Row | undefined>>();
const close = vi.fn<ThisPage['close']>();
const showError = vi.fn();
const showLoading = vi.fn();
const dismissLoading = vi.fn();
const settled = () => new Promise((resolve) => setTimeout(resolve));
const whole = (id: number): Row => ({ id, name: `Whole ${id}` });
const failure = () => Promise.reject(new Error('gone'));
const coming = (
  record: Promise<Row | undefined>,
  ids: number[] = [],
  again = () => coming(record, ids),
): Coming<Row> => ({ record, itemsPages: Promise.resolve(ids), again });

let shown: ShownRecord<Row>;
const state = () => [shown.state(), shown.record()?.name, shown.step.position(), shown.step.ids().length];

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const loadings = { showLoading, dismissLoading, showError };
  TestBed.configureTestingModule({
    providers: [
      { provide: Loadings, useValue: loadings },
      { provide: ThisPage, useValue: { close } },
    ],
  });
  shown = TestBed.runInInjectionContext(() => new ShownRecord<Row>(read));
});

it('shows the row at once, then the record with its neighbours', async () => {
  shown.open({ id: 5, name: 'Row' }, [], { coming: coming(Promise.resolve(whole(5)), [4, 5]) });
  expect(state()).toEqual(['loading', 'Row', 0, 0]);
  await settled();
  expect(state()).toEqual(['whole', 'Whole 5', 2, 2]);
  expect(read).not.toHaveBeenCalled();
});

it.each([
  ['is still there', true, { coming: coming(Promise.resolve(undefined)) }, 1],
  ['is still there and reads for itself', true, {}, 1],
  ['was left meanwhile', false, { coming: coming(Promise.resolve(undefined)) }, 0],
])('closes a page that %s when there is no such record', async (_, there, more, alerts) => {
  close.mockResolvedValue(there);
  read.mockResolvedValue(undefined);
  shown.open({ id: 5, name: 'Row' }, [], more);
  await settled();
  expect(close).toHaveBeenCalledOnce();
  expect(showError).toHaveBeenCalledTimes(alerts);
});

it('keeps the row when the record cannot be read, and gets the neighbours, too, when it can', async () => {
  const good = () => coming(Promise.resolve(whole(5)), [4, 5]);
  shown.open({ id: 5, name: 'Row' }, [], { coming: coming(failure(), [], good) });
  await settled();
  expect(state()).toEqual(['failed', 'Row', 0, 0]);
  shown.again();
  expect(shown.state()).toBe('loading');
  await settled();
  expect(state()).toEqual(['whole', 'Whole 5', 2, 2]);
});

it('reads for itself what came without the rest, and keeps a whole record when a later reading fails', async () => {
  read.mockImplementation((id) => Promise.resolve(whole(id)));
  shown.open({ id: 5, name: 'Short' }, []);
  await settled();
  expect(state()).toEqual(['whole', 'Whole 5', 0, 0]);
  read.mockImplementation(failure);
  shown.again();
  await settled();
  expect(state()).toEqual(['whole', 'Whole 5', 0, 0]);
});

it('drops the answer for a record that was left for its neighbour', async () => {
  let answer = (_: Row): void => undefined;
  read.mockImplementation((id) => Promise.resolve(whole(id)));
  shown.open({ id: 5, name: 'Row' }, [5, 6], { coming: coming(new Promise((resolve) => (answer = resolve))) });
  await shown.step.step(true);
  answer(whole(5));
  await settled();
  expect(state()).toEqual(['whole', 'Whole 6', 2, 2]);
});

it('steps past a neighbour that is gone, and past one that cannot be read once that has been told', async () => {
  read.mockImplementation((id) => (id === 8 ? failure() : Promise.resolve(id === 6 ? undefined : whole(id))));
  shown.open(whole(5), [5, 6, 7, 8, 9], { whole: true });
  await shown.step.step(true);
  expect(state()).toEqual(['whole', 'Whole 7', 2, 4]);
  await shown.step.step(true);
  expect(state()).toEqual(['whole', 'Whole 7', 2, 4]);
  await shown.step.step(true);
  expect(state()).toEqual(['whole', 'Whole 9', 4, 4]);
  expect(showError).toHaveBeenCalledOnce();
});

it('a step that takes long ends with Back, and takes its overlay along in silence when the page is left', async () => {
  let answer = (_: Row): void => undefined;
  read.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  shown.open(whole(5), [5, 6], { whole: true });
  void shown.step.step(true);
  (showLoading.mock.lastCall as [string, boolean, () => void])[2]();
  expect(shown.step.busy()).toBe(false);
  answer(whole(6));
  await settled();
  expect(state()).toEqual(['whole', 'Whole 5', 1, 2]);

  let fail = (_: Error): void => undefined;
  read.mockReturnValue(new Promise((_, reject) => (fail = reject)));
  const step = shown.step.step(true);
  TestBed.resetTestingModule();
  await settled();
  expect(dismissLoading).toHaveBeenCalledOnce();
  fail(new Error('gone'));
  await step;
  expect(showError).not.toHaveBeenCalled();
});
