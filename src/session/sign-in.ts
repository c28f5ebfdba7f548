import { Injectable, inject } from '@angular/core';
import { Pages } from '../navigation/pages';
import { ServerFailure, isServerError, isWrongLogin } from '../server/failures';
import { LocalConfigProvider } from '../storage/local-config';
import { Users } from '../storage/users';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { NotificationProvider } from './notification-provider';
import { type Credentials, User } from './user';

interface Options {
  /** Take over the language of the server's user. */
  language?: boolean;
  /** Read name, picture and groups before the menu opens. */
  refresh?: boolean;
}

/** Every way into the app ends here: it signs in, keeps the credentials and opens the menu, or tells why not. */
@Injectable({ providedIn: 'root' })
export class SignIn {
  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly notifications = inject(NotificationProvider);
  private readonly pages = inject(Pages);
  private readonly user = inject(User);
  private readonly signingIn = new OneAtATime();
  /** Somebody has just come in through a sign-in page. */
  private justSignedIn = false;

  async signIn(source: Omit<Credentials, 'server'> & { server?: string }, options: Options = {}): Promise<void> {
    const credentials = { server: this.config.getServer(), ...source };
    const work = () => this.enter(credentials, options);
    await this.signingIn.run(work, {
      text: 'LOGIN_MSG_LOADING',
      failed: (error) => this.showFailure(error),
      done: () => {
        this.justSignedIn = true;
        return this.pages.setRoot('MenuPage');
      },
    });
  }

  /** Does `then` if the server would let this user in, and `done` after it; if not, the reason is shown. */
  async tryOut<T>(credentials: Credentials, then: () => Promise<T>, done?: () => unknown): Promise<T | undefined> {
    const work = () => this.user.tryLogin(credentials).then(then);
    return this.signingIn.run(work, { text: 'LOGIN_MSG_LOADING', failed: (error) => this.showFailure(error), done });
  }

  /**
   * The session of an earlier run may be over: signs in with the stored password. Whoever has none, or is refused,
   * sees the sign-in page. An answer that comes after a sign-out or a switch changes nothing.
   */
  async again(): Promise<boolean> {
    const current = this.justSignedIn && this.config.isLogin();
    this.justSignedIn = false;
    if (current) return true;
    if (this.config.isLogin()) {
      const account = this.config.getAccount();
      const credentials = { server: account.odooServer, user: account.odooUser, password: this.config.getPass() };
      const accepted = () =>
        this.config.isCurrent(account)
          ? Promise.resolve()
          : Promise.reject(new Error('The account has changed meanwhile'));
      try {
        await this.user.login(credentials, { accepted });
        return true;
      } catch (error) {
        this.log(error);
        if (!isWrongLogin(error) || !this.config.isCurrent(account)) return false;
        await this.user.logout();
      }
    }
    await this.pages.setRoot('LoginPage');
    return false;
  }

  private async enter(credentials: Credentials, { language = true, refresh = false }: Options): Promise<true> {
    const accepted = async () => this.config.isLogin() && this.notifications.deleteToken();
    await this.user.login(credentials, { language, accepted });
    this.config.setUser(credentials.user);
    this.config.setServer(credentials.server);
    try {
      await this.config.setPass(credentials.password);
      const row = await Users.getByUsername(credentials.user);
      if (!row) throw new Error('The user is not on the phone');
      if (refresh) await this.user.getUserInfo2(row);
    } catch (error) {
      await this.user.logout(); // half signed in would mean signed in at the next start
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
        : 'LOGIN_MSG_ERROR';
    await this.loadings.alert(text, 'COMUN_DIALOG_ERROR_TITLE');
  }

  /** By title or message only: what the server said may repeat what was sent. */
  private log(error: unknown): void {
    console.warn('The sign-in failed:', error instanceof ServerFailure ? error.title : (error as Error).message);
  }
}
