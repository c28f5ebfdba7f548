import { money } from '../ui/pipes/value-pipes';
import type { InfoRow } from '../ui/record/info-rows';

interface Amounts {
  readonly amount_untaxed: number;
  readonly amount_tax: number;
  readonly amount_total: number;
}

/** What an order or an invoice comes to. */
export const totals = ({ amount_untaxed, amount_tax, amount_total }: Amounts): InfoRow[] => [
  { label: 'SALE_VIEW_LABEL_AMOUNTUNTAXED', value: money(amount_untaxed) },
  { label: 'SALE_VIEW_LABEL_TAXED', value: money(amount_tax) },
  { label: 'SALE_VIEW_LABEL_TOTAL', value: money(amount_total), strong: true },
];
