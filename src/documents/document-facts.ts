import { inject } from '@angular/core';
import { BaseOnClickEvents } from '../records/link-router';
import type { Sale } from '../records/sales/sales.fields';
import type { Many2one } from '../server/types';
import type { InfoRow } from '../ui/record/info-rows';
import { money } from '../ui/pipes/value-pipes';

/** The taps that lead from a document to the people and services it names. Call it where `inject` may be called. */
export function documentLinks() {
  const links = inject(BaseOnClickEvents);
  const onClick_Custom = (model: number) => (relation: Many2one | undefined) =>
    relation ? () => void links.onClick_Component({ model, id: relation[0] }) : undefined;
  return {
    partner: onClick_Custom(links.onClick_accioncommunity),
    service: onClick_Custom(links.onClick_accionservices),
  };
}

export const totals = ({
  amount_untaxed,
  amount_tax,
  amount_total,
}: Pick<Sale, 'amount_untaxed' | 'amount_tax' | 'amount_total'>): InfoRow[] => [
  { label: 'SALE_VIEW_LABEL_AMOUNTUNTAXED', value: money(amount_untaxed) },
  { label: 'SALE_VIEW_LABEL_TAXED', value: money(amount_tax) },
  { label: 'SALE_VIEW_LABEL_TOTAL', value: money(amount_total) },
];
