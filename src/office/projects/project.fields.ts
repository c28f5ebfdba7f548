/*
 * Holds the field names that are requested from the server for tasks and projects, and the types
 * of what comes back. Lists, single records and groups each have their own selection, so the same
 * record arrives with more or fewer fields depending on where it was read. A type and its
 * selection belong together: a field that is added to one without the other is either typed but
 * never filled, or fetched but unknown to the code. Odoo sends false for an empty text, date or
 * relation, hence the many unions with false.
 */
import type { Many2one } from '../../server/types';
import type { WorkItem } from '../blocks/work-item';

// prettier-ignore
export const taskListModel = [
  'probability', 'sequence', 'priority_id', 'legend_blocked', 'displayed_image_id', 'date_progress_total',
  'attachment_ids', 'priority', 'color', 'color_state', 'type_id', 'project_id', 'message_needaction_counter',
  'description', 'kanban_state', 'legend_done', 'remaining_hours', 'its_assign_user_logged', 'active',
  'legend_normal', 'name', 'stage_id', 'date_deadline', 'user_id', 'date_progress', 'project_key', 'tag_ids',
  'time_days_progress', 'user_email', '__last_update', 'date_end',
];

// prettier-ignore
export const taskViewModel = [
  'date_closed', 'message_follower_ids', 'probability', 'sequence', 'allow_sub_tasks', 'date_end', 'priority_id',
  'task_child_ids', 'workflow_id', 'legend_blocked', 'days_stage_close', 'displayed_image_id', 'partner_id',
  'message_ids', 'create_uid', 'task_parent_id', 'time_lines', 'date_start', 'company_id', 'priority', 'type_id',
  'project_id', 'date_last_stage_update', 'ticket_id', 'expected_hour', 'activity_id', 'date_assign', 'description',
  'subtask_count', 'kanban_state', 'legend_done', 'solution_ids', 'attachments_view', 'task_count', 'active',
  'legend_normal', 'name', 'stage_id', 'task_time_hours', 'date_deadline', 'user_id', 'doc_count', 'project_key',
  'tag_ids', 'ticket_problem_id', 'time_days_progress', 'display_name', '__last_update',
];

// prettier-ignore
export const taskGroupFields = [
  'probability', 'sequence', 'priority_id', 'legend_blocked', 'displayed_image_id', 'date_progress_total',
  'task_parent_id', 'attachment_ids', 'priority', 'color', 'color_state', 'type_id', 'message_needaction_counter',
  'description', 'kanban_state', 'legend_done', 'remaining_hours', 'task_count', 'its_assign_user_logged', 'active',
  'legend_normal', 'name', 'stage_id', 'date_deadline', 'user_id', 'date_progress', 'project_key', 'tag_ids',
  'time_days_progress', 'user_email',
];

// prettier-ignore
export const projectListModel = [
  'color', 'alias_id', 'workflow_id', 'is_favorite', 'use_tasks', 'alias_name', 'task_date_deadline_count',
  'task_needaction_count', 'alias_domain', 'type_id', 'doc_count', 'its_project_user_logged', 'task_count',
  'label_tasks', 'name', 'project_key', '__last_update',
];

// prettier-ignore
export const projectViewModel = [
  'alias_model', 'supervisor', 'restrict_automatic_task_follow', 'date_end', 'alias_id', 'date_start', 'company_id',
  'privacy_visibility', 'workflow_id', 'use_tasks', 'max_sequence', 'alias_name', 'message_ids', 'priority_list_ids',
  'message_follower_ids', 'partner_id', 'id', 'favorite_user_ids', 'alias_domain', 'type_id', 'doc_count',
  'analytic_account_id', 'alias_contact', 'sequence', 'task_count', 'active', 'label_tasks', 'resource_calendar_id',
  'name', 'user_id', 'notes', 'task_sequence_id', 'project_key', 'display_name', '__last_update',
];

// prettier-ignore
export const projectGroupFields = [
  'sequence', 'image', 'project_key', 'name', 'date_start', 'date_end', 'user_id', 'supervisor', 'partner_id',
  'type_id',
];

/** What is optional is missing from a row of the list, or on some servers. */
export interface Task extends WorkItem {
  readonly project_key: string | false;
  readonly project_id: Many2one;
  readonly type_id: Many2one;
  /**
   * Missing and 0 are different: progressOf turns a missing number into '--' and 0 into '0 %'.
   */
  readonly probability?: number;
  /**
   * Requested in every task selection, so where it is missing the server does not have it.
   */
  readonly time_days_progress?: number;
  /**
   * Both the list and the single task request it, unlike date_start.
   */
  readonly date_end: string | false;
  /**
   * Requested for a single task only; a row of the list does not carry it.
   */
  readonly date_start?: string | false;
  readonly expected_hour?: number;
  readonly allow_sub_tasks?: boolean;
  /**
   * Requested for a single task and for groups, but not for the plain list.
   */
  readonly task_parent_id?: Many2one;
  /**
   * Keeps the linked records that every work item can have and adds the whole project, where
   * project_id above has only the relation.
   */
  readonly ids?: WorkItem['ids'] & { readonly project?: Project };
}

/**
 * Mirrors projectListModel except for id, which Odoo sends with every record without being asked.
 */
export interface ProjectRow {
  readonly id: number;
  readonly name: string;
  readonly type_id: Many2one;
  readonly workflow_id: Many2one;
  readonly doc_count: number;
  readonly task_count: number;
  /**
   * The project list shows it beside a clock, and only when it is above zero.
   */
  readonly task_date_deadline_count: number;
  /**
   * The project's own word for its tasks, shown as the label of the task count.
   */
  readonly label_tasks: string | false;
}

/**
 * Leaves out the deadline count because projectViewModel does not request it. An opened project
 * must not be expected to have it, even if its row did.
 */
export interface Project extends Omit<ProjectRow, 'task_date_deadline_count'> {
  readonly project_key: string | false;
  readonly user_id: Many2one;
  readonly supervisor: Many2one;
  readonly partner_id: Many2one;
  readonly date_start: string | false;
  readonly date_end: string | false;
  /**
   * Plain ids, not relations. On saving, repairProjectToSave makes sure that a filled value is a
   * list.
   */
  readonly favorite_user_ids: readonly number[];
  /**
   * Starts as true in a new project, where the form does not show it.
   */
  readonly restrict_automatic_task_follow: boolean;
  readonly notes: string | false;
}
