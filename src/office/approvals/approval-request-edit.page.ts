import { Component, input } from '@angular/core';
import { OfficeEditorScreen } from '../blocks/office-editor-screen';
import type { ApprovalRequest } from './approval.fields';
import { requestEditor } from './request-editor';

@Component({
  selector: 'app-approval-request-edit',
  imports: [OfficeEditorScreen],
  template: '<app-office-editor [editor]="editor" />',
})
export class ApprovalRequestEditPage {
  readonly data = input<ApprovalRequest>();
  protected readonly editor = requestEditor(this.data, { strict: true });
}
