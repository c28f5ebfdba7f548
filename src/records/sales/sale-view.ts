import { inject } from '@angular/core';
import type { TranslateService } from '@ngx-translate/core';
import { BaseOnClickEvents } from '../link-router';
import { taxesText } from '../taxes';
import { Pages } from '../../navigation/pages';
import { isOpenOffer } from './offer-now';
import { shownSaleReading } from './sales';
import type { Sale, SaleOrderLine } from './sales.fields';
import { totals } from '../totals';
import { nameOf } from '../../server/types';
import type { ListRow } from '../../ui/list/list-row';
import { dataUtcToLocalNoHours } from '../../ui/pipes/date-pipes';
import { salesStatus } from '../../ui/pipes/selection-pipes';
import { money, noFalse } from '../../ui/pipes/value-pipes';
import type { InfoRow } from '../../ui/record/info-rows';
import { type RecordHead, type RecordOptions, RecordView } from '../../ui/record/record-view';
import { stateTone } from '../../ui/record/state-tone';

/** A state without a text of its own shows none. */
export const saleState = (state: string, translate: TranslateService) => ({
  state: String(salesStatus(translate, state, { otherwise: '' })),
  tone: stateTone(state),
});

export const saleHead = ({ state, name, amount_total }: Sale, translate: TranslateService): RecordHead => ({
  ...saleState(state, translate),
  name,
  amount: amount_total,
  detail: translate.instant('SALE_VIEW_LABEL_TOTAL') as string,
});

/** On the client's order, a line's name needs no label, and a unit that it lacks no row. */
export function saleLineRow(line: SaleOrderLine, { onOrder = false } = {}): ListRow {
  return {
    title: { label: onOrder ? undefined : 'SALE_VIEW_LABEL_ORDENLINE_NAME', value: line.name },
    lines: [
      { label: 'SALE_VIEW_LABEL_ORDENLINE_QTY', value: noFalse(line.product_uom_qty) },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_INVOICED', value: noFalse(line.qty_invoiced) },
      (!onOrder || !!line.product_uom) && { label: 'SALE_VIEW_LABEL_ORDENLINE_UNIT', value: nameOf(line.product_uom) },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_PRICEUNIT', value: money(line.price_unit) },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_TAX', value: taxesText(line.tax_id || []) }, // not every route tells them
      { label: 'SALE_VIEW_LABEL_ORDENLINE_DIS', value: noFalse(line.discount) },
      { label: 'SALE_VIEW_LABEL_ORDENLINE_SUBTOTAL', value: money(line.price_subtotal), strong: true },
    ],
  };
}

export const paymentRow = ({ payment_acquirer_id: method }: Pick<Sale, 'payment_acquirer_id'>): InfoRow => ({
  label: 'SALE_VIEW_LABEL_PAYMENTMETHOD',
  value: nameOf(method),
  show: !!method,
});

/**
 * What its client sees of a quotation or an offer. While an offer is open, the way to accept it or to propose another price.
 * Make one as a field of the page and show it with `<app-record-view [record]="record" />`.
 */
export function saleView(options: Pick<RecordOptions<Sale>, 'title' | 'data' | 'reread' | 'loaded'>): RecordView<Sale> {
  const links = inject(BaseOnClickEvents);
  const pages = inject(Pages);

  return new RecordView<Sale>({
    ...options,
    reading: shownSaleReading,
    head: saleHead,
    rows: (sale, translate) => [
      {
        label: 'SALE_VIEW_LABEL_CUSTOMER',
        value: nameOf(sale.partner_id),
        show: !!sale.partner_id,
        tap: links.tapOn(links.onClick_accioncommunity, sale.partner_id),
      },
      { label: 'WALL_COMMENT', text: sale.note, show: !!sale.note },
      {
        label: 'SALE_VIEW_LABEL_VALIDITYDATE',
        value: dataUtcToLocalNoHours(translate, sale.validity_date),
        show: !!sale.validity_date,
      },
      { label: 'SALE_VIEW_LABEL_PAYMENTTERM', value: nameOf(sale.payment_term_id), show: !!sale.payment_term_id },
    ],
    sections: [
      {
        title: 'SALE_VIEW_LABEL_ORDENLINE',
        of: 'orderLines',
        rows: ({ ids }) =>
          (ids?.orderLines ?? []).map((line) => ({
            ...saleLineRow(line),
            tap: links.tapOn(links.onClick_accionservices, line.product_id),
          })),
      },
      { facts: (sale) => [...totals(sale), paymentRow(sale)] },
    ],
    actions: (data) => [
      {
        text: 'QUOTATIONS_RENEGOTIATE_TITLE',
        needs: 'whole', // that page reads the offer itself, and says what has become of it
        show: isOpenOffer(data),
        handler: () => pages.push('ContactOfferPage', { data, fromNetworkOrder: true }),
      },
    ],
  });
}
