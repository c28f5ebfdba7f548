import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { config_inicial_server_url } from '../config';
import { dayjs } from '../dates';
import { credentials, storageKeyPass, storageKeySignedIn } from './credentials';

export const storageKeyServer = 'server';
export const storageKeyDb = 'db';
export const storageKeyUser = 'user';
export const storageKeyLang = 'lang';
export const storageKeyNotifications = 'notifications';
export const storageKeyObject_NotificationsPushToken = 'objectnotificationpushtoken';
export const storageKeyNumberAutoincrementOffline = 'autoincrementoffline';
export const storageKeyFlag_FirstRun = 'flagfirstrun';
export const storageKeyObject_NumberofDelayBigAds = 'objectnumerdelaybigads';
export const storageKeyObject_NumberofViewBigAds = 'objectnumerviewbigads';
export const storageKeyObject_NumberofDelayBigAdsMax = 'objectnumerdelaybigadsmax';
export const storageKeyObject_NumberofDelayAds = 'objectnumerdelayads';
export const storageKeyObject_NumberofViewAds = 'objectnumerviewads';
export const storageKeyObject_NumberofDelayAdsMax = 'objectnumerdelayadsmax';

export const storageKeyFlag_SaleNew = 'flagsalenew';
export const storageKeyFlag_SaleDetailUpdate = 'flagsaledetailupdate';
export const storageKeyFlag_QuotationDetailUpdate = 'flagquotationdetailupdate';
export const storageKeyFlag_InvoicesDetailUpdate = 'flagnvoicesdetailupdate';
export const storageKeyFlag_InvoiceDetailUpdate = 'flagnvoicedetailupdate';
export const storageKeyFlag_Offline = 'flagoffline';

/** A lead or an opportunity was saved: the next record screen of the CRM reads its record again. */
export const storageKeyFlag_CRMDetailUpdate = 'flagcrmdetailupdate';
/** The id, as a text, of a lead that has just become an opportunity: the list of leads opens it and empties the entry. */
export const storageKeyObject_CRMLead_LoadOpportunity = 'objectcrmleadloadopportunity';

export interface Account {
  odooServer: string;
  odooDB: string;
  odooUser: string;
}

/** The app has Spanish and English texts: any other language is shown in Spanish. */
export function shownLanguage(code: string): 'es' | 'en' {
  return code === 'en' ? 'en' : 'es';
}

/** Dates and the page itself follow the shown language; gives that language. */
export function applyLanguage(code: string): 'es' | 'en' {
  const language = shownLanguage(code);
  dayjs.locale(language);
  document.documentElement.lang = language;
  return language;
}

/** What the phone remembers between runs. */
@Injectable({ providedIn: 'root' })
export class LocalConfigProvider {
  private readonly translate = inject(TranslateService);
  private pass: string | undefined;
  private passWritten: Promise<void> = Promise.resolve();
  /** Whose password this browser tab knows. */
  private owner = localStorage.getItem(storageKeySignedIn);

  /** Takes over whoever the phone has signed in: before the first page, and when another browser tab has changed it. */
  async load(): Promise<void> {
    const former = this.pass;
    const owner = localStorage.getItem(storageKeySignedIn);
    const stored = owner === '' ? '' : await this.storedPass();
    if (this.pass !== former) return; // somebody has signed in or out meanwhile
    this.pass = stored;
    this.owner = owner;
  }

  getPass(): string {
    return this.pass ?? '';
  }

  /** Counts at once; the promise ends when the phone has stored it. An empty password removes it. */
  setPass(password: string): Promise<void> {
    this.pass = password;
    this.owner = password && JSON.stringify(this.getAccount());
    localStorage.setItem(storageKeySignedIn, this.owner);
    const write = async (): Promise<void> => {
      const store = await credentials();
      await (password ? store.set(storageKeyPass, password) : store.remove(storageKeyPass));
    };
    // One after the other: a sign-out must not be overtaken by the sign-in before it.
    this.passWritten = this.passWritten.then(write, write);
    return this.passWritten;
  }

