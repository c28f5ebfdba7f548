import { syncdateOf } from '../../server/types';

/** An editor opens on nothing older: it would undo what others have written since. Enough for a tap on what has just opened. */
export const FRESH = 5_000;

let clock = 1;
/** When each was asked for; below 0, and so before all moments, for what the phone has answered in place of the server. */
const asked = new WeakMap<object, number>();

/** The time, but always later than all moments given out before. */
export const moment = (): number => (clock = Math.max(clock + 1, Date.now()));

/**
 * Notes when these records, and all that was read with them, were asked for: what was done on the phone since then may be
 * missing from them. A `syncdate` says that the phone has answered.
 */
export function noteAsked(records: readonly unknown[], when: number, syncdate?: string): void {
  for (const record of records) {
    if (typeof record !== 'object' || !record || asked.has(record)) continue;
    asked.set(record, syncdate ? -when : when);
    noteAsked(Object.values(record), when, syncdate);
  }
}

/** When the record was asked for; where nobody noted that, when this was first wanted. */
export function askedAt(record: object): number {
  noteAsked([record], clock, syncdateOf(record));
  return asked.get(record)!;
}

/** The server itself has just been asked for the record. */
export const isRecent = (record: object): boolean => Date.now() - (asked.get(record) ?? 0) <= FRESH;

/** Whether the phone gave it after that moment, in place of the server, which may have another by now. */
export const isStored = (record: object, after = 0): boolean => -askedAt(record) > after;
