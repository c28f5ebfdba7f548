// Travel products, which the server can hold beside legal services. No screen shows them, and no start loads this.
import type { FieldList } from '../../server/controller-form';

/**
 * Declared first because the lists below spread it while the module loads; a const used before its
 * line has run throws. The vote bar reads these same names from a record.
 */
export const VOTES = ['likes', 'dislikes', 'views', 'iam_like', 'iam_dislike'];
export const NAMES = ['display_name', 'name'];
/**
 * Eight names, five of them from VOTES, that open each of the four lists for destinations and
 * places.
 */
const ABOUT = ['name', 'description', ...VOTES, 'package_count_front'];
/**
 * Goes into the full models of destinations and places; their list models name the few of these
 * fields they need themselves.
 */
const WHERE = ['state_id', 'country_id', 'zone_id', 'fahrenheit', 'celsius', 'website_url'];
export const OFFERED = ['name', ...VOTES, 'website_price', 'duration', 'description'];

/**
 * Gives a new array in the order of names: 'txn_bed_type_' with 'single' and 'double' becomes
 * 'txn_bed_type_single' and 'txn_bed_type_double'.
 */
export const named = (prefix: string, names: readonly string[]): string[] => names.map((name) => prefix + name);

// prettier-ignore
export const destinyListModel = [
  ...ABOUT, 'excursion_count_front', 'lodging_count_front', 'place_count_front', 'website_url',
];

// prettier-ignore
export const destinyModel = [
  ...ABOUT, 'excursion_count_front', 'lodging_count_front', 'place_count_front', ...WHERE, 'images',
];

// prettier-ignore
export const placeListModel = [
  ...ABOUT, 'excursion_count_front', 'lodging_count_front', 'zone_id', 'website_url', 'destiny_id', 'country_id',
];

// prettier-ignore
export const placeModel = [
  ...ABOUT, 'lodging_count_front', 'excursion_count_front', 'place_count_front', ...WHERE, 'zoning', 'social_value',
  'architectural_structure_id', 'destiny_id', 'resource_category_id', 'street', 'street2', 'images',
];

export const excursionModel = [...OFFERED, 'agency_id', 'website_url'];
/**
 * 'service_type' is what pageOf chooses a page by, so the lists built on this one carry it too.
 */
export const excursionListModel = [...excursionModel, 'service_type'];

export const lodinggModel = [...excursionModel, 'destiny_id'];
export const lodinggListModel = [...excursionListModel, 'destiny_id', 'zone_id'];
/**
 * The variants of a product are sorted by 'sequence' after they are read, so it cannot be dropped
 * here.
 */
export const lodinggVariantListModel = ['sequence', 'name', 'lodging_ids', 'variant_name', 'price'];
/**
 * Has to stand above lodinggVariantModel, which spreads it.
 */
export const bedTypes = named('txn_bed_type_', ['single', 'double', 'twin', 'king']);
// prettier-ignore
export const lodinggVariantModel = [
  ...lodinggVariantListModel, 'variant_description', 'txn_room_type', ...bedTypes,
  ...named('txn_room_amenity_', [
    'air_conditioned', 'wifi', 'tv', 'phone', 'hair_dryer', 'iron', 'minibar', 'cradle', 'safe_box', 'cold_water',
    'hot_water', 'shower', 'bath_top', 'jacuzzi', '110', '220', 'balcony', 'terrace', 'adjacent', 'windowless',
  ]),
];

export const pakcageListModel = [...lodinggListModel, 'sequence', 'website_price'];
export const pakcageModel = [...OFFERED, 'agency_id', 'destiny_id', 'website_url'];
/**
 * Plain names for reading stages directly, sorted by 'sequence' afterwards. The controller model
 * below nests fields for related records instead.
 */
export const pakacageStageListModel = ['name', 'description', 'sequence', 'lodging_id', 'website_url'];
// prettier-ignore
export const pakacageStageModel = [
  'name', 'lodging_id', 'meeting_point', 'tag_ids', 'description', 'country_id', 'zone_id', 'destiny_id', 'place_ids',
  'sequence', 'lodging_id', 'website_url', 'tour_excluded', 'tour_included',
];
// prettier-ignore
export const pakacageStageControlerModel: FieldList = [
  'name', { lodging_ids: lodinggListModel }, 'meeting_point', { tag_ids: NAMES }, 'description', 'country_id',
  'zone_id', 'destiny_id', 'place_count', { place_ids: placeListModel }, 'sequence', 'lodging_id', 'website_url',
  { tour_excluded: NAMES }, { tour_included: NAMES },
];
