import { Component, inject, input } from '@angular/core';
import { QUOTATION_STATES } from '../../records/sales/sales.fields';
import { OfficeUser, SALES_DOCUMENTS } from '../blocks/office-user';
import { WaitingListScreen } from '../blocks/waiting-screens';
import { salesList } from './sales-list';

/** Quotations and offers. */
@Component({
  selector: 'app-quotations',
  imports: [WaitingListScreen],
  template: '<app-waiting-list [list]="list" />',
})
export class QuotationsPage {
  /** An opportunity whose quotations are listed. */
  readonly data = input<number>();

  private readonly user = inject(OfficeUser);

  protected readonly list = salesList({
    title: 'SALES_VIEW_MENU_LIST_QUOTATIONS',
    domain: () => {
      const opportunity = this.data();
      return [
        ['state', 'in', QUOTATION_STATES],
        ...(opportunity ? [['opportunity_id', '=', opportunity] as const] : []),
      ];
    },
    own: SALES_DOCUMENTS,
    status: 'state',
    filters: [
      { name: 'CRM_FILTER_MYORDERS', domain: () => [['user_id', '=', this.user.uid]] },
      { name: 'CRM_FILTER_QUOTATIONS', domain: [['state', '=', 'draft']] },
      { name: 'CRM_FILTER_QUOTATIONSSEND', domain: [['state', '=', 'sent']] },
      { name: 'CRM_FILTER_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
      { name: 'CRM_FILTER_QUOTATIONSPAYSTATUS', domain: [['invoice_pay_status', '=', true]] },
    ],
    page: 'QuotationsViewPage',
  });
}
