import { Component, input } from '@angular/core';
import type { CrmRecord } from '../records/crm/crm.fields';
import { RecordViewScreen } from '../ui/record/record-view-screen';
import { leadCard } from './lead-card';

@Component({
  selector: 'app-my-opportunities-view',
  imports: [RecordViewScreen],
  template: '<app-record-view [record]="record" />',
})
export class MyOpportunitiesViewPage {
  readonly data = input<CrmRecord>();

  protected readonly record = leadCard('MYACCOUNT_OPPORTUNITY_TITLE', this.data);
}
