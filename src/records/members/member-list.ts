// Lists of members. Only links open one, and no start loads this.
import type { PageName } from '../../navigation/page-names';
import {
  type FieldList,
  LIST_KEYS,
  type ListReply,
  type ListRequest,
  controllerForm,
} from '../../server/controller-form';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';
import type { Opening } from '../../ui/record/record-opener';
import { ALL_IDS, byId } from '../providers/directory';
import { membersModel } from './get-data-members';

// prettier-ignore
export const membersListModel: FieldList = [
  'display_name', 'role_id', 'likes', 'iam_like', 'dislikes', 'iam_dislike', 'views', 'service_ids', 'office_ids',
  'event_ids', 'partner_id', 'follow_me_count', 'follow_me', { current_generic_group_member_id: ['position_id'] },
  { specialization_ids: ['display_name'] }, 'state_id', 'country_id',
];

export function getMembers<T = Values>(server: OdooProvider, request: ListRequest): Promise<ListReply<T>> {
  return server.sendRequestNormal('/app/members', controllerForm(LIST_KEYS, request));
}

type Accounts = Partial<Record<'user_id' | 'user_ids', readonly { readonly id?: number }[] | false>>;

/** A member is known by the id of the user. This app has no page for members, so nothing opens. */
export const onMembersSelected: Opening = {
  read: async (server, id) => (await getMembers(server, { ...byId(id, membersModel), page: 1 })).items[0],
  idOf: ({ user_id, user_ids }: Accounts) => [...(user_id || []), ...(user_ids || [])].find((user) => user.id)?.id,
  neighbours: async (server) => (await getMembers<{ id: number }>(server, ALL_IDS)).items,
  open: (pages, data, itemsPages) => pages.push('MembersViewPage' as PageName, { data, itemsPages }),
};
