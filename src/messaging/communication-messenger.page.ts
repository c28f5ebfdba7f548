import { Component, computed, effect, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, chatbubblesOutline, closeOutline, megaphoneOutline, peopleOutline } from 'ionicons/icons';
import { CommunicationProvider } from '../session/communication-provider';
import { DirectChatHelper } from '../records/partners/direct-chat';
import { NeedLoginComponent } from '../records/need-login';
import type { PositionRecovery } from '../records/recovery-position';
import { type Channel, User } from '../session/user';
import { whileShown } from '../session/while-shown';
import { Pages } from '../navigation/pages';
import { imageAddress } from '../server/image-address';
import { OdooProvider } from '../server/odoo-provider';
import { LocalConfigProvider } from '../storage/local-config';
import { ListState } from '../ui/list/list-state';
import { OneAtATime } from '../navigation/one-at-a-time';
import { MoreRows } from '../ui/list/more-rows';
import { PagedRows } from '../ui/list/paged-rows';
import { type Person, loadMe } from './author';
import type { ChannelChoice } from './channel-create-modal.page';
import { ChatRow } from './chat-row';
import { ContactList } from './contact-list';
import { type ChatUser, Contacts, userListModel } from './contacts';
import type { ChatMessage } from './conversation';
import { MessengerBar, type MessengerSegment } from './messenger-bar';

type Listed = Channel & { readonly last_message?: ChatMessage };

const writtenAt = ({ last_message }: Listed) => String(last_message?.date ?? '');

const SEGMENTS: readonly MessengerSegment[] = [
  { value: 'msg', label: 'MESSENGE_MAIL_TITLE', icon: 'chatbubbles-outline' },
  { value: 'channel', label: 'MESSENGE_USER_CHANNEL', icon: 'megaphone-outline' },
  { value: 'contact', label: 'MESSENGE_USER_CONTACT', icon: 'people-outline' },
];

/** Chats, channels and people to write to. */
@Component({
  selector: 'app-communication-messenger',
  imports: [
    ChatRow,
    ContactList,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonList,
    ListState,
    MessengerBar,
    MoreRows,
    NeedLoginComponent,
    TranslatePipe,
  ],
  templateUrl: './communication-messenger.page.html',
  styles: '.section { margin-bottom: 0; }',
  host: { '(document:visibilitychange)': 'still = false' },
})
export class CommunicationMessengerPage {
  private readonly account = inject(User);
  protected readonly tabs = signal('msg');
  protected readonly needLogin = signal(!this.account.isLogin());
  protected readonly segments = computed(() => (this.needLogin() ? [] : SEGMENTS));
  protected readonly showSearch = signal(false);
  protected readonly searchText = signal('');
  protected readonly recoveryPosition: PositionRecovery = {
    isDirectPage: true,
    pageName: 'CommunicationMessengerPage',
  };

  /**
   * The newest message stands first when the list has come into view and been read. From then on, or from the first touch,
   * each row keeps its place: none moves under a finger.
   */
  protected still = false;
  protected readonly channels = new PagedRows<Listed>(() => this.loadClientAction());
  protected readonly datasMsgs = computed(() =>
    this.channels
      .rows()
      .filter(({ channel_type, direct_partner }) => channel_type === 'chat' && direct_partner?.length),
  );
  protected readonly datasChannels = computed(() =>
    this.channels.rows().filter(({ channel_type }) => channel_type !== 'chat'),
  );
  protected readonly shownChannels = computed(() => (this.tabs() === 'msg' ? this.datasMsgs() : this.datasChannels()));
  protected readonly me = signal<Person>({ id: 0, name: '' });
  protected readonly datasChannelsSearch = new PagedRows<Channel>(() => this.searchChannelstoJoin());
  protected readonly datasUsers = new Contacts([...userListModel, 'partner_id'], (text) =>
    text ? [['name', 'ilike', text]] : [['im_user_status', 'in', ['online', 'away']]],
  );

  private readonly communication = inject(CommunicationProvider);
  private readonly config = inject(LocalConfigProvider);
  private readonly directChat = new DirectChatHelper();
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly working = new OneAtATime();
  /** The last message of each conversation. */
  private readonly previews = new Map<number, ChatMessage>();
  /** A new channel that was not made, or not joined: the next try begins where this one ended. */
  private unfinished: { readonly choice: ChannelChoice; readonly channel?: Channel } | undefined;

  constructor() {
    addIcons({ addOutline, chatbubblesOutline, closeOutline, megaphoneOutline, peopleOutline });
    // follows each answer of the long poll, and what was seen in a conversation that was just left
    whileShown('notification:update', () => !this.needLogin() && this.refresh());
    effect(() => {
      if (!this.channels.loading() && !this.channels.failed()) this.still = true;
    });
  }

