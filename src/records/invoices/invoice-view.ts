import type { TranslateService } from '@ngx-translate/core';
import { type Values, nameOf } from '../../server/types';
import type { ListRow } from '../../ui/list/list-row';
import { invoiceStatus } from '../../ui/pipes/selection-pipes';
import { money, noFalse } from '../../ui/pipes/value-pipes';
import { type FactRows, type InfoRow, separator } from '../../ui/record/info-rows';
import type { RecordAction, RecordHead, RecordView } from '../../ui/record/record-view';
import { stateTone } from '../../ui/record/state-tone';
import { totals } from '../totals';
import type { InvoiceLine, ShownInvoice } from './invoices.fields';

/** Whose invoices and payments a screen is about: those of customers, or those of vendors. */
export type Side = 'sales' | 'purchases';

/** The back office's `Workflow`. */
interface Buttons {
  readonly uid: number;
  press(model: string, method: string, id: number, context: Values, how: { contextId: boolean }): Promise<unknown>;
}

const CONTEXTS: Readonly<Record<Side, Values>> = {
  sales: { journal_type: 'sale', type: 'out_invoice' },
  purchases: { journal_type: 'purchase', type: 'in_invoice' },
};

export const invoiceState = (state: string, translate: TranslateService): Pick<RecordHead, 'state' | 'tone'> => ({
  state: invoiceStatus(translate, state),
  tone: state === 'open' ? 'warning' : stateTone(state), // an open invoice waits for its payment
});

/** The top of an invoice, without its name. What a refund gives back has a minus, as in the lists. */
export function invoiceHead(invoice: ShownInvoice, translate: TranslateService): Omit<RecordHead, 'name'> {
  const refund = invoice.type?.endsWith('_refund');
  const total = refund && invoice.amount_total ? -invoice.amount_total : invoice.amount_total;
  return {
    ...invoiceState(invoice.state, translate),
    amount: total ?? invoice.amount_total_signed,
    detail: translate.instant(refund ? 'INVOICE_REFUND' : 'SALE_VIEW_LABEL_TOTAL') as string,
  };
}

/** Whom a customer's invoice is for, its day, and who sold. */
export const invoiceFacts = (invoice: ShownInvoice, openCustomer: InfoRow['tap']): InfoRow[] => [
  {
    label: 'SALE_VIEW_LABEL_CUSTOMER',
    value: nameOf(invoice.partner_id),
    show: !!invoice.partner_id,
    tap: openCustomer,
  },
  { label: 'INVOICES_DATEINVOICE', value: invoice.date_invoice, show: !!invoice.date_invoice },
  { label: 'INVOICES_SALEPERSON', value: nameOf(invoice.user_id), show: !!invoice.user_id },
  { label: 'INVOICES_SALETEAM', value: nameOf(invoice.team_id), show: !!invoice.team_id },
];

export function invoiceLineRow({ name, quantity, price_unit, discount, price_subtotal, ids }: InvoiceLine): ListRow {
  const tax = ids?.invoice_line_tax_ids[0];
  return {
    title: { label: 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: name },
    lines: [
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(quantity) },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', value: money(price_unit) },
      tax && { label: 'SALE_VIEW_LABEL_ORDENLINE_TAX', value: tax.display_name },
      !!discount && { label: 'SALE_VIEW_LABEL_ORDENLINE_DIS', value: discount },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_SUBTOTAL', value: money(price_subtotal), strong: true },
    ],
  };
}

export const invoiceTotals = (invoice: ShownInvoice): FactRows => [separator(), ...totals(invoice)];

/** What the state of the invoice on screen allows. */
export function invoiceActions(record: RecordView<ShownInvoice>, buttons: Buttons, side: Side): RecordAction[] {
  const state = record.data()?.state ?? '';
  const press = (method: string, { contextId = true } = {}) =>
    record.act(({ id }) =>
      buttons.press('account.invoice', method, id, { ...CONTEXTS[side], uid: buttons.uid }, { contextId }),
    );
  return [
    {
      text: 'INVOICES_BUTTON_VALIDATE',
      show: state === 'draft',
      handler: () => press('action_invoice_open', { contextId: false }),
    },
    {
      text: 'SALE_VIEW_BUTTON_CANCEL',
      role: 'destructive',
      show: ['draft', 'proforma2', 'open'].includes(state),
      handler: () => press('action_invoice_cancel'),
    },
    { text: 'INVOICES_BUTTON_DRAFT', show: state === 'cancel', handler: () => press('action_invoice_draft') },
  ];
}
