import { Component, computed, inject, input, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import type { Channel } from '../session/user';
import { ThisPage } from '../navigation/this-page';
import { OdooProvider } from '../server/odoo-provider';
import { syncdateOf } from '../server/types';
import { ChoiceField } from '../ui/form/choice-field';
import { plain } from '../ui/form/choice-window';
import { type FooterButton, FooterButtons } from '../ui/page/footer-buttons';
import { ListState } from '../ui/list/list-state';
import { OneAtATime } from '../navigation/one-at-a-time';
import { MoreRows } from '../ui/list/more-rows';
import { PagedRows } from '../ui/list/paged-rows';
import { OfflineBar } from '../ui/page/offline-bar';

interface Member {
  readonly id: number;
  readonly name: string;
}

/** Who belongs to a channel: people can be invited and taken out. */
@Component({
  selector: 'app-channel-add-members',
  imports: [
    ChoiceField,
    FooterButtons,
    FormField,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonTitle,
    IonToolbar,
    ListState,
    MoreRows,
    OfflineBar,
    TranslatePipe,
  ],
  template: `
    <ion-header>
      <ion-toolbar
        ><ion-title>{{ 'MESSENGE_CHANNEL_NEWMEMBERS_TITLE' | translate }}</ion-title></ion-toolbar
      >
      <app-offline-bar [syncdate]="listUsersInGroup.syncdate()" />
    </ion-header>
    <ion-content>
      <div class="form">
        <app-choice-field
          [options]="candidates"
          [label]="'MESSENGE_CHANNEL_NEWMEMBERS' | translate"
          [formField]="selectUsers"
        />
      </div>
      <h2 class="section">{{ 'MESSENGE_CHANNEL_NEWMEMBERS_TITLE' | translate }}</h2>
      @if (listUsersInGroup.rows().length) {
        <ion-list>
          @for (user of listUsersInGroup.rows(); track user.id) {
            <ion-item-sliding #row>
              <ion-item lines="full">{{ user.name }}</ion-item>
              <ion-item-options side="end">
                <ion-item-option color="danger" (click)="row.close(); onClick_delete(user)">
                  <ion-icon slot="top" name="close-outline" aria-hidden="true" />{{ 'COMUN_BTN_REMOVE' | translate }}
                </ion-item-option>
              </ion-item-options>
            </ion-item-sliding>
          }
        </ion-list>
      }
      <app-list-state [state]="listUsersInGroup.state()" (again)="listUsersInGroup.restart()" />
      <app-more-rows [list]="listUsersInGroup" />
    </ion-content>
    <ion-footer><app-footer-buttons [buttons]="buttons()" [mainAt]="1" /></ion-footer>
  `,
  styles: '.section { margin-bottom: 0; }',
})
export class ChannelAddMembersPage {
  readonly data = input<Channel>();

  protected readonly listUsersInGroup = new PagedRows<Member>(() => this.loadListUser());
  private readonly selected = signal<readonly number[]>([]);
  protected readonly selectUsers = form(this.selected);
  protected readonly buttons = computed<FooterButton[]>(() => [
    { text: 'COMUN_BTN_CANCEL', handler: () => this.page.close(false) },
    { text: 'COMUN_BTN_CONFIRM', disabled: !this.selected().length, handler: () => this.onClick_Create() },
  ]);

  private readonly odoo = inject(OdooProvider);
  private readonly page = inject(ThisPage);
  private readonly working = new OneAtATime();
  private listUsers: Promise<readonly Member[]> | undefined;

  constructor() {
    addIcons({ closeOutline });
  }

  ionViewWillEnter(): void {
    if (this.data()) void this.listUsersInGroup.restart();
    else void this.page.close(false);
  }

  /** Everybody whom the chat can reach, read once. */
  protected readonly candidates = async (text: string): Promise<(readonly [number, string])[]> => {
    this.listUsers ??= this.odoo.call<Member[]>('res.partner', 'im_search', ['', 10000], {});
    const users = await this.listUsers.catch((error: unknown) => {
      this.listUsers = undefined;
      throw error;
    });
    return users.filter(({ name }) => plain(name).includes(plain(text))).map(({ id, name }) => [id, name] as const);
  };

  protected async onClick_delete({ id }: Member): Promise<void> {
    // takes out this one alone: others may have changed the members since they were read
    const values = { channel_partner_ids: [[3, id, false]] };
    await this.working.run(() => this.odoo.objectupdate('mail.channel', this.data()!.id, values));
    await this.listUsersInGroup.restart({ keep: true }); // after a failure, too: it may have been done
  }

  private async onClick_Create(): Promise<void> {
    const invite = () =>
      this.odoo.call('mail.channel', 'channel_invite', [this.data()!.id], { partner_ids: this.selected() });
    await this.working.run(invite, { done: () => this.page.close({ refresh: true }) });
  }

  private async loadListUser() {
    const channels = await this.odoo.call<{ channel_partner_ids: number[] }[]>(
      'mail.channel',
      'read',
      [[this.data()!.id], ['channel_partner_ids']],
      {},
    );
    const rows = await this.odoo.call<Member[]>(
      'res.partner',
      'read',
      [channels[0]?.channel_partner_ids ?? [], ['name', 'email', 'im_status']],
      {},
    );
    return { rows, last: true, syncdate: syncdateOf(channels) ?? syncdateOf(rows) };
  }
}
