import { Component, inject } from '@angular/core';
import { onMyInvoiceSelected } from '../records/invoices/invoices';
import { dataUtcToLocalNoHours } from '../ui/pipes/date-pipes';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { documentPages } from './document-lists';
import { GetDataMyAccount, type InvoiceRow } from '../records/requests/get-data-my-account';

@Component({
  selector: 'app-my-invoices',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyInvoicesPage {
  private readonly account = inject(GetDataMyAccount);

  protected readonly list = new RecordList<InvoiceRow>({
    title: 'MYACCOUNT_INVOICE',
    read: documentPages(
      'invoices',
      (request) => this.account.getListMyInvoices(request),
      (text) => ['|', ['name', 'ilike', text], ['origin', 'ilike', text]],
    ),
    orders: [
      { name: 'CRM_ORDERBY_LABEL_CLIENTAZ', orderby: 'partner_id ASC' },
      { name: 'CRM_ORDERBY_LABEL_CLIENTZA', orderby: 'partner_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_SALEPERSONAZ', orderby: 'user_id ASC' },
      { name: 'CRM_ORDERBY_LABEL_SALEPERSONZA', orderby: 'user_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
      { name: 'CRM_ORDERBY_LABEL_TOTALAZ', orderby: 'amount_total_signed DESC' },
      { name: 'CRM_ORDERBY_LABEL_TOTALZA', orderby: 'amount_total_signed ASC' },
    ],
    row: ({ order_id, name, amount_total, date_invoice }, translate) => ({
      title: order_id && order_id.name,
      lines: [{ value: name }],
      amount: amount_total,
      note: dataUtcToLocalNoHours(translate, date_invoice),
    }),
    open: onMyInvoiceSelected,
    leadsTo: 'MyInvoicesViewPage',
  });
}
