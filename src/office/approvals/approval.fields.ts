import type { Many2one } from '../../server/types';

export const STEP = 'flow.approval.line.action';
export const REQUEST = 'flow.subscription';

/** What a request is filed against. */
export interface ApprovalProcess {
  readonly id: number;
  readonly name: string;
  readonly tag_id: Many2one;
}

export interface Approver {
  readonly id: number;
  /** In Base64. */
  readonly image: string | false;
}

/** The steps of a request, and the users who approve them. */
export interface Timeline {
  readonly timeline?: readonly ApprovalStep[];
  readonly users?: readonly Approver[];
}

interface Approval {
  readonly id: number;
  readonly name: string | false;
  readonly state: string;
  readonly active: boolean;
  readonly flow_approval_id: Many2one;
  readonly tag_id: Many2one;
  /** Who approves a step, or who has filed a request. */
  readonly user_id: Many2one;
  /** HTML. */
  readonly description: string | false;
  readonly create_date: string;
}

/** One user's approval of a request. An entry of a timeline has the fields and the id of its step. */
export interface ApprovalStep extends Approval {
  readonly ref_flow_action: string | false;
  readonly sequence: number;
  readonly department_id: Many2one;
  readonly name_record_display: string | false;
  /** HTML. */
  readonly decline_reason: string | false;
  readonly approvals_list_view_ids: readonly number[];
  readonly ids?: Timeline;
}

export interface ApprovalRequest extends Approval {
  readonly approvals_ids: readonly number[];
  readonly ids?: Timeline & { readonly steps?: readonly number[] };
}

/** Of a step in a list, and of an entry of a timeline. */
// prettier-ignore
export const approvalListModel = [
  'department_id', 'name_record_display', 'approvals_list_view_ids', 'type', 'ref_flow_action', 'tag_id',
  'model_instance', 'description', 'create_date', 'user_id', 'sequence', 'state', 'active', 'name',
  'decline_reason', 'who_approves', 'user_notify_id', 'flow_subscription_id', 'flow_approval_id',
];

// prettier-ignore
export const approvalViewModel = [
  'message_follower_ids', 'create_date', 'sequence', 'name_record_display', 'flow_approval_line_id',
  'ref_flow_action', 'user_id', 'message_ids', 'state', 'type', 'department_id', 'description', 'tag_id',
  'approvals_list_view_ids', 'user_notify_id', 'active', 'flow_approval_id', 'name', 'decline_reason',
  'display_name',
];

// prettier-ignore
export const approvalRequestListModel = [
  'message_ids', 'department_id', 'name_record_display', 'approvals_list_view_ids', 'type', 'approvals_ids',
  'name', 'flow_approval_id', 'description', 'create_date', 'user_id', 'tag_id', 'state', 'model_id',
  'active', 'sequence',
];
