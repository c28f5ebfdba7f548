import { TestBed } from '@angular/core/testing';
import { eventually } from '../testing/eventually';
import { Stacks } from './stacks';
import { Trail } from './trail';

afterEach(() => vi.restoreAllMocks());

it('address and Back go on working after more steps than the browser keeps', async () => {
  const KEPT = 5;
  const go = history.go.bind(history);
  const length = vi.spyOn(history, 'length', 'get').mockReturnValue(KEPT);
  vi.spyOn(history, 'go').mockImplementation((entries = 0) => (-entries < KEPT ? go(entries) : undefined));
  const stacks = { top: 'HomePage' };
  TestBed.configureTestingModule({ providers: [{ provide: Stacks, useValue: stacks }] });
  const trail = TestBed.inject(Trail);

  const steps = Array.from({ length: 8 }, () => ({ undo: vi.fn() }));
  for (const step of steps) trail.forward(step);
  await eventually(() => expect(location.pathname).toBe('/home'));
  stacks.top = 'LoginPage';
  trail.forget(steps);
  await eventually(() => expect(location.pathname).toBe('/login'));

  length.mockRestore();
  const terms = { undo: vi.fn(() => (stacks.top = 'LoginPage')) };
  stacks.top = 'TermPage';
  trail.forward(terms);
  await eventually(() => expect(location.pathname).toBe('/term'));
  history.back();
  await eventually(() => expect(terms.undo).toHaveBeenCalledOnce());
  for (const { undo } of steps) expect(undo).not.toHaveBeenCalled();
});
