import { inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import type { Side } from '../../records/invoices/invoice-view';
import { BaseOnClickEvents } from '../../records/link-router';
import type { Many2one } from '../../server/types';
import type { Order } from '../blocks/list-query';

/** What tells the two sides of the books apart. */
export const SIDES = {
  sales: {
    partner: 'PAYMENT_CLIENT',
    invoices: 'INVOICES_CUSTOMER_TITLE',
    due: 'SALE_VIEW_LABEL_AMOUNT_DUE',
    payments: 'ACCOUNTING_PAYMENTSSALES_TITLE',
    partner_type: 'customer',
    payment_type: 'inbound',
  },
  purchases: {
    partner: 'PAYMENT_VENDOR',
    invoices: 'INVOICES_VENDORBILLS_TITLE',
    due: 'ACCOUTING_PAYABLE',
    payments: 'ACCOUNTING_PAYMENTSPURCHASES_TITLE',
    partner_type: 'supplier',
    payment_type: 'outbound',
  },
} as const satisfies Record<Side, object>;

/** The lists of invoices, payments and entries differ only in the field that holds their day. */
export const accountingOrders = (day: string): Order[] => [
  { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: `${day} DESC` },
  { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: `${day} ASC` },
  { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
  { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
  { name: 'APPROVAL_ORDERBY_LABEL_ENTITYAZ', orderby: 'partner_id ASC' },
  { name: 'APPROVAL_ORDERBY_LABEL_ENTITYZA', orderby: 'partner_id DESC' },
  { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
  { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
];

/** An entry that was never posted has no number yet, only "/". */
export const entryName = (name: string | false | undefined, translate: TranslateService) =>
  name === '/' ? (translate.instant('ACCOUNTING_DRAFT') as string) : name;

/** The taps that lead to the partner and the products that a document names. Call it where `inject` may be called. */
export function accountingLinks(side: () => Side) {
  const links = inject(BaseOnClickEvents);
  return {
    partner: (partner: Many2one | undefined) =>
      links.tapOn(links.onClick_accionclient, partner, side() === 'purchases' ? 'vendor' : 'client'),
    product: (product: Many2one) => links.tapOn(links.onClick_accionproduct, product),
  };
}
