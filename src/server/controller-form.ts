import type { Domain } from './types';

/** Fields to read. A relation given with fields of its own comes back as a list of records, not as ids and names. */
export type FieldList = readonly (string | Readonly<{ [relation: string]: FieldList }>)[];

/** What a list of the server's own routes can be asked for. */
export interface ListRequest {
  search?: Domain;
  /** Fields by the part of the reply that they are for; an empty list asks for a part as it is, such as the pager. */
  fields?: Readonly<Record<string, FieldList>>;
  /** Fields joined by commas; "_desc" behind one turns its order round. */
  sorting?: string;
  /** Counts from 1. */
  page?: number;
  step?: number;
}

export interface ListReply<T> {
  items: T[];
  pager?: { total: number; page_count: number };
  search_count?: number;
}

/** What every list of the server's own routes takes, in this order; some take the kind of their records behind it. */
export const LIST_KEYS = ['search', 'fields', 'sorting', 'page', 'step'] as const;

/** The form for one of the server's own routes: the keys that it states, as far as they have a value, and no others. */
export function controllerForm(keys: readonly string[], values: object): Record<string, string> {
  const given = values as Record<string, string | number | object | null | undefined | false>;
  const form: Record<string, string> = {};
  for (const key of keys) {
    const value = given[key];
    if (value) form[key] = typeof value === 'object' ? JSON.stringify(value) : String(value);
  }
  return form;
}
