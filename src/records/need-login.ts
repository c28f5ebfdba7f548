/*
 * Shows a notice with a login button; a tap makes the login page the root and hands it the
 * recovery position that the surrounding page passed in.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { personOutline } from 'ionicons/icons';
import { Pages } from '../navigation/pages';
import type { PositionRecovery } from './recovery-position';

/** Stands in place of a page's content for whoever has not signed in. */
@Component({
  selector: 'need-login',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <div class="notice">
      <ion-icon name="person-outline" aria-hidden="true" />
      <p>{{ 'COMUN_USER_GUEST_NEEDLOGIN' | translate }}</p>
      <ion-button expand="block" color="secondary" (click)="onClick_LogIn()">{{
        'MELVARO_LOGIN_BUTTON1_LABEL' | translate
      }}</ion-button>
    </div>
  `,
  styles: 'ion-button { width: 100% }',
})
export class NeedLoginComponent {
  /** The page that shows this. */
  readonly recoveryPosition = input<PositionRecovery>();
  private readonly pages = inject(Pages);

  /**
   * Registers the icon under the name `person-outline`, which the template uses; without it
   * `ion-icon` would have no drawing under that name.
   */
  constructor() {
    addIcons({ personOutline });
  }

  protected onClick_LogIn(): void {
    // The input is read at the tap, so the latest position goes along, or undefined when the page
    // has bound none.
    void this.pages.setRoot('LoginPage', { recoveryPosition: this.recoveryPosition() });
  }
}
