import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { config_cleanData, config_offline_autosave } from '../config';
import { DatabaseTool } from '../storage/database';
import {
  type Account,
  LocalConfigProvider,
  storageKeyFlag_Offline,
  storageKeyObject_CRMLead_LoadOpportunity,
} from '../storage/local-config';
import type { OdooData } from '../storage/odoo-data';
import { makesRecords } from '../storage/offline-data';
import { Users } from '../storage/users';
import { AppFailure, isRightMissing, isUnreachable, mayHaveBeenWritten } from './failures';
import { OdooRPCService, type Envelope } from './odoo-rpc';
import { checkKnown } from './overtaken';
import { QuotationsOffline } from './offline-queue';
import { Pictures } from './pictures';
import { isReading } from './reading-methods';
import { RefusedCounts } from './refused-counts';
import { answerRow, storeAnswer, storedAnswer, storedAnswersWith, type RequestKey } from './stored-answers';
import {
  type Answer,
  type Domain,
  type Kwargs,
  type SearchResult,
  type SignInReply,
  type Values,
  syncdateOf,
} from './types';

type ListRequest = [
  model: string,
  domain: Domain,
  fields: readonly string[],
  context: Values | undefined,
  sort: string | null | false,
  offset: number,
  limit: number | null | false,
];

/** The server, as every screen uses it. */
@Injectable({ providedIn: 'root' })
export class OdooProvider {
  private readonly odooRPC = inject(OdooRPCService);
  private readonly localConfig = inject(LocalConfigProvider);
  private readonly pictures = inject(Pictures);
  private readonly offlineQueue = inject(QuotationsOffline);
  private readonly refusedCounts = new RefusedCounts(this.localConfig);

  constructor() {
    this.odooRPC.init({ odoo_server: this.localConfig.getServer() });
  }

  // Reads that are stored on the phone. When one fails, the stored answer stands in for it.

  searchRead<T = Values>(
    model: string,
    domain: Domain,
    fields: readonly string[],
    limit?: number | null | false,
    asAdmin = false,
  ): Promise<Answer<SearchResult<T>>> {
    const answer = this.odooRPC.searchRead<T>(model, domain, fields, limit, asAdmin);
    return this.cached(answer, { model, domain: JSON.stringify(domain), fields: JSON.stringify(fields), limit });
  }

  /**
   * One page of a list. With `words` (what the user typed), a failure gives the list of all stored
   * answers of the model that hold one of them, whatever was asked then.
   */
  searchRead4List<T = Values>(...request: ListRequest): Promise<Answer<SearchResult<T>>>;
  searchRead4List<T = Values>(
    ...request: [...ListRequest, words: readonly string[] | false]
  ): Promise<Answer<SearchResult<T>> | Answer<SearchResult<T>>[]>;
  searchRead4List(
    model: string,
    domain: Domain,
    fields: readonly string[],
    context: Values = {},
    sort: string | null | false,
    offset: number,
    limit: number | null | false,
    words: readonly string[] | false = false,
  ): Promise<unknown> {
    Object.assign(context, this.getContext());
    const params = { model, domain, sort, offset, limit, context };
    return this.cached(
      this.refusedCounts.leftOut(model, fields, (allowed) =>
        this.sendRequest('/web/dataset/search_read', { ...params, fields: allowed }),
      ),
      { model, domain: JSON.stringify(domain), fields: JSON.stringify(fields), sort, offset, limit },
      words ? (row) => storedAnswersWith(words, row) : storedAnswer,
    );
  }

  /** Calls a model method. One that writes fails like any other request: nothing stands in for it. */
  call<T = unknown>(
    model: string,
    method: string,
    args: readonly unknown[],
    kwargs: Kwargs,
    asAdmin = false,
    noSave = false,
  ): Promise<Answer<T>> {
    const ask = (given: readonly unknown[]) => this.odooRPC.call<T>(model, method, given, kwargs, asAdmin);
    const [ids, fields] = args;
    const answer =
      method === 'read' && Array.isArray(fields)
        ? this.refusedCounts.leftOut(model, fields, (allowed) => ask([ids, allowed]))
        : ask(args);
    return this.cachedCall(answer, model, method, args, kwargs, noSave);
  }

  /** As `call`, for what may be read without signing in. */
  callPublic<T = unknown>(
    model: string,
    method: string,
    args: readonly unknown[],
    kwargs: Kwargs,
    asAdmin = false,
    noSave = false,
  ): Promise<Answer<T>> {
    const answer = this.odooRPC.callPublic<T>(model, method, args, kwargs, asAdmin);
    return this.cachedCall(answer, model, method, args, kwargs, noSave);
  }

  /**
   * Reads through one of the server's own routes, which take a form. `storedAs` stands for the form on the phone when that
   * holds something that never comes again, such as the present moment.
   */
  readForm<T extends object>(url: string, form: Record<string, string>, storedAs: unknown = form): Promise<Answer<T>> {
    return this.cached(this.odooRPC.sendRequestNormal<T>(url, form), { model: url, args: JSON.stringify(storedAs) });
  }

