import { AppFailure, NoAnswer, isRightMissing } from '../../server/failures';
import type { OdooProvider } from '../../server/odoo-provider';
import type { Answer } from '../../server/types';
import { notingStored } from './noting-stored';

/** The server itself refuses the record to this user, or has no such record: asking again is of no use. */
export class RecordGone extends AppFailure {
  constructor() {
    super('RECORD_GONE');
  }
}

/**
 * Reads a record; undefined when the server has none or refuses it. What the phone has stored is not taken for the server's
 * word: neither where that has refused the record, nor when nothing was found there.
 */
export async function readOwn<T>(
  odoo: OdooProvider,
  read: (server: OdooProvider) => Promise<T | undefined>,
): Promise<T | undefined> {
  let stored: Answer<object> | undefined;
  const reading = read(notingStored(odoo, (answer) => (stored = answer)));
  const record = await reading.catch((error: unknown) => {
    if (isRightMissing(error)) return undefined;
    throw error;
  });
  if (stored?.refused) return undefined;
  if (!record && stored) throw new NoAnswer('Only the phone has answered');
  return record;
}
