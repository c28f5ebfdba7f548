/*
 * Tests how Votes shows a vote or follow at once, settles it with the server's answer, and carries
 * it over to other copies of the record. The server calls and the error display are mocks, while
 * Votes itself is real. Some tests call it directly; others go through the vote bar, a record's
 * page or a paged list. Timing matters throughout: many checks run between a tap and its answer,
 * so a call without await is deliberate.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { ThisPage } from '../../navigation/this-page';
import { HttpFailure } from '../../server/failures';
import { AppEvents } from '../../session/app-events';
import { PagedRows } from '../../ui/list/paged-rows';
import { ShownRecord } from '../../ui/record/shown-record';
import { VotesProvider } from './get-data-votes';
import { VoteBar } from './vote-bar';
import { type Voted, Votes } from './votes';

const setVotes = vi.fn();
const setFollow = vi.fn();
const read = vi.fn();
const showError = vi.fn();
/**
 * A function, so that each call makes its own rejection; one promise rejected in advance could go
 * unhandled.
 */
const failure = () => Promise.reject(new Error('gone'));

beforeEach(() => {
  // Drops answers still queued as well as past calls, since a test may leave one unused. A mock
  // without an answer returns undefined, which is how setFollow succeeds in the tests that set
  // nothing for it.
  vi.resetAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: VotesProvider, useValue: { setVotes, setFollow, read } },
      { provide: Loadings, useValue: { showError } },
      { provide: ThisPage, useValue: {} },
    ],
  });
});

/**
 * Has the im_ flags; the tests with 'res.partner' use the iam_ ones.
 */
const post = (likes: number, dislikes: number, im_like: boolean, im_dislike: boolean) => ({
  id: 1,
  likes,
  dislikes,
  im_like,
  im_dislike,
});

// Each row has the vote, the record before and the record after. From 3 likes and 2 dislikes, a
// like gives 4 and 2; repeated, it is taken back, 2 and 2; in place of a dislike it moves one
// across, 4 and 1.
it.each([
  ['like', post(3, 2, false, false), post(4, 2, true, false)],
  ['like', post(3, 2, true, false), post(2, 2, false, false)],
  ['like', post(3, 2, false, true), post(4, 1, true, false)],
  ['dislike', post(3, 2, true, false), post(2, 3, false, true)],
  ['dislike', post(3, 2, false, true), post(3, 1, false, false)],
] as const)('a %s on %o shows at once and is taken back when it fails', async (type, record, after) => {
  setVotes.mockImplementation(failure);
  // The vote changes the record in place, so the old values have to be copied first.
  const before = { ...record };
  // Not awaited yet: the next check must see the record before the failure is handled.
  const vote = TestBed.inject(Votes).setVote(record, type, 'wall.news');
  expect(record).toEqual(after);
  await vote;
  expect(record).toEqual(before);
  expect(showError).toHaveBeenCalledOnce();
});

describe('a vote whose answer was lost', () => {
  // Unlike a plain error, writeSent leaves open whether the vote was counted, so the server has to
  // be asked before anything is sent again.
  const lost = Object.assign(new HttpFailure('/votes/set_vote/', 0, ''), { writeSent: true });
  const taken = { likes: 4, dislikes: 2, im_like: true, im_dislike: false };

  it('is told, and shows as the server has it', async () => {
    setVotes.mockRejectedValueOnce(lost);
    read.mockResolvedValueOnce({ id: 1, ...taken });
    const record = post(3, 2, false, false);
    await TestBed.inject(Votes).setVote(record, 'like', 'wall.news');
    expect(showError).toHaveBeenCalledExactlyOnceWith(lost);
    expect(record).toEqual({ id: 1, ...taken });
  });

  // The last number is how often the vote is sent in all. If the server has it, the first sending
  // is enough; if not, the third tap sends it a second time.
  it.each([
    ['has it', { id: 1, ...taken }, 1],
    ['has it not', post(5, 2, false, false), 2],
  ])('is not sent again before the server has said that it %s', async (_, found, sent) => {
    const votes = TestBed.inject(Votes);
    // The second answer is used just in the row where the vote is sent again, which is why the
    // likes end at 6 there and at 4 otherwise.
    setVotes.mockRejectedValueOnce(lost).mockResolvedValueOnce({ likes: 6, dislikes: 2 });
    // Each question to the server fails until one answer is queued below, which goes before this.
    read.mockImplementation(failure);
    const record = post(3, 2, false, false);
    const like = () => votes.setVote(record, 'like', 'wall.news');
    await like();
    await like(); // the server cannot be asked
    expect([setVotes.mock.calls.length, record]).toEqual([1, post(3, 2, false, false)]);
    read.mockResolvedValueOnce(found);
    await like();
    expect([setVotes.mock.calls.length, record.im_like]).toEqual([sent, true]);
    expect(record.likes).toBe(sent === 1 ? 4 : 6);
  });
});