  ionViewWillEnter(): void {
    this.needLogin.set(!this.account.isLogin());
    if (this.needLogin()) return;
    this.still = false;
    this.communication.poll();
    void loadMe(this.account).then((me) => this.me.set(me));
    this.refresh();
  }

  protected msgSelected(data: Channel): void {
    void this.pages.push('CommunicationMessengerChatPage', { data });
  }

  protected userSelect({ partner_id }: ChatUser): void {
    if (partner_id) void this.directChat.launchDirectChat(partner_id[0]);
  }

  protected onClick_ChatLeave({ uuid }: Channel): Promise<void> {
    return this.leave('channel_pin', uuid);
  }

  protected onClick_ChannelLeave({ id }: Channel): Promise<void> {
    return this.leave('action_unfollow', id);
  }

  protected async onClick_CreateChannel(): Promise<void> {
    const { choice: before, channel: made } = this.unfinished ?? {};
    const choice = (await this.pages.window('ChannelCreateModalPage', { before })) as ChannelChoice | false | undefined;
    this.unfinished = undefined;
    if (!choice) return;
    const again = choice.name === before?.name && choice.security === before.security;
    const create = () => this.odoo.call<Channel>('mail.channel', 'channel_create', [choice.name, choice.security], {});
    const channel = (again && made) || (await this.working.run(create));
    if (channel && (await this.joinChannel(channel))) return;
    this.unfinished = { choice, channel };
    if (!channel) this.refresh(); // it may be there
  }

  protected async joinChannel(channel: Channel): Promise<boolean> {
    this.showSearch.set(false);
    this.searchText.set('');
    this.datasUsers.find('');
    const join = async () => {
      await this.odoo.call('mail.channel', 'channel_join_and_get_info', [[channel.id]], {});
      return true;
    };
    const joined = !!(await this.working.run(join, { next: () => this.msgSelected(channel) }));
    if (!joined) this.refresh(); // it may be done
    return joined;
  }

  protected onClick_ShowSearch(open: boolean): void {
    this.showSearch.set(open);
    if (open) return this.doSearch();
    this.datasUsers.find('');
    this.refresh();
  }

  /** Each segment looks for its own: what was typed for one holds for the other, too. */
  protected doSearch(): void {
    if (!this.showSearch()) return;
    if (this.tabs() === 'channel') void this.datasChannelsSearch.restart();
    if (this.tabs() === 'contact') this.datasUsers.find(this.searchText());
  }

  protected getUserImg(channel: Channel): string {
    const [partner] = channel.direct_partner ?? [];
    return partner ? imageAddress(this.config, 'res.partner', partner.id, 'image_small', 64) : '';
  }

  private refresh(): void {
    void this.channels.restart({ keep: true });
    void this.datasUsers.list.restart({ keep: true });
  }

  private async loadClientAction() {
    const { channel_direct_message, channel_channel, channel_private_group } = (await this.account.getUserChatInfo())
      .channel_slots;
    const channels = [...channel_direct_message, ...channel_channel, ...channel_private_group];
    await this.loadPreviews(channels.map(({ id }) => id));
    const before = this.still ? this.channels.rows().map(({ id }) => id) : [];
    const place = ({ id }: Listed) => (before.includes(id) ? before.indexOf(id) : before.length);
    const rows = channels
      .map((channel): Listed => ({ ...channel, last_message: this.previews.get(channel.id) }))
      .sort((a, b) => place(a) - place(b) || writtenAt(b).localeCompare(writtenAt(a)));
    return { rows, last: true };
  }

  private async loadPreviews(ids: readonly number[]): Promise<void> {
    if (!ids.length) return;
    try {
      const found = await this.odoo.call<{ id: number; last_message?: ChatMessage }[]>(
        'mail.channel',
        'channel_fetch_preview',
        [ids],
        {},
      );
      for (const { id, last_message } of found) if (last_message) this.previews.set(id, last_message);
    } catch (error) {
      console.warn('CommunicationMessengerPage.loadPreviews:', error);
    }
  }

  private async searchChannelstoJoin() {
    const text = this.searchText();
    const rows = await this.odoo.call<Channel[]>('mail.channel', 'channel_search_to_join', text ? [text] : [], {});
    return { rows, last: true };
  }

  private async leave(method: 'channel_pin' | 'action_unfollow', which: string | number): Promise<void> {
    await this.working.run(() => this.odoo.call('mail.channel', method, [[which]], {}));
    this.refresh();
  }
}
