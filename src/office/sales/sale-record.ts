import { inject } from '@angular/core';
import type { PageName } from '../../navigation/page-names';
import { Pages } from '../../navigation/pages';
import { BaseOnClickEvents } from '../../records/link-router';
import { byModel } from '../../records/reads';
import { paymentRow, saleHead, saleLineRow } from '../../records/sales/sale-view';
import { GetDataSales, saleReading } from '../../records/sales/sales';
import { type Sale, saleorderpricelistModel } from '../../records/sales/sales.fields';
import { totals } from '../../records/totals';
import { MissingEntry } from '../../server/failures';
import { type Many2one, nameOf } from '../../server/types';
import { editButton } from '../../ui/page/page-bar';
import { type InfoRow, separator } from '../../ui/record/info-rows';
import { type Opening, RecordOpener } from '../../ui/record/record-opener';
import { type RecordOptions, RecordView } from '../../ui/record/record-view';
import { waitingFirst } from '../blocks/waiting-screens';
import { Workflow } from '../blocks/workflow';

export const SALE_ORDER = 'sale.order';

export const isIn = ({ state }: Sale, ...states: string[]): boolean => states.includes(state);

/** The app has no such window yet, so no control leads there. */
const onPriceListSelected: Opening = {
  read: byModel('product.pricelist', saleorderpricelistModel),
  related: GetDataSales.getSalesPriceListIds,
  alert: 'short',
  open: (pages, pricelist) => pages.window('PriceListPage' as PageName, { pricelist }),
};

export const origin = ({ intercompany_reference }: Sale): InfoRow => ({
  label: 'PURCHASE_REQUISITION_ORIGINREFERENCE',
  value: intercompany_reference,
  show: !!intercompany_reference,
});

/** A quotation or an order as the staff sees it: the page gives its facts and its actions. */
export class SaleRecord extends RecordView<Sale> {
  private readonly links = inject(BaseOnClickEvents);
  private readonly records = inject(RecordOpener);
  private readonly workflow = inject(Workflow);

  constructor(options: Pick<RecordOptions<Sale>, 'title' | 'data' | 'itemsPages' | 'rows' | 'actions'>) {
    const pages = inject(Pages);
    const all: RecordOptions<Sale> = {
      ...options,
      // the lock of an order does not hold for its customer on the server
      buttons: (sale) => [editButton(() => pages.push('QuotationsEditPage', { sale }), sale.state !== 'done', 'whole')],
      reading: saleReading,
      reread: 'shown',
      alert: 'short',
      messages: { model: SALE_ORDER, reader: 'message_format' },
      head: saleHead,
      rows: (sale, translate) => [...options.rows(sale, translate), separator(), ...totals(sale), paymentRow(sale)],
      segments: [
        {
          title: 'CRM_FILTER_PRODUCTS',
          sections: [
            {
              title: 'SALE_VIEW_LABEL_ORDENLINE',
              of: 'orderLines',
              rows: (sale) => this.lines(sale),
              empty: 'COMUN_LABEL_NODATALIST',
            },
          ],
        },
      ],
    };
    super(waitingFirst(SALE_ORDER, all));
  }

  customer({ partner_id }: Sale): InfoRow {
    return {
      label: 'SALE_VIEW_LABEL_CUSTOMER',
      value: nameOf(partner_id),
      show: !!partner_id,
      tap: this.links.tapOn(this.links.onClick_accionclient, partner_id, 'client'),
    };
  }

  /** Work for `act`: a method of the order. */
  method(name: string, { needsLines = false } = {}): (sale: Sale) => Promise<unknown> {
    return async ({ id, ids }) => {
      if (needsLines && !ids?.orderLines.length) throw new MissingEntry('PRODUCT_NO_ERROR');
      return this.workflow.call(SALE_ORDER, name, id);
    };
  }

  async onClick_PriceList(pricelist: Many2one): Promise<void> {
    if (pricelist) await this.records.open(onPriceListSelected, pricelist[0]);
  }

  private lines({ ids }: Sale) {
    return (ids?.orderLines ?? []).map((line) => ({
      ...saleLineRow(line),
      tap: this.links.tapOn(this.links.onClick_accionproduct, line.product_id),
    }));
  }
}
