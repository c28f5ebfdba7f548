import { byModel, readRecords } from '../../records/reads';
import { withTaxNames } from '../../records/taxes';
import type { Opening } from '../../ui/record/record-opener';
import { withoutReason } from '../../ui/record/related-reads';
import { type Purchase, quotationsModel, quotationsProductListModel } from './purchases.fields';

/** The lines of an order, with the names of their taxes as far as those can be read. */
const getPurchasesQuotationsIds = withoutReason({
  orderLines: async (server, { order_line }) => {
    const fields = quotationsProductListModel;
    const lines = await readRecords<{ taxes_id: number[] }>(server, 'purchase.order.line', order_line, fields);
    return withTaxNames(server, lines, 'taxes_id');
  },
});

/** How an order is read, whatever its state. The taxes of its lines are those of its company. */
export const getDataPurchase = {
  read: byModel<Purchase>('purchase.order', [...quotationsModel, 'company_id']),
  related: getPurchasesQuotationsIds,
} satisfies Partial<Opening<Purchase>>;