it('the bar shows the vote, then what the server counted, and sends one vote at a time', async () => {
  // Replaced by the resolve function of the latest request, so the test decides when the server
  // answers.
  let answer = (_: object): void => undefined;
  setVotes.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const record: Voted = { id: 7, likes: 3, dislikes: 2, views: 9, iam_like: false, iam_dislike: false };
  const bar = TestBed.createComponent(VoteBar);
  bar.componentRef.setInput('record', record);
  bar.componentRef.setInput('model', 'res.partner');
  const shown = async () => {
    await bar.whenStable();
    const element = bar.nativeElement as HTMLElement;
    // Joins the numbers in the order of the template, likes, dislikes and views, followed by the
    // pressed state of both buttons.
    return [
      element.textContent.match(/\d+/g)?.join(),
      ...[...element.querySelectorAll('button')].map((button) => button.ariaPressed),
    ];
  };
  const [like, dislike] = (bar.nativeElement as HTMLElement).getElementsByTagName('button');
  expect(await shown()).toEqual(['3,2,9', 'false', 'false']);
  like!.click();
  // Tapped while the like is still unanswered, so it must neither change the bar nor be sent.
  dislike!.click();
  expect(await shown()).toEqual(['4,2,9', 'true', 'false']);
  // Differs from the 4 and 2 on show, to prove that the server's counts replace the guess.
  answer({ likes: 8, dislikes: 1 });
  // A timer runs after the waiting promise callbacks, so the answer has been dealt with by then.
  await new Promise((resolve) => setTimeout(resolve));
  expect(await shown()).toEqual(['8,1,9', 'true', 'false']);
  dislike!.click();
  // Two calls for three taps: the dislike listed is the one made after the answer.
  expect(setVotes.mock.calls).toEqual([
    [7, 'like', 'res.partner'],
    [7, 'dislike', 'res.partner'],
  ]);
});

it('following goes beside a vote, and back when it fails', async () => {
  setVotes.mockResolvedValue({ likes: 1, dislikes: 0 });
  setFollow.mockImplementation(failure);
  const record = { id: 7, likes: 0, dislikes: 0, follow_me: true, follow_me_count: 5 };
  const votes = TestBed.inject(Votes);
  // Both start before either is answered, so undoing the follow must leave the vote's fields
  // alone.
  const done = Promise.all([votes.setFollow(record), votes.setVote(record, 'like', 'res.partner')]);
  expect(record).toMatchObject({ follow_me: false, follow_me_count: 4, likes: 1 });
  await done;
  expect(record).toMatchObject({ follow_me: true, follow_me_count: 5, likes: 1, iam_like: true });
});

it('a vote on a record shows wherever the record stood before, and not on what is read later', async () => {
  setVotes.mockResolvedValue({ likes: 6, dislikes: 2 });
  const votes = TestBed.inject(Votes);
  // Hides the mock of the same name within this test and makes a fresh copy of record 7 each time.
  const read = (likes: number) => ({ id: 7, likes, dislikes: 2, iam_like: false, iam_dislike: false });
  const inList = votes.watch(read(3), 'res.partner');
  const otherKind = votes.watch(read(3), 'product.product');
  await votes.setVote(votes.watch(read(5), 'res.partner'), 'like', 'res.partner');
  // The copy in the list was read with 3 likes, and the vote was cast on another with 5; both now
  // go by the answer, 6. The same id under another model keeps its 3, and a copy first seen after
  // the vote keeps its 9.
  expect(votes.watch(inList, 'res.partner')).toEqual({ ...read(6), iam_like: true });
  expect(votes.watch(otherKind, 'product.product')).toEqual(read(3));
  expect(votes.watch(read(9), 'res.partner')).toEqual(read(9));

  // The list's copy already counts as liked through the other one, so this like takes the vote
  // back.
  await votes.setVote(inList, 'like', 'res.partner');
  expect(setVotes).toHaveBeenCalledTimes(2);
  expect(inList.iam_like).toBe(false);
});

it('a vote that is answered after its user has gone shows to nobody', async () => {
  const votes = TestBed.inject(Votes);
  const next = votes.watch(post(3, 2, false, false), 'wall.news');
  for (const answer of [() => Promise.resolve({ likes: 4, dislikes: 2 }), failure]) {
    setVotes.mockImplementationOnce(answer);
    const vote = votes.setVote(post(5, 5, false, true), 'like', 'wall.news');
    // Published before the vote is awaited, so the answer, good or bad, arrives when the session
    // is over.
    TestBed.inject(AppEvents).publish('session:ended', { update: true });
    await vote;
    expect(votes.watch(next, 'wall.news')).toEqual(post(3, 2, false, false));
  }
  expect(showError).not.toHaveBeenCalled();
});

