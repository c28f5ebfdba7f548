import { db } from './database';

const PROBE = 'probe';

/** Throws when the settings cannot be written: the browser denies its storage, or that is full. */
export function checkSettings(): void {
  localStorage.setItem(PROBE, PROBE.repeat(200));
  localStorage.removeItem(PROBE);
}

/** Fails when the data base takes no row. Leaves none behind. A data base that is stuck never answers. */
export async function checkDatabase(): Promise<void> {
  const work = (await db()).transaction('multiInstances', 'readwrite');
  await Promise.all([work.store.put({ id: PROBE }), work.store.delete(PROBE), work.done]);
}

/** The phone has no room for what was to be stored. */
export const isStorageFull = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'QuotaExceededError';
