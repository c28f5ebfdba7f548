import { dayjs, SYNC_DATETIME } from '../dates';
import type { Account } from '../storage/local-config';
import { OdooData } from '../storage/odoo-data';

/**
 * The key under which an account's answer is stored. A request that lacks a value, or has null or false there, is not
 * stored.
 */
export interface RequestKey {
  model: string;
  method?: string;
  args?: string;
  kwargs?: string;
  domain?: string;
  fields?: string;
  sort?: string | null | false;
  offset?: number | null | false;
  limit?: number | null | false;
}

export function answerRow(account: Account, key: RequestKey): OdooData {
  return Object.assign(new OdooData(account.odooServer, account.odooDB, account.odooUser, key.model), key);
}

/** Nobody waits for it, and without it the app merely knows less when the server is gone. */
export function storeAnswer(row: OdooData, answer: unknown): void {
  row.requestData = JSON.stringify(answer ?? null);
  row.syncdate = dayjs().format(SYNC_DATETIME);
  row.save().catch(() => undefined);
}

/** The stored answer of the same request, undefined when there is none. */
export async function storedAnswer(row: OdooData): Promise<unknown> {
  const found = await row.search();
  return found && read(found);
}

/** The stored lists of the model that hold one of the words. */
export async function storedAnswersWith(words: readonly string[], row: OdooData): Promise<unknown[]> {
  return (await row.searchList(words)).map(read);
}

function read({ requestData, syncdate }: OdooData): unknown {
  const answer: unknown = JSON.parse(requestData);
  return answer && typeof answer === 'object' ? Object.assign(answer, { syncdate }) : answer;
}
