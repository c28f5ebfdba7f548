import { db } from './database';
import { passing } from './passing';

/** What could not be sent in one conversation, as one browser tab has it. */
export interface UnsentMessages {
  readonly id: readonly [conversation: string, tab: string];
  readonly drafts: readonly { readonly text: string; readonly date: number; readonly after?: number }[];
  /** Messages on the server that are known to be none of these, though they may say the same. */
  readonly delivered: readonly number[];
}

/** Those of all tabs, also of closed ones. */
export async function unsentMessages(conversation: string): Promise<UnsentMessages[]> {
  const ofAllTabs = IDBKeyRange.bound([conversation], [conversation, []]);
  return (await passing(db, 'unsentMessages', 'readonly', (store) => store.getAll(ofAllTabs))) as UnsentMessages[];
}

/** Stores these in place of those with the former ids. */
export async function keepUnsent(messages: UnsentMessages, former: readonly UnsentMessages['id'][]): Promise<void> {
  const work = (await db()).transaction('unsentMessages', 'readwrite');
  const steps: Promise<unknown>[] = [...former, messages.id].map((id) => work.store.delete([...id]));
  if (messages.drafts.length) steps.push(work.store.put(messages));
  await Promise.all([...steps, work.done]);
}
