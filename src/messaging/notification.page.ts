import { Component, inject, signal } from '@angular/core';
import { onEnter } from '../navigation/on-enter';
import { AppEvents } from '../session/app-events';
import { NotificationProvider } from '../session/notification-provider';
import { whileShown } from '../session/while-shown';
import { NotificationList } from './notification-list';
import { Notifications } from './notifications';

/** An older list of the same notifications, reached by its address alone. Its badge counts no chats. */
@Component({
  selector: 'app-notification',
  imports: [NotificationList],
  template:
    '<app-notification-list icon="mail-open-outline" [notifications]="notifications" [menuBadge]="menuBadge()" />',
})
export class NotificationPage {
  protected readonly notifications = new Notifications();
  protected readonly menuBadge = signal(0);

  private readonly events = inject(AppEvents);
  private readonly provider = inject(NotificationProvider);

  constructor() {
    onEnter(() => Promise.all([this.notifications.enter(), this.countMenuBadge()]));
    whileShown('notification:update', () => this.countMenuBadge());
  }

  private async countMenuBadge(): Promise<void> {
    try {
      this.menuBadge.set(await this.provider.getNewsCount());
      this.events.publish('notification:update:menu', { update: true });
    } catch (error) {
      console.warn('NotificationPage.countMenuBadge:', error);
    }
  }
}
