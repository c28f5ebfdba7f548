import { ServerFailure } from './failures';

/** What the server counts in another part of the back office: it refuses the whole read to whom that part is closed. */
const COUNTS: Readonly<Record<string, readonly unknown[]>> = {
  'product.product': ['sales_count', 'purchase_count'],
  'res.partner': ['sale_order_count', 'purchase_order_count', 'supplier_invoice_count'],
};

/** Reads the fields or, when that is refused, all but such counts: they are missing from the answer then. */
export async function withoutRefusedCounts<T>(
  model: string,
  fields: readonly unknown[],
  read: (fields: readonly unknown[]) => Promise<T>,
): Promise<T> {
  try {
    return await read(fields);
  } catch (failure) {
    const others = fields.filter((field) => !COUNTS[model]?.includes(field));
    const refused = failure instanceof ServerFailure && failure.title === 'AccessError';
    if (!refused || others.length === fields.length) throw failure;
    return read(others);
  }
}
