import { inject } from '@angular/core';
import { user_group_purchase_manager, user_group_purchase_user } from '../../config';
import { Pages } from '../../navigation/pages';
import { type Domain, nameOf } from '../../server/types';
import { dateFilters } from '../../ui/list/date-tool';
import { person } from '../../ui/list/list-row';
import { addButton } from '../../ui/page/page-bar';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { purchasesQuotationsState } from '../../ui/pipes/selection-pipes';
import type { Opening } from '../../ui/record/record-opener';
import type { Filter } from '../blocks/list-query';
import { OfficeList } from '../blocks/office-list';
import type { DocumentRule } from '../blocks/office-user';
import { getDataPurchase } from './get-data-purchase';
import { type Purchase, type PurchaseRow, quotationsListModel } from './purchases.fields';

const PURCHASE_DOCUMENTS: DocumentRule = { all: [user_group_purchase_manager], own: [user_group_purchase_user] };

const GROUPED = [
  'name',
  'date_order',
  'partner_id',
  'company_id',
  'date_planned',
  'origin',
  'amount_untaxed',
  'amount_total',
  'state',
];

interface PurchaseListOptions {
  readonly title: string;
  /** The states that it lists. Its filters repeat them, for they must hold with `domain`, too. */
  readonly states: Domain;
  /** Orders that are listed in place of those, and to everybody. */
  readonly domain?: () => Domain | undefined;
  /** The first of its filters. */
  readonly filter: Filter & { readonly domain: Domain };
  /** What else is asked of the groups by vendor and by order date. */
  readonly grouped?: readonly string[];
  readonly leadsTo: 'QuotationsPurchasesViewPage' | 'OrdersPurchasesViewPage';
}

/** Requests for quotation and purchase orders are the same records in other states. Make one as a field of the page. */
export function purchaseList({
  title,
  states,
  domain,
  filter,
  grouped = [],
  leadsTo,
}: PurchaseListOptions): OfficeList<PurchaseRow> {
  const pages = inject(Pages);
  const open: Opening<Purchase> = {
    ...getDataPurchase,
    open: (_, data, itemsPages) => pages.push(leadsTo, { data, itemsPages }),
  };
  const filters: PurchaseListOptions['filter'][] = [
    filter,
    { name: 'CRM_FILTER_SALESTOAPPROVE', domain: [['state', '=', 'to approve']] },
    { name: 'CRM_FILTER_WAITINGBILLS', domain: [['invoice_status', '=', 'to invoice']] },
    { name: 'CRM_FILTER_BILLSRECEIVED', domain: [['invoice_status', '=', 'invoiced']] },
    { name: 'CRM_FILTER_UNREADMESSAGES', domain: [['message_needaction', '=', true]] },
  ];

  return new OfficeList<PurchaseRow>({
    title,
    buttons: () => [addButton(() => pages.push('QuotationsPurchasesEditPage'))],
    model: 'purchase.order',
    fields: quotationsListModel,
    domain: () => domain?.() ?? states,
    own: () => (domain?.() ? undefined : PURCHASE_DOCUMENTS),
    refreshesUser: true,
    search: ['name'],
    orders: [
      { name: 'LAWFIRMS_ORDERBY_LABEL_MORERECENT', orderby: 'date_order DESC' },
      { name: 'LAWFIRMS_ORDERBY_LABEL_LESSRECENT', orderby: 'date_order ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEAZ', orderby: 'name ASC' },
      { name: 'CRM_ORDERBY_LABEL_NAMEZA', orderby: 'name DESC' },
      { name: 'PURCHASE_ORDERBY_LABEL_VENDORAZ', orderby: 'partner_id ASC' },
      { name: 'PURCHASE_ORDERBY_LABEL_VENDORZA', orderby: 'partner_id DESC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSAZ', orderby: 'state ASC' },
      { name: 'CRM_ORDERBY_LABEL_STATUSZA', orderby: 'state DESC' },
      // "A-Z" of the total means the largest first
      { name: 'CRM_ORDERBY_LABEL_TOTALAZ', orderby: 'amount_total DESC' },
      { name: 'CRM_ORDERBY_LABEL_TOTALZA', orderby: 'amount_total ASC' },
    ],
    filters: [
      ...filters.map((one) => ({ ...one, domain: [...states, ...one.domain] })),
      ...dateFilters('date_order', 'datetime'),
    ],
    groups: {
      by: [
        { name: 'PAYMENT_VENDOR', parameter: 'partner_id' },
        { name: 'INVOICES_ORDER_DATE', parameter: 'date_order' },
        { name: 'INVOICES_EXPECTED_DATE', parameter: 'date_planned', fields: GROUPED },
      ],
      fields: [...GROUPED, ...grouped],
      hideEmpty: true,
    },
    row: (order, translate) => ({
      title: order.name,
      lines: [
        person(order.partner_id),
        { label: 'SALE_VIEW_LABEL_STATE', value: purchasesQuotationsState(translate, order.state) },
        order.intercompany_reference && {
          label: 'PURCHASE_REQUISITION_LABEL_ORIGIN',
          value: order.intercompany_reference,
        },
        order.req_notify_user_id && { label: 'SALE_VIEW_LABEL_ASSIGN', value: nameOf(order.req_notify_user_id) },
      ],
      amount: order.amount_total,
      note: dataUtcToLocalStandard(translate, order.date_order),
    }),
    totals: [
      { label: 'SALE_VIEW_LABEL_AMOUNTUNTAXED', sum: 'amount_untaxed' },
      { label: 'SALE_VIEW_LABEL_TOTAL', sum: 'amount_total' },
    ],
    open,
    leadsTo,
  });
}