  /** As `readForm`, for a route that takes JSON. */
  readRequest<T extends object>(url: string, params: object): Promise<Answer<T>> {
    return this.cached(this.odooRPC.sendRequest<T>(url, params), { model: url, args: JSON.stringify(params) });
  }

  // Writes.

  /**
   * Creates a record and gives its id. With `trySaveifOffline`, a create that finds no server is kept on the phone, under
   * the name given there; it fails all the same. `offline` marks what was kept before.
   */
  async objectSave(
    model: string,
    data: Values,
    offline = false,
    trySaveifOffline: boolean | string = false,
  ): Promise<number> {
    const keep = !offline && trySaveifOffline;
    const keeping = this.keeping(keep, model, data);
    if (keep) await this.reachServer().catch((failure: unknown) => keeping(failure, false));
    return this.odooRPC.call<number>(model, 'create', [data]).catch((failure: unknown) => keeping(failure, true));
  }

  /**
   * Writes a record, after the writes of it that wait on the phone. With `known`, what the user has seen of it, only while
   * nobody else has changed that. The rest is as for `objectSave`.
   */
  async objectupdate(
    model: string,
    id: number | string,
    data: Values,
    offline = false,
    trySaveifOffline: boolean | string = false,
    { timeout, known }: { timeout?: number; known?: Values } = {},
  ): Promise<boolean> {
    const keep = !offline && trySaveifOffline;
    const keeping = this.keeping(keep, model, data, Number(id), known);
    const before = async (work: Promise<unknown>) => work.catch((failure: unknown) => keeping(failure, false));
    if (!offline) await before(this.offlineQueue.sendEarlier(this.localConfig.getAccount(), model, Number(id)));
    if (known) await before(this.reachServer(() => checkKnown(this.odooRPC, model, Number(id), known, data)));
    else if (keep && makesRecords('write', data)) await before(this.reachServer());
    const answer = this.odooRPC.call<boolean>(model, 'write', [[id], data], {}, false, timeout);
    const written = await answer.catch((failure: unknown) => keeping(failure, true));
    this.pictures.written(data);
    return written;
  }

  // Requests that are never stored.

  readGroup4List<T = Values>(model: string, args: readonly unknown[], kwargs: Kwargs): Promise<T[]> {
    return this.callCreate(model, 'read_group', args, kwargs);
  }

  async callCreate<T = unknown>(
    model: string,
    method: string,
    args: readonly unknown[],
    kwargs: Kwargs = {},
    asAdmin = false,
  ): Promise<T> {
    try {
      return await this.odooRPC.call<T>(model, method, args, kwargs, asAdmin);
    } catch (failure) {
      console.warn(`OdooProvider ${model} ${method}:`, failure);
      throw failure;
    }
  }

  getXmlId(value: string): Promise<number> {
    const params = { model: 'ir.model.data', method: 'xmlid_to_res_id', args: [value], kwargs: {} };
    return this.sendRequest('/web/dataset/call_kw', params);
  }

  sendRequest<T = unknown>(url: string, params: object, timeout?: number): Promise<T> {
    return this.odooRPC.sendRequest(url, params, timeout);
  }

  sendRequestObservable<T = unknown>(url: string, params: object, timeout?: number): Observable<Envelope<T>> {
    return this.odooRPC.sendRequestObservable(url, params, timeout);
  }

  sendRequestNormal<T = unknown>(url: string, params: Record<string, string>, timeout?: number): Promise<T> {
    return this.odooRPC.sendRequestNormal(url, params, timeout);
  }

  sendRequestGet(url: string, timeout?: number): Promise<Blob> {
    return this.odooRPC.sendRequestGet(url, timeout);
  }

  sendRequestGetNormal<T = unknown>(url: string): Promise<T> {
    return this.odooRPC.sendRequestGetNormal(url);
  }

  sendRequestGetChangeWebsiteLang<T = unknown>(url: string, lang: string): Promise<T> {
    return this.odooRPC.sendRequestGetChangeWebsiteLang(url, lang);
  }

  sendRequestGetChangeWebsiteCurrency<T = unknown>(url: string): Promise<T> {
    return this.odooRPC.sendRequestGetChangeWebsiteCurrency(url);
  }

  sendRequestPostHeadres<T = unknown>(url: string, params: object, headers: Record<string, string>): Promise<T> {
    return this.odooRPC.sendRequestPostHeadres(url, params, headers);
  }

  // The session.

  setOdooServer(server: string): void {
    this.odooRPC.setOdooServer(server);
  }

  getDbList(): Promise<string[]> {
    return this.odooRPC.getDbList();
  }

  login(login: string, password: string, version?: string | null): Promise<SignInReply> {
    return this.odooRPC.login(login, password, version);
  }

