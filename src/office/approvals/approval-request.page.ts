import { Component, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { person } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { OfficeList } from '../blocks/office-list';
import { OfficeListScreen } from '../blocks/office-list-screen';
import { OfficeUser } from '../blocks/office-user';
import { ACTIVE, APPROVED, ARCHIVED, PENDING, approvalBadge, approvalOrders } from './approval-list';
import { type ApprovalRequest, REQUEST, approvalRequestListModel } from './approval.fields';

const GROUP_FIELDS = ['flow_approval_id', 'reference', 'description', 'date_start', 'date_end', 'user_id', 'tag_ids'];

@Component({
  selector: 'app-approval-request',
  imports: [OfficeListScreen],
  template: '<app-office-list [list]="list" />',
})
export class ApprovalRequestPage {
  private readonly pages = inject(Pages);
  private readonly user = inject(OfficeUser);

  protected readonly list: OfficeList<ApprovalRequest> = new OfficeList<ApprovalRequest>({
    title: 'APPROVAL_REQUESTS',
    menu: true,
    buttons: () => [addButton(() => this.pages.push('ApprovalRequestEditPage'))],
    model: REQUEST,
    fields: approvalRequestListModel,
    domain: [],
    search: ['flow_approval_id', 'tag_id'],
    orders: approvalOrders('name', 'requester'),
    filters: [
      ACTIVE,
      ARCHIVED,
      { name: 'CRM_FILTER_MYREQUEST', domain: () => [['user_id', '=', this.user.uid]] },
      PENDING,
      APPROVED,
      { name: 'APPROVAL_STATUS_CANCEL', domain: [['state', '=', 'cancel']] },
      ...dateFilters('create_date', 'datetime'),
    ],
    filtered: [PENDING.name],
    groups: {
      kind: 'approval',
      domain: [['type', '=', 'generic']],
      by: [
        { name: 'APPROVAL_PROCESS', parameter: 'flow_approval_id', fields: [...GROUP_FIELDS, 'tag_id', 'state'] },
        { name: 'COMUN_STAGE', parameter: 'state', fields: [...GROUP_FIELDS, 'tag_id'] },
        { name: 'APPROVAL_TYPE', parameter: 'type', fields: [...GROUP_FIELDS, 'tag_id'] },
        { name: 'APPROVAL_CATEGORY', parameter: 'tag_id' },
        { name: 'APPROVAL_USER_REQUEST', parameter: 'user_id' },
        { name: 'APPROVAL_LABEL_BYSEQUENCE', parameter: 'sequence' },
        { name: 'STOCK_MOVES_CREATIONDATE', parameter: 'create_date' },
        { name: 'RPT_START_DATE', parameter: 'date_start' },
        { name: 'RPT_END_DATE', parameter: 'date_end' },
      ],
      fields: [...GROUP_FIELDS, 'state'],
    },
    row: ({ name, user_id, tag_id, flow_approval_id, state, create_date }, translate) => ({
      title: name,
      lines: [
        person(user_id),
        tag_id && { label: 'APPROVAL_CATEGORY', value: nameOf(tag_id) },
        flow_approval_id && { label: 'APPROVAL_PROCESS', value: nameOf(flow_approval_id) },
      ],
      state: approvalBadge(translate, { state }),
      note: dataUtcToLocalStandard(translate, create_date),
    }),
    open: (approval, itemsPages) => this.pages.push('ApprovalRequestViewPage', { approval, itemsPages }),
    leadsTo: 'ApprovalRequestViewPage',
    alert: 'short',
  });
}
