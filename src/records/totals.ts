import { money } from '../ui/pipes/value-pipes';
import type { InfoRow } from '../ui/record/info-rows';

interface Amounts {
  readonly amount_untaxed?: number;
  readonly amount_tax?: number;
  readonly amount_total?: number;
}

/** An amount that the row of a list lacks is not known yet, rather than 0. */
export const knownMoney = (amount: number | undefined): string | false => amount !== undefined && money(amount);

/** What an order or an invoice comes to. */
export const totals = ({ amount_untaxed, amount_tax, amount_total }: Amounts): InfoRow[] => [
  { label: 'SALE_VIEW_LABEL_AMOUNTUNTAXED', value: knownMoney(amount_untaxed) },
  { label: 'SALE_VIEW_LABEL_TAXED', value: knownMoney(amount_tax) },
  { label: 'SALE_VIEW_LABEL_TOTAL', value: knownMoney(amount_total), strong: true },
];
