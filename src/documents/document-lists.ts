import type { TranslateService } from '@ngx-translate/core';
import type { Domain } from '../server/types';
import type { ListRow } from '../ui/list/list-row';
import type { RowsPage } from '../ui/list/paged-rows';
import { dataUtcToLocalStandard } from '../ui/pipes/date-pipes';
import type { PageRequest } from '../ui/list/record-list';
import {
  type AccountListRequest,
  accountPage,
  type AccountReply,
  type LeadRow,
  type SaleRow,
} from '../records/requests/get-data-my-account';

/** Reads a list of the client's documents: `key` is where the answer has them. */
export function documentPages<Key extends string, Row>(
  key: Key,
  ask: (request: AccountListRequest) => Promise<AccountReply<Key, Row>>,
  search = (text: string): Domain => [['name', 'ilike', text]],
) {
  return async ({ page, text, sort }: PageRequest): Promise<RowsPage<Row>> =>
    accountPage(await ask({ page, ...(text && { domain: search(text) }), ...(sort && { sort }) }), key, page);
}

export const commonOrders = [
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'create_date DESC' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'create_date ASC' },
  { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
  { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
];

/** "A-Z" of a total means the largest first. */
export const saleOrders = [
  ...commonOrders,
  { name: 'CRM_ORDERBY_LABEL_TOTALAZ', orderby: 'amount_total DESC' },
  { name: 'CRM_ORDERBY_LABEL_TOTALZA', orderby: 'amount_total ASC' },
];

export const saleRow = (sale: SaleRow, translate: TranslateService): ListRow => ({
  title: sale.name,
  amount: sale.amount_total,
  note: dataUtcToLocalStandard(translate, sale.date_order),
});

export const leadRow = (lead: LeadRow, translate: TranslateService): ListRow => ({
  title: lead.name,
  lines: [
    { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: lead.product_name },
    { label: 'MYACCOUNT_LEAD_SELLER', value: lead.vendor_name },
  ],
  note: dataUtcToLocalStandard(translate, lead.create_date),
});