  /** Whether another password counts by now: one set here, or in another browser tab for the same account. */
  async isReplaced(password: string): Promise<boolean> {
    const stored = this.pass === password && (await this.storedPass());
    if (stored && this.pass === password && this.isLogin()) this.pass = stored;
    return this.pass !== password;
  }

  isLogin(): boolean {
    return this.getPass() !== '' && localStorage.getItem(storageKeySignedIn) === this.owner;
  }

  /** Somebody was signed in, and this start has no password of theirs: over plain http none is stored. */
  isForgotten(): boolean {
    return !this.getPass() && !!localStorage.getItem(storageKeySignedIn);
  }

  /** In another browser tab, whoever is signed in here has signed out or made way for another account. */
  hasLeft(): boolean {
    return this.getPass() !== '' && !this.isLogin();
  }

  private async storedPass(): Promise<string> {
    try {
      return (await (await credentials()).get(storageKeyPass)) ?? '';
    } catch (error) {
      console.warn('LocalConfigProvider:', error);
      return '';
    }
  }

  setServer(server: string): void {
    localStorage.setItem(storageKeyServer, server);
  }

  getServer(): string {
    return localStorage.getItem(storageKeyServer) || config_inicial_server_url;
  }

  setDB(db: string): void {
    localStorage.setItem(storageKeyDb, db);
  }

  getDB(): string {
    return localStorage.getItem(storageKeyDb) ?? '';
  }

  setUser(user: string): void {
    localStorage.setItem(storageKeyUser, user);
  }

  getUser(): string {
    return localStorage.getItem(storageKeyUser) ?? '';
  }

  /** Whose answers and waiting writes the phone keeps: those of a forgotten user are nobody else's. */
  getAccount(): Account {
    const odooUser = this.isForgotten() ? '' : this.getUser();
    return { odooServer: this.getServer(), odooDB: this.getDB(), odooUser };
  }

  /** Nobody has signed out or switched since `account` was taken. */
  isCurrent({ odooServer, odooDB, odooUser }: Account): boolean {
    return this.isLogin() && odooServer === this.getServer() && odooDB === this.getDB() && odooUser === this.getUser();
  }

  /** Switches texts and dates at once; a code without texts of its own is stored all the same. */
  setLang(code: string): void {
    localStorage.setItem(storageKeyLang, code);
    this.translate.use(applyLanguage(code));
  }

  getLang(): string {
    return localStorage.getItem(storageKeyLang) || 'es';
  }

  setNotifications(wanted: boolean): void {
    this.setFlag(storageKeyNotifications, wanted);
  }

  getNotifications(): boolean {
    return (localStorage.getItem(storageKeyNotifications) || '1') === '1';
  }

  /** The next temporary id of a record created without the server: -2, -3 and so on, never reused. */
  getNumberAutoIncrementOffline(): number {
    const next = parseInt(localStorage.getItem(storageKeyNumberAutoincrementOffline) || '-1', 10) - 1;
    localStorage.setItem(storageKeyNumberAutoincrementOffline, String(next));
    return next;
  }

  setObject(key: string, value: unknown): void {
    localStorage.setItem(key, JSON.stringify(value ?? null));
  }

  getObject<T = unknown>(key: string): T | null {
    const text = localStorage.getItem(key);
    return text ? (JSON.parse(text) as T) : null;
  }

  removeObject(key: string): void {
    localStorage.removeItem(key);
  }

  /** False, 0, the empty text, null and a missing value clear the flag; anything else sets it. */
  setFlag(key: string, value: unknown): void {
    localStorage.setItem(key, value ? '1' : '0');
  }

  getFlag(key: string): boolean {
    return (localStorage.getItem(key) || '0') !== '0';
  }

  removeFlag(key: string): void {
    localStorage.removeItem(key);
  }
}