describe('a read', () => {
  const person = () => ({ id: 7, likes: 3, dislikes: 0, iam_like: false, follow_me: false, follow_me_count: 1 });
  type Person = ReturnType<typeof person> & { syncdate?: string };

  // Shows one person at once while answer is still being read. It returns a function because the
  // record on show is replaced when the answer comes.
  function page(answer: Promise<Person>) {
    const shown = TestBed.runInInjectionContext(() => new ShownRecord(() => answer));
    shown.open(person(), []);
    return () => shown.record()!;
  }

  // Does the same for a list. The restart is not awaited, so the row set here stays on show until
  // answer comes, and syncdate is passed beside the rows.
  function list(answer: Promise<Person>) {
    const rows = new PagedRows(async () => ({ rows: [await answer], last: true, syncdate: (await answer).syncdate }));
    rows.rows.set([person()]);
    void rows.restart({ keep: true });
    return () => rows.rows()[0]!;
  }

  it.each([page, list])('that was under way wipes neither a like nor a follow: %o', async (screen) => {
    setVotes.mockResolvedValue({ likes: 4, dislikes: 0 });
    const votes = TestBed.inject(Votes);
    let answer = (_: Person): void => undefined;
    const record = screen(new Promise((resolve) => (answer = resolve)));
    const watched = () => votes.watchFollow(votes.watch(record(), 'res.partner'));
    await votes.setVote(watched(), 'like', 'res.partner');
    await votes.setFollow(watched());
    // Holds the state from before both taps, 3 likes and 1 follower, as a read that set out
    // earlier would.
    const late = person();
    answer(late);
    await new Promise((resolve) => setTimeout(resolve));
    // The late object itself must be on the screen, corrected in place to 4 likes and 2 followers.
    expect(watched()).toBe(late);
    expect(late).toMatchObject({ likes: 4, iam_like: true, follow_me: true, follow_me_count: 2 });
  });

  it.each([page, list])('that the phone answers is asked about before it is turned round: %o', async (screen) => {
    const record = screen(Promise.resolve({ ...person(), syncdate: '26/12/2026 08:34 PM' }));
    await new Promise((resolve) => setTimeout(resolve));
    // The stored copy says not followed, but the server says followed already. The first tap
    // therefore sends nothing and just takes this over; the second unfollows without asking again.
    read.mockResolvedValueOnce({ follow_me: true, follow_me_count: 8 }); // on another phone
    const votes = TestBed.inject(Votes);
    await votes.setFollow(record());
    expect([setFollow.mock.calls.length, record()]).toEqual([0, expect.objectContaining({ follow_me: true })]);
    await votes.setFollow(record());
    expect([setFollow.mock.calls.length, record().follow_me, read.mock.calls.length]).toEqual([1, false, 1]);
  });

  it('that the phone answers is asked about also after an earlier tap', async () => {
    const votes = TestBed.inject(Votes);
    // Sends the one follow that is counted at the end. The tap after the stored read finds the
    // follow already gone and sends nothing more.
    await votes.setFollow(person());
    const record = list(Promise.resolve({ ...person(), syncdate: '26/12/2026 08:34 PM' }));
    await new Promise((resolve) => setTimeout(resolve));
    read.mockResolvedValueOnce({ follow_me: false, follow_me_count: 1 }); // taken back on another phone
    await votes.setFollow(votes.watchFollow(record()));
    expect([setFollow.mock.calls.length, record().follow_me]).toEqual([1, false]);
  });

  it.each([page, list])('that the phone answers undoes nothing that the server has said later: %o', async (screen) => {
    setVotes.mockResolvedValue({ likes: 4, dislikes: 0 });
    const votes = TestBed.inject(Votes);
    const shown = async (answer: Person) => {
      const record = screen(Promise.resolve(answer));
      await new Promise((resolve) => setTimeout(resolve));
      return votes.watch(record(), 'res.partner');
    };
    // Makes a new object each time, since a record on show can be changed in place.
    const stored = () => ({ ...person(), syncdate: '26/12/2026 08:34 PM' });
    await votes.setVote(person(), 'like', 'res.partner');
    expect(await shown(stored())).toMatchObject({ likes: 4, iam_like: true });
    // Without a syncdate this is the server's own later word, so it replaces the vote's result,
    // and the stored 3 cannot undo it afterwards.
    expect(await shown({ ...person(), likes: 9 })).toMatchObject({ likes: 9, iam_like: false });
    expect(await shown(stored())).toMatchObject({ likes: 9, iam_like: false });
    TestBed.inject(AppEvents).publish('session:ended', { update: true });
    // Once the session has ended nothing is remembered to correct the stored copy, so its own 3
    // shows.
    expect(await shown(stored())).toMatchObject({ likes: 3 });
  });
});
