import { ArrayTool } from './array-tool';
import { OdooTool } from './odoo-tool';

const set = (...ids: unknown[]) => [[6, false, ids]];

describe('updatePreparateData', () => {
  const UNCHANGED = Symbol('unchanged');
  const cases: [old: unknown, now: unknown, sent: unknown][] = [
    ['a', 'a', UNCHANGED],
    [7, '7', UNCHANGED],
    [true, 1, UNCHANGED],
    [false, 0, UNCHANGED],
    [false, '', UNCHANGED],
    [false, '0', '0'],
    ['0', false, false],
    ['a', '', ''],
    [null, 0, 0],
    [undefined, null, UNCHANGED],
    [[1, 2], [1, 2], UNCHANGED],
    [[1, 2], [2, 1], set(2, 1)],
    [false, [], set()],
    [undefined, [3], set(3)],
    [[[1, 'One']], [1], UNCHANGED],
    [
      [1],
      [
        [1, 'One'],
        [2, 'Two'],
      ],
      set(1, 2),
    ],
    [[7, 'Seven'], 7, UNCHANGED],
    [7, [8, 'Eight'], 8],
  ];

  it.each(cases)('%j changed to %j sends %j', (old, now, sent) => {
    const values = OdooTool.updatePreparateData({ id: 1, field: old }, { id: 1, field: now, ids: {}, syncdate: 'x' });
    expect(values).toEqual(sent === UNCHANGED ? { id: 1 } : { id: 1, field: sent });
  });
});

it('prepares a create', () => {
  const data = { id: 1, ids: 2, tag_ids: [3], none: [], off: false, syncdate: 'x', price: '4.5', empty: null };
  expect(OdooTool.savePreparateData(data, ['price', 'empty'])).toEqual({
    id: 1,
    ids: 2,
    tag_ids: set(3),
    none: set(),
    off: false,
    price: 4.5,
    empty: 0,
  });
  expect(data.tag_ids).toEqual([3]);
  expect(OdooTool.objectRemoveFalse({ a: false, b: 0, c: '', d: null })).toEqual({ b: 0, c: '', d: null });
});

it('counts channels with unread messages', () => {
  const [read, unread] = [{ message_unread_counter: 0 }, { message_unread_counter: 3 }];
  const slots = { channel_direct_message: [read, unread], channel_channel: [], channel_private_group: [unread] };
  expect(OdooTool.countUnreadChat(slots)).toBe(2);
});

it('finds and reshapes records and ids', () => {
  const pairs: [number, string][] = [
    [5, 'Five'],
    [7, 'Seven'],
  ];
  expect(ArrayTool.getItemIndexByAttId0(pairs, '7')).toBe(1);
  expect(ArrayTool.getItemByAttId0(pairs, 8)).toBeUndefined();
  expect(ArrayTool.getItem([7], '7')).toBeUndefined();
  expect(ArrayTool.removeItem([7, 8, 7], '7')).toEqual([8]);
  expect(ArrayTool.removeItem([{ id: 7 }, { id: 8 }], '7', 'id')).toEqual([{ id: 8 }]);
  expect(ArrayTool.getArrayItemsOnlyFirstPositionForPELQUINTAX([[6, false, [1]], [5, 'Five'], 4])).toEqual([
    [6, false, [1]],
    5,
    4,
  ]);
  expect(
    ArrayTool.removeDuplicates(
      [
        { a: 1, b: 1 },
        { a: 1, b: 2 },
        { a: 2, b: 3 },
      ],
      'a',
    ),
  ).toEqual([
    { a: 1, b: 1 },
    { a: 2, b: 3 },
  ]);
  expect(ArrayTool.sortItemByObjectAndAtt([{ n: 10 }, { n: 9 }], 'n')).toEqual([{ n: 9 }, { n: 10 }]);
  expect(ArrayTool.getListofAtt([{ n: 0 }, { n: 2 }, { n: null }], 'n')).toEqual([2]);
  expect(ArrayTool.changeServerIdToLocalId({ partner_id: [3, 'Ana'], tag_ids: [1, 2], user_id: false })).toEqual({
    partner_id: 3,
    tag_ids: [1, 2],
    user_id: false,
  });
});
