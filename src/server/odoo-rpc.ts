import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { fetchFromHost } from '../device/http';
import { onPhone } from '../device/platform';
import { Cookies } from './cookies';
import {
  HttpFailure,
  isSessionEnd,
  isUnreachable,
  serverFailure,
  ServerFailure,
  TimeoutFailure,
  type OdooError,
} from './failures';
import { isWriting } from './reading-methods';
import { serverAddress } from './server-address';
import { SessionKeeper } from './session-keeper';
import type { Domain, Kwargs, SearchResult, SignInReply, Values } from './types';

const DEFAULT_TIMEOUT = 30000;
/** Characters that a poor line takes in a millisecond: the wait for a file counts its way there. */
const SLOWEST = 50;
/** How long requests wait for a look at the session. */
const LOOK = 10000;
const USER_CONTEXT = 'user_context';
const SESSION_HEADER = 'X-Openerp-Session-Id';
const SESSION_INFO = '/web/session/get_session_info';
const ACCEPT = 'text/html,application/xhtml+xml,application/xml;q=0.9,image/webp,image/apng,*/*;q=0.8';
const ACCEPT_FORM = `${ACCEPT},application/signed-exchange;v=b3`;

export interface ServerAddress {
  odoo_server: string;
  http_auth?: string | null;
}

/** A JSON-RPC reply as received. */
export interface Envelope<T = unknown> {
  result?: T;
  error?: OdooError;
}

interface Request {
  path: string;
  /** The model method that is called, if any. */
  method?: string;
  init: RequestInit & { body?: string };
  timeout?: number;
  abort?: AbortController;
}

/** The app's one client of the Odoo server. */
@Injectable({ providedIn: 'root' })
export class OdooRPCService {
  readonly keeper = new SessionKeeper(
    () => this.cookies.get_sessionId(),
    () => this.isAlive(),
  );
  private odoo_server = '';
  private http_auth: string | null = null;
  private context = storedContext();
  private cookies = new Cookies(document);
  /** Whether this client speaks for the signed-in user, or only tries a sign-in. */
  private shared = true;

  /**
   * A client with a server, session and context of its own, to sign in elsewhere while this
   * account goes on undisturbed. Hand it to `adopt` when the switch has succeeded.
   */
  static separate(server: string): OdooRPCService {
    const client = new OdooRPCService();
    client.shared = false;
    client.cookies = new Cookies({ cookie: '' });
    // The phone's network code adds its cookies whatever it is told, and the server would sign in on their session.
    if (onPhone()) client.cookies.set_sessionId('none');
    client.context = defaultContext();
    client.init({ odoo_server: server });
    return client;
  }

  /** Takes over server, session and user context of a client that has signed in. */
  adopt(other: OdooRPCService): void {
    this.odoo_server = other.odoo_server;
    this.http_auth = other.http_auth;
    this.cookies.set_sessionId(other.cookies.get_sessionId());
    this.setContext(other.context);
  }

  /** A separate client for the present session, which can end it when this one has gone on to another. */
  fork(): OdooRPCService {
    const client = OdooRPCService.separate(this.odoo_server);
    client.adopt(this);
    return client;
  }

  /** Ends the session on the server. Never fails: one that stays runs out by itself. */
  async destroySession(): Promise<void> {
    if (this.cookies.get_sessionId()) await this.sendRequest('/web/session/destroy', {}).catch(() => undefined);
  }

  init(configs: ServerAddress): void {
    this.odoo_server = configs.odoo_server;
    this.http_auth = configs.http_auth ?? null;
  }

  setOdooServer(odoo_server: string): void {
    this.odoo_server = odoo_server;
  }

  getServer(): string {
    return this.odoo_server;
  }

  setHttpAuth(http_auth: string): void {
    this.http_auth = http_auth;
  }

  /** The one shared object: later changes show in it. */
  getContext(): Values {
    return this.context;
  }

  /** For this run only, and only when the context names a language. */
  setContextLang(lang: string): void {
    if (this.context.lang) this.context.lang = lang;
  }

  buildRequest(params: object): { body: string; headers: Record<string, string> } {
    return {
      body: JSON.stringify({ jsonrpc: '2.0', method: 'call', params }),
      headers: { 'Content-Type': 'application/json', ...this.session(), ...this.authorization() },
    };
  }

  /** The reply's result. `session` is the session id that the request carried. */
  handleOdooErrors<T>(reply: Envelope<T>, session = this.cookies.get_sessionId()): T {
    if (!reply.error) return reply.result as T;
    const failure = serverFailure(reply.error);
    // A late answer to an old session says nothing about the one that was opened since.
    if (failure.title === 'session_expired' && session === this.cookies.get_sessionId()) {
      this.cookies.delete_sessionId();
    }
    throw failure;
  }

  /** A failure on the way reaches the caller as it is. */
  handleHttpErrors(failure: unknown): never {
    throw failure;
  }

  sendRequest<T = unknown>(url: string, params: object, timeout?: number): Promise<T> {
    return this.post(url, params, timeout);
  }

