import { Component, input } from '@angular/core';
import { Attachments } from '../blocks/attachments';
import { REQUEST } from './approval.fields';

/** The files of a request. */
@Component({
  selector: 'app-approval-attachment-page',
  imports: [Attachments],
  template: `
    <app-attachments
      [model]="model"
      [record]="data()"
      [context]="context"
      query="?download=1"
      deleted="APPROVAL_REQUEST"
    />
  `,
})
export class ApprovalAttachmentPage {
  readonly data = input<{ readonly id: number }>();
  protected readonly model = REQUEST;
  protected readonly context = { default_type: 'generic' };
}
