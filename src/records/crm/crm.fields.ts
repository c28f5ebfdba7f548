import type { Many2one } from '../../server/types';

/** A lead or an opportunity, as the server reads it. */
export interface CrmLead {
  id: number;
  active: boolean;
  activity_count: number;
  create_date: string;
  date_action: string | false;
  date_deadline: string | false;
  date_open: string | false;
  description: string | false;
  email_from: string | false;
  list_price: number;
  medium_id: Many2one;
  meeting_count: number;
  message_ids: number[];
  name: string;
  next_activity_id: Many2one;
  partner_id: Many2one;
  phone: string | false;
  planned_revenue: number;
  priority: string | false;
  probability: number;
  product_id: Many2one;
  sale_number: number;
  sale_order_number: number;
  stage_id: Many2one;
  supervisory: Many2one;
  tag_ids: number[];
  team_id: Many2one;
  title_action: string | false;
  user_email: string | false;
  user_id: Many2one;
}

export interface CrmTag {
  id: number;
  display_name: string;
  name: string;
  color: number;
  supervisory: Many2one;
}

export interface Meeting {
  id: number;
  allday: boolean;
  description: string | false;
  duration: number;
  name: string;
  start: string | false;
  stop: string | false;
  user_id: Many2one;
}

/** Something that was done about a lead. */
export interface Activity {
  id: number;
  author_id: Many2one;
  date: string | false;
  subject: string | false;
  subtype_id: Many2one;
}

// prettier-ignore
export const crmListModel = [
  'activity_count', 'partner_id', 'date_deadline', 'create_date', 'name', 'stage_id', 'planned_revenue', 'probability',
  'supervisory', 'message_ids',
] satisfies (keyof CrmLead)[];

// prettier-ignore
export const crmModel = [
  'activity_count', 'name', 'stage_id', 'planned_revenue', 'probability', 'partner_id', 'date_action',
  'next_activity_id', 'title_action', 'email_from', 'phone', 'date_deadline', 'user_id', 'team_id', 'priority',
  'tag_ids', 'description', 'meeting_count', 'medium_id', 'sale_number', 'sale_order_number', 'product_id', 'active',
  'date_open', 'list_price', 'user_email', 'supervisory', 'message_ids',
] satisfies (keyof CrmLead)[];

export const crmTagModel = ['display_name', 'name', 'color', 'supervisory'] as const satisfies (keyof CrmTag)[];

export const crmMeetingListModel = [
  'allday',
  'description',
  'duration',
  'user_id',
  'start',
  'stop',
  'name',
] as const satisfies (keyof Meeting)[];

export const crmActivityListModel = [
  'author_id',
  'subtype_id',
  'subject',
  'date',
] as const satisfies (keyof Activity)[];

export type CrmRow = Pick<CrmLead, 'id' | (typeof crmListModel)[number]>;

/** What the record screens and the editor hold: the lead with its tags. */
export type CrmRecord = Pick<CrmLead, 'id' | (typeof crmModel)[number]> & {
  ids?: { tags: CrmTag[]; tagsIds?: [id: number, name: string][] };
  syncdate?: string;
};
