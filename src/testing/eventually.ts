/** Waits until the check holds. A busy machine takes its time, above all to load code. */
export const eventually = <T>(check: () => T | Promise<T>): Promise<T> => vi.waitFor(check, { timeout: 15_000 });
