import { Component } from '@angular/core';
import { NotificationList } from './notification-list';
import { Notifications } from './notifications';

/** An older list of the same notifications, reached by its address alone. */
@Component({
  selector: 'app-notification',
  imports: [NotificationList],
  template: '<app-notification-list icon="mail-open-outline" [notifications]="notifications" />',
})
export class NotificationPage {
  protected readonly notifications = new Notifications();
}
