import { inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { saleReading } from '../../records/sales/sales';
import { type Sale, type SaleOrder, salesListModel } from '../../records/sales/sales.fields';
import { dateFilters } from '../../ui/list/date-tool';
import { type Line, type ListRow, person } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import type { Opening } from '../../ui/record/record-opener';
import type { ListOptions } from '../blocks/list-options';
import type { Filter } from '../blocks/list-query';
import { OfficeList } from '../blocks/office-list';

type SaleRow = Pick<SaleOrder, 'id' | (typeof salesListModel)[number]>;

const GROUP_FIELDS = [
  'name',
  'date_order',
  'partner_id',
  'user_id',
  'supervisory',
  'amount_total',
  'employee_commission',
];

interface SalesListOptions extends Pick<ListOptions<SaleRow>, 'title' | 'domain' | 'own' | 'alert'> {
  /** The field that the list's documents go through: it is sorted by and read with the groups. */
  readonly status: 'state' | 'invoice_status';
  /** The ranges of days follow them. */
  readonly filters: readonly Filter[];
  /** Stands below the customer. */
  readonly line?: (sale: SaleRow, translate: TranslateService) => Line;
  readonly page: 'QuotationsViewPage' | 'SalesOrdersViewPage';
}

/** The list of quotations, or that of orders. Make one as a field of the page. */
export function salesList({ status, filters, line, page, ...options }: SalesListOptions): OfficeList<SaleRow> {
  const pages = inject(Pages);
  const open: Opening<Sale> = { ...saleReading, open: (_, sale, itemsPages) => pages.push(page, { sale, itemsPages }) };

  return new OfficeList<SaleRow>({
    ...options,
    menu: true,
    buttons: () => [addButton(() => pages.push('QuotationsEditPage'))],
    model: 'sale.order',
    fields: salesListModel,
    search: ['name', 'partner_id'],
    searchContext: { show_sale: true, bin_size: true },
    orders: [
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'create_date DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'create_date ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'CRM_ORDERBY_LABEL_CLIENTAZ', orderby: 'partner_id ASC' },
      { name: 'CRM_ORDERBY_LABEL_CLIENTZA', orderby: 'partner_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: `${status} ASC` },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: `${status} DESC` },
      // "A-Z" of the total means the largest first
      { name: 'CRM_ORDERBY_LABEL_TOTALAZ', orderby: 'amount_total DESC' },
      { name: 'CRM_ORDERBY_LABEL_TOTALZA', orderby: 'amount_total ASC' },
    ],
    filters: [...filters, ...dateFilters('date_order', 'datetime')],
    groups: {
      kind: 'sales',
      hideEmpty: true,
      by: [
        { name: 'INVOICES_SALESPERSON', parameter: 'user_id' },
        { name: 'CLIENT_VIEW_TITLE', parameter: 'partner_id' },
        { name: 'CRM_ORDER_DATE', parameter: 'date_order' },
        { name: 'COMUN_STAGE', parameter: 'state' },
      ],
      fields: [...GROUP_FIELDS, status],
    },
    row: (sale, translate): ListRow => ({
      title: sale.name,
      lines: [
        person(sale.partner_id),
        line?.(sale, translate),
        !!sale.intercompany_reference && {
          label: 'PURCHASE_REQUISITION_LABEL_ORIGIN',
          value: sale.intercompany_reference,
        },
      ],
      amount: sale.amount_total,
      note: dataUtcToLocalStandard(translate, sale.date_order),
    }),
    totals: [{ label: 'SALE_VIEW_LABEL_TOTAL', sum: 'amount_total' }],
    open,
    leadsTo: page,
  });
}
