import type { LocalConfigProvider } from '../storage/local-config';
import { isRightMissing } from './failures';
import type { SearchResult, Values } from './types';

type Fields = readonly unknown[];
type Records = readonly Values[] | SearchResult;

/**
 * Counts and the like that only users with rights in another part of the back office may read; what stands together is
 * open or closed together. For the sake of one the server refuses all that was asked with it, and does not say which it
 * was.
 */
const COUNTS: Readonly<Record<string, readonly Fields[]>> = {
  'account.invoice': [['has_outstanding', 'outstanding_credits_debits_widget', 'payments_widget']],
  'product.product': [['sales_count'], ['purchase_count']],
  'res.partner': [
    ['opportunity_count', 'sale_order_count'],
    ['purchase_order_count', 'supplier_invoice_count'],
    ['total_invoiced'],
  ],
};

/** Reads records without the counts that are closed to the user: they are missing from the answer. */
export class RefusedCounts {
  private user = '';
  /** By model: what the server has refused to this user since the app started. */
  private refused = new Map<string, Fields>();

  constructor(private readonly config: LocalConfigProvider) {}

  async leftOut<T>(model: string, fields: Fields, read: (fields: Fields) => Promise<T>): Promise<T> {
    const refused = this.refusedToUser();
    const asked = fields.filter((field) => !refused.get(model)?.includes(field));
    const counts = (COUNTS[model] ?? []).filter((some) => asked.some((field) => some.includes(field)));
    try {
      return await read(asked);
    } catch (failure) {
      if (!counts.length || !isRightMissing(failure)) throw failure;
    }
    // All at once, since a poor line pays for each round trip.
    const [answer, ...counted] = await Promise.all([
      read(asked.filter((field) => !counts.flat().includes(field))),
      ...counts.map((some) =>
        read(asked.filter((field) => some.includes(field))).catch((failure: unknown) => {
          if (!isRightMissing(failure)) throw failure;
        }),
      ),
    ]);
    for (const one of counted) if (one) addTo(answer as Records, one as Records);
    const closed = counts.filter((_, index) => !counted[index]);
    refused.set(model, [...(refused.get(model) ?? []), ...closed.flat()]);
    return answer;
  }

  private refusedToUser(): Map<string, Fields> {
    const user = JSON.stringify(this.config.getAccount());
    if (user !== this.user) [this.user, this.refused] = [user, new Map<string, Fields>()];
    return this.refused;
  }
}

const rowsOf = (answer: Records) => ('records' in answer ? answer.records : answer);

function addTo(answer: Records, counted: Records): void {
  const byId = new Map(rowsOf(counted).map((row) => [row.id, row]));
  for (const row of rowsOf(answer)) Object.assign(row, byId.get(row.id));
}
