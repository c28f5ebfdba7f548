import type { Opening } from '../ui/record/record-opener';
import { firstOf } from '../records/reads';
import type { Many2one } from '../server/types';
import type { Reachable } from '../records/partners/contact-rows';
import type { NetworkLinks } from '../records/partners/networks';

/** A partner as another user sees it. What is optional comes only with some ways of opening it. */
export interface CommunityProfile extends Reachable, NetworkLinks {
  readonly id: number;
  readonly display_name: string;
  readonly cover_properties?: string | false;
  readonly sex?: 'f' | 'm' | false;
  readonly birth_date?: string | false;
  readonly country_id?: Many2one;
  readonly zip?: string | false;
  readonly website_short_description?: string | false;
  /** Set when the record comes from the phone. */
  readonly syncdate?: string;
}

export const communityListModel = ['display_name', 'follow_me', 'follow_me_count', 'views'];

const communityModel = [
  ...[
    'phone',
    'email',
    'qr_code',
    'website_short_description',
    'website_description',
    'facebook',
    'linkedin',
    'instagram',
    'twitter',
  ],
  ...[
    'name',
    'display_name',
    'age',
    'birth_date',
    'height',
    'weight',
    'country_id',
    'cover_properties',
    'mobile',
    'sex',
    'website',
  ],
  ...[
    'street',
    'street2',
    'city',
    'state_id',
    'zip',
    'about_me',
    'dob',
    'visible_website',
    'visible_phone',
    'visible_email',
    'visible_address',
  ],
];

export const onCommunitySelected: Opening<CommunityProfile> = {
  viewed: 'res.partner',
  read: async (server, id) => {
    const context = { perm_action: 'app_partner_chat' };
    const answer = await server.call<CommunityProfile[]>(
      'res.partner',
      'read',
      [[id], communityModel],
      { context },
      true,
    );
    return firstOf(answer, answer);
  },
  open: (pages, data) => pages.push('CommunityViewPage', { data }),
};
