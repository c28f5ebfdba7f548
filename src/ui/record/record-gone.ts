import { AppFailure, isRightMissing } from '../../server/failures';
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
 * Reads a record; undefined when the server has none. What the phone has stored is not taken for the server's word: neither
 * where that has refused the record, nor when nothing was found there.
 */
export async function readOwn<T>(
  odoo: OdooProvider,
  read: (server: OdooProvider) => Promise<T | undefined>,
): Promise<T | undefined> {
  let stored: Answer<object> | undefined;
  const reading = read(notingStored(odoo, (answer) => (stored = answer)));
  const record = await reading.catch((error: unknown) => {
    throw isRightMissing(error) ? new RecordGone() : error;
  });
  if (stored?.refused) throw new RecordGone();
  if (!record && stored) throw new Error('Only the phone has answered');
  return record;
}
