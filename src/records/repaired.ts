import { SERVER_DATETIME, dayjs } from '../dates';
import type { Values } from '../server/types';

interface Kinds {
  /** Given as the phone's clock shows them, and written in UTC. */
  readonly times?: readonly string[];
  /** The same day everywhere. */
  readonly days?: readonly string[];
  /** Written by their ids. */
  readonly relations?: readonly string[];
}

/** A copy of what an editor holds, with these fields as the server writes them. */
export function repaired(record: object, { times = [], days = [], relations = [] }: Kinds): Values {
  const values = JSON.parse(JSON.stringify(record)) as Values;
  const convert = (names: readonly string[], write: (text: string) => string) => {
    for (const name of names) if (values[name]) values[name] = write(values[name] as string);
  };
  // some date controls put a "Z" behind what is the phone's own time all the same
  convert(times, (text) => dayjs(text.replace(/Z$/, '')).utc().format(SERVER_DATETIME));
  convert(days, (text) => text.slice(0, 10));
  for (const name of relations) {
    const value = values[name];
    if (Array.isArray(value) && value[0]) values[name] = value[0];
  }
  return values;
}
