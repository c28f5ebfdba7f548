/*
 * Drives PagedRows through its reader alone, without any component. Where the order of answers
 * matters, server() holds each read open until the test settles it; elsewhere the reader answers
 * at once from prepared pages. The tests look at the signals afterwards, and at the places asked
 * for, since a wrong offset or page would lose or repeat rows.
 */
import { HttpFailure, ServerFailure } from '../../server/failures';
import { eventually } from '../../testing/eventually';
import { PagedRows, type RowsPage, type RowsPlace, readPages, steady } from './paged-rows';

/** A server whose answers the test gives one by one, in any order. */
function server() {
  // One entry for each read, in the order of asking: asked[0] is the first, whichever is answered
  // first.
  const asked: {
    place: RowsPlace;
    answer(page: RowsPage<string>): Promise<void>;
    fail(why?: Error): Promise<void>;
  }[] = [];
  // A timer runs after the pending promise callbacks, so load() has taken the answer or the
  // failure by the time this resolves.
  const settle = () => new Promise<void>((resolve) => setTimeout(resolve));
  const list = new PagedRows<string>(
    (place) =>
      new Promise((resolve, reject) =>
        asked.push({
          place,
          answer: (page) => (resolve(page), settle()),
          fail: (why = new Error('gone')) => (reject(why), settle()),
        }),
      ),
  );
  return { asked, list };
}

