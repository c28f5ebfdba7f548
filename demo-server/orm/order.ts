import type { Env } from './env.ts';
import { refuse } from './errors.ts';
import { textOf } from './text.ts';

const TERM = /^\s*(\w+)(?:\s+(asc|desc))?\s*$/i;
const collator = new Intl.Collator('es', { numeric: false });

/**
 * Sorts by an order text such as "date desc, name"; empty values stand last, or first when descending.
 * Records that tie go by their ids: upwards, or with `ties` -1 downwards.
 */
export function sorted(env: Env, model: string, ids: number[], order = '', ties = 1): number[] {
  if (ids.length < 2) return ids;
  const terms = (order || env.model(model).order).split(',').map((term) => {
    const [, name, direction] = TERM.exec(term) ?? [];
    if (!name) {
      throw refuse.user(
        'Invalid "order": it must be a comma-separated list of field names, each followed by asc or desc if wanted',
      );
    }
    return { key: keys(env, model, ids, name), sign: direction?.toLowerCase() === 'desc' ? -1 : 1 };
  });
  return [...ids].sort((a, b) => {
    for (const { key, sign } of terms) {
      const difference = compare(key.get(a), key.get(b));
      if (difference) return sign * difference;
    }
    return ties * (a - b);
  });
}

function keys(env: Env, model: string, ids: number[], name: string): Map<number, unknown> {
  const field = env.field(model, name);
  const values = new Map(ids.map((id) => [id, env.get(model, id, name)]));
  if (field.type !== 'many2one' || !field.relation) return values;
  // related records sort as their own model does: stages by sequence, partners by name
  const others = [...new Set(values.values())].filter((value) => typeof value === 'number');
  const rank = new Map(sorted(env, field.relation, others).map((id, index) => [id, index]));
  return new Map(ids.map((id) => [id, rank.get(values.get(id) as number) ?? false]));
}

export function compare(a: unknown, b: unknown): number {
  if (a === b) return 0;
  if (typeof a === 'boolean' && typeof b === 'boolean') return Number(a) - Number(b);
  if (a === false || a === undefined) return 1;
  if (b === false || b === undefined) return -1;
  return typeof a === 'number' ? a - (b as number) : collator.compare(textOf(a), textOf(b));
}
