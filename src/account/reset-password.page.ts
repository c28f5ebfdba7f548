/*
 * Takes the token from the reset link, asks the server whose account it belongs to, and lets that
 * person set a new password. ngOnInit starts the lookup, which fills in email and name, or closes
 * the page when the server reports an error. Submitting needs the email, so it repeats a lookup
 * that brought none. The password change and the sign-in after it are then handed to
 * AccountRequest as two functions.
 */
import { Component, type OnInit, inject, input, signal } from '@angular/core';
import { FormField, form, required, validateTree } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmarkCircleOutline } from 'ionicons/icons';
import { ThisPage } from '../navigation/this-page';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { AccountRequest } from './account-request';
import { PasswordField } from './password-field';
import { SignIn } from '../session/sign-in';
import { User } from '../session/user';
import { LocalConfigProvider } from '../storage/local-config';

/** Sets a new password for whoever followed the link of the reset mail, and signs in with it. */
@Component({
  selector: 'app-reset-password',
  imports: [FormField, IonButton, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar, PasswordField, TranslatePipe],
  templateUrl: './reset-password.page.html',
  styleUrl: './sign-in.scss',
})
export class ResetPasswordPage implements OnInit {
  readonly token = input('');
  /**
   * Filled from the login that the server returns for the token. While it is empty no password can
   * be sent, and submitting tries the lookup again.
   */
  protected readonly email = signal('');
  protected readonly name = signal('');
  /**
   * Both fields are required, and a rule on the whole form compares them. The mismatch error
   * belongs to the form, not to one of the fields.
   */
  protected readonly registerForm = form(signal({ password: '', confirm_password: '' }), (path) => {
    required(path.password);
    required(path.confirm_password);
    validateTree(path, ({ value, fieldTree }) => {
      // Holds the mismatch error back until one of the two fields has been left, so it does not
      // appear while the first password is still being typed.
      const left = fieldTree.password().touched() || fieldTree.confirm_password().touched();
      return left && value().password !== value().confirm_password ? { kind: 'passwordMismatch' } : undefined;
    });
  });

  private readonly config = inject(LocalConfigProvider);
  private readonly loadings = inject(Loadings);
  private readonly page = inject(ThisPage);
  private readonly signIn = inject(SignIn);
  private readonly user = inject(User);
  private readonly checking = new OneAtATime();
  private readonly request = new AccountRequest('COMUN_DIALOG_ERROR_TITLE');

  constructor() {
    addIcons({ checkmarkCircleOutline });
  }

  /**
   * The token is an input, which Angular sets before ngOnInit but after the constructor, so it
   * cannot be checked earlier. Without a token there is nothing to reset, and the page closes.
   */
  ngOnInit(): void {
    if (this.token()) void this.init();
    else void this.page.close();
  }

  protected async onClick_ResetPass(event: Event): Promise<void> {
    // Keeps the browser from submitting the form itself, which would reload the app.
    event.preventDefault();
    // Read before any waiting, so the password sent is the one present at the tap, even if a field
    // changes during the lookup.
    const { password, confirm_password } = this.registerForm().value();
    // valid() alone is not enough, because the mismatch rule is silent until a field was left.
    // With 'abc' and 'abd' typed and neither field touched, the form is valid and the second
    // comparison stops the request.
    if (!this.registerForm().valid() || password !== confirm_password) return;
    // The lookup on entry may have failed or may still have brought no login; this gives it
    // another chance.
    if (!this.email()) await this.init();
    const user = this.email();
    // Still empty after the second lookup: init has dealt with any error that the server reported,
    // so there is nothing to send.
    if (!user) return;
    // The first function sets the new password through reset, the second signs in with the same
    // user and password.
    await this.request.send(
      'COMUN_LOADING_DATA',
      () => this.signIn.setPassword(user, password, () => this.reset(user, password)),
      () => this.signIn.signIn({ user, password }, { language: false }),
    );
  }

  /** The link works once. After a lost answer, a sign-in with the new password shows whether it was set. */
  private async reset(user: string, password: string): Promise<unknown> {
    // Kept as a promise and not awaited here, because its outcome is needed twice: now to see
    // whether it worked, and below to hand it back unchanged. The password goes in twice, as the
    // caller has already found both entries equal.
    const answer = this.user.resetPass(password, password, this.token());
    // Just a literal true counts as success. A rejection is turned into false here, so it leads to
    // the trial sign-in instead of leaving the method.
    if ((await answer.catch(() => false)) === true) return true;
    const credentials = { server: this.config.getServer(), user, password };
    // If the trial sign-in works, the password was set and the result is true. If it fails, the
    // first answer is returned, so the caller gets the original result or error and not that of
    // the sign-in. For example, a timeout followed by a refused login is reported as the timeout.
    return this.user.tryLogin(credentials).then(
      () => true,
      () => answer,
    );
  }

  /**
   * Has three outcomes: an error from the server closes the page, an account fills in email and
   * name, and no result at all changes nothing, so that submitting can try again.
   */
  private async init(): Promise<void> {
    const failed = () => this.loadings.alert('COMUN_LOADING_DATA_ERROR', 'COMUN_DIALOG_ERROR_TITLE');
    const account = await this.checking.run(() => this.user.getTokenInfo(this.token()), { reads: true, failed });
    if (account?.error) {
      const { closed } = await this.loadings.alert(account.error, 'COMUN_DIALOG_ERROR_TITLE');
      // Waits until the message has been dismissed; closing the page at once would take it away
      // from under the alert.
      await closed;
      await this.page.close();
    } else if (account) {
      // A missing login becomes '', which onClick_ResetPass treats as not known yet.
      this.email.set(account.login ?? '');
      this.name.set(account.name ?? '');
    }
  }
}