  /** Sends the caller's headers and no others. */
  sendRequestPostHeadres<T = unknown>(url: string, params: object, headers: Record<string, string>): Promise<T> {
    return this.post(url, params, undefined, headers);
  }

  /** The whole reply, unexamined. Whoever stops listening ends the request. */
  sendRequestObservable<T = unknown>(url: string, params: object, timeout?: number): Observable<Envelope<T>> {
    return new Observable((listener) => {
      const abort = new AbortController();
      const init = { method: 'POST', ...this.buildRequest(params) };
      this.json<Envelope<T>>({ path: url, timeout, init, abort }).then(
        (reply) => {
          listener.next(reply);
          listener.complete();
        },
        (failure: unknown) => listener.error(failure),
      );
      return () => abort.abort();
    });
  }

  /** Posts a form to one of the server's own routes. */
  sendRequestNormal<T = unknown>(url: string, params: Record<string, string>, timeout?: number): Promise<T> {
    const headers = {
      'Content-Type': 'application/x-www-form-urlencoded',
      Accept: ACCEPT_FORM,
      ...this.session(),
      ...this.authorization(),
    };
    const body = new URLSearchParams(params).toString();
    return this.json({ path: url, timeout, init: { method: 'POST', headers, body } });
  }

  /** Downloads a file. */
  sendRequestGet(url: string, timeout?: number, priority?: RequestPriority): Promise<Blob> {
    const headers = { 'Content-Type': '*/*', ...this.session(), ...this.authorization() };
    const init = { headers, cache: 'no-cache', priority } as const;
    return this.send({ path: url, timeout, init }, (response) => response.blob());
  }

  sendRequestGetNormal<T = unknown>(url: string): Promise<T> {
    const headers = { 'Content-Type': '*/*', Accept: ACCEPT, ...this.session(), ...this.authorization() };
    return this.json({ path: url, init: { headers } });
  }

  sendRequestGetChangeWebsiteLang<T = unknown>(url: string, lang: string): Promise<T> {
    return this.sendRequestGetChangeWebsiteCurrency(`${url}${lang}?r=%2F`);
  }

  sendRequestGetChangeWebsiteCurrency<T = unknown>(url: string): Promise<T> {
    return this.json({ path: url, init: { headers: { 'Content-Type': '*/*', Accept: ACCEPT, ...this.session() } } });
  }

  getServerInfo<T = Values>(): Promise<T> {
    return this.sendRequest('/web/webclient/version_info', {});
  }

  getSessionInfo(): Promise<Partial<SignInReply> & { db?: string }> {
    return this.sendRequest(SESSION_INFO, {});
  }

  getDbList(): Promise<string[]> {
    return this.sendRequest('/web/database/get_list', {});
  }

  async login(login: string, password: string, version?: string | null): Promise<SignInReply> {
    const params = { login, password, ...(version ? { version } : {}) };
    const reply = await this.sendRequest<SignInReply>('/web/session/app/authenticate', params);
    if (!reply?.uid) {
      this.cookies.delete_sessionId();
      throw new ServerFailure('wrong_login', "Username and password don't match", reply);
    }
    this.setContext(reply.user_context);
    this.cookies.set_sessionId(reply.session_id);
    return reply;
  }

  async isLoggedIn(force = true): Promise<boolean> {
    if (!force) return this.cookies.get_sessionId() !== '';
    const info = await this.getSessionInfo();
    this.cookies.set_sessionId(info.session_id ?? '');
    return Boolean(info.uid);
  }

  /** Drops the session id; with force, the server's session becomes nobody's too. */
  async logout(force = true): Promise<void> {
    this.cookies.delete_sessionId();
    this.keeper.changeOwner();
    if (force && (await this.getSessionInfo()).db) await this.login('', '');
  }

  searchRead<T = Values>(
    model: string,
    domain: Domain,
    fields: readonly string[],
    limit?: number | null | false,
    asAdmin = false,
  ): Promise<SearchResult<T>> {
    const context = asAdmin ? { ...this.context, asAdmin } : this.context;
    return this.sendRequest('/web/dataset/search_read', { model, domain, fields, limit, context });
  }

  updateContext(context: Values): void {
    localStorage.setItem(USER_CONTEXT, JSON.stringify(context));
    const replace = (): void => {
      this.context = context;
    };
    this.call('res.users', 'write', [[this.context.uid], context], {}).then(replace, replace);
  }

  /** Merges the user context into `kwargs` itself, before it returns. */
  call<T = unknown>(
    model: string,
    method: string,
    args: readonly unknown[],
    kwargs: Kwargs = {},
    asAdmin = false,
    timeout?: number,
  ): Promise<T> {
    this.mergeContext(kwargs, asAdmin);
    return this.sendRequest('/web/dataset/call_kw', { model, method, args, kwargs }, timeout);
  }

  /** As `call`, for what may be read without signing in. */
  callPublic<T = unknown>(
    model: string,
    method: string,
    args: readonly unknown[],
    kwargs: Kwargs = {},
    asAdmin = false,
  ): Promise<T> {
    this.mergeContext(kwargs, asAdmin);
    return this.sendRequest('/website_search/public/call_kw', { model, method, args, kwargs });
  }

