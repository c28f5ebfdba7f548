import type { Many2one } from '../../server/types';
import type { Tag } from '../../ui/record/info-rows';

export const CONTRACT = 'account.analytic.account';

/** Hours of work that a client has agreed to, at a price an hour and between two calendar days. */
interface Contract {
  id: number;
  active: boolean;
  allow_more_billable_hours: boolean;
  code: string | false;
  color: number;
  company_id: Many2one;
  currency_id: Many2one;
  date_end: string | false;
  date_start: string | false;
  display_name: string;
  doc_count: number;
  hour_cost: number;
  hours_contracted: number;
  hours_executed: number;
  invoice_count: number;
  message_follower_ids: number[];
  message_ids: number[];
  name: string;
  partner_id: Many2one;
  payment_count: number;
  project_count: number;
  project_id: Many2one;
  project_manager_id: Many2one;
  project_type_id: Many2one;
  sent: boolean;
  state: string;
  tag_ids: number[];
  total_amount: number;
  total_charged: number;
  total_invoiced: number;
  use_issues: boolean;
  use_tasks: boolean;
  user_id: Many2one;
}

// prettier-ignore
export const contractGroupFields = [
  'color', 'currency_id', 'hours_contracted', 'partner_id', 'user_id', 'date_start', 'project_id', 'date_end',
  'hour_cost', 'name', 'invoice_count', 'project_manager_id', 'payment_count',
] satisfies (keyof Contract)[];

export const contractListModel = [...contractGroupFields, 'state' as const];

// prettier-ignore
export const contractViewModel = [
  'message_follower_ids', 'project_count', 'code', 'total_invoiced', 'hours_executed', 'allow_more_billable_hours',
  'company_id', 'currency_id', 'hours_contracted', 'partner_id', 'message_ids', 'user_id', 'project_type_id',
  'date_start', 'state', 'date_end', 'sent', 'hour_cost', 'active', 'name', 'invoice_count', 'total_amount',
  'project_manager_id', 'use_issues', 'doc_count', 'total_charged', 'tag_ids', 'use_tasks', 'payment_count',
  'display_name',
] satisfies (keyof Contract)[];

export type ContractRow = Pick<Contract, 'id' | (typeof contractListModel)[number]>;

/** The row of the list at first, until the whole contract is read. */
export type ShownContract = Pick<Contract, 'id'> & Partial<Contract> & { ids?: { tags?: Tag[] } };
