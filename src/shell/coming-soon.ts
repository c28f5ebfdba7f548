/*
 * Shows a header with menu button and translated title above an empty list state; it loads nothing
 * and depends only on its input. The host element itself carries the ion-page class, as there is
 * no wrapper in the template to bear it.
 */
import { Component, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ListState } from '../ui/list-state';

/** Stands in a tab whose page is not there yet. */
@Component({
  selector: 'app-coming-soon',
  imports: [IonButtons, IonContent, IonHeader, IonMenuButton, IonTitle, IonToolbar, ListState, TranslatePipe],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-menu-button [attr.aria-label]="'COMUN_MENU' | translate" /></ion-buttons>
        <ion-title>{{ title() | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content><app-list-state state="empty" /></ion-content>
  `,
  host: { class: 'ion-page' },
})
export class ComingSoon {
  /**
   * A translation key, not finished text. Being required, it makes a template that leaves it out
   * fail to compile.
   */
  readonly title = input.required<string>();
}
