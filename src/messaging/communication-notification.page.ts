import { Component } from '@angular/core';
import { NotificationList } from './notification-list';
import { Notifications } from './notifications';

@Component({
  selector: 'app-communication-notification',
  imports: [NotificationList],
  template: '<app-notification-list [notifications]="notifications" />',
})
export class CommunicationNotificationPage {
  protected readonly notifications = new Notifications();
}
