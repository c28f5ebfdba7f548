import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { ChangedMeanwhile, HttpFailure, ServerFailure } from '../server/failures';
import { eventually } from '../testing/eventually';
import { Loadings } from './loadings';
import { OneAtATime } from './one-at-a-time';
import { Overlays } from './overlays';

const shown: string[] = [];
let closed = Promise.resolve();
const overlay = { present: vi.fn(), dismiss: vi.fn(), onDidDismiss: vi.fn(), onWillDismiss: () => closed };
const overlays = {
  loadings: { create: () => overlay },
  alerts: { create: ({ message }: { message: string }) => shown.push(message) && overlay },
};

function sender(useFactory: () => unknown = () => overlays): OneAtATime {
  shown.length = 0;
  TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: Overlays, useFactory }] });
  return TestBed.runInInjectionContext(() => new OneAtATime());
}

const failing = (error: unknown) => vi.fn<() => Promise<void>>().mockRejectedValue(error);
const lostWrite = Object.assign(new HttpFailure('/', 0, ''), { writeSent: true });
const tooLarge = new HttpFailure('/', 413, '');
const noRight = { fullTrace: { data: { exception_type: 'access_error', message: 'Sales only' } } };

it.each([
  [noRight, 'COMUN_LOADING_DATA_ERROR_ACCESS', 'Sales only'],
  [{ data: { message: 'No stock' } }, 'No stock', 'No stock'],
  ['Too late', 'Too late', 'COMUN_LOADING_DATA_ERROR'],
  [lostWrite, 'COMUN_MAYBE_SAVED', 'COMUN_MAYBE_SAVED'],
  [new HttpFailure('/', 500, ''), 'COMUN_SERVER_ERROR', 'COMUN_SERVER_ERROR'],
  [tooLarge, 'COMUN_FILE_TOO_LARGE', 'COMUN_FILE_TOO_LARGE'],
])('the full and the short alert tell %j', async (error, full, short) => {
  const sending = sender();
  await sending.run(failing(error));
  await sending.run(failing(error), { alert: 'short' });
  expect(shown).toEqual([full, short]);
});

it("tells a failure in the place's own words, unless they would not be true", async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const sending = sender();
  const sessionOver = new ServerFailure('session_expired', '', {});
  for (const error of [noRight, lostWrite, tooLarge, sessionOver, new ChangedMeanwhile('Changed')]) {
    await sending.run(failing(error), { failure: 'Not shared' });
  }
  const others = ['COMUN_MAYBE_SAVED', 'COMUN_FILE_TOO_LARGE', 'COMUN_SIGN_IN_FIRST', 'Changed'];
  expect(shown).toEqual(['Not shared', ...others]);
});

it('says nothing twice at the same time, but again once it was read', async () => {
  let read = (): void => undefined;
  closed = new Promise((resolve) => (read = resolve));
  const marking = sender();
  const opening = TestBed.runInInjectionContext(() => new OneAtATime());
  await Promise.all([marking, opening].map((work) => work.run(failing('No line'))));
  expect(shown).toEqual(['No line']);
  read();
  closed = Promise.resolve();
  await closed;
  await opening.run(failing('No line'));
  expect(shown).toEqual(['No line', 'No line']);
});

it('tells no lost answer of a button that only asks as a write', async () => {
  const sending = sender();
  await sending.run(failing(Object.assign(new HttpFailure('/', 0, ''), { writeSent: true })), { reads: true });
  expect(shown).toEqual(['COMUN_LOADING_DATA_ERROR']);
});

it('stays locked until what follows a success is over, and nothing follows a failure', async () => {
  const sending = sender();
  let leave = (): void => undefined;
  const done = vi.fn(() => new Promise<void>((resolve) => (leave = resolve)));
  await sending.run(failing('No'), { done });
  expect(done).not.toHaveBeenCalled();

  const send = vi.fn(() => Promise.resolve(7));
  const first = sending.run(send, { done });
  await eventually(() => expect(done).toHaveBeenCalledWith(7));
  await sending.run(send, { done });
  expect([send.mock.calls.length, sending.busy()]).toEqual([1, true]);
  leave();
  expect([await first, sending.busy()]).toEqual([7, false]);
});

it('sends, and tells a failure, also when the overlays cannot be loaded', async () => {
  const alert = vi.spyOn(window, 'alert').mockImplementation(() => undefined);
  const sending = sender(() => {
    throw new Error('No code');
  });
  await sending.run(failing('Too late'));
  expect(alert).toHaveBeenCalledExactlyOnceWith('Too late');
});

it.each([
  ['ok', true],
  ['cancel', false],
  ['backdrop', false], // a tap beside it
])('a question that closes by "%s" is agreed to: %s', async (role, agreed) => {
  const alert = { present: vi.fn(), onDidDismiss: () => Promise.resolve({ role }) };
  const useValue = { alerts: { create: () => alert } };
  TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: Overlays, useValue }] });
  expect(await TestBed.inject(Loadings).confirm('Delete?')).toBe(agreed);
});
