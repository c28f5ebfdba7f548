import { Component, inject, input, signal, viewChild } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import type { SearchResult } from '../server/types';
import { BackButton } from '../ui/page/back-button';
import { OfflineBar } from '../ui/page/offline-bar';
import { ChatLine } from './chat-line';
import { Conversation } from './conversation';
import { MessageLog } from './message-log';
import { type MessageRecord, messageViewModel } from './message.fields';

export interface ChannelRecord {
  readonly id: number;
  readonly display_name: string;
  readonly image: string | false;
  readonly message_unread_counter: number;
  readonly channel_partner_ids: readonly number[];
  readonly syncdate?: string;
}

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
        <ion-title>{{ data()?.display_name || ('MESSENGE_TITLE' | translate) }}</ion-title>
      </ion-toolbar>
      <app-offline-bar [syncdate]="data()?.syncdate" />
    </ion-header>
    <ion-content [scrollY]="false"
      ><app-message-log [chat]="conversation" [opens]="true" (open)="msgSelected($event)"
    /></ion-content>
    <ion-footer><app-chat-line [(text)]="chat" (send)="sendChat()" /></ion-footer>
  `,
})
export class MessagePage {
  readonly data = input<ChannelRecord>();

  protected readonly chat = signal('');
  protected readonly conversation = new Conversation<MessageRecord>(this.data, async (server, channel, conditions) => {
    const params = {
      model: 'mail.message',
      fields: messageViewModel,
      domain: [...conditions, ['channel_ids', 'in', channel]],
      context: { uid: server.getContext().uid },
      sort: 'id DESC',
      limit: 25,
    };
    return (await server.sendRequest<SearchResult<MessageRecord>>('/web/dataset/search_read', params)).records;
  });

  private readonly line = viewChild.required(ChatLine);
  private readonly pages = inject(Pages);

  protected msgSelected(data: MessageRecord): void {
    void this.pages.push('MessageViewPage', { data });
  }

  protected sendChat(): void {
    this.conversation.send(this.chat());
    this.chat.set('');
    this.line().focus();
  }
}
