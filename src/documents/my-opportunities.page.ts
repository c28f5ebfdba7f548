import { Component, inject } from '@angular/core';
import { onMyOpportunitySelected } from '../records/crm/crm';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { commonOrders, documentPages, leadRow } from './document-lists';
import { GetDataMyAccount, type OpportunityRow } from '../records/requests/get-data-my-account';

@Component({
  selector: 'app-my-opportunities',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyOpportunitiesPage {
  private readonly account = inject(GetDataMyAccount);

  protected readonly list = new RecordList<OpportunityRow>({
    title: 'MYACCOUNT_OPPORTUNITY',
    read: documentPages('opportunities', (request) => this.account.getListMyOpportunities(request)),
    orders: [
      ...commonOrders,
      { name: 'CRM_ORDERBY_LABEL_REVENUEZA', orderby: 'planned_revenue DESC' },
      { name: 'CRM_ORDERBY_LABEL_REVENUEAZ', orderby: 'planned_revenue ASC' },
    ],
    row: (opportunity, translate) => ({ ...leadRow(opportunity, translate), amount: opportunity.planned_revenue }),
    open: onMyOpportunitySelected,
    leadsTo: 'MyOpportunitiesViewPage',
  });
}
