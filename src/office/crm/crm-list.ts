import type { TranslateService } from '@ngx-translate/core';
import type { CrmRow } from '../../records/crm/crm.fields';
import { type ListRow, person } from '../../ui/list/list-row';
import type { Order } from '../blocks/list-query';

/** "A-Z" of the probability means the likeliest first. */
export const crmOrders: readonly Order[] = [
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'create_date DESC' },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'create_date ASC' },
  { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
  { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
  { name: 'CRM_ORDERBY_LABEL_CLIENTAZ', orderby: 'partner_id ASC' },
  { name: 'CRM_ORDERBY_LABEL_CLIENTZA', orderby: 'partner_id DESC' },
  { name: 'CRM_ORDERBY_LABEL_PROBABILITYAZ', orderby: 'probability DESC' },
  { name: 'CRM_ORDERBY_LABEL_PROBABILITYZA', orderby: 'probability ASC' },
  { name: 'CRM_ORDERBY_LABEL_REVENUEAZ', orderby: 'planned_revenue ASC' },
  { name: 'CRM_ORDERBY_LABEL_REVENUEZA', orderby: 'planned_revenue DESC' },
];

export const crmRow = (lead: CrmRow, translate: TranslateService, note: string): ListRow => ({
  title: lead.name,
  lines: [person(lead.partner_id), `${translate.instant('CRM_LABEL_PROBABILITY') as string} ${lead.probability} %`],
  amount: lead.planned_revenue,
  note,
});
