import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { cloudOfflineOutline } from './first-icons';
import { ThisPage } from './this-page';

/** Stands in for the first page of a stack when that did not open. Part of the first load, so that it always can. */
@Component({
  selector: 'app-not-opened',
  imports: [IonButton, IonContent, IonIcon, TranslatePipe],
  template: `
    <ion-content>
      <div class="notice" role="alert">
        <ion-icon [icon]="icon" aria-hidden="true" />
        <p>{{ 'COMUN_NOT_OPENED' | translate }}</p>
        <ion-button fill="outline" [disabled]="trying()" (click)="onClick_Again()">{{
          'COMUN_BTN_RELOAD' | translate
        }}</ion-button>
        @if (inWindow()) {
          <ion-button fill="clear" (click)="page.close()">{{ 'COMUN_BTN_CLOSE' | translate }}</ion-button>
        }
      </div>
    </ion-content>
  `,
})
export class NotOpenedPage {
  /** Replaces this page, whatever comes of it. */
  readonly again = input.required<() => unknown>();
  readonly inWindow = input(false);

  protected readonly icon = cloudOfflineOutline;
  protected readonly page = inject(ThisPage);
  protected readonly trying = signal(false);

  protected onClick_Again(): void {
    this.trying.set(true);
    this.again()();
  }
}
