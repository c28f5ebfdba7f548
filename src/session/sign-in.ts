import { Injectable, inject } from '@angular/core';
import { LateSaves } from '../navigation/late-saves';
import { Pages } from '../navigation/pages';
import { ServerFailure, isServerError, isWrongLogin } from '../server/failures';
import { OdooRPCService } from '../server/odoo-rpc';
import { type Account, LocalConfigProvider } from '../storage/local-config';
import { isStorageFull } from '../storage/storage-check';
import { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { AppEvents } from './app-events';
import { NotificationProvider } from './notification-provider';
import { type Credentials, User } from './user';

/** After so long out of view, the session may have ended: more than a look at another app takes, or at a file to send. */
const AWAY = 60_000;

interface Options {
  /** Take over the language of the server's user. */
  language?: boolean;
  /** Read name, picture and groups before the menu opens. */
  refresh?: boolean;
}

/**
 * Every way into the app ends here: it signs in, keeps the credentials and opens the menu, or tells why not.
 * So does every way out.
 */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly config = inject(LocalConfigProvider);
  private readonly events = inject(AppEvents);
  private readonly lateSaves = inject(LateSaves);
  private readonly loadings = inject(Loadings);
  private readonly notifications = inject(NotificationProvider);
  private readonly pages = inject(Pages);
  private readonly rpc = inject(OdooRPCService);
  private readonly user = inject(User);
  private readonly signingIn = new OneAtATime();
  /** What came of the last sign-in of this run. */
  private state: 'none' | 'accepted' | 'unanswered' | 'refused' = 'none';
  private leaving: Promise<void> | undefined;
  /** Follows a refused password, and leads out unless that has been replaced. */
  private givingUp: Promise<void> | undefined;
  /** Ends when no new password is on its way to the server. */
  private changing: Promise<unknown> = Promise.resolve();

  constructor() {
    this.rpc.keeper.signInAgain = () => this.renew();
    let hidden = Date.now();
    const watch = () => {
      if (document.hidden) hidden = Date.now();
      else if (Date.now() - hidden >= AWAY && this.config.isLogin()) {
        this.rpc.keeper.doubt();
        this.lateSaves.announce(true);
      }
    };
    addEventListener('visibilitychange', watch, true); // captured: before any screen asks for what is new
  }

  async signIn(source: Omit<Credentials, 'server'> & { server?: string }, options: Options = {}): Promise<void> {
    const credentials = { server: this.config.getServer(), ...source };
    const work = () => this.enter(credentials, options);
    await this.signingIn.run(work, {
      text: 'LOGIN_MSG_LOADING',
      reads: true,
      failed: (error) => this.showFailure(error),
      done: () => this.pages.setRoot('MenuPage'),
    });
  }

  /** Does `then` if the server would let this user in, and `done` after it; if not, the reason is shown. */
  async tryOut<T>(credentials: Credentials, then: () => Promise<T>, done?: () => unknown): Promise<T | undefined> {
    const work = () => this.user.tryLogin(credentials).then(then);
    return this.signingIn.run(work, {
      text: 'LOGIN_MSG_LOADING',
      reads: true,
      failed: (error) => this.showFailure(error),
      done,
    });
  }

  /**
   * The session of an earlier run may be over: signs in with the stored password, unless this run has done so. All
   * requests wait meanwhile. Whoever is refused is signed out by the time this ends.
   */
  async resume(): Promise<boolean> {
    if (this.config.isForgotten()) this.endFormer();
    const signedIn = this.config.isLogin() && (this.state === 'accepted' || (await this.rpc.keeper.renew()));
    await this.givingUp;
    return signedIn;
  }

  /**
   * Where no password can be stored, closing the app signs out: the session must not wait for whoever comes next. Another
   * browser tab that is still signed in has the password in memory, and signs in again by itself.
   */
  private endFormer(): void {
    void this.rpc.fork().destroySession();
    void this.rpc.logout(false);
  }

  /** As `resume`, for what guests cannot use: they see the sign-in page. */
  async again(): Promise<boolean> {
    if (this.config.isLogin()) return this.resume();
    await this.pages.setRoot('LoginPage');
    return false;
  }

  /** Once, however often it is asked for: on a slow line a second tap must not sign out whoever comes next. */
  signOut(): Promise<void> {
    return this.leaveBy(() => this.leave());
  }

  /**
   * Has the server set a new password by `reset`, which gives true for a success. The sessions of that user end with it:
   * where they are signed in here, the new one is used from now on, and a refusal of the old one means nothing.
   */
  setPassword(user: string, password: string, reset: () => Promise<unknown>): Promise<unknown> {
    const work = async (): Promise<unknown> => {
      const answer = await reset();
      if (answer === true && this.config.isLogin() && this.config.getUser() === user) {
        await this.config.setPass(password);
      }
      return answer;
    };
    const result = work();
    this.changing = result.catch(() => undefined);
    return result;
  }

  /** For when another browser tab has stored something: whoever signed out or switched there does not go on here. */
  async follow(): Promise<void> {
    if (this.config.hasLeft()) await this.leaveBy(() => this.goAlong());
  }

  /** An answer that comes after a sign-out or a switch changes nothing. */
  private async renew(): Promise<boolean> {
    if (!this.config.isLogin() || this.state === 'refused') return false;
    const account = this.config.getAccount();
    const credentials = this.credentials();
    const accepted = () => {
      if (!this.config.isCurrent(account)) throw new Error('The account has changed meanwhile');
    };
    const before = this.state;
    try {
      await this.user.login(credentials, { language: before !== 'accepted', accepted });
    } catch (error) {
      this.log(error);
      if (!this.config.isCurrent(account)) return false;
      if (isWrongLogin(error)) {
        if (await this.config.isReplaced(credentials.password)) return this.renew();
        this.state = 'refused';
        this.givingUp = this.giveUp(account, credentials.password); // not awaited: its requests wait for the end of this sign-in
        return false;
      }
      if (before === 'none') this.state = 'unanswered';
      this.rpc.keeper.doubt();
      return false;
    }
    this.state = 'accepted';
    // unread counts and the long poll went out without a session, and nothing else asks for them again
    if (before === 'unanswered') this.events.publish('notification:update', { update: true });
    return true;
  }

  private leaveBy(work: () => Promise<void>): Promise<void> {
    return (this.leaving ??= work().finally(() => (this.leaving = undefined)));
  }

  private async giveUp(account: Account, password: string): Promise<void> {
    await this.changing;
    if (this.config.isCurrent(account) && this.config.getPass() === password) await this.signOut();
    else if (this.state === 'refused') this.state = 'none';
  }

  private credentials(): Credentials {
    return { server: this.config.getServer(), user: this.config.getUser(), password: this.config.getPass() };
  }

  /** Signed out at the tap. Only the server may take its time, and whoever does not want to wait for it taps beside the overlay. */
  private async leave(): Promise<void> {
    const overlay = this.loadings.showLoading('LOGIN_MSG_LEAVING');
    void this.sendOff().then(async () => this.loadings.dismissLoading(await overlay));
    await this.forget();
    await this.pages.setRoot('LoginPage');
  }

  private async goAlong(): Promise<void> {
    if (this.state === 'accepted') void this.rpc.fork().destroySession(); // else it may be that of whoever comes next
    this.user.forget();
    this.endSession();
    await Promise.all([this.rpc.logout(false), this.config.load()]);
    this.rpc.setOdooServer(this.config.getServer());
    await this.pages.setRoot(this.config.isLogin() ? 'MenuPage' : 'LoginPage');
  }

  /**
   * Withdraws the push token of whoever leaves, and ends their session. They have a client of their own for it: what the
   * server says to them is nothing to whoever comes next. An ended session takes their password once more, from memory.
   */
  private async sendOff(): Promise<void> {
    const client = this.rpc.fork();
    const { server, user, password } = this.credentials();
    if (this.state !== 'refused') {
      client.keeper.signInAgain = async () => {
        const again = OdooRPCService.separate(server);
        await again.login(user, password);
        client.adopt(again);
        return true;
      };
    }
    this.user.forget();
    await this.notifications.deleteToken(client);
    void client.destroySession();
  }

  private forget(): Promise<void> {
    this.endSession();
    return this.user.logout();
  }

  private endSession(): void {
    this.rpc.keeper.changeOwner();
    this.state = 'none';
    this.events.publish('session:ended', { update: true });
  }

  private async enter(credentials: Credentials, { language = true, refresh = false }: Options): Promise<true> {
    let switches = false;
    const accepted = () => {
      switches = this.config.isLogin();
      if (switches) void this.sendOff();
    };
    await this.user.login(credentials, { language, accepted });
    if (switches) this.endSession();
    else this.rpc.keeper.changeOwner();
    this.state = 'accepted';
    this.config.setUser(credentials.user);
    this.config.setServer(credentials.server);
    try {
      await this.config.setPass(credentials.password);
      const row = await Users.getByUsername(credentials.user);
      if (!row) throw new Error('The user is not on the phone');
      if (refresh) await this.user.getUserInfo2(row);
    } catch (error) {
      void this.rpc.fork().destroySession();
      await this.forget(); // half signed in would mean signed in at the next start
      throw error;
    }
    void this.notifications.updateToken();
    return true;
  }

  private async showFailure(error: unknown): Promise<void> {
    this.log(error);
    const text = isWrongLogin(error)
      ? 'LOGIN_MSG_ERROR_USER'
      : isServerError(error)
        ? 'LOGIN_MSG_ERROR_CNX'
        : isStorageFull(error)
          ? 'COMUN_NO_STORAGE'
          : 'LOGIN_MSG_ERROR';
    await this.loadings.alert(text, 'COMUN_DIALOG_ERROR_TITLE');
  }

  /** By title or message only: what the server said may repeat what was sent. */
  private log(error: unknown): void {
    console.warn('The sign-in failed:', error instanceof ServerFailure ? error.title : (error as Error).message);
  }
}
