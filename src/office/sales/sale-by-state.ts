import { computed, inject, linkedSignal, untracked } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { GetDataSales } from '../../records/sales/sales';
import { QUOTATION_STATES, type Sale } from '../../records/sales/sales.fields';
import { nameOf } from '../../server/types';
import { dateUtcToLocal, dateYear } from '../../ui/pipes/date-pipes';
import { RecordOpener } from '../../ui/record/record-opener';
import type { RecordOptions } from '../../ui/record/record-view';
import { Workflow, about } from '../blocks/workflow';
import { SALE_ORDER, SaleRecord, isIn, origin } from './sale-record';

type Kind = Required<Pick<RecordOptions<Sale>, 'rows' | 'actions'>> & { readonly title: string };

const invoicingFields = [
  'count',
  'product_id',
  'deposit_taxes_id',
  'advance_payment_method',
  'amount',
  'deposit_account_id',
  'display_name',
  '__last_update',
];

/**
 * A quotation or an order, by what a record is when it comes on screen: some lists hold both, and the arrows lead from one
 * to the other. Make one as a field of the page.
 */
export function saleByState({
  otherwise,
  ...options
}: Pick<RecordOptions<Sale>, 'data' | 'itemsPages'> & { readonly otherwise: 'quotation' | 'order' }): SaleRecord {
  const pages = inject(Pages);
  const record: SaleRecord = new SaleRecord({
    ...options,
    title: () => kind().title,
    rows: (sale, translate) => [
      {
        label: 'SALE_VIEW_LABEL_INVOICES',
        count: sale.invoice_count,
        show: sale.invoice_count > 0, // a cancelled order may have some, too
        tap: () => pages.push('InvoicesPage', { invoice_type: 'sales', dataid: sale.id, datamodel: SALE_ORDER }),
      },
      ...kind().rows(sale, translate),
    ],
    actions: (sale) => kind().actions(sale),
  });
  const kinds = { quotation: quotation(record), order: order(record) };
  const kind = linkedSignal({
    source: computed(() => record.data()?.id), // what is done to it here turns the page into no other
    computation: () => {
      const state = untracked(record.data)?.state;
      return kinds[state ? (QUOTATION_STATES.includes(state) ? 'quotation' : 'order') : otherwise];
    },
  });
  return record;
}

/** A quotation, or an offer that the firm has made on a request. */
function quotation(record: SaleRecord): Kind {
  const [opener, pages, workflow] = [inject(RecordOpener), inject(Pages), inject(Workflow)];

  /** The order opens without waiting for this page's own reading; what the phone has of it is still a quotation. */
  const confirm = (): Promise<boolean> => {
    const confirmed: typeof GetDataSales.onSaleSelected = {
      ...GetDataSales.onSaleSelected,
      open: (_, sale) => !sale.syncdate && pages.push('SalesOrdersViewPage', { sale }),
    };
    return record.act(record.method('action_confirm', { needsLines: true }), {
      next: ({ id }) => opener.open(confirmed, id, { failure: 'SALE_CONFIRMED_UNOPENED' }),
    });
  };

  return {
    title: 'QUOTATIONS_VIEW_TITLE',
    rows: (sale, translate) => [
      record.customer(sale),
      { label: 'WALL_COMMENT', text: sale.note, show: !!sale.note },
      {
        label: 'SALE_VIEW_LABEL_CONFIRMATIONDATE',
        value: dateUtcToLocal(translate, sale.confirmation_date),
        show: !!sale.confirmation_date && !isIn(sale, 'draft', 'sent', 'cancel'),
      },
      {
        label: 'SALE_VIEW_LABEL_ORDERDATE',
        value: dateUtcToLocal(translate, sale.date_order),
        show: !!sale.date_order && !isIn(sale, 'sale', 'done', 'cancel'),
      },
      {
        label: 'SALE_VIEW_LABEL_VALIDITYDATE',
        value: dateYear(translate, sale.validity_date),
        show: !!sale.validity_date && !isIn(sale, 'sale', 'done'),
      },
      { label: 'SALE_VIEW_LABEL_PAYMENTTERM', value: nameOf(sale.payment_term_id), show: !!sale.payment_term_id },
      origin(sale),
      { label: 'PURCHASE_REQUISITION_CLIENTREFERENCE', value: sale.client_order_ref, show: !!sale.client_order_ref },
    ],
    actions: (sale) => [
      {
        text: 'SALE_VIEW_BUTTON_CONFIRM',
        show: isIn(sale, 'draft', 'sent'),
        handler: confirm,
      },
      {
        text: 'SALE_VIEW_BUTTON_DRAFT',
        show: isIn(sale, 'cancel'),
        handler: () => record.act(record.method('action_draft')),
      },
      {
        text: 'SALE_VIEW_BUTTON_RENEGOTIATE',
        needs: 'fresh',
        show: isIn(sale, 'offer', 'offer_confirm'),
        handler: () => pages.push('QuotationsRenegotiatePage', { data: sale }),
      },
      {
        text: 'SALE_VIEW_BUTTON_ACCEPT_OFFER',
        show: isIn(sale, 'offer_confirm'),
        handler: () => record.act(({ id }) => workflow.press(SALE_ORDER, 'action_accept_offer', id)),
      },
      {
        text: 'SALE_VIEW_BUTTON_CANCEL',
        show: isIn(sale, 'draft', 'sent', 'sale', 'offer', 'offer_confirm'),
        role: 'destructive',
        handler: () => record.act(record.method('action_cancel')),
      },
    ],
  };
}

function order(record: SaleRecord): Kind {
  const workflow = inject(Workflow);

  /** Of all that can be invoiced. */
  const createInvoice = ({ id }: Sale): Promise<unknown> => {
    const context = about(SALE_ORDER, id);
    return workflow.run({
      model: 'sale.advance.payment.inv',
      values: {
        advance_payment_method: 'all',
        product_id: false,
        amount: 0,
        deposit_account_id: false,
        deposit_taxes_id: [],
      },
      createContext: context,
      readBack: invoicingFields,
      button: 'create_invoices',
      context: { params: { id, model: 'data.order', _push_me: false }, ...context },
    });
  };

  return {
    title: 'SALE_VIEW_TITLE_ONE',
    rows: (sale, translate) => [
      record.customer(sale),
      {
        label: 'SALE_VIEW_LABEL_ORDERDATE',
        value: dateUtcToLocal(translate, sale.date_order),
        show: !!sale.date_order,
      },
      { label: 'SALE_VIEW_LABEL_COMPANY', value: nameOf(sale.company_id), show: !!sale.company_id },
      origin(sale),
    ],
    actions: (sale) => [
      {
        text: 'SALE_VIEW_BUTTON_CREATEINV',
        show: isIn(sale, 'sale') && (sale.invoice_status === 'to invoice' || sale.invoice_status === 'no'),
        handler: () => record.act(createInvoice),
      },
      {
        text: 'SALE_VIEW_BUTTON_CANCEL',
        show: isIn(sale, 'draft', 'sent', 'sale'),
        role: 'destructive',
        handler: () => record.act(record.method('action_cancel'), { done: { state: 'cancel' } }),
      },
      {
        text: 'SALE_VIEW_BUTTON_DONE',
        show: isIn(sale, 'sale'),
        handler: () =>
          record.act(record.method('action_done', { needsLines: true }), {
            falseFails: true,
            done: { state: 'done' },
          }),
      },
    ],
  };
}
