import { db } from './database';
import { passing } from './passing';

const PROBE = 'probe';

/** Throws when the settings cannot be written: the browser denies its storage, or that is full. */
export function checkSettings(): void {
  localStorage.setItem(PROBE, PROBE.repeat(200));
  localStorage.removeItem(PROBE);
}

/** Fails when the data base takes no row. Leaves none behind. A data base that is stuck never answers. */
export async function checkDatabase(): Promise<void> {
  await passing(db, 'multiInstances', 'readwrite', (store) =>
    Promise.all([store.put({ id: PROBE }), store.delete(PROBE)]),
  );
}

/** The phone has no room for what was to be stored. */
export const isStorageFull = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'QuotaExceededError';
