import type { IDBPDatabase, IDBPObjectStore } from 'idb';

/**
 * Reads, or stores what the server can give again. Safari keeps a page that was left, and its unfinished transactions
 * would lock the data base for the next one: such work is given up then, and done anew if the page is shown again.
 */
export async function passing<T, Name extends string, Mode extends 'readonly' | 'readwrite'>(
  open: () => Promise<IDBPDatabase>,
  name: Name,
  mode: Mode,
  steps: (store: IDBPObjectStore<unknown, [Name], Name, Mode>) => Promise<T>,
): Promise<T> {
  const work = (await open()).transaction(name, mode);
  let left = false;
  const leave = (): void => {
    left = true;
    try {
      work.abort();
    } catch {
      // it is ending by itself
    }
  };
  addEventListener('pagehide', leave);
  try {
    const [result] = await Promise.all([steps(work.store), work.done]);
    return result;
  } catch (error) {
    if (left) return await passing(open, name, mode, steps);
    throw error;
  } finally {
    removeEventListener('pagehide', leave);
  }
}
