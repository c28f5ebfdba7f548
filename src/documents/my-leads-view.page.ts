import { Component, input } from '@angular/core';
import type { CrmRecord } from '../records/crm/crm.fields';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { leadCard } from './lead-card';

@Component({
  selector: 'app-my-leads-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class MyLeadsViewPage {
  readonly data = input<CrmRecord>();

  protected readonly record = leadCard('MYACCOUNT_LEAD_TITLE', this.data);
}
