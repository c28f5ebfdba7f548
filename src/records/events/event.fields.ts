import type { FieldList } from '../../server/controller-form';
import type { Many2one } from '../../server/types';

export interface EventAddress {
  readonly street: string | false;
  readonly street2: string | false;
  readonly city: string | false;
  readonly state_id: Many2one;
  readonly zip: string | false;
  readonly country_id: Many2one;
}

/** An event as the lists have it. */
export interface EventRecord {
  readonly id: number;
  readonly name: string;
  readonly state: string;
  /** In UTC, as all times of the server. */
  readonly date_begin: string | false;
  readonly date_end: string | false;
  readonly event_type_id: Many2one;
  readonly website_short_description: string | false;
  readonly event_ticket_ids: readonly { readonly display_name: string; readonly price: number }[];
  readonly registration_ids: readonly { readonly partner_id: Many2one; readonly state: string }[];
  readonly seats_min: number;
  readonly seats_max: number;
  readonly seats_reserved: number;
  readonly twitter_hashtag: string | false;
  readonly views: number;
  likes: number;
  dislikes: number;
  iam_like: boolean;
  iam_dislike: boolean;
}

export interface EventListRecord extends EventRecord {
  readonly organizer_id: Many2one;
  readonly country_id: Many2one;
  /** The number of a colour that somebody chose. */
  readonly color: number | false;
}

export interface EventERPRecord extends Pick<
  EventRecord,
  | 'id'
  | 'name'
  | 'state'
  | 'date_begin'
  | 'date_end'
  | 'event_type_id'
  | 'seats_min'
  | 'seats_max'
  | 'seats_reserved'
  | 'twitter_hashtag'
  | 'website_short_description'
> {
  readonly address_id: Many2one;
  readonly organizer_id: Many2one;
  readonly country_id: Many2one;
  readonly user_id: Many2one;
  readonly date_tz: string | false;
  readonly message_ids: readonly number[];
  readonly seats_availability: 'limited' | 'unlimited';
  readonly seats_expected: number;
  readonly seats_unconfirmed: number;
  readonly seats_used: number;
  readonly website_published: boolean;
  readonly syncdate?: string;
}

/** An event on a page of its own: what belongs to it comes along. */
export interface EventViewRecord extends EventRecord {
  readonly address_id: readonly EventAddress[];
  readonly message_ids: readonly number[];
  readonly organizer_id: readonly (EventAddress & {
    readonly id: number;
    readonly display_name: string;
    readonly phone: string | false;
    readonly email: string | false;
  })[];
  readonly generic_group_id: readonly { readonly partner_id: Many2one }[];
  readonly syncdate?: string;
}

const ADDRESS = ['street', 'street2', 'city', 'state_id', 'zip', 'country_id'];

// prettier-ignore
export const eventViewModel: FieldList = [
  'id', 'message_follower_ids',
  { address_id: ADDRESS },
  'date_end', 'date_begin', 'company_id', 'message_ids', 'event_ticket_ids', 'state', 'seats_expected', 'date_tz',
  'auto_confirm', 'name', 'event_type_id', 'twitter_hashtag', 'seats_max',
  { organizer_id: ['display_name', 'phone', 'email', ...ADDRESS] },
  'active', 'seats_availability', 'seats_min', 'user_id', 'website_published', 'event_mail_ids', 'website_url',
  'reply_to', 'display_name', 'description', 'website_short_description', 'seats_reserved', 'country_id', 'seats_used',
  'seats_unconfirmed',
  { event_ticket_ids: ['name', 'display_name', 'price', 'deadline'] },
  'likes', 'iam_like', 'dislikes', 'iam_dislike', 'views', 'website_url',
  { generic_group_id: ['display_name', 'id', 'partner_id'] },
  { registration_ids: ['partner_id', 'state'] },
  'seats_min', 'seats_max',
];

// prettier-ignore
export const eventListModel: FieldList = [
  'id', 'twitter_hashtag', 'message_ids', 'website_short_description', 'address_id', 'event_type_id', 'organizer_id',
  'state', 'color', 'date_end', 'date_begin', 'seats_reserved', 'seats_expected', 'name', 'country_id', 'seats_used',
  'seats_min', 'seats_max', 'user_id', 'seats_unconfirmed',
  { event_ticket_ids: ['name', 'display_name', 'price'] },
  'likes', 'iam_like', 'dislikes', 'iam_dislike', 'views', 'website_url',
  { registration_ids: ['partner_id', 'state'] },
];

/** An event as the staff reads it. */
// prettier-ignore
export const eventERPViewModel: readonly string[] = [
  'id', 'color', 'seats_reserved', 'country_id', 'seats_used', 'seats_unconfirmed', 'message_follower_ids',
  'address_id', 'date_end', 'date_begin', 'company_id', 'message_ids', 'event_ticket_ids', 'state', 'seats_expected',
  'date_tz', 'auto_confirm', 'name', 'event_type_id', 'twitter_hashtag', 'seats_max', 'organizer_id', 'active',
  'seats_availability', 'seats_min', 'user_id', 'website_published', 'event_mail_ids', 'website_url', 'reply_to',
  'display_name', 'description', 'website_short_description',
];

/** What the server is asked to suggest for a new event. */
// prettier-ignore
export const eventGetDefaults: readonly string[] = [
  'address_id', 'user_id', 'seats_availability', 'date_tz', 'company_id', 'state', 'twitter_hashtag', 'active',
  'organizer_id', 'website_published',
];
