/*
 * Registers a new account with mail, user name and password, then signs in with it. The form rules
 * decide whether a request is sent at all, and AccountRequest gets the registration and the
 * sign-in as two functions. The social buttons on the same page are a second way in; they are told
 * to look up their networks whenever the page is entered.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { FormField, form, required, validate } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { BackButton } from '../ui/page/back-button';
import { AccountRequest } from './account-request';
import { email } from './email-rule';
import { PasswordField } from './password-field';
import { SignIn } from '../session/sign-in';
import { SocialButtons } from './social-buttons';
import { User } from '../session/user';

/**
 * The template has to render SocialButtons unconditionally, since the class reads that child as a
 * required one each time the page is entered.
 */
@Component({
  selector: 'app-signup',
  imports: [
    FormField,
    BackButton,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonInput,
    IonToolbar,
    PasswordField,
    SocialButtons,
    TranslatePipe,
  ],
  templateUrl: './signup.page.html',
  styleUrl: './sign-in.scss',
})
export class SignupPage {
  /**
   * A ticked box is a condition for registering: while term is false its rule yields an error, the
   * whole form is invalid and onClick_DoRegister returns early.
   */
  protected readonly registerForm = form(signal({ mail: '', user: '', password: '', term: false }), (path) => {
    email(path.mail);
    required(path.user);
    required(path.password);
    // Written as a rule of its own, with the error kind 'term', so that the template can tell a
    // box left unticked from an empty field.
    validate(path.term, ({ value }) => (value() ? undefined : { kind: 'term' }));
  });

  private readonly pages = inject(Pages);
  private readonly signIn = inject(SignIn);
  private readonly user = inject(User);
  private readonly request = new AccountRequest();
  /**
   * Reading a required child before the view exists throws, so use it from ionViewWillEnter or
   * later, not from the constructor.
   */
  private readonly social = viewChild.required(SocialButtons);

  /**
   * Runs on every entry, so networks that could not be read last time get another chance.
   * getLoginNetworks handles its own errors, so the promise can be left alone.
   */
  ionViewWillEnter(): void {
    void this.social().getLoginNetworks();
  }

  protected async onClick_DoRegister(event: Event): Promise<void> {
    // Without this the browser would submit the form itself and reload the app.
    event.preventDefault();
    if (!this.registerForm().valid()) return;
    // The state of the box is left out: it decides whether the form is valid and is not part of
    // the request.
    const { mail, user, password } = this.registerForm().value();
    // The sign-in uses the mail address as user, not the user name chosen in the form.
    await this.request.send(
      'LOGIN_MSG_LOADINGREGISTER',
      () => this.user.registerPassword(mail, user, password),
      () => this.signIn.signIn({ user: mail, password }),
    );
  }

  protected onClick_Term(): void {
    void this.pages.push('TermPage');
  }

  protected onClick_LogIn(): void {
    void this.pages.push('LoginPage');
  }
}
