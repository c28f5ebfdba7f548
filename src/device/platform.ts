interface Bridge {
  isNativePlatform?(): boolean;
}

/** The phone's shell sets up its bridge before any script runs, so asking costs a browser no code. */
export const onPhone = (): boolean => (globalThis as { Capacitor?: Bridge }).Capacitor?.isNativePlatform?.() ?? false;

/** Settles when the page stands: only then may the splash screen go. */
export const ready = (): Promise<void> =>
  document.readyState === 'complete'
    ? Promise.resolve()
    : new Promise((resolve) => addEventListener('load', () => resolve(), { once: true }));

/** The facility is missing in this place, such as a plain browser. */
export class NotHere extends Error {
  override readonly name = 'NotHere';

  constructor() {
    super('not available here');
  }
}

/** For what only adorns the app: a browser goes without, and a failure is no more than a line in the log. */
export async function adorn(what: string, work: () => Promise<unknown>): Promise<void> {
  if (!onPhone()) return;
  try {
    await work();
  } catch (error) {
    console.warn(`${what}:`, error);
  }
}