describe('PagedRows', () => {
  beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => undefined));

  it('reads pages one at a time until the last', async () => {
    const { asked, list } = server();
    expect(list.state()).toBe('loading');
    void list.restart();
    void list.next();
    // The reader is called synchronously within restart(), so loading is already set and next()
    // returns without asking.
    expect(asked).toHaveLength(1);
    await asked[0]!.answer({ rows: ['a', 'b'], total: 3, last: false });
    void list.next();
    void list.next();
    expect(asked.map(({ place }) => place)).toEqual([
      { page: 1, offset: 0 },
      { page: 2, offset: 2 },
    ]);
    await asked[1]!.answer({ rows: ['c'], last: true });
    await list.next();
    expect(asked).toHaveLength(2);
    // The second answer brings no total; the 3 from page 1 stays, because later pages replace it
    // only with a number above 0.
    expect([list.rows(), list.total(), list.more()]).toEqual([['a', 'b', 'c'], 3, false]);
  });

  it('drops answers to what was asked before a restart', async () => {
    const { asked, list } = server();
    void list.restart();
    void list.restart();
    await asked[1]!.answer({ rows: ['new'], last: true });
    // This answer belongs to the earlier run, so neither its row nor its claim that more follows
    // may count.
    await asked[0]!.answer({ rows: ['old'], last: false });
    expect(list.rows()).toEqual(['new']);
    expect(list.more()).toBe(false);
    void list.restart();
    void list.restart();
    // A superseded failure is dropped just as well: the fourth read is still under way, so the
    // state stays at loading.
    await asked[2]!.fail();
    expect(list.state()).toBe('loading');
    await asked[3]!.answer({ rows: [], total: 0, last: true });
    expect(list.state()).toBe('empty');
  });

  it('keeps the rows when a page fails, and reads that page again', async () => {
    const { asked, list } = server();
    void list.restart();
    await asked[0]!.fail();
    expect(list.state()).toBe('failed');
    // No page has been taken yet, so next() starts over at page 1 instead of asking for page 2.
    void list.next();
    await asked[1]!.answer({ rows: ['a'], last: false });
    void list.next();
    await asked[2]!.fail();
    expect([list.state(), list.rows(), list.failed()]).toEqual(['rows', ['a'], true]);
    void list.next();
    // The failed read did not advance the page: 1 + 1 is asked again, behind the one row that is
    // there.
    expect(asked[3]!.place).toEqual({ page: 2, offset: 1 });
  });

  it.each([
    ['a missing right', 'refused', new ServerFailure('AccessError', '', { data: { exception_type: 'access_error' } })],
    ["the server's own error", 'faulty', new ServerFailure('Odoo Server Error', '', {})],
    ['a broken server', 'faulty', new HttpFailure('/', 500, '')],
    ['a server that is just starting', 'faulty', new HttpFailure('/', 502, '')],
    ['a missing answer', 'failed', new HttpFailure('/', 0, '')],
  ])('says what has failed it: %s', async (_, state, why) => {
    const { asked, list } = server();
    void list.restart();
    await asked[0]!.fail(why);
    expect(list.state()).toBe(state);
  });

  // The second answer has no syncdate, which also has to clear the one left by the first.
  it('can keep the old rows on screen until the new ones are there', async () => {
    const { asked, list } = server();
    void list.restart();
    await asked[0]!.answer({ rows: ['a', 'b'], last: true, syncdate: '01/02/2026 10:00 AM' });
    void list.restart({ keep: true });
    expect(list.rows()).toEqual(['a', 'b']);
    expect(asked[1]!.place.shown).toBe(2);
    await asked[1]!.answer({ rows: ['c'], last: true });
    expect([list.rows(), list.syncdate()]).toEqual([['c'], '']);
  });

  it('takes no older answer of the phone for news after a write', async () => {
    const { asked, list } = server();
    const shown = () => [list.rows(), list.outdated(), list.stale()];
    void list.restart();
    await asked[0]!.answer({ rows: ['a'], last: true });
    void list.restart({ keep: true, changed: true });
    // A syncdate marks rows stored on the phone. While the list is outdated and has rows on
    // screen, load() treats such an answer as a failure, so 'a' stays and both flags are set.
    await asked[1]!.answer({ rows: ['older'], last: true, syncdate: '01/02/2026 10:00 AM' });
    expect(shown()).toEqual([['a'], true, true]);
    // Even without `changed`, the list remains outdated from the write until page 1 comes without
    // a syncdate.
    void list.restart({ keep: true });
    await asked[2]!.answer({ rows: ['b'], last: true });
    expect(shown()).toEqual([['b'], false, false]);
  });

  // Page 1 yields 1 and 2 with one repeat, so page 2 is asked at 2 + 1 = 3. That adds 3 and
  // another repeat, so page 3 is asked at 3 + 2 = 5. It brings nothing new, which ends the list,
  // and the third next() asks nothing.
  it('shows a record once, goes on behind what came twice, and stops when nothing new comes', async () => {
    const pages = [
      [1, 2, 2],
      [2, 3],
      [2, 3],
    ];
    const offsets: number[] = [];
    const list = new PagedRows(({ page, offset }) => {
      offsets.push(offset);
      return Promise.resolve({ rows: pages[page - 1]!.map((id) => ({ id })), last: false });
    });
    await list.restart();
    for (let turn = 0; turn < 3; turn++) await list.next();
    expect([list.rows().map(({ id }) => id), offsets, list.more()]).toEqual([[1, 2, 3], [0, 3, 5], false]);
  });

  it('loses no rows of a list that has grown since its last, short page was read', async () => {
    let all = ['c', 'd', 'e'];
    const list = new PagedRows<string>((place) =>
      readPages(place, (page) =>
        Promise.resolve({ rows: all.slice(page * 2 - 2, page * 2), last: page * 2 >= all.length }),
      ),
    );
    await list.restart();
    await list.next();
    // Two pages were on screen, so the restart reads a, b and c, d together and counts as page 2.
    // The next read is then page 3 with e; resuming elsewhere would skip or repeat rows.
    all = ['a', 'b', ...all];
    await list.restart({ keep: true });
    await list.next();
    expect(list.rows()).toEqual(all);
  });

  // With a screenful of 2, the first draw shows two rows and the next adds three, which makes
  // five. On the second read the limit starts from the five already drawn, not from 2.
  it('draws a screenful first, and takes no rows from the screen when it is read again', async () => {
    const list = new PagedRows(() => Promise.resolve({ rows: ['a', 'b', 'c', 'd', 'e'], last: true }), 2);
    await list.restart();
    expect(list.drawn()).toEqual(['a', 'b']);
    await eventually(() => expect(list.drawn()).toHaveLength(5));
    await list.restart({ keep: true });
    expect(list.drawn()).toHaveLength(5);
  });
});

// The empty list of answers proves that the second page really was read, so its total of 0 was
// seen and ignored.
it('keeps its total when a page past the end counts nothing', async () => {
  const answers = [
    { rows: [{ id: 1 }], total: 2, last: false },
    { rows: [], total: 0, last: true },
  ];
  const list = new PagedRows(() => Promise.resolve(answers.shift()!));
  await list.restart();
  await list.next();
  expect([answers.length, list.total()]).toEqual([0, 2]);
});

// Only a column named exactly id counts as a tie-break: partner_id does not, while id after a
// comma and a space does. An empty order stays empty.
it.each([
  ['', ''],
  ['partner_id ASC,name DESC', 'partner_id ASC,name DESC,id'],
  ['name, id desc', 'name, id desc'],
])('the order %j is sent as %j', (order, sent) => expect(steady(order)).toBe(sent));
