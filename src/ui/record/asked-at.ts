let clock = 0;
const asked = new WeakMap<object, number>();

/** A moment that comes after all those given out before. */
export const moment = (): number => ++clock;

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
