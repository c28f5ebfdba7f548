import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../navigation/this-page';
import { MultiInstances } from '../storage/multi-instances';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { PasswordField } from './password-field';
import { withScheme } from './with-scheme';
import { SignIn } from '../session/sign-in';

/** Saves an account of another server, once that server has accepted it. */
@Component({
  selector: 'app-add-instances',
  imports: [
    FooterButtons,
    FormField,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonTitle,
    IonToolbar,
    PasswordField,
    TranslatePipe,
  ],
  templateUrl: './add-instances.page.html',
})
export class AddInstancesPage {
  private readonly data = signal({ username: '', server: '', user: '', pass: '' });
  protected readonly instanceForm = form(this.data);
  protected readonly buttons = computed<FooterButton[]>(() => [
    { text: 'COMUN_BTN_CANCEL', handler: () => this.dismiss() },
    { text: 'COMUN_BTN_SAVE', disabled: !Object.values(this.data()).some(Boolean), handler: () => this.onClick_Ok() },
  ]);
  private readonly page = inject(ThisPage);
  private readonly signIn = inject(SignIn);

  protected onChangeServer({ value, event }: { value?: string | null; event?: Event }): void {
    const address = withScheme(value ?? '');
    if (!value || address === value) return;
    (event!.target as HTMLInputElement).value = address; // at once: the next letter may be on its way
    this.instanceForm.server().value.set(address);
  }

  private async onClick_Ok(): Promise<void> {
    const { username, server, pass: password } = this.data();
    const user = this.data().user.trim();
    const instance = Object.assign(new MultiInstances(username), { server, user, password });
    await this.signIn.tryOut(
      { server, user, password },
      () => instance.save(),
      () => this.page.close(false),
    );
  }

  private dismiss(): void {
    void this.page.close(false);
  }
}
