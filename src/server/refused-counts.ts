import { ServerFailure } from './failures';

/**
 * Fields that count records of another part of the back office. The server refuses the whole read to users without
 * rights there.
 */
const COUNTS: Readonly<Record<string, readonly unknown[]>> = {
  'product.product': ['sales_count', 'purchase_count'],
  'res.partner': ['sale_order_count', 'purchase_order_count', 'supplier_invoice_count'],
};

/**
 * Reads the fields. When that is refused it reads again without such counts, which are then missing from the answer.
 */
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
