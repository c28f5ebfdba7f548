import { Component, inject, input } from '@angular/core';
import { byModel } from '../../records/reads';
import { nameOf } from '../../server/types';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { trueFalse } from '../../ui/pipes/value-pipes';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { approvalBadge } from './approval-list';
import { ApprovalTimeline } from './approval-timeline';
import { type ApprovalStep, STEP, approvalViewModel } from './approval.fields';
import { archiveAction } from './archive-action';
import { GetDataApproval, readApprovers, readTimeline } from './get-data-approval';

/** One step of a request, which its approver approves or declines. */
@Component({
  selector: 'app-approval-view',
  imports: [ApprovalTimeline, RecordViewScreen],
  template: `
    @let step = record.data();
    <app-record-view [record]="record">
      <app-approval-timeline [of]="step?.ids" [ids]="step?.approvals_list_view_ids" />
    </app-record-view>
  `,
})
export class ApprovalViewPage {
  readonly approval = input<ApprovalStep>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly approvals = inject(GetDataApproval);

  protected readonly record: RecordView<ApprovalStep> = new RecordView<ApprovalStep>({
    title: 'APPROVAL_TITLE',
    data: this.approval,
    itemsPages: this.itemsPages,
    reading: { read: byModel<ApprovalStep>(STEP, approvalViewModel) },
    later: {
      reads: {
        timeline: (server, step) => readTimeline(server, step.approvals_list_view_ids),
        users: readApprovers,
      },
      tell: true,
    },
    reread: 'shown',
    alert: 'short',
    messages: { model: STEP, reader: 'message_format' },
    head: (step, translate) => {
      const { text, tone } = approvalBadge(translate, step);
      const proceeding = translate.instant('APPROVAL_LABEL_PROCEEDING') as string;
      return { state: text, tone, name: step.ref_flow_action && `${proceeding} ${step.ref_flow_action}` };
    },
    rows: (step, translate) => [
      { label: 'APPROVAL_LABEL_TYPEOFDOC', value: step.name, show: !!step.name },
      { label: 'APPROVAL_CATEGORY', value: nameOf(step.tag_id), show: !!step.tag_id },
      { label: 'APPROVAL_SUBSCRIPTION', value: nameOf(step.flow_approval_id), show: !!step.flow_approval_id },
      { label: 'APPROVAL_DEPARTAMENT', value: nameOf(step.department_id), show: !!step.department_id },
      {
        label: 'APPROVAL_LABEL_DATACREATE',
        value: dataUtcToLocalStandard(translate, step.create_date),
        show: !!step.create_date,
      },
      { label: 'APPROVAL_LABEL_USER', value: nameOf(step.user_id), show: !!step.user_id },
      { label: 'APPROVAL_LABEL_SEQUENCE', value: step.sequence, show: !!step.sequence },
      { label: 'CRM_FILTER_ACTIVE', value: trueFalse(translate, step.active) },
    ],
    sections: [
      { title: 'APPROVAL_STATUS', of: 'timeline', content: true, show: ({ ids }) => !!ids?.timeline?.length },
      {
        facts: ({ description, decline_reason, name_record_display }) => [
          { label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH', html: description, show: !!description },
          { label: 'APPROVAL_REJECTREASON', html: decline_reason, show: !!decline_reason },
          { label: 'APPROVAL_RECORD_DISPLAY', text: name_record_display, show: !!name_record_display },
        ],
      },
    ],
    actions: ({ state, active }) => [
      {
        text: 'APPROVAL_BUTTON_APPROVE',
        show: state === 'pending',
        handler: () => this.record.act(({ id }) => this.approvals.approve(id), { done: 'close' }),
      },
      {
        text: 'APPROVAL_BUTTON_NOAPPROVE',
        show: state === 'pending',
        handler: () =>
          this.record.act(({ id }, reason) => this.approvals.decline(id, reason), {
            prompt: 'APPROVAL_DECLINE_REASON',
            done: 'close',
          }),
      },
      archiveAction(active, (next) =>
        this.record.act(({ id }) => this.approvals.setActive(STEP, id, next), { done: 'close' }),
      ),
    ],
  });
}
