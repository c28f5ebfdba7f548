import type { User } from '../session/user';
import { type Many2one, nameOf } from '../server/types';

export interface Person {
  readonly id: number;
  readonly name: string;
}

/** The signed-in user. */
export async function loadMe(account: User): Promise<Person> {
  const row = await account.loadLocalUserInfo().catch(() => undefined);
  return { id: row?.partner_id ?? 0, name: row?.display_name ?? '' };
}

/** The server writes an author's firm before the name: whoever is known by a plain name appears under that. */
export function authorName(author: Many2one, known: readonly Person[]): string {
  return (author && known.find(({ id }) => id === author[0])?.name) || nameOf(author);
}
