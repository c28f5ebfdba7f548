import { Component, inject, input, signal, viewChild } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { onEnter } from '../navigation/on-enter';
import { OneAtATime } from '../navigation/one-at-a-time';
import { Pages } from '../navigation/pages';
import { ThisPage } from '../navigation/this-page';
import { OdooProvider } from '../server/odoo-provider';
import { BackButton } from '../ui/page/back-button';
import { OfflineBar } from '../ui/page/offline-bar';
import { ChannelMessages } from './channel-messages';
import { ChatLine } from './chat-line';
import { postMessage } from './conversation';
import { MessageLog } from './message-log';
import type { ChannelRecord, MessageRecord } from './message.fields';

/** The messages of a chat of the older messenger, each of which opens on a page of its own. */
@Component({
  selector: 'app-message',
  imports: [
    ChatLine,
    BackButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    MessageLog,
    OfflineBar,
    TranslatePipe,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button [attr.aria-label]="'COMUN_BACK' | translate" /></ion-buttons>
        <ion-title>{{ channel.data()?.display_name || ('MESSENGE_TITLE' | translate) }}</ion-title>
      </ion-toolbar>
      <app-offline-bar [syncdate]="data()?.syncdate" />
    </ion-header>
    <ion-content [scrollY]="false"
      ><app-message-log [chat]="channel" [opens]="true" (open)="msgSelected($event)"
    /></ion-content>
    <ion-footer><app-chat-line [(text)]="chat" (send)="sendChat()" /></ion-footer>
  `,
})
export class MessagePage {
  readonly data = input<ChannelRecord>();

  protected readonly chat = signal('');
  protected readonly channel = new ChannelMessages(this.data);

  private readonly line = viewChild.required(ChatLine);
  private readonly log = viewChild.required(MessageLog);
  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly pages = inject(Pages);
  private readonly sending = new OneAtATime();

  constructor() {
    onEnter(() => (this.data() ? this.channel.update() : this.page.close()));
  }

  protected msgSelected(data: MessageRecord): void {
    void this.pages.push('MessageViewPage', { data });
  }

  /** The line keeps its text until the server has it. */
  protected async sendChat(): Promise<void> {
    const text = this.chat();
    await this.sending.run(() => postMessage(this.odoo, this.data()!.id, text), {
      next: async () => {
        this.chat.update((now) => now.slice(text.length)); // what was typed since is another message
        this.line().show(this.chat());
        this.line().focus();
        await this.channel.update();
        this.log().showNewest();
      },
    });
  }
}
