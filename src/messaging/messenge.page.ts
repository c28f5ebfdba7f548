import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chatbubblesOutline, mailOutline, peopleOutline } from 'ionicons/icons';
import { User } from '../session/user';
import { whileShown } from '../session/while-shown';
import { Pages } from '../navigation/pages';
import { OdooProvider } from '../server/odoo-provider';
import { type Many2one, type SearchResult, idOf } from '../server/types';
import { ListState } from '../ui/list/list-state';
import { OneAtATime } from '../navigation/one-at-a-time';
import { MoreRows } from '../ui/list/more-rows';
import { PagedRows } from '../ui/list/paged-rows';
import { PickedRecord } from '../ui/form/picked-record';
import { ChatRow } from './chat-row';
import { ContactList } from './contact-list';
import { Contacts, userListModel } from './contacts';
import type { ChannelRecord } from './message.fields';
import { MessengerBar, type MessengerSegment } from './messenger-bar';

interface Picked {
  readonly id: number;
  readonly name: string;
}

const SEGMENTS: readonly MessengerSegment[] = [
  { value: 'mail', label: 'MESSENGE_MAIL', icon: 'mail-outline' },
  { value: 'msg', label: 'MESSENGE_MAIL_TITLE', icon: 'chatbubbles-outline' },
  { value: 'contact', label: 'MESSENGE_USER_CONTACT', icon: 'people-outline' },
];

/** An older messenger, reached by its address alone: private chats, and who is online. */
@Component({
  selector: 'app-messenge',
  imports: [
    ChatRow,
    ContactList,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonItem,
    IonList,
    ListState,
    MessengerBar,
    MoreRows,
    TranslatePipe,
  ],
  template: `
    <ion-header
      ><app-messenger-bar
        [segments]="segments"
        [(tabs)]="tabs"
        [(showSearch)]="showSearch"
        [(searchText)]="searchText"
        (searchTextChange)="search($event)"
    /></ion-header>
    <ion-content>
      @switch (tabs()) {
        @case ('contact') {
          <app-contact-list [contacts]="datasUsers" />
        }
        @case ('msg') {
          @if (data.rows().length) {
            <ion-list>
              @for (channel of data.rows(); track channel.id) {
                <ion-item button class="row" lines="full" [detail]="false" (click)="msgSelected(channel)">
                  <app-chat-row
                    [name]="channel.display_name"
                    [person]="true"
                    [picture]="channel.image && 'data:image/png;base64,' + channel.image"
                    [unread]="channel.message_unread_counter"
                  />
                </ion-item>
              }
            </ion-list>
          }
          <app-list-state [state]="data.state()" (again)="data.restart()" />
          <app-more-rows [list]="data" />
        }
        @default {
          <app-list-state state="empty" />
        }
      }
      @if (tabs() === 'msg') {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-fab-button
            color="secondary"
            [attr.aria-label]="'COMUN_MSG_NEW' | translate"
            (click)="onClick_NewMessage()"
            ><ion-icon name="mail-outline" aria-hidden="true"
          /></ion-fab-button>
        </ion-fab>
      }
    </ion-content>
  `,
})
export class MessengePage {
  protected readonly segments = SEGMENTS;
  protected readonly tabs = signal('contact');
  protected readonly showSearch = signal(false);
  protected readonly searchText = signal('');
  protected readonly data = new PagedRows<ChannelRecord>(() => this.getIds());
  protected readonly datasUsers = new Contacts(userListModel, (text) => [
    ['im_user_status', '=', 'online'],
    ...(text ? [['name', 'ilike', text] as const] : []),
  ]);

  private readonly account = inject(User);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly creating = new OneAtATime();
  private readonly selectUser = new PickedRecord<Picked>('res_messenge_new_user');

  constructor() {
    addIcons({ chatbubblesOutline, mailOutline, peopleOutline });
    whileShown('notification:update', () => this.countChatBadge());
    whileShown('notification:update:msg', () => this.countChatBadge());
  }

  ionViewWillEnter(): void {
    const user = this.selectUser.take();
    if (user) void this.createNewChannel(user);
    else this.init();
  }

  protected msgSelected(data: ChannelRecord): void {
    void this.pages.push('MessagePage', { data });
  }

  /** Only the contacts can be searched. An emptied search shows all of them again, wherever it was emptied. */
  protected search(text: string): void {
    if (this.tabs() === 'contact' || !text) this.datasUsers.find(text);
  }

  protected onClick_NewMessage(): void {
    const uid = this.odoo.getContext().uid;
    void this.selectUser.open('SelectorClientPage', {
      model: 'res.users',
      domain: [['id', '!=', uid]],
      multiselect: false,
    });
  }

  private init(): void {
    this.reload();
    void this.countChatBadge(false);
  }

  private reload(): void {
    void this.data.restart({ keep: true });
    void this.datasUsers.list.restart({ keep: true });
  }

  /** With unread messages, the lists are read again. Whoever looks here is present. */
  private async countChatBadge(reload = true): Promise<void> {
    try {
      const { channel_slots } = await this.account.getUserChatInfo();
      if (
        reload &&
        channel_slots.channel_direct_message.some(({ message_unread_counter }) => message_unread_counter > 0)
      )
        this.reload();
      await this.odoo.call('bus.presence', 'update', [0], {});
    } catch (error) {
      console.warn('MessengePage.countChatBadge:', error);
    }
  }

  private async getIds() {
    const { display_name, partner_id } = await this.account.loadLocalUserInfo();
    const domain = [
      ['name', 'ilike', display_name],
      ['channel_partner_ids', 'in', partner_id],
      ['channel_type', '=', 'chat'],
      ['public', '=', 'private'],
    ];
    const { records } = await this.odoo.sendRequest<SearchResult<ChannelRecord>>('/web/dataset/search_read', {
      model: 'mail.channel',
      domain,
      context: {},
    });
    return { rows: records, last: true };
  }

  /** Two people have one chat, whoever began it. */
  private async createNewChannel({ id }: Picked): Promise<void> {
    await this.creating.run(async () => {
      const me = await this.account.loadLocalUserInfo();
      const { records } = await this.odoo.searchRead4List<{ name: string; partner_id: Many2one }>(
        'res.users',
        [['id', '=', id]],
        ['name', 'partner_id'],
        {},
        '',
        0,
        0,
      );
      const other = idOf(records[0]?.partner_id);
      if (!other) throw new Error('The user has no partner');
      const { rows } = await this.getIds();
      if (rows.some(({ channel_partner_ids }) => channel_partner_ids.includes(other))) return;
      // with its members in one write: a chat that is half made would be made again
      await this.odoo.callCreate<number>('mail.channel', 'create', [
        {
          alias_contact: 'everyone',
          alias_id: false,
          alias_name: false,
          description: false,
          email_send: false,
          message_follower_ids: false,
          public: 'private',
          channel_type: 'chat',
          name: `${records[0]!.name}, ${me.display_name}`,
          channel_partner_ids: [me.partner_id, other].map((partner) => [4, partner]),
        },
      ]);
    });
    this.init(); // after a failure, too: it may be there
  }
}
