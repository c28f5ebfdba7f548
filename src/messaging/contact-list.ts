import { Component, computed, inject, input, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { OdooProvider } from '../server/odoo-provider';
import { ListState } from '../ui/list/list-state';
import { MoreRows } from '../ui/list/more-rows';
import { Picture } from '../ui/page/picture';
import { DateUtcToLocalFromNowPipe } from '../ui/pipes/date-pipes';
import type { ChatUser, Contacts } from './contacts';

const PRESENCE = {
  online: { text: 'MESSENGE_USER_ONLINE', tone: 'success' },
  away: { text: 'MESSENGE_USER_AWAY', tone: 'warning' },
  offline: { text: 'MESSENGE_USER_OFFLINE', tone: '' },
};

@Component({
  selector: 'app-contact-list',
  imports: [DateUtcToLocalFromNowPipe, IonItem, IonList, ListState, MoreRows, Picture, TranslatePipe],
  template: `
    @if (users().length) {
      <ion-list>
        @for (user of users(); track user.id) {
          @let presence = user.im_user_status && PRESENCE[user.im_user_status];
          <ion-item class="row" lines="full" [button]="opens()" [detail]="false" (click)="opens() && picked.emit(user)">
            <app-picture
              slot="start"
              [person]="true"
              [src]="user.image && 'data:image/png;base64,' + user.image"
              [name]="user.display_name"
            />
            <div class="text">
              <h2 class="name">{{ user.display_name }}</h2>
              @if (user.im_user_status !== 'online' && user.login_date) {
                <p class="note">{{ user.login_date | dateUtcToLocalFromNow }}</p>
              }
            </div>
            @if (presence) {
              <span slot="end" class="state {{ presence.tone }}">{{ presence.text | translate }}</span>
            }
          </ion-item>
        }
      </ion-list>
    }
    <app-list-state [state]="state()" [narrowed]="!!contacts().search()" (again)="contacts().list.next()" />
    <app-more-rows [list]="contacts().list" />
  `,
})
export class ContactList {
  readonly contacts = input.required<Contacts>();
  /** A tap on somebody does something. */
  readonly opens = input(false);
  readonly picked = output<ChatUser>();

  private readonly uid = inject(OdooProvider).getContext().uid;
  /** Nobody writes to themselves. */
  protected readonly users = computed(() =>
    this.contacts()
      .list.rows()
      .filter(({ id }) => id !== this.uid),
  );
  protected readonly state = computed(() => {
    const { list } = this.contacts();
    return list.state() === 'rows' && !this.users().length && !list.more() ? 'empty' : list.state();
  });
  protected readonly PRESENCE = PRESENCE;
}
