import type { TranslateService } from '@ngx-translate/core';
import type { Values } from '../../server/types';
import { invoiceStatus } from '../../ui/pipes/selection-pipes';
import { money } from '../../ui/pipes/value-pipes';
import { type FactRows, separator } from '../../ui/record/info-rows';
import type { RecordAction, RecordHead, RecordView } from '../../ui/record/record-view';
import { stateTone } from '../../ui/record/state-tone';
import type { ShownInvoice } from './invoices.fields';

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

/** The row of a list lacks these amounts: they are not known then, rather than 0. */
export function invoiceTotals({ amount_untaxed, amount_tax, amount_total }: ShownInvoice): FactRows {
  const known = (amount: number | undefined) => amount !== undefined && money(amount);
  return [
    separator(),
    { label: 'SALE_VIEW_LABEL_AMOUNTUNTAXED', value: known(amount_untaxed) },
    { label: 'SALE_VIEW_LABEL_TAXED', value: known(amount_tax) },
    { label: 'SALE_VIEW_LABEL_TOTAL', value: known(amount_total), strong: true },
  ];
}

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
