import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { mailOpenOutline, notifications, notificationsOutline, trashOutline } from 'ionicons/icons';
import { BackButton } from '../ui/page/back-button';
import { MenuButton } from '../ui/page/menu-button';
import { NeedLoginComponent } from '../records/need-login';
import type { PositionRecovery } from '../records/recovery-position';
import { GetImagesTool } from '../server/get-images-tool';
import { type Many2one, nameOf } from '../server/types';
import { LocalConfigProvider } from '../storage/local-config';
import { ListState } from '../ui/list/list-state';
import { MoreRows } from '../ui/list/more-rows';
import { OfflineBar } from '../ui/page/offline-bar';
import { Picture } from '../ui/page/picture';
import { DateUtcToLocalFromNowPipe } from '../ui/pipes/date-pipes';
import { Tap } from '../ui/page/tap';
import { Written } from '../ui/page/written';
import type { NotificationSource } from './notifications';
import { wordsOf } from './words';

/** The screen of both notification pages. */
@Component({
  selector: 'app-notification-list',
  imports: [
    DateUtcToLocalFromNowPipe,
    BackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonList,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    ListState,
    MenuButton,
    MoreRows,
    NeedLoginComponent,
    OfflineBar,
    Picture,
    Tap,
    TranslatePipe,
    Written,
  ],
  templateUrl: './notification-list.html',
  styleUrl: './notification-list.scss',
})
export class NotificationList {
  readonly notifications = input.required<NotificationSource>();
  /** Given for a guest, who is asked to sign in and come back here. */
  readonly guest = input<PositionRecovery | false>(false);
  /** What the menu button counts, where that is not all news. */
  readonly menuBadge = input<number>();
  /** On the button that marks all as read. */
  readonly icon = input('notifications-outline');
  protected readonly wordsOf = wordsOf;
  protected readonly nameOf = nameOf;
  private readonly config = inject(LocalConfigProvider);

  constructor() {
    addIcons({ mailOpenOutline, notifications, notificationsOutline, trashOutline });
  }

  protected getAutorImgUrl(author: Many2one): string {
    return author ? GetImagesTool.getImagePartner48x48(this.config, author[0]) : '';
  }

  protected async refresh(control: HTMLIonRefresherElement): Promise<void> {
    await this.notifications().refresh();
    await control.complete();
  }
}
