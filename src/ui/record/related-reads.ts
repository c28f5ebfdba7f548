import type { OdooProvider } from '../../server/odoo-provider';
import type { Values } from '../../server/types';

export interface RelatedRead {
  (server: OdooProvider, record: Values): Promise<unknown>;
  /** The key of the read that it waits for. */
  readonly after?: string;
  /** For the eye alone, such as faces: no action waits for it. */
  readonly adorns?: true;
}

/** What a page needs of other records, by the key under which it finds it in the record's `ids`. */
export type RelatedReads = Readonly<Record<string, RelatedRead>>;

/** A read that needs the answer of one that stands before it: the taxes of the lines, the users of the steps. */
export function after<A>(key: string, read: (server: OdooProvider, answer: A) => Promise<unknown>): RelatedRead {
  const related: RelatedRead = (server, { ids }) => read(server, (ids as Values)[key] as A);
  return Object.assign(related, { after: key });
}

/** The same reads, whose failures are logged, and told by the general text in place of what the server said. */
export function withoutReason(reads: RelatedReads): RelatedReads {
  const hide = (read: RelatedRead): RelatedRead => {
    const related: RelatedRead = (server, record) =>
      read(server, record).catch((cause: unknown) => {
        console.warn('A related read has failed:', cause);
        throw new Error('A record is incomplete', { cause });
      });
    return Object.assign(related, { after: read.after });
  };
  return Object.fromEntries(Object.entries(reads).map(([key, read]) => [key, hide(read)]));
}

/** Starts the reads side by side, but for those that wait for another, and gives each answer to `landed` as it comes. */
export function readRelated(
  server: OdooProvider,
  record: object,
  reads: RelatedReads,
  landed: (key: string, answer: unknown) => void,
): Promise<void>[] {
  const ids: Values = { ...(record as { ids?: Values }).ids };
  const running = new Map<string, Promise<void>>();
  const run = async (key: string, read: RelatedRead): Promise<void> => {
    if (read.after) await running.get(read.after);
    ids[key] = await read(server, { ...record, ids });
    landed(key, ids[key]);
  };
  for (const [key, read] of Object.entries(reads)) running.set(key, run(key, read));
  return [...running.values()];
}
