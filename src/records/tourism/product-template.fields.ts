// Travel products, which the server can hold beside legal services. No screen shows them, and no start loads this.
import type { FieldList } from '../../server/controller-form';
import {
  bedTypes,
  excursionModel,
  lodinggVariantListModel,
  NAMES,
  named,
  OFFERED,
  pakacageStageControlerModel,
  pakcageListModel,
  VOTES,
} from './tourism.fields';

// Groups of flags.
// prettier-ignore
export const productTemplateModelTXNMotivations = named('txn_motivation_', [
  'city_tourism', 'culture', 'education', 'gastronomy', 'health', 'lgtb', 'meeting', 'nature', 'night_live',
  'patrimony', 'relax', 'religion', 'sports', 'sun_beach',
]);
// prettier-ignore
export const productTemplateModelTXNStyles = named('txn_style_', [
  'alone', 'business', 'couple', 'dating', 'family', 'friends', 'honey_moon', 'luxury', 'meeting_people', 'open_groups',
]);
// prettier-ignore
export const productTemplateModelTXNLodgingFacility = named('txn_lodging_facility_', [
  'art_gallery', 'beach', 'beauty_salon', 'boutique', 'business_center', 'cigar_lounge', 'conference_room', 'elevator',
  'gym', 'kids_club', 'night_club', 'parking', 'pharmacy', 'play_ground', 'pool', 'sauna', 'spa', 'turkish_bath',
]);
// prettier-ignore
export const productTemplateModelTXNLodgingAmenities = named('txn_lodging_amenities_', [
  'accept_card', 'atm', 'baby_sitter', 'board_games', 'car_rental', 'diving', 'free_shuttle', 'handicap',
  'international_phone', 'internet', 'massages', 'medical_attention', 'money_exchange', 'nautical_sports',
  'only_adults', 'participation_games', 'pets', 'postal_service', 'room_service', 'smoker', 'taxis', 'tourism_bureau',
]);
// prettier-ignore
export const productTemplateModelTXNAssistanceLanguages = named('txn_assistance_language_', [
  'chinese', 'english', 'french', 'german', 'italian', 'japanese', 'portuguese', 'russian', 'spanish',
]);
/**
 * The very same array as bedTypes, not a copy, so changing it in place would change both. These
 * flags are not part of TAXONOMY, so neither model of a product below asks for them; among the
 * field lists, lodinggVariantModel is the one that includes them.
 */
export const productTemplateModelTXNBedType = bedTypes;
// prettier-ignore
export const productTemplateModelTXNamenityBathroom = named('txn_room_amenity_', [
  'cold_water', 'hot_water', 'shower', 'bath_top', 'jacuzzi',
]);
// prettier-ignore
export const productTemplateModelTXNamenityservices = named('txn_room_amenity_', [
  'air_conditioned', 'wifi', 'tv', 'phone', 'hair_dryer', 'iron', 'minibar', 'cradle', 'safe_box', '110', '220',
]);
// prettier-ignore
export const productTemplateModelTXNamenityothers = named('txn_room_amenity_', [
  'balcony', 'terrace', 'adjacent', 'windowless',
]);

// prettier-ignore
const TAXONOMY = [
  'txn_activity_mode', 'txn_activity_theme', 'txn_architectural_style', 'txn_assistance_category',
  ...productTemplateModelTXNAssistanceLanguages, 'txn_assistance_mode', ...productTemplateModelTXNLodgingAmenities,
  ...productTemplateModelTXNLodgingFacility, 'txn_lodging_zone', ...productTemplateModelTXNMotivations,
  'txn_service_category', 'txn_service_regime', ...productTemplateModelTXNStyles,
];
/**
 * Spread into both models of a product as plain names, without nested fields for the records
 * behind them. The controller model asks for transport_count, activity_count and assistance_count
 * as well.
 */
const PARTS = ['categ_id', 'transport_ids', 'activity_ids', 'assistance_ids'];
/**
 * Shared by both models of a product, so a name added here is asked for by the direct read and by
 * the route alike.
 */
const MEETING = ['city', 'zone_id', 'min_pax', 'max_pax', 'meeting_point', 'start_hour'];
/**
 * Serves as the nested list for related records of which just the label is needed, as in {
 * room_view_ids: NAME }. It differs from NAMES, which asks for 'name' too, so the two cannot be
 * swapped without changing what the server is asked for.
 */
export const NAME = ['display_name'];
/**
 * Used flat for reading tip_ids directly and nested in the controller model. 'sequence' has to
 * stay, because getProductTemplateIds sorts the tips by it.
 */
export const tipModel = ['sequence', 'name', 'description'];

/**
 * Another name for the same array: the nine fields of OFFERED with 'agency_id' and 'website_url',
 * eleven in all. It has no 'service_type', so a record read with these fields alone would get the
 * default page from pageOf.
 */
export const productTemplateListModel = excursionModel;

// prettier-ignore
export const productTemplateModel = [
  ...OFFERED, 'service_type', 'destiny_id', 'agency_id', ...PARTS, ...MEETING, 'stage_ids', 'product_variant_ids',
  'related_product_ids', 'tag_ids', 'tip_ids', 'tour_excluded', 'tour_included', ...TAXONOMY, 'website_url',
];

// prettier-ignore
const rent_room_ids: FieldList = [
  'display_name', 'price', 'room_pax_id', { room_view_ids: NAME }, { room_bed_type_ids: NAME }, { room_bath_ids: NAME },
  { room_service_ids: NAME }, { room_other_details_ids: NAME },
];

// prettier-ignore
export const productTemplateControlerModel: FieldList = [
  'name', 'website_price', ...VOTES, 'duration', 'description', 'service_type', 'destiny_id',
  { agency_id: [{ admin_user_agency_id: ['partner_id'] }] }, ...PARTS, 'transport_count', 'activity_count',
  'assistance_count', ...MEETING, { rent_room_ids }, { stage_ids: pakacageStageControlerModel },
  { product_variant_ids: lodinggVariantListModel }, { related_product_ids: pakcageListModel }, { tag_ids: NAMES },
  { tip_ids: tipModel }, { tour_excluded: NAMES }, { tour_included: NAMES }, ...TAXONOMY, 'website_url',
  'travel_destination_id', 'travel_origin_id',
];
