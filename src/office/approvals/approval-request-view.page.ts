import { Component, inject, input } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { byModel } from '../../records/reads';
import type { OdooProvider } from '../../server/odoo-provider';
import { nameOf, syncdateOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { RecordView } from '../../ui/record/record-view';
import { RecordViewScreen } from '../../ui/record/record-view-screen';
import { after } from '../../ui/record/related-reads';
import { approvalBadge } from './approval-list';
import { ApprovalTimeline } from './approval-timeline';
import { type ApprovalRequest, REQUEST, approvalRequestListModel } from './approval.fields';
import { archiveAction } from './archive-action';
import { GetDataApproval, readApprovers, readTimeline } from './get-data-approval';

const readProgress = byModel<ApprovalRequest>(REQUEST, ['approvals_ids', 'state', 'description', 'flow_approval_id']);

@Component({
  selector: 'app-approval-request-view',
  imports: [ApprovalTimeline, RecordViewScreen],
  template: `
    @let ids = record.data()?.ids;
    <app-record-view [record]="record"><app-approval-timeline [of]="ids" [ids]="ids?.steps" /></app-record-view>
  `,
})
export class ApprovalRequestViewPage {
  readonly approval = input<ApprovalRequest>();
  readonly itemsPages = input<readonly number[] | null>();

  private readonly approvals = inject(GetDataApproval);
  private readonly pages = inject(Pages);

  protected readonly record: RecordView<ApprovalRequest> = new RecordView<ApprovalRequest>({
    title: 'APPROVAL_REQUEST',
    buttons: (data) => [editButton(() => this.pages.push('ApprovalRequestEditPage', { data }))],
    data: this.approval,
    itemsPages: this.itemsPages,
    reading: { read: byModel<ApprovalRequest>(REQUEST, approvalRequestListModel) },
    later: {
      reads: {
        steps: (server, { id }) => this.readSteps(server, id as number),
        timeline: after('steps', readTimeline),
        users: readApprovers,
      },
      tell: true,
    },
    reread: 'shown',
    alert: 'short',
    messages: { model: REQUEST, reader: 'message_format' },
    head: (request, translate) => {
      const { text, tone } = approvalBadge(translate, request);
      return { state: text, tone, name: false };
    },
    rows: ({ flow_approval_id, user_id }) => [
      { label: 'APPROVAL_PROCESS', value: nameOf(flow_approval_id), show: !!flow_approval_id, strong: true },
      { label: 'APPROVAL_LABEL_USER', value: nameOf(user_id), show: !!user_id },
    ],
    sections: [
      { title: 'APPROVALS_TITLE', of: 'timeline', content: true, show: ({ ids }) => !!ids?.timeline?.length },
      {
        facts: ({ description }) => [
          { label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH', html: description, show: !!description },
        ],
      },
    ],
    actionsOnceRead: true,
    actions: (request) => [
      {
        text: 'SALE_VIEW_BUTTON_CANCEL',
        show: request.state === 'pending',
        plain: true,
        handler: () => this.record.act(({ id }) => this.approvals.cancel(id), { done: 'close' }),
      },
      archiveAction(request.active, (next) =>
        this.record.act(({ id }) => this.approvals.setActive(REQUEST, id, next), { done: 'close' }),
      ),
      {
        text: 'APPROVAL_DELETE',
        handler: () =>
          this.record.act(({ id }) => this.approvals.delete(id), {
            confirm: { title: 'APPROVAL_REQUEST', text: 'APPROVAL_DELETE_MSG' },
            done: 'close',
          }),
      },
      { text: 'TASK_ATTACHMENT', harmless: true, handler: () => this.showAttachments(request) },
    ],
  });

  /**
   * The ids of its timeline. What is read along with them keeps the screen in step with that timeline, unless it comes from
   * the phone: the request itself may be newer.
   */
  private async readSteps(server: OdooProvider, id: number): Promise<readonly number[]> {
    const now = await readProgress(server, id);
    this.record.data.update((shown) =>
      now && !syncdateOf(now) && shown?.id === id
        ? {
            ...shown,
            state: shown.state && now.state,
            description: shown.description && now.description,
            flow_approval_id: shown.flow_approval_id && now.flow_approval_id,
          }
        : shown,
    );
    return now?.approvals_ids ?? [];
  }

  private async showAttachments(data: ApprovalRequest): Promise<void> {
    await this.pages.window('ApprovalAttachmentPage', { data });
    await this.record.refresh();
  }
}
