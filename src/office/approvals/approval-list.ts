import type { TranslateService } from '@ngx-translate/core';
import { approvalStatus } from '../../ui/pipes/selection-pipes';
import { type Tone, stateTone } from '../../ui/record/state-tone';
import type { Filter, Order } from '../blocks/list-query';

const PEOPLE = {
  approver: ['APPROVAL_ORDERBY_LABEL_APPROVERAZ', 'APPROVAL_ORDERBY_LABEL_APPROVERZA'],
  requester: ['APPROVAL_ORDERBY_LABEL_REQUESTERAZ', 'APPROVAL_ORDERBY_LABEL_REQUESTERZA'],
} as const;

/** `name` is the field that a row has as its title; `person` says who stands in its `user_id`. */
export const approvalOrders = (name: string, person: keyof typeof PEOPLE): readonly Order[] => [
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'create_date DESC' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'create_date ASC' },
  { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: `${name} ASC` },
  { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: `${name} DESC` },
  { name: PEOPLE[person][0], orderby: 'user_id ASC' },
  { name: PEOPLE[person][1], orderby: 'user_id DESC' },
  { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
  { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
];

export const ACTIVE: Filter = { name: 'CRM_FILTER_ACTIVE', domain: [['active', '=', true]] };
export const ARCHIVED: Filter = { name: 'CRM_FILTER_INACTIVE', domain: [['active', '=', false]] };
export const PENDING: Filter = { name: 'CRM_FILTER_WAITFORAPPROVE', domain: [['state', '=', 'pending']] };
export const APPROVED: Filter = { name: 'CRM_FILTER_APPROVE', domain: [['state', '=', 'done']] };

/** The state of a step or a request as a badge. To the server a declined step is still pending: it can yet be approved. */
export function approvalBadge(
  translate: TranslateService,
  { state, decline_reason }: { state: string; decline_reason?: string | false },
): { text: string; tone?: Tone } {
  return state === 'pending' && decline_reason
    ? { text: translate.instant('CRM_FILTER_REJECT') as string, tone: 'danger' }
    : { text: String(approvalStatus(translate, state) || ''), tone: stateTone(state) };
}
