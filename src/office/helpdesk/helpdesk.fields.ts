import type { Many2one } from '../../server/types';
import type { WorkItem } from '../blocks/work-item';

// prettier-ignore
export const ticketListModel = [
  'supervisor_id', 'team_id', 'date_deadline', 'color', 'sla_active', 'deadline', 'number', 'sla_fail', 'priority_id',
  'date', 'kanban_state', 'sla_name', 'its_assign_user_logged', 'active', 'tag_ids', 'stage_id', 'name', 'user_id',
  'message_needaction_counter', 'priority', '__last_update',
];

// prettier-ignore
export const ticketViewModel = [
  'date_closed', 'message_follower_ids', 'create_date', 'probability', 'sla_active', 'team_id', 'deadline',
  'user_task_id', 'days_stage_close', 'time_lines', 'message_ids', 'create_uid', 'number', 'partner_name',
  'partner_id', 'send_client_notify', 'ticket_type_id', 'company_id', 'id', 'state', 'issues_related',
  'partner_contact_id', 'project_id', 'partner_email', 'priority_id', 'description', 'date', 'type_id',
  'kanban_state', 'date_deadline', 'solution_ids', 'write_date', 'its_assign_user_logged', 'active', 'tag_ids',
  'product_id', 'stage_id', 'partner_tickets', 'name', 'task_id', 'user_id', 'doc_count', 'problem_ids', 'priority',
  'display_name', '__last_update',
];

// prettier-ignore
export const ticketGroupFields = [
  'number', 'name', 'create_date', 'current_hours', 'date_closed', 'days_stage_close', 'write_date', 'partner_id',
  'user_id', 'priority_id', 'ticket_type_id', 'stage_id', 'company_id',
];

/** No names ask for all fields. */
export const helpdeskListModel: readonly string[] = [];

export type TicketState =
  'draft' | 'open' | 'reopen' | 'resend' | 'develop' | 'review' | 'testing' | 'close' | 'cancel';

/** What is optional is read only by the list, or only by the ticket's own page. */
export interface Ticket extends WorkItem {
  readonly number: string | false;
  readonly team_id: Many2one;
  readonly date: string | false;
  readonly supervisor_id?: Many2one;
  readonly display_name?: string;
  readonly state?: TicketState;
  readonly company_id?: Many2one;
  readonly create_uid?: Many2one;
  readonly partner_id?: Many2one;
  readonly product_id?: Many2one;
  readonly project_id?: Many2one;
  readonly ticket_type_id?: Many2one;
  readonly send_client_notify?: boolean;
}

export interface Team {
  readonly id: number;
  readonly name: string;
  readonly supervisor_id: Many2one;
  readonly priority_id: Many2one;
  readonly description: string | false;
  readonly member_ids: readonly number[];
  readonly ticket_ids: readonly number[];
  readonly create_date: string;
}
