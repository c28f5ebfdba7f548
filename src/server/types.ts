/** The fields of a record, as Odoo reads and writes them. */
export type Values = Record<string, unknown>;

/** A to-one relation as the server reads it; false when it is empty. */
export type Many2one = [id: number, name: string] | false;

export const idOf = (relation: Many2one | undefined): number | undefined => (relation ? relation[0] : undefined);
export const nameOf = (relation: Many2one | undefined): string => (relation ? relation[1] : '');

/** Conditions, with "|", "&" and "!" before those they join. */
export type Domain = readonly (readonly [field: string, operator: string, value: unknown] | '|' | '&' | '!')[];

/** Named arguments of a model method. The user's context is merged into theirs. */
export interface Kwargs {
  context?: Values;
  [name: string]: unknown;
}

export interface SearchResult<T = Values> {
  /** How many records match, of which `records` may be a page. */
  length: number;
  records: T[];
}

/**
 * An answer that came from the phone says when it was stored. Read it with `syncdateOf`. `refused`: it stands in for a
 * refusal, not for a server that did not answer.
 */
export type Answer<T> = T & { syncdate?: string; refused?: true };

/**
 * When a stored answer was stored; undefined for an answer of the server.
 * On a list it belongs to the list as a whole and is lost when the list is copied.
 */
export function syncdateOf(answer: unknown): string | undefined {
  return (answer as { syncdate?: string } | null | undefined)?.syncdate;
}

/** What the server says at sign-in. */
export interface SignInReply {
  uid: number;
  session_id: string;
  user_context: Values;
  username: string;
  company_id: number;
  partner_id: number;
  [more: string]: unknown;
}
