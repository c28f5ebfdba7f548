import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, signal, viewChild } from '@angular/core';
import { FormField, form, required, validate } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline, keyOutline, personAddOutline, settingsOutline } from '../navigation/first-icons';
import { setBadge } from '../device/badge';
import { Pages } from '../navigation/pages';
import type { PositionRecovery } from '../records/recovery-position';
import { LocalConfigProvider } from '../storage/local-config';
import { leadsTo } from '../navigation/leads-to';
import { Loadings } from '../navigation/loadings';
import { Logo } from '../ui/page/logo';
import { AccountRequest } from './account-request';
import { email } from './email-rule';
import { PasswordField } from './password-field';
import { SignIn } from '../session/sign-in';
import { SocialButtons } from './social-buttons';
import { User } from '../session/user';

type View = 'login' | 'resetPassword' | 'register';

@Component({
  selector: 'app-login',
  imports: [
    FormField,
    IonButton,
    IonCheckbox,
    IonContent,
    IonIcon,
    IonInput,
    Logo,
    NgTemplateOutlet,
    PasswordField,
    SocialButtons,
    TranslatePipe,
  ],
  templateUrl: './login.page.html',
  styleUrl: './sign-in.scss',
})
export class LoginPage {
  /** Where a guest was asked to sign in. Nothing is made of it: everybody starts on the wall. */
  readonly recoveryPosition = input<PositionRecovery>();
  protected readonly viewForm = signal<View>('login');
  private readonly config = inject(LocalConfigProvider);
  /** The last user's name stands there from the first drawing on: a later one would mix it with what is typed. */
  private readonly data = signal({ user: this.config.getUser(), pass: '' });
  protected readonly loginForm = form(this.data, (path) => {
    required(path.user);
    required(path.pass);
  });
  protected readonly registerForm = form(signal({ login: '', name: '', term: false }), (path) => {
    email(path.login);
    required(path.name);
    validate(path.term, ({ value }) => (value() ? undefined : { kind: 'term' }));
  });
  protected readonly resetPasswordForm = form(signal({ login: '' }), (path) => email(path.login));

  private readonly loadings = inject(Loadings);
  private readonly pages = inject(Pages);
  private readonly signIn = inject(SignIn);
  private readonly user = inject(User);
  private readonly request = new AccountRequest();
  private readonly social = viewChild(SocialButtons);

  constructor() {
    addIcons({ informationCircleOutline, keyOutline, personAddOutline, settingsOutline });
    leadsTo(() => ['MenuPage', 'TabsPage', 'Tab1Page']); // loaded while the user types
  }

  ionViewWillEnter(): void {
    void setBadge(0);
    void this.social()?.getLoginNetworks();
    this.data.update((data) => ({ ...data, user: this.config.getUser() }));
  }

  protected onClick_Login(event: Event): void {
    event.preventDefault();
    const { user, pass: password } = this.data();
    if (this.loginForm().valid()) void this.signIn.signIn({ user: user.trim(), password }, { refresh: true });
  }

  protected onClick_viewForm(view: View): void {
    this.viewForm.set(view);
  }

  protected async onClick_DoRegister(event: Event): Promise<void> {
    event.preventDefault();
    const { login, name } = this.registerForm().value();
    if (!this.registerForm().valid()) return;
    await this.request.send(
      'LOGIN_MSG_LOADINGREGISTER',
      () => this.user.register(login, name),
      () => this.tellAndGoBack('LOGIN_REGISTER_MSG'),
    );
  }

  protected async onClick_DoResetPassword(event: Event): Promise<void> {
    event.preventDefault();
    const { login } = this.resetPasswordForm().value();
    if (!this.resetPasswordForm().valid()) return;
    await this.request.send(
      'LOGIN_RESETPASS_LOADDING',
      () => this.user.getResetPass(login),
      () => this.tellAndGoBack('LOGIN_REGISTER_RESETPASS_MSG'),
      { reads: true },
    );
  }

  protected open(page: 'SignupPage' | 'TermPage' | 'InfoPage' | 'ConfigPage'): void {
    void this.pages.push(page);
  }

  private async tellAndGoBack(text: string): Promise<void> {
    await this.loadings.alert(text);
    this.viewForm.set('login');
  }
}
