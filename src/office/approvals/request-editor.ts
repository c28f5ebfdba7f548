import { type Signal, inject } from '@angular/core';
import { idOf } from '../../server/types';
import { OfficeEditor } from '../blocks/office-editor';
import { type ApprovalProcess, type ApprovalRequest, REQUEST } from './approval.fields';
import { GetDataApproval } from './get-data-approval';

const DESCRIPTION = 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION_PH';

/**
 * Files a request or changes one; it takes its name and its category from its process. The strict editor asks for a
 * description, and shows nothing before the processes have come.
 */
export function requestEditor(
  data: Signal<ApprovalRequest | undefined>,
  { strict }: { strict: boolean },
): OfficeEditor<ApprovalRequest> {
  const approvals = inject(GetDataApproval);
  const editor: OfficeEditor<ApprovalRequest> = new OfficeEditor<ApprovalRequest>({
    title: 'APPROVAL_REQUEST',
    model: REQUEST,
    data,
    isOver: () => true, // what was approved meanwhile must not read otherwise afterwards
    start: () => ({
      active: true,
      cancelled: false,
      requested: false,
      message_follower_ids: false,
      message_ids: false,
      model_id: false,
      type: 'generic',
    }),
    waitFor: strict ? ['flow_approval_id'] : [],
    fields: [
      {
        name: 'flow_approval_id',
        label: 'APPROVAL_PROCESS',
        control: 'choice',
        required: true,
        always: true,
        offeredOnly: true,
        options: { read: async () => (await approvals.getApprovalistIds()).approval },
      },
      { name: 'description', label: DESCRIPTION, placeholder: DESCRIPTION, control: 'html', rows: 4, required: strict },
    ],
    extra: () => {
      const { name, tag_id } = editor.form.chosen('flow_approval_id') as ApprovalProcess;
      const request = data();
      // a category of its former process must not stay
      const category = idOf(tag_id) ?? (request?.tag_id ? false : undefined);
      return { name, tag_id: category, ...(request && { approvals_ids: '', user_id: idOf(request.user_id) }) };
    },
    alert: 'short',
  });
  return editor;
}
