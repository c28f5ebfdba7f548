import { inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { taxesText } from '../../records/taxes';
import { idOf, nameOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { dataUtcToLocalStandard } from '../../ui/pipes/date-pipes';
import { purchasesQuotationsState } from '../../ui/pipes/selection-pipes';
import { totals } from '../../records/totals';
import { money, noFalse } from '../../ui/pipes/value-pipes';
import { type InfoRow, separator } from '../../ui/record/info-rows';
import { type RecordAction, type RecordHead, type RecordOptions, RecordView } from '../../ui/record/record-view';
import { stateTone } from '../../ui/record/state-tone';
import { waitingFirst } from '../blocks/waiting-screens';
import { Workflow } from '../blocks/workflow';
import { getDataPurchase } from './get-data-purchase';
import { PurchaseLinks } from './purchase-links';
import type { Purchase, PurchaseLine } from './purchases.fields';

type Fact = 'bills' | 'vendor' | 'ordered' | 'planned' | 'origin' | 'agreement' | 'assigned';

export interface PurchaseButton extends Pick<RecordAction, 'text' | 'role'> {
  readonly method: string;
  /** The states in which it is offered. */
  readonly states: readonly string[];
  /** The segment to show afterwards. */
  readonly segment?: string;
}

interface PurchaseViewOptions extends Pick<RecordOptions<Purchase>, 'title' | 'data' | 'itemsPages' | 'loaded'> {
  /** What stands above the totals, in this order. */
  readonly facts: readonly Fact[];
  readonly buttons: readonly PurchaseButton[];
}

export const CANCEL: PurchaseButton = {
  text: 'SALE_VIEW_BUTTON_CANCEL',
  role: 'destructive',
  method: 'button_cancel',
  states: ['draft', 'sent', 'to approve', 'purchase'],
};

export const purchaseHead = ({ state, name }: Purchase, translate: TranslateService): RecordHead => ({
  state: purchasesQuotationsState(translate, state),
  tone: stateTone(state),
  name,
});

/** One order, as a request for quotation or as a purchase order. Make one as a field of the page. */
export function purchaseView({ facts, buttons, ...options }: PurchaseViewOptions): RecordView<Purchase> {
  const links = inject(PurchaseLinks);
  const pages = inject(Pages);
  const workflow = inject(Workflow);

  const factsOf = (order: Purchase, translate: TranslateService): Record<Fact, InfoRow> => {
    const time = (value: string | false) => ({ value: dataUtcToLocalStandard(translate, value), show: !!value });
    const text = (value: string | false) => ({ value, show: !!value });
    return {
      bills: {
        label: 'SALE_VIEW_LABEL_INVOICES',
        count: order.invoice_count,
        show: order.invoice_count > 0,
        tap: () =>
          pages.push('InvoicesPage', { invoice_type: 'purchases', dataid: order.id, datamodel: 'purchase.order' }),
      },
      vendor: links.vendorRow(order.partner_id),
      ordered: { label: 'SALE_VIEW_LABEL_ORDERDATE', ...time(order.date_order) },
      planned: { label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DATE', ...time(order.date_planned) },
      origin: { label: 'PURCHASE_REQUISITION_ORIGINREFERENCE', ...text(order.intercompany_reference) },
      agreement: {
        label: 'PURCHASE_REQUISITION_AGREEMENT',
        ...text(nameOf(order.requisition_id)),
        tap: () => pages.push('PurchaseRequisitionViewPage', { dataId: idOf(order.requisition_id) }),
      },
      assigned: { label: 'SALE_VIEW_LABEL_ASSIGN', ...text(nameOf(order.req_notify_user_id)) },
    };
  };

  const lineRow = (line: PurchaseLine, translate: TranslateService) => ({
    ...links.productRow(line.product_id),
    lines: [
      { label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DESCRIPTION', value: line.name },
      {
        label: 'PURCHASE_QUOTATIONS_VIEW_LABEL_ORDENLINE_DATE',
        value: dataUtcToLocalStandard(translate, line.date_planned),
      },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(line.product_qty) },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', value: money(line.price_unit) },
      {
        label: 'SALE_VIEW_LABEL_ORDENLINE_TAX',
        value: taxesText(line.taxes_id),
      },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_SUBTOTAL', value: money(line.price_subtotal), strong: true },
    ],
  });

  const all: RecordOptions<Purchase> = {
    ...options,
    // the server would let a locked order be changed all the same
    buttons: (purchase) => [
      editButton(() => pages.push('QuotationsPurchasesEditPage', { purchase }), purchase.state !== 'done', 'whole'),
    ],
    reading: getDataPurchase,
    reread: 'shown again',
    alert: 'short',
    messages: { model: 'purchase.order', reader: 'message_format' },
    head: purchaseHead,
    rows: (order, translate) => {
      const rows = factsOf(order, translate);
      return [...facts.map((fact) => rows[fact]), separator(), ...totals(order)];
    },
    segments: [
      {
        title: 'CRM_FILTER_PRODUCTS',
        sections: [
          {
            title: 'SALE_VIEW_LABEL_ORDENLINE',
            of: 'orderLines',
            rows: ({ ids }, translate) => (ids?.orderLines ?? []).map((line) => lineRow(line, translate)),
            empty: 'COMUN_LABEL_NODATALIST',
          },
        ],
      },
    ],
    actions: ({ state }) =>
      buttons.map(({ method, states, segment, ...button }) => ({
        ...button,
        show: states.includes(state),
        handler: () => record.act(({ id }) => workflow.call('purchase.order', method, id), { segment }),
      })),
  };
  const record = new RecordView<Purchase>(waitingFirst('purchase.order', all));
  return record;
}
