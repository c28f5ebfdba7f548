import { Component, inject } from '@angular/core';
import { onMyLeadSelected } from '../records/crm/crm';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { commonOrders, documentPages, leadRow } from './document-lists';
import { GetDataMyAccount, type LeadRow } from '../records/requests/get-data-my-account';

@Component({
  selector: 'app-my-leads',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyLeadsPage {
  private readonly account = inject(GetDataMyAccount);

  protected readonly list = new RecordList<LeadRow>({
    title: 'MYACCOUNT_LEAD',
    read: documentPages('leads', (request) => this.account.getListMyLeads(request)),
    orders: commonOrders,
    row: leadRow,
    open: onMyLeadSelected,
    leadsTo: 'MyLeadsViewPage',
  });
}
