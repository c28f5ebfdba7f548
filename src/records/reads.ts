import type { OdooProvider } from '../server/odoo-provider';
import { type Answer, syncdateOf, type Values } from '../server/types';
import type { RecordRead } from '../ui/record/record-opener';

type Related = (server: OdooProvider, record: Values) => Promise<Values[]>;

/** Asks the server to read with more than the user's own rights, as for what is public. The server decides. */
export const AS_ADMIN = true;

export function readRecords<T = Values>(
  server: OdooProvider,
  model: string,
  ids: unknown,
  fields: readonly string[],
  asAdmin = false,
): Promise<Answer<T[]>> {
  return server.call<T[]>(model, 'read', [ids, fields], {}, asAdmin);
}

/** The record by its model. */
export function byModel<T extends object = Values>(
  model: string,
  fields: readonly string[],
  asAdmin = false,
): RecordRead<T> {
  const read = async (server: OdooProvider, id: number) => {
    const answer = await readRecords<T>(server, model, [id], fields, asAdmin);
    return firstOf(answer, answer);
  };
  return Object.assign(read, { fields });
}

/** The first record of an answer, with the answer's date when that comes from the phone. */
export function firstOf<T extends object>(answer: object, records: readonly T[]): T | undefined {
  const syncdate = syncdateOf(answer);
  return records[0] && (syncdate ? { ...records[0], syncdate } : records[0]);
}

/** The records that a relation of the record names. */
export function relatedBy(field: string, model: string, fields: readonly string[], asAdmin = false): Related {
  return (server, record) => readRecords(server, model, record[field] ?? [], fields, asAdmin);
}
