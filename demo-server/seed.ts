import type { Env } from './orm/env.ts';
import type { Row } from './orm/store.ts';
import type { Random } from './random.ts';

/** One file of demo data. */
export type Seed = (env: Env, random: Random) => void;

/** Adds a record, with a name by which other data can find it. */
export function add(env: Env, model: string, values: Row, ref?: string): number {
  const id = env.create(model, values);
  if (ref) env.world.store.refs.set(ref, { model, id });
  return id;
}
