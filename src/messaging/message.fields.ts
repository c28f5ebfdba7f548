import type { Many2one } from '../server/types';
import type { ChatMessage } from './conversation';

export interface ChannelRecord {
  readonly id: number;
  readonly display_name: string;
  readonly image: string | false;
  readonly message_unread_counter: number;
  readonly channel_partner_ids: readonly number[];
  readonly channel_message_ids: readonly number[];
  readonly syncdate?: string;
}

export interface MessageRecord extends ChatMessage {
  readonly subject?: string | false;
  readonly record_name?: string | false;
  readonly parent_id?: Many2one;
  readonly email_from?: string | false;
  readonly message_type?: string | false;
  readonly syncdate?: string;
}

/** Without `tracking_value_ids`: the server refuses the whole read to whoever may not see that one. */
export const messageViewModel = [
  'no_auto_thread',
  'mail_server_id',
  'notification_ids',
  'subject',
  'parent_id',
  'subtype_id',
  'partner_ids',
  'res_id',
  'message_id',
  'body',
  'model',
  'record_name',
  'channel_ids',
  'date',
  'author_id',
  'needaction_partner_ids',
  'starred_partner_ids',
  'reply_to',
  'message_type',
  'email_from',
  'display_name',
  'state_activity',
];
