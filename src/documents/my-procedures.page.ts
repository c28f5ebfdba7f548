import { Component, inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import type { SaleOrder } from '../records/sales/sales.fields';
import type { FieldList } from '../server/controller-form';
import { nameOf } from '../server/types';
import type { ListRow } from '../ui/list/list-row';
import { Loadings } from '../navigation/loadings';
import { dateUtcToLocalMultiFormat } from '../ui/pipes/date-pipes';
import { RecordList } from '../ui/list/record-list';
import { RecordListScreen } from '../ui/list/record-list-screen';
import { saleState } from '../records/sales/sale-view';
import { accountPage, GetDataMyAccount } from '../records/requests/get-data-my-account';
import type { ClientOrder } from './my-orders-view.page';

type Procedure = ClientOrder & Pick<SaleOrder, 'display_name' | 'create_date' | 'validity_date' | 'user_id'>;

const fields: Readonly<Record<string, FieldList>> = {
  // prettier-ignore
  sale_orders: [
    'display_name', 'invoice_status', 'date_order', 'validity_date', 'amount_total', 'partner_id', 'state', 'user_id',
    'create_date', 'pricelist_id', 'note', 'payment_term_id', 'amount_untaxed', 'amount_tax', 'partner_invoice_id',
    'partner_shipping_id', 'payment_acquirer_id',
    { invoice_ids: [] },
    { picking_ids: [] },
    {
      order_line: [
        'product_id', 'name', 'display_name', 'product_uom_qty', 'id', 'qty_invoiced', 'product_uom', 'price_unit',
        'tax_id', 'price_subtotal', 'product_qty', 'salesman_id', 'discount',
      ],
    },
  ],
  date: [],
  pager: [],
};

/** What firms are doing for the client. */
@Component({
  selector: 'app-my-procedures',
  imports: [RecordListScreen],
  template: '<app-record-list [list]="list" />',
})
export class MyProceduresPage {
  private readonly account = inject(GetDataMyAccount);
  private readonly loadings = inject(Loadings);
  private readonly pages = inject(Pages);

  protected readonly list = new RecordList<Procedure>({
    title: 'MY_PROCEDURES',
    searchable: false,
    read: async ({ page }) =>
      accountPage(await this.account.getListMyProcedures<Procedure>({ fields, page }), 'sale_orders', page),
    row: procedureRow,
    open: (procedure) => this.onclick_SelectItem(procedure),
    leadsTo: 'MyOrdersViewPage',
  });

  private onclick_SelectItem(sale: Procedure): void {
    if (sale.state === 'wait_confirmation')
      void this.loadings.alert('MYPLANS_WAIT_STATE_MSG', 'MYPLANS_SUBSCRIPTION_TITLE');
    else void this.pages.push('MyOrdersViewPage', { sale });
  }
}

function procedureRow(sale: Procedure, translate: TranslateService): ListRow {
  const text = (key: string) => translate.instant(key) as string;
  const day = (date: string) => dateUtcToLocalMultiFormat(translate, date, 'DD MMMM YYYY');
  const { state, tone } = saleState(sale.state, translate);
  return {
    title: `${text('MYACCOUNT_ORDER_TITLE')} #: ${sale.display_name}`,
    lines: [
      sale.user_id && { label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_VENDOR', value: nameOf(sale.user_id) },
      !!sale.create_date && { label: 'MY_PROCEDURES_DATE_ORDER', value: day(sale.create_date) },
      {
        label: 'REQUEST_DATE_CONCLUSION',
        value: sale.validity_date ? day(sale.validity_date) : text('MY_PROCEDURES_NO_EXPIRE'),
      },
      { label: `${text('INVOICES_VIEW_TITLE')} #`, value: '--' },
      { label: 'MY_PROCEDURES_INVOICE_DATE', value: '--' },
      { label: 'MYPLANS_INVOICE_STATE', value: '--' },
      { label: 'SALE_VIEW_LABEL_AMOUNT_DUE', value: '--' },
    ],
    ...(sale.amount_total >= 0 && { amount: sale.amount_total, note: text('SALE_VIEW_LABEL_TOTAL') }),
    state: { text: state, tone },
  };
}
