import { Component, inject, signal } from '@angular/core';
import { onEnter } from '../navigation/on-enter';
import type { PositionRecovery } from '../records/recovery-position';
import { CommunicationProvider } from '../session/communication-provider';
import { User } from '../session/user';
import { NotificationList } from './notification-list';
import { Notifications } from './notifications';

@Component({
  selector: 'app-communication-notification',
  imports: [NotificationList],
  template: '<app-notification-list [notifications]="notifications" [guest]="needLogin() && recoveryPosition" />',
})
export class CommunicationNotificationPage {
  private readonly account = inject(User);
  protected readonly notifications = new Notifications();
  protected readonly needLogin = signal(!this.account.isLogin());
  protected readonly recoveryPosition: PositionRecovery = {
    isDirectPage: true,
    pageName: 'CommunicationNotificationPage',
  };

  private readonly communication = inject(CommunicationProvider);

  constructor() {
    onEnter(() => {
      this.needLogin.set(!this.account.isLogin());
      if (this.needLogin()) return;
      void this.notifications.enter();
      void this.communication.getNewsCommunicationCount();
    });
  }
}
