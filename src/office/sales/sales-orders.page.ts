import { Component, computed, inject, input } from '@angular/core';
import { QUOTATION_STATES } from '../../records/sales/sales.fields';
import type { Domain } from '../../server/types';
import { salesInvoiceStatus } from '../../ui/pipes/selection-pipes';
import { OfficeUser, SALES_DOCUMENTS } from '../blocks/office-user';
import { WaitingListScreen } from '../blocks/waiting-screens';
import { salesList } from './sales-list';

/** A customer's list holds its quotations too: the filters leave them out. */
const ordersWith = (condition: Domain[number]): Domain => [['state', 'not in', ['draft', 'sent', 'cancel']], condition];

@Component({
  selector: 'app-sales-orders',
  imports: [WaitingListScreen],
  template: '<app-waiting-list [list]="list" />',
})
export class SalesOrdersPage {
  /** A partner whose orders and quotations are listed, with those of its contacts. */
  readonly client = input<number>();
  /** The orders of a product, as a ready domain. */
  readonly product = input<Domain>();

  private readonly user = inject(OfficeUser);
  private readonly asked = computed<Domain | undefined>(() => {
    const client = this.client();
    return client ? [['partner_id', 'child_of', client]] : this.product();
  });

  protected readonly list = salesList({
    title: 'SALE_VIEW_TITLE',
    domain: () => this.asked() ?? [['state', 'not in', QUOTATION_STATES]],
    own: () => (this.asked() ? undefined : SALES_DOCUMENTS),
    status: 'invoice_status',
    filters: [
      { name: 'CRM_FILTER_MYORDERS', domain: () => ordersWith(['user_id', '=', this.user.uid]) },
      { name: 'CRM_FILTER_SALES', domain: ordersWith(['state', 'in', ['sale', 'done']]) },
      { name: 'CRM_FILTER_SALESTOINVOICE', domain: ordersWith(['invoice_status', '=', 'to invoice']) },
      { name: 'CRM_FILTER_SALESUNSELLING', domain: ordersWith(['invoice_status', '=', 'upselling']) },
      { name: 'CRM_FILTER_UNREADMESSAGES', domain: ordersWith(['message_needaction', '=', true]) },
      { name: 'CRM_FILTER_QUOTATIONSPAYSTATUS', domain: ordersWith(['invoice_pay_status', '=', true]) },
    ],
    line: ({ invoice_status }, translate) => ({
      label: 'SALE_VIEW_INVOICESTATUS',
      value: salesInvoiceStatus(translate, invoice_status, { otherwise: '' }),
    }),
    page: 'SalesOrdersViewPage',
    alert: 'short',
  });
}
