import type { Domain } from '../../server/types';

export interface Order {
  /** A text key, as with filters and groupings. */
  readonly name: string;
  readonly orderby: string;
}

export interface Filter {
  readonly name: string;
  /** A function is asked whenever the list is read anew: for bounds such as "now". */
  readonly domain: Domain | (() => Domain);
  /** While it gives false, the filter is neither offered nor in force. */
  readonly show?: () => boolean;
}

export const filterDomain = ({ domain }: Filter): Domain => (typeof domain === 'function' ? domain() : domain);

export interface Grouping {
  readonly name: string;
  /** The field, for dates with a span such as "create_date:month". */
  readonly parameter: string;
  /** In place of the fields that the list's groupings share. */
  readonly fields?: readonly string[];
}

/** A field that contains the text, or another comparison with it. */
export type SearchTerm = string | readonly [field: string, operator: string];

export function searchDomain(terms: readonly SearchTerm[], text: string): Domain {
  if (!text) return [];
  const conditions = terms.map((term) =>
    typeof term === 'string' ? ([term, 'ilike', text] as const) : ([...term, text] as const),
  );
  return [...conditions.slice(1).map(() => '|' as const), ...conditions];
}