  private mergeContext(kwargs: Kwargs, asAdmin: boolean): void {
    kwargs.context = Object.assign(kwargs.context ?? {}, this.context, asAdmin ? { asAdmin } : {});
  }

  private setContext(context: Values): void {
    this.context = context;
    if (this.shared) localStorage.setItem(USER_CONTEXT, JSON.stringify(context));
  }

  private session(): Record<string, string> {
    return { [SESSION_HEADER]: this.cookies.get_sessionId() };
  }

  /** The header always goes along: without an auth text, the server gets the encoded word "null". */
  private authorization(): Record<string, string> {
    return { Authorization: `Basic ${btoa(String(this.http_auth))}` };
  }

  private post<T>(path: string, params: object, timeout?: number, headers?: Record<string, string>): Promise<T> {
    const session = this.cookies.get_sessionId();
    const init = { method: 'POST', ...this.buildRequest(params), ...(headers && { headers }) };
    const { method } = params as { method?: string };
    return this.json<Envelope<T>>({ path, method, timeout, init }).then(
      (reply) => this.handleOdooErrors(reply, session),
      (failure: unknown) => this.handleHttpErrors(failure),
    );
  }

  private json<T>(request: Request): Promise<T> {
    return this.send(request, (response) => response.json() as Promise<T>);
  }

  private async send<T>(request: Request, read: (response: Response) => Promise<T>): Promise<T> {
    const { path, method, init, timeout, abort = new AbortController() } = request;
    // The phone shell's own fetch does not listen to the signal, so the clock decides.
    let clock: ReturnType<typeof setTimeout> | undefined;
    const patience = Math.max(timeout || DEFAULT_TIMEOUT, (init.body?.length ?? 0) / SLOWEST);
    const expiry = new Promise<never>((_, reject) => {
      clock = setTimeout(() => {
        reject(new TimeoutFailure());
        abort.abort();
      }, patience);
    });
    let sent = false;
    const attempt = (): Promise<T> => {
      abort.signal.throwIfAborted(); // given up while it waited for a sign-in
      sent = navigator.onLine;
      const headers = { ...init.headers, ...(SESSION_HEADER in (init.headers ?? {}) && this.session()) };
      return this.exchange(path, { ...init, headers, signal: abort.signal }, read);
    };
    try {
      const foundEnded = async (outcome: Promise<T>) => {
        const ended = await this.foundEnded(outcome);
        if (ended) sent = false; // the server has done nothing, and it waits for a new sign-in
        return ended;
      };
      return await Promise.race([this.keeper.send(attempt, foundEnded), expiry]);
    } catch (failure) {
      if (isUnreachable(failure)) failure.writeSent = sent && isWriting(path, method);
      throw failure;
    } finally {
      clearTimeout(clock);
    }
  }

  /** Forms, files and pictures do not say that the session is over: they are refused, or lead to the sign-in page. */
  private async foundEnded(outcome: Promise<unknown>): Promise<boolean> {
    const says = (reply: unknown) => isSessionEnd((reply as Envelope | null)?.error ?? {});
    try {
      return says(await outcome);
    } catch (failure) {
      if (!(failure instanceof HttpFailure && [401, 403, 404].includes(failure.status))) return false;
      if (!this.cookies.get_sessionId()) return true;
      return this.isAlive().then(
        (alive) => !alive,
        () => false,
      );
    }
  }

  /**
   * Whether the session is still this user's: whoever signs in to Odoo's own pages at the same address takes it over. Fails
   * when the server does not answer.
   */
  private async isAlive(): Promise<boolean> {
    const { uid } = this.context;
    try {
      const info = await this.fork().sendRequest<{ uid?: unknown } | undefined>(SESSION_INFO, {}, LOOK);
      return uid === undefined || info?.uid === uid;
    } catch (failure) {
      if (isUnreachable(failure)) throw failure;
      return false;
    }
  }

  private async exchange<T>(path: string, init: RequestInit, read: (response: Response) => Promise<T>): Promise<T> {
    const url = serverAddress(this.odoo_server, path);
    try {
      // A separate client must neither send nor receive the page's session cookie.
      const response = await fetchFromHost(url, { ...init, credentials: this.shared ? 'same-origin' : 'omit' });
      if (/\/web\/login(\?|$)/.test(response.url)) throw new HttpFailure(url, 401, 'Unauthorized');
      if (!response.ok) throw new HttpFailure(url, response.status, response.statusText);
      return await read(response).catch(() => {
        throw new HttpFailure(url, response.status, response.statusText, 'no usable answer');
      });
    } catch (failure) {
      throw failure instanceof HttpFailure ? failure : new HttpFailure(url, 0, '', 'no usable answer');
    }
  }
}

function defaultContext(): Values {
  return { lang: 'en_US' };
}

function storedContext(): Values {
  try {
    const context: unknown = JSON.parse(localStorage.getItem(USER_CONTEXT) ?? '');
    return context && typeof context === 'object' ? (context as Values) : defaultContext();
  } catch {
    return defaultContext();
  }
}
