import type { Domain } from '../../server/types';

export interface Order {
  /** A text key, as with filters and groupings. */
  readonly name: string;
  readonly orderby: string;
}

export interface Filter {
  readonly name: string;
  readonly domain: Domain;
}

export interface Grouping {
  readonly name: string;
  /** The field, for dates with a span such as "create_date:month". */
  readonly parameter: string;
}

/** A field that contains the text, or another comparison with it. */
export type SearchTerm = string | readonly [field: string, operator: string];

/** A single letter finds too much to be worth the question. */
export const searchText = (typed: string): string => (typed.length > 1 ? typed : '');

export function searchDomain(terms: readonly SearchTerm[], text: string): Domain {
  if (!text) return [];
  const conditions = terms.map((term) =>
    typeof term === 'string' ? ([term, 'ilike', text] as const) : ([...term, text] as const),
  );
  return [...conditions.slice(1).map(() => '|' as const), ...conditions];
}
