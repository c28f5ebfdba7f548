import { byModel, readRecords } from '../../records/reads';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Opening, RelatedReads } from '../../ui/record/record-opener';
import { type Purchase, type PurchaseLine, quotationsModel, quotationsProductListModel } from './purchases.fields';

/** One request names the taxes of all lines. When it fails they stay ids: the order is worth seeing without them. */
async function withTaxNames(server: OdooProvider, lines: PurchaseLine[]): Promise<PurchaseLine[]> {
  const ids = [...new Set(lines.flatMap(({ taxes_id }) => taxes_id))];
  if (!ids.length) return lines;
  try {
    const names = await server.call<[number, string][]>('account.tax', 'name_get', [ids], {});
    const named = (tax: PurchaseLine['taxes_id'][number]) => names.find(([id]) => id === tax) ?? tax;
    return lines.map((line) => ({ ...line, taxes_id: line.taxes_id.map(named) }));
  } catch (error) {
    console.warn('The names of the taxes are missing', error);
    return lines;
  }
}

const getPurchasesQuotationsIds: RelatedReads = {
  orderLines: async (server, { order_line }) =>
    withTaxNames(
      server,
      await readRecords<PurchaseLine>(server, 'purchase.order.line', order_line, quotationsProductListModel),
    ),
};

/** How an order is read, whatever its state. */
export const getDataPurchase = {
  read: byModel<Purchase>('purchase.order', quotationsModel),
  related: getPurchasesQuotationsIds,
} satisfies Partial<Opening<Purchase>>;
