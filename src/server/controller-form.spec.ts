import { controllerForm, LIST_KEYS } from './controller-form';
import { imageAddress } from './image-address';

it('writes the keys of a form in the order of the route, and only those with a value', () => {
  const values = {
    step: 10,
    business_type: 'notary_office',
    page: 0,
    sorting: '',
    fields: { items: ['name'], pager: [] },
    search: [],
    more: 1,
  };
  const form = controllerForm([...LIST_KEYS, 'business_type'], values);
  expect(Object.entries(form)).toEqual([
    ['search', '[]'],
    ['fields', '{"items":["name"],"pager":[]}'],
    ['step', '10'],
    ['business_type', 'notary_office'],
  ]);
});

it.each([
  [[], 'image'],
  [[80], 'image/80x80'],
  [[140, 0], 'image/140x0'],
  [[0, 150], 'image/48x48'],
])('asks for a picture of the size %j', (size, end) => {
  const config = { getServer: () => 'https://one.example/' };
  expect(imageAddress(config, 'res.partner', 7, 'image', ...size)).toBe(
    `https://one.example/web/image/res.partner/7/${end}`,
  );
});
