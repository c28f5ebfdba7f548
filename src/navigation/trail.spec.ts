/*
 * Tests `Trail` on the window's real history, with mocks as steps and a plain object in place of
 * the stacks. The browser answers `back` and `go` only later, by a popstate event, so the
 * expectations wait with `eventually`. The listeners of each trail are taken off the window after
 * its test, or it would go on answering the events of the next one.
 */
import { TestBed } from '@angular/core/testing';
import { eventually } from '../testing/eventually';
import { Stacks } from './stacks';
import { Trail } from './trail';

let stop: () => void;

beforeEach(() => {
  const listen = vi.spyOn(window, 'addEventListener');
  // A listener is only found again with the same `capture` flag, hence the recorded options. This
  // reads the calls from the spy, so it has to run before the mocks are restored.
  stop = () => listen.mock.calls.forEach(([type, listener, options]) => removeEventListener(type, listener, options));
});

afterEach(() => {
  stop();
  vi.restoreAllMocks();
});

const entry = () => (history.state as { step: number }).step;

function trailOf(stacks = { top: 'HomePage' }): Trail {
  TestBed.configureTestingModule({ providers: [{ provide: Stacks, useValue: stacks }] });
  return TestBed.inject(Trail);
}

it('a change that the browser refuses is made up for by the next one', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const trail = trailOf();
  const [first, second] = [{ undo: vi.fn() }, { undo: vi.fn() }];
  vi.spyOn(history, 'pushState').mockImplementationOnce(() => {
    throw new DOMException('Too many changes', 'SecurityError');
  });
  trail.forward(first);
  trail.forward(second);
  // The refused change leaves the trail at 0 with two steps, so its next run adds the entries 1
  // and 2 together.
  await eventually(() => expect(entry()).toBe(2));
  history.back();
  await eventually(() => expect(second.undo).toHaveBeenCalledOnce());
  expect(first.undo).not.toHaveBeenCalled();
});

// what a screen reader presses sends a click alone
it.each(['pointerup', 'click'])('after Back, what comes by itself gets its entry with the next %s', async (touch) => {
  const trail = trailOf();
  const [page, form, alert, late] = Array.from({ length: 4 }, () => ({ undo: vi.fn() }));
  for (const step of [page!, form!]) trail.forward(step);
  await eventually(() => expect(entry()).toBe(2));
  history.back();
  await eventually(() => expect(form!.undo).toHaveBeenCalledOnce());
  const add = vi.spyOn(history, 'pushState');
  // Back led from entry 2 to 1 and no touch has followed, so the alert becomes a second step
  // without an entry.
  trail.forward(alert!);
  for (const key of ['Escape', 'Alt']) dispatchEvent(new KeyboardEvent('keydown', { key })); // as in Alt + Left
  // Goes from entry 1 to 0. That is one step back, so the last step is undone, the alert, though
  // the entry was made for the page.
  history.back();
  await eventually(() => expect(alert!.undo).toHaveBeenCalledOnce());
  expect(page!.undo).not.toHaveBeenCalled();

  trail.forward(late!);
  await eventually(() => expect(entry()).toBe(0));
  expect(add).not.toHaveBeenCalled();
  // Two steps, page and late, now stand against entry 0: the touch lets both entries be added.
  dispatchEvent(new Event(touch));
  await eventually(() => expect(entry()).toBe(2));
});

it('address and Back go on working after more steps than the browser keeps', async () => {
  const KEPT = 5;
  const go = history.go.bind(history);
  const length = vi.spyOn(history, 'length', 'get').mockReturnValue(KEPT);
  // Does nothing when asked to go too far, so no popstate comes and a trail that waited for one
  // would hang.
  vi.spyOn(history, 'go').mockImplementation((entries = 0) => (-entries < KEPT ? go(entries) : undefined));
  const stacks = { top: 'HomePage' };
  const trail = trailOf(stacks);

  const steps = Array.from({ length: 8 }, () => ({ undo: vi.fn() }));
  for (const step of steps) trail.forward(step);
  await eventually(() => expect(location.pathname).toBe('/home'));
  stacks.top = 'LoginPage';
  // Eight steps go, but with a length of 5 only 4 entries can lie behind: the trail asks for -4
  // and counts itself at 0.
  trail.forget(steps);
  await eventually(() => expect(location.pathname).toBe('/login'));

  length.mockRestore();
  // Puts the top page back as a closing page would, since the trail takes the address from there.
  const terms = { undo: vi.fn(() => (stacks.top = 'LoginPage')) };
  stacks.top = 'TermPage';
  trail.forward(terms);
  await eventually(() => expect(location.pathname).toBe('/term'));
  history.back();
  await eventually(() => expect(terms.undo).toHaveBeenCalledOnce());
  for (const { undo } of steps) expect(undo).not.toHaveBeenCalled();
});
