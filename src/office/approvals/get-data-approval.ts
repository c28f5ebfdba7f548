import { Injectable, inject } from '@angular/core';
import { readRecords } from '../../records/reads';
import { OdooProvider } from '../../server/odoo-provider';
import { idOf } from '../../server/types';
import { toHtml } from '../../ui/pipes/to-html';
import { after } from '../../ui/record/related-reads';
import { Workflow, about } from '../blocks/workflow';
import {
  type ApprovalProcess,
  type ApprovalStep,
  type Approver,
  REQUEST,
  STEP,
  approvalListModel,
} from './approval.fields';

export const readTimeline = (server: OdooProvider, ids: unknown): Promise<ApprovalStep[]> =>
  readRecords<ApprovalStep>(server, 'flow.approval.line.view', ids ?? [], approvalListModel);

/** The faces of those whom the timeline names. */
export const readApprovers = Object.assign(
  after('timeline', async (server, timeline: readonly ApprovalStep[]): Promise<Approver[]> => {
    const domain = [['id', 'in', timeline.flatMap(({ user_id }) => idOf(user_id) ?? [])]] as const;
    return (await server.searchRead4List<Approver>('res.users', domain, ['name', 'image'], {}, '', 0, 0)).records;
  }),
  { adorns: true as const },
);

@Injectable({ providedIn: 'root' })
export class GetDataApproval {
  private readonly odoo = inject(OdooProvider);
  private readonly workflow = inject(Workflow);

  /** The processes that have steps: nobody could approve a request of another. */
  async getApprovalistIds(): Promise<{ approval: ApprovalProcess[] }> {
    const { records } = await this.odoo.searchRead<ApprovalProcess>(
      'flow.approval',
      [['line_ids', '!=', false]],
      ['name', 'tag_id'],
      0,
    );
    return { approval: records };
  }

  approve(step: number): Promise<unknown> {
    return this.workflow.press(STEP, 'action_approve', step, this.workflow.userContext());
  }

  decline(step: number, reason: string): Promise<unknown> {
    return this.workflow.run({
      model: 'action.flow.decline',
      values: { decline_reason: toHtml(reason) },
      button: 'action_decline_reason_apply',
      context: about(STEP, step),
    });
  }

  cancel(request: number): Promise<unknown> {
    return this.workflow.press(REQUEST, 'action_cancel', request, this.workflow.userContext());
  }

  delete(request: number): Promise<unknown> {
    return this.workflow.call(REQUEST, 'unlink', request);
  }

  /** Archives a step or a request, or restores it. */
  setActive(model: string, id: number, active: boolean): Promise<unknown> {
    return this.odoo.callCreate(model, 'write', [[id], { active }], {});
  }
}
