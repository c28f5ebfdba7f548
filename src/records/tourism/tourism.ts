// Another product line of the base package. This app has no pages for it: its links ask the server and open nothing.
import { controllerForm, type FieldList } from '../../server/controller-form';
import type { PageName } from '../../navigation/page-names';
import type { Opening } from '../../ui/record/record-opener';

const VOTES = ['likes', 'dislikes', 'views', 'iam_like', 'iam_dislike'];
const WHERE = ['state_id', 'country_id', 'zone_id', 'fahrenheit', 'celsius', 'website_url'];

const destinyModel = [
  ...[
    'name',
    'description',
    ...VOTES,
    'package_count_front',
    'excursion_count_front',
    'lodging_count_front',
    'place_count_front',
  ],
  ...[...WHERE, 'images'],
];
const placeModel = [
  ...[
    'name',
    'description',
    ...VOTES,
    'package_count_front',
    'lodging_count_front',
    'excursion_count_front',
    'place_count_front',
  ],
  ...[
    ...WHERE,
    'zoning',
    'social_value',
    'architectural_structure_id',
    'destiny_id',
    'resource_category_id',
    'street',
    'street2',
    'images',
  ],
];

const opening = (viewed: string, route: string, fields: Record<string, FieldList>, page: string): Opening => ({
  viewed,
  read: (server, id) => server.sendRequestNormal(`${route}${id}`, controllerForm(['fields'], { fields })),
  open: (pages, data) => pages.push(page as PageName, { data }),
});

export const onDestinySelected = opening(
  'travel.destiny',
  '/app/destiny/',
  { pager: [], item: destinyModel },
  'DestinyViewPage',
);
export const onPlaceSelected = opening(
  'travel.place',
  '/app/place/',
  { pager: [], items: ['display_name'], item: placeModel },
  'PlaceViewPage',
);
