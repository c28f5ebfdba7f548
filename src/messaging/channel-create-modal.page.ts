import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { ThisPage } from '../navigation/this-page';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';

export interface ChannelChoice {
  name: string;
  security: 'private' | 'public';
}

const NEW: ChannelChoice = { name: '', security: 'private' };

/** Asks for the name of a new channel and for who may find it. */
@Component({
  selector: 'app-channel-create-modal',
  imports: [
    FooterButtons,
    FormField,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  template: `
    <ion-header>
      <ion-toolbar
        ><ion-title>{{ 'MESSENGE_CHANNEL_NEW' | translate }}</ion-title></ion-toolbar
      >
    </ion-header>
    <ion-content>
      <div class="form">
        <ion-input
          labelPlacement="stacked"
          autocorrect="on"
          [label]="'MESSENGE_CHANNEL_NEW_NAME' | translate"
          [formField]="channelForm.name"
        />
        <ion-select
          labelPlacement="stacked"
          interface="popover"
          [label]="'MESSENGE_CHANNEL_NEW_SEGURITY' | translate"
          [formField]="channelForm.security"
        >
          <ion-select-option value="private">{{ 'MESSENGE_CHANNEL_NEW_PRIVATE' | translate }}</ion-select-option>
          <ion-select-option value="public">{{ 'MESSENGE_CHANNEL_NEW_PUBLIC' | translate }}</ion-select-option>
        </ion-select>
      </div>
    </ion-content>
    <ion-footer><app-footer-buttons [buttons]="buttons()" [mainAt]="1" /></ion-footer>
  `,
})
export class ChannelCreateModalPage {
  /** What was asked for the last time, when that came to nothing. */
  readonly before = input<ChannelChoice>();

  private readonly choice = linkedSignal(() => this.before() ?? NEW);
  protected readonly channelForm = form(this.choice);
  protected readonly buttons = computed<FooterButton[]>(() => [
    { text: 'COMUN_BTN_CANCEL', handler: () => this.onClick_Dismiss() },
    { text: 'MESSENGE_CHANNEL_NEW_CREATE', disabled: !this.choice().name, handler: () => this.onClick_Create() },
  ]);
  private readonly page = inject(ThisPage);

  private onClick_Dismiss(): void {
    void this.page.close(false);
  }

  private onClick_Create(): void {
    void this.page.close(this.choice());
  }
}
