import { Injectable, inject } from '@angular/core';
import { Pages } from '../navigation/pages';
import { ServerFailure, isServerError, isWrongLogin } from '../server/failures';
import { OdooRPCService } from '../server/odoo-rpc';
import { LocalConfigProvider } from '../storage/local-config';
import { isStorageFull } from '../storage/storage-check';
import { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { AppEvents } from './app-events';
import { NotificationProvider } from './notification-provider';
import { type Credentials, User } from './user';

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
  private readonly loadings = inject(Loadings);
  private readonly notifications = inject(NotificationProvider);
  private readonly pages = inject(Pages);
  private readonly rpc = inject(OdooRPCService);
  private readonly user = inject(User);
  private readonly signingIn = new OneAtATime();
  /** What came of the last sign-in of this run. */
  private state: 'none' | 'accepted' | 'unanswered' | 'refused' = 'none';
  private leaving: Promise<void> | undefined;

  constructor() {
    this.rpc.keeper.signInAgain = () => this.renew();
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
    const signedIn = this.config.isLogin() && (this.state === 'accepted' || (await this.rpc.keeper.renew()));
    await this.leaving;
    return signedIn;
  }

  /** As `resume`, for what guests cannot use: they see the sign-in page. */
  async again(): Promise<boolean> {
    if (this.config.isLogin()) return this.resume();
    await this.pages.setRoot('LoginPage');
    return false;
  }

  /** Once, however often it is asked for: on a slow line a second tap must not sign out whoever comes next. */
  signOut(): Promise<void> {
    return (this.leaving ??= this.leave().finally(() => (this.leaving = undefined)));
  }

  /** An answer that comes after a sign-out or a switch changes nothing. */
  private async renew(): Promise<boolean> {
    if (!this.config.isLogin() || this.state === 'refused') return false;
    const account = this.config.getAccount();
    const credentials = { server: account.odooServer, user: account.odooUser, password: this.config.getPass() };
    const accepted = () =>
      this.config.isCurrent(account)
        ? Promise.resolve()
        : Promise.reject(new Error('The account has changed meanwhile'));
    const before = this.state;
    try {
      await this.user.login(credentials, { language: before !== 'accepted', accepted });
    } catch (error) {
      this.log(error);
      if (!this.config.isCurrent(account)) return false;
      if (isWrongLogin(error)) {
        this.state = 'refused';
        void this.signOut(); // not awaited: its requests wait for the end of this sign-in
      } else if (before === 'none') this.state = 'unanswered';
      return false;
    }
    this.state = 'accepted';
    // counts and long poll have gone out without a session, and come again no other way
    if (before === 'unanswered') this.events.publish('notification:update', { update: true });
    return true;
  }

  private async leave(): Promise<void> {
    await this.notifications.deleteToken();
    await this.forget();
    await this.pages.setRoot('LoginPage');
  }

  private forget(): Promise<void> {
    this.endSession(this.rpc.fork());
    return this.user.logout();
  }

  private endSession(former: OdooRPCService): void {
    void former.destroySession();
    this.rpc.keeper.changeOwner();
    this.state = 'none';
    this.user.face.set(null);
    this.events.publish('session:ended', { update: true });
  }

  private async enter(credentials: Credentials, { language = true, refresh = false }: Options): Promise<true> {
    let former: OdooRPCService | undefined;
    const accepted = async () => {
      if (!this.config.isLogin()) return;
      await this.notifications.deleteToken();
      former = this.rpc.fork();
    };
    await this.user.login(credentials, { language, accepted });
    if (former) this.endSession(former);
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