  getContext(): Values {
    return this.odooRPC.getContext();
  }

  setContextLang(lang: string): void {
    this.odooRPC.setContextLang(lang);
  }

  /** Ends once the server works in the other company and the phone has forgotten the former one. */
  async setCompany(useruid: number, company: number, forget = config_cleanData): Promise<1> {
    await this.callCreate('res.users', 'write', [[useruid], { company_id: company }]);
    await this.callCreate('res.users', 'preference_save', [[useruid]]);
    await settled(Users.get(useruid).then((row) => row && Object.assign(row, { company_id: company }).save()));
    if (forget) await settled(DatabaseTool.cleanDataNoUser());
    return 1;
  }

  /** Signed out at once; the promise ends when the phone has forgotten the account. Never fails. */
  async logout(): Promise<void> {
    this.localConfig.removeObject(storageKeyObject_CRMLead_LoadOpportunity); // the next user's server may know another record by that id
    const forgotten = [this.localConfig.setPass(''), this.odooRPC.logout(false)];
    if (config_cleanData) forgotten.push(DatabaseTool.cleanData());
    await Promise.all(forgotten.map(settled));
  }

  // Working without the server.

  changeOffline(offline: boolean): void {
    if (!offline && config_offline_autosave) this.retryOffline();
    this.localConfig.setFlag(storageKeyFlag_Offline, offline);
  }

  retryOffline(): void {
    void settled(this.clickRetryOffline());
  }

  clickRetryOffline(): Promise<true> {
    return this.offlineQueue.saveAllOffline();
  }

  /** Part of the key is the user context, which the call has put into `kwargs` by now. */
  private cachedCall<T>(
    answer: Promise<T>,
    model: string,
    method: string,
    args: readonly unknown[],
    kwargs: Kwargs,
    noSave: boolean,
  ): Promise<Answer<T>> {
    const reading = isReading(method);
    const key = { model, method, args: JSON.stringify(args), kwargs: JSON.stringify(kwargs) };
    return this.cached(answer, key, reading ? storedAnswer : null, reading && !noSave);
  }

  /** Stores the answer of a request just sent; when it fails, asks `standIn` for a stored one. */
  private async cached<T>(
    answer: Promise<T>,
    key: RequestKey,
    standIn: ((row: OdooData) => Promise<unknown>) | null = storedAnswer,
    store = true,
  ): Promise<Answer<T>> {
    const account = this.localConfig.getAccount();
    const row = answerRow(account, key);
    try {
      const result = await answer;
      if (store && this.localConfig.isCurrent(account)) storeAnswer(row, result);
      this.changeOffline(false);
      return result as Answer<T>;
    } catch (failure) {
      this.changeOffline(true);
      const stored = await standIn?.(row).catch(() => undefined);
      if (stored === undefined) throw failure;
      if (isRightMissing(failure) && syncdateOf(stored)) Object.assign(stored as object, { refused: true });
      return stored as Answer<T>;
    }
  }

  /** Before a write that must not arrive twice, or that asks first: when this fails, it has surely not left the phone. */
  private async reachServer(ask = (): Promise<unknown> => this.odooRPC.getServerInfo()): Promise<void> {
    const account = this.localConfig.isLogin() && this.localConfig.getAccount();
    await ask();
    // Somebody else may have signed in meanwhile.
    if (account && !this.localConfig.isCurrent(account)) throw new AppFailure('COMUN_LOADING_DATA_ERROR');
  }

  /**
   * What a write does when it fails: if wanted and for want of the server, it is kept for the account that it was made
   * under. `tried` is false when the failure came before the write itself went out.
   */
  private keeping(wanted: boolean | string, model: string, data: Values, id?: number, known?: Values) {
    const account = this.localConfig.getAccount();
    // By the time it is sent, the user may work for another company, which the server would take.
    const company = wanted && id === undefined ? companyOf(account) : undefined;
    return async (failure: unknown, tried: boolean): Promise<never> => {
      if (!wanted || !isUnreachable(failure)) throw failure;
      const values = { ...(await company), ...data };
      const name = wanted === true ? undefined : wanted;
      const more = { sent: tried && mayHaveBeenWritten(failure), name, known };
      await this.offlineQueue.keep(account, model, values, id, more).catch((cause: unknown) => {
        // The editor would close, and say that the work waits on the phone.
        throw new AppFailure('WAITING_NOT_KEPT', { cause });
      });
      throw failure;
    };
  }
}

/** The company that the account works for, as the phone has stored it; nothing when it has not. */
async function companyOf({ odooUser }: Account): Promise<{ company_id?: number }> {
  const { company_id } = (await Users.getByUsername(odooUser).catch(() => null)) ?? {};
  return company_id ? { company_id } : {};
}

/** Waits for work whose failure is only worth a line in the log. */
async function settled(work: Promise<unknown>): Promise<void> {
  await work.catch((error: unknown) => console.warn('OdooProvider:', error));
}
