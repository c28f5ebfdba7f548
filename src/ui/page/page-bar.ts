import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, checkmarkOutline, createOutline } from 'ionicons/icons';
import { Settling } from '../../navigation/settling';
import { BackButton } from './back-button';
import { MenuButton } from './menu-button';

export interface BarButton {
  readonly label: string;
  /** Without one, the label is shown. */
  readonly icon?: string;
  /** The one thing to do on this screen. */
  readonly main?: boolean;
  readonly show?: boolean;
  readonly disabled?: boolean;
  /** It opens only on the whole record, or on one that the server itself has just given. */
  readonly needs?: 'whole' | 'fresh';
  readonly tap: () => unknown;
}

export const addButton = (tap: () => unknown): BarButton => ({
  label: 'COMUN_NEW',
  icon: 'add-outline',
  main: true,
  tap,
});
export const editButton = (tap: () => unknown, show = true, needs: BarButton['needs'] = 'fresh'): BarButton => ({
  label: 'COMUN_EDIT',
  icon: 'create-outline',
  show,
  needs,
  tap,
});
export const saveButton = (tap: () => unknown): BarButton => ({
  label: 'COMUN_BTN_SAVE',
  icon: 'checkmark-outline',
  main: true,
  tap,
});

/** Top of a screen: the way back or the side menu, the title, and what can be done here. */
@Component({
  selector: 'app-page-bar',
  imports: [BackButton, IonButton, IonButtons, IonIcon, IonTitle, IonToolbar, MenuButton, TranslatePipe],
  template: `
    <ion-toolbar>
      <ion-buttons slot="start">
        <ion-back-button [attr.aria-label]="'COMUN_BACK' | translate" />
        @if (menu()) {
          <app-menu-button />
        }
      </ion-buttons>
      <ion-title
        ><span>{{ title() | translate }}</span></ion-title
      >
      <ion-buttons slot="end">
        @for (button of buttons(); track button.label) {
          @if (button.show !== false) {
            <ion-button
              [color]="button.main ? 'secondary' : undefined"
              [fill]="button.main ? 'solid' : 'clear'"
              [shape]="button.main ? 'round' : undefined"
              [attr.aria-label]="button.label | translate"
              [disabled]="!!button.disabled || settling()"
              (click)="button.tap()"
            >
              @if (button.icon) {
                <ion-icon slot="icon-only" [name]="button.icon" aria-hidden="true" />
              } @else {
                <span class="words">{{ button.label | translate }}</span>
              }
            </ion-button>
          }
        }
      </ion-buttons>
    </ion-toolbar>
  `,
  // a button's words take two lines, so that the title keeps its room
  styles: `
    :host {
      display: contents;
    }
    /* a button that waits for a moment does not flicker */
    .button-disabled {
      animation: wait 2s step-end;
    }
    .words {
      max-width: calc(5.5em * var(--text-zoom));
      font-size: min(0.8125rem, 4vw / var(--text-zoom));
      line-height: 1.15;
      white-space: normal;
    }
  `,
})
export class PageBar {
  readonly title = input.required<string>();
  readonly menu = input(false);
  readonly buttons = input<readonly BarButton[]>([]);
  protected readonly settling = inject(Settling).settling;

  constructor() {
    addIcons({ addOutline, checkmarkOutline, createOutline });
  }
}
