import { Component, inject, input } from '@angular/core';
import { Attachments } from '../blocks/attachments';
import { OfficeUser } from '../blocks/office-user';

/** The files of an opportunity. */
@Component({
  selector: 'app-attachment-page-opportunity',
  imports: [Attachments],
  template: '<app-attachments model="crm.lead" [record]="data()" [context]="context" deleted="CRM_VIEW_TITLE" />',
})
export class AttachmentPageOpportunity {
  readonly data = input<{ readonly id: number }>();
  protected readonly context = {
    default_type: 'opportunity',
    default_user_id: inject(OfficeUser).uid,
    search_default_assigned_to_me: 1,
  };
}
