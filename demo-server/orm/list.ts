import type { Env } from './env.ts';
import { refuse } from './errors.ts';
import { readTree, type Tree } from './read.ts';
import type { Domain } from './registry.ts';
import type { Row } from './store.ts';

/** What the app's own list routes take. Lists and maps come as JSON in a form, as they are in a JSON call. */
export interface ListRequest {
  search?: string | Domain;
  /** "items" or "item" names the fields of the records; the other parts of an answer always come */
  fields?: string | { items?: Tree; item?: Tree };
  /** "likes_desc,name" or "likes DESC, name" */
  sorting?: string;
  page?: string | number;
  step?: string | number;
}

export interface ListAnswer {
  items: Row[];
  pager: { total: number; page_count: number };
  search_count: number;
}

const STEP = 20;

/** Sees all that is public, and people by their own names: their firm stands beside them. */
export const visitor = (env: Env) => env.sudo().with({ name_alone: true });

/** One page of records as the controllers of the marketplace answer it, for everyone: `base` says what is public. */
export function listPage(
  env: Env,
  model: string,
  base: Domain,
  { search, fields, sorting, page, step }: ListRequest,
  usual = '',
): ListAnswer {
  const all = visitor(env);
  const order = (sorting || usual)
    .split(',')
    .map((term) => term.trim().replace(/_desc$/, ' desc'))
    .join(', ');
  const ids = all.search(model, [...base, ...parsed<Domain>('search', search, [])], { order });
  const size = whole('step', step) || STEP;
  const start = ((whole('page', page) || 1) - 1) * size;
  const { items = ['display_name'] } = parsed<{ items?: Tree }>('fields', fields, {});
  return {
    items: readTree(all, model, ids.slice(start, start + size), items),
    pager: { total: ids.length, page_count: Math.ceil(ids.length / size) },
    search_count: ids.length,
  };
}

export function parsed<T>(name: string, value: string | T | undefined, none: T): T {
  if (typeof value !== 'string') return value ?? none;
  try {
    return JSON.parse(value) as T;
  } catch {
    throw refuse.value(`'${name}' is no JSON: ${value}`);
  }
}

function whole(name: string, value: string | number = 0): number {
  const number = Number(value);
  if (!Number.isInteger(number) || number < 0) throw refuse.value(`'${name}' must be a whole number, not '${value}'`);
  return number;
}
