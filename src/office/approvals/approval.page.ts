import { Component, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { person } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { noFalse } from '../../ui/pipes/value-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { ACTIVE, APPROVED, ARCHIVED, PENDING, approvalBadge, approvalOrders } from './approval-list';
import { type ApprovalStep, STEP, approvalListModel } from './approval.fields';

/** The steps of all requests, whoever approves them. */
@Component({ selector: 'app-approval', imports: [OfficeListScreen], template: '<app-office-list [list]="list" />' })
export class ApprovalPage {
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  protected readonly list: OfficeList<ApprovalStep> = new OfficeList<ApprovalStep>({
    title: 'APPROVALS_TITLE',
    menu: true,
    buttons: () => [addButton(() => this.pages.push('ApprovalEditPage'))],
    model: STEP,
    fields: approvalListModel,
    domain: [],
    search: ['ref_flow_action', 'tag_id'],
    orders: approvalOrders('ref_flow_action', 'approver'),
    filters: [
      ACTIVE,
      ARCHIVED,
      PENDING,
      APPROVED,
      {
        name: 'CRM_FILTER_REJECT',
        domain: [
          ['state', '=', 'pending'],
          ['decline_reason', '!=', false],
        ],
      },
      { name: 'CRM_FILTER_MYAPPROVAL', domain: () => [['user_id', '=', this.user.uid]] },
      ...dateFilters('create_date', 'datetime'),
    ],
    filtered: [PENDING.name],
    groups: {
      kind: 'approval',
      by: [
        { name: 'APPROVAL_CATEGORY', parameter: 'tag_id' },
        { name: 'COMUN_STAGE', parameter: 'state' },
        { name: 'APPROVAL_TYPE', parameter: 'type' },
        { name: 'APPROVAL_WHOAPPROVES', parameter: 'who_approves' },
        { name: 'APPROVAL_USER_REQUEST', parameter: 'user_notify_id' },
        { name: 'APPROVAL_USER_APPROVES', parameter: 'user_id' },
        { name: 'APPROVAL_DEPARTAMENT', parameter: 'department_id' },
        { name: 'APPROVAL_LABEL_BYSEQUENCE', parameter: 'sequence' },
        { name: 'COMUN_DATE', parameter: 'create_date' },
      ],
      // prettier-ignore
      fields: [
        'ref_flow_action', 'tag_id', 'name_record_display', 'description', 'create_date', 'user_id', 'department_id',
        'sequence', 'state',
      ],
    },
    row: (step, translate) => ({
      title: step.ref_flow_action,
      lines: [
        person(step.user_id),
        step.tag_id && { label: 'APPROVAL_CATEGORY', value: nameOf(step.tag_id) },
        { label: 'APPROVAL_LABEL_SEQUENCE', value: noFalse(step.sequence) },
        step.department_id && { label: 'APPROVAL_DEPARTAMENT', value: nameOf(step.department_id) },
        step.name_record_display && { label: 'APPROVAL_RECORD_DISPLAY', value: `\n${step.name_record_display}` },
      ],
      state: approvalBadge(translate, step),
      note: dataUtcToLocalStandard(translate, step.create_date),
    }),
    open: (approval, itemsPages) => this.pages.push('ApprovalViewPage', { approval, itemsPages }),
    leadsTo: 'ApprovalViewPage',
    alert: 'short',
  });
}
