import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { happyOutline, personAddOutline } from 'ionicons/icons';
import type { Channel } from '../session/user';
import { Pages } from '../navigation/pages';
import { BackButton } from '../ui/page/back-button';
import { OfflineBar } from '../ui/page/offline-bar';
import { ChatLine } from './chat-line';
import { type ChatMessage, Conversation } from './conversation';
import { EmojiPickerComponent } from './emoji-picker';
import { MessageLog } from './message-log';

/** A chat with one person, or a channel. */
@Component({
  selector: 'app-communication-messenger-chat',
  imports: [
    ChatLine,
    EmojiPickerComponent,
    BackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    MessageLog,
    OfflineBar,
    TranslatePipe,
  ],
  templateUrl: './communication-messenger-chat.page.html',
  styles: 'ion-title span { display: block; padding-block: 4px; line-height: 1.2; white-space: normal; }',
})
export class CommunicationMessengerChatPage {
  readonly data = input<Channel>();

  protected readonly conversation = new Conversation<ChatMessage>(this.data, (server, channel, conditions) =>
    server.call('mail.message', 'message_fetch', [[...conditions, ['channel_ids', 'in', channel]]], {}),
  );
  protected readonly title = computed(() => {
    const channel = this.data();
    const other = channel?.channel_type === 'chat' && channel.direct_partner?.[0]?.name;
    return other || channel?.name; // a chat with oneself has no other
  });
  protected readonly showAddMembers = computed(() => this.data()?.channel_type === 'channel');
  protected readonly chat = signal('');
  protected readonly showEmojiPicker = signal(false);

  private readonly pages = inject(Pages);
  private readonly line = viewChild.required(ChatLine);
  private readonly log = viewChild.required(MessageLog);

  constructor() {
    addIcons({ happyOutline, personAddOutline });
  }

  protected sendChat(): void {
    this.conversation.send(this.chat());
    this.chat.set('');
    this.line().show('');
    this.log().showNewest();
    if (!this.showEmojiPicker()) this.line().focus();
  }

  protected switchEmojiPicker(): void {
    this.showEmojiPicker.update((open) => !open);
    if (!this.showEmojiPicker()) this.line().focus();
  }

  protected async onClick_AddMembers(): Promise<void> {
    const result = (await this.pages.window('ChannelAddMembersPage', { data: this.data() })) as
      { refresh?: boolean } | false | undefined;
    if (result && result.refresh) await this.conversation.restart();
  }
}
