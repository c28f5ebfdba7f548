import type { TranslateService } from '@ngx-translate/core';
import type { MatchedService, RequestOffer } from './get-data-network-order';
import { nameOf } from '../../server/types';
import type { ListRow } from '../../ui/list/list-row';
import { dateUtcToLocal } from '../../ui/pipes/date-pipes';
import { money, noFalse } from '../../ui/pipes/value-pipes';
import { saleState } from '../sales/sale-view';

export const matchedServiceRow = ({ name, categ_id, lst_price }: MatchedService): ListRow => ({
  title: noFalse(name),
  lines: [
    !!categ_id && { label: 'SERVICES_TITLE', value: nameOf(categ_id) },
    { label: 'SALE_VIEW_PRICELIST_ITEMLIST_LABEL_PRICE', value: money(lst_price) },
  ],
});

export function requestOfferRow(
  { name, date_order, amount_total, state: code }: RequestOffer,
  translate: TranslateService,
): ListRow {
  const { state, tone } = saleState(code, translate);
  return {
    title: { label: 'INVENTORY_RECEIPTS_LABEL_REFERENCE', value: name },
    lines: [
      { label: 'SALE_VIEW_LABEL_ORDERDATE', value: dateUtcToLocal(translate, date_order) },
      { label: 'SALE_VIEW_LABEL_TOTAL', value: money(amount_total), strong: true },
      { label: 'SALE_VIEW_LABEL_STATE', value: state, badge: { tone } },
    ],
  };
}
