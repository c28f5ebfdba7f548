import { byModel, readRecords } from '../../records/reads';
import { namedTaxes, readTaxNames } from '../../records/taxes';
import type { Opening } from '../../ui/record/record-opener';
import { withoutReason } from '../../ui/record/related-reads';
import { type Purchase, quotationsModel, quotationsProductListModel } from './purchases.fields';

/** The lines of an order, with the names of their taxes as far as those can be read. */
const getPurchasesQuotationsIds = withoutReason({
  orderLines: async (server, { order_line }) => {
    const lines = await readRecords<{ taxes_id: number[] }>(
      server,
      'purchase.order.line',
      order_line,
      quotationsProductListModel,
    );
    const names = await readTaxNames(
      server,
      lines.flatMap(({ taxes_id }) => taxes_id),
    );
    return lines.map((line) => ({ ...line, taxes_id: namedTaxes(line.taxes_id, names) }));
  },
});

/** How an order is read, whatever its state. The taxes of its lines are those of its company. */
export const getDataPurchase = {
  read: byModel<Purchase>('purchase.order', [...quotationsModel, 'company_id']),
  related: getPurchasesQuotationsIds,
} satisfies Partial<Opening<Purchase>>;
