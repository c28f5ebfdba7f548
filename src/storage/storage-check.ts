import { db } from './database';
import { passing } from './passing';

const PROBE = 'probe';

/** Throws when the settings cannot be written: the browser denies its storage, or that is full. */
export function checkSettings(): void {
  localStorage.setItem(PROBE, PROBE.repeat(200));
  localStorage.removeItem(PROBE);
}

/**
 * Fails when the data base does not open or take a row. Leaves none behind. One that is stuck never answers, and one that is
 * merely full still gives what it holds: the app goes on with that.
 */
export async function checkDatabase(): Promise<void> {
  await db();
  try {
    await passing(db, 'multiInstances', 'readwrite', (store) =>
      Promise.all([store.put({ id: PROBE }), store.delete(PROBE)]),
    );
  } catch (error) {
    if (!isStorageFull(error)) throw error;
    console.warn('The data base is full:', error);
  }
}

/** The phone has no room for what was to be stored. Safari merely gives up then, or knows no reason. */
export const isStorageFull = (error: unknown): boolean =>
  error instanceof DOMException && ['QuotaExceededError', 'AbortError', 'UnknownError'].includes(error.name);
