import { imageAddress } from '../../server/image-address';
import type { Many2one } from '../../server/types';
import type { LocalConfigProvider } from '../../storage/local-config';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import type { Reachable } from '../partners/contact-rows';
import type { NetworkLinks } from '../partners/networks';
import { AS_ADMIN, firstOf, relatedBy } from '../reads';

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

// prettier-ignore
const communityModel = [
  'phone', 'email', 'qr_code', 'website_short_description', 'website_description', 'facebook', 'linkedin', 'instagram',
  'twitter', 'name', 'display_name', 'age', 'birth_date', 'height', 'weight', 'country_id', 'cover_properties',
  'mobile', 'sex', 'website', 'street', 'street2', 'city', 'state_id', 'zip', 'about_me', 'dob', 'visible_website',
  'visible_phone', 'visible_email', 'visible_address',
];

/** Without a width, the smallest. */
function getCommunityImgViewTop(config: LocalConfigProvider, id: number, width = 0, height = width): string {
  return imageAddress(config, 'res.partner', id, 'image', width, height);
}

/** The people of a community. No screen shows them yet. */
const getCommunityIds: RelatedReads = { lawyers_ids: relatedBy('child_ids', 'res.partner', communityModel, AS_ADMIN) };

const onCommunitySelected: Opening<CommunityProfile> = {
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

export const GetDataCommunity = { getCommunityImgViewTop, getCommunityIds, onCommunitySelected };
