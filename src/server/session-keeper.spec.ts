/*
 * Drives SessionKeeper with hand-made promises, so that each test decides when a sign-in ends or a
 * look at the session is answered. The first two tests change the owner while a sign-in hangs,
 * before the first attempt and after it. The last one logs the order of looks and sends.
 */
import { SessionKeeper } from './session-keeper';
import { eventually } from '../testing/eventually';

it('does not send what waits for a sign-in once somebody else has come', async () => {
  const keeper = new SessionKeeper(() => 's1', vi.fn());
  let finish: (renewed: boolean) => void = () => undefined;
  keeper.signInAgain = () => new Promise((resolve) => (finish = resolve));
  void keeper.renew();
  const attempt = vi.fn();
  const sending = keeper.send(attempt, () => Promise.resolve(false));
  keeper.changeOwner();
  finish(true);
  await expect(sending).rejects.toThrow('The account has changed meanwhile');
  expect(attempt).not.toHaveBeenCalled();
});

it('nor does it repeat what found its session ended', async () => {
  const keeper = new SessionKeeper(() => 's1', vi.fn());
  let finish: (renewed: boolean) => void = () => undefined;
  keeper.signInAgain = () => new Promise((resolve) => (finish = resolve));
  const attempt = vi.fn(() => Promise.resolve('ended'));
  const sending = keeper.send(attempt, () => Promise.resolve(true));
  await eventually(() => expect(attempt).toHaveBeenCalledOnce());
  // Lets `send` get past `foundEnded` and ask for the sign-in; until then `finish` is still the
  // empty function.
  await Promise.resolve();
  keeper.changeOwner();
  finish(true);
  expect(await sending).toBe('ended');
  expect(attempt).toHaveBeenCalledOnce();
});

it('looks at a doubted session before it sends, until the look is answered', async () => {
  const asked: string[] = [];
  const look = vi.fn(() => Promise.resolve(asked.push('look') > 0));
  const keeper = new SessionKeeper(() => 's1', look);
  const send = (name: string) => keeper.send(() => Promise.resolve(asked.push(name)), vi.fn());
  keeper.doubt();
  // This failed look logs nothing and leaves the doubt, so `a` goes out unchecked; `b` and `c`
  // then share one look.
  look.mockRejectedValueOnce(new Error('no line'));
  await send('a');
  await Promise.all([send('b'), send('c')]);
  await send('d');
  expect(asked).toEqual(['a', 'look', 'b', 'c', 'd']);
});
