import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { restart } from '../navigation/restart';
import { ThisPage } from '../navigation/this-page';
import { OdooProvider } from '../server/odoo-provider';
import { Users } from '../storage/users';
import { OneAtATime } from '../navigation/one-at-a-time';
import { ChoiceField } from '../ui/form/choice-field';

/** Chooses the company that somebody with several works for now. */
@Component({
  selector: 'app-user-edit',
  imports: [ChoiceField, IonButton, IonContent, IonFooter, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './user-edit.page.html',
})
export class UserEditPage {
  readonly data = input(new Users(0, ''));
  protected readonly company_id = linkedSignal(() => this.data().company_id);
  protected readonly canSave = computed(() => {
    const now = Number(this.data().company_id);
    const chosen = Number(this.company_id());
    return !!now && !!chosen && now !== chosen;
  });
  protected readonly saving = new OneAtATime();

  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);

  protected async onClick_Save(): Promise<void> {
    await this.saving.run(() => this.odoo.setCompany(this.data().uid, Number(this.company_id())), {
      done: () => restart(), // every screen loads anew for the other company
    });
  }

  protected onClick_Dismiss(): void {
    void this.page.close();
  }
}
