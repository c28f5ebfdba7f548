/** An editor opens on nothing older: others may have changed it since. */
export const MINUTE = 60_000;

let clock = 0;
const asked = new WeakMap<object, number>();

/** The time, but always later than all moments given out before. */
export const moment = (): number => (clock = Math.max(clock + 1, Date.now()));

/**
 * Notes when these records were asked for: what was done on the phone since then may be missing from them. A `syncdate`
 * says that the phone has answered: that was asked before everything.
 */
export function noteAsked(records: readonly unknown[], when: number, syncdate?: string): void {
  const at = syncdate ? 0 : when;
  for (const record of records) if (typeof record === 'object' && record && !asked.has(record)) asked.set(record, at);
}

/** When the record was asked for; where nobody noted that, when this was first wanted. */
export function askedAt(record: object): number {
  noteAsked([record], clock);
  return asked.get(record)!;
}

/** The server itself was asked for the record within the last minute. */
export const isRecent = (record: object): boolean => Date.now() - (asked.get(record) ?? 0) <= MINUTE;
