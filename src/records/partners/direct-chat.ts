import { Injectable, inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { OdooProvider } from '../../server/odoo-provider';
import { OneAtATime } from '../../navigation/one-at-a-time';
import type { Channel } from '../../session/user';

/** Opens the chat with one person, from wherever that person is shown. */
@Injectable({ providedIn: 'root' })
export class DirectChatHelper {
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly opening = new OneAtATime();

  async launchDirectChat(partnerId: number): Promise<void> {
    const context = { perm_action: 'app_partner_chat' };
    const data = await this.opening.run(() =>
      this.odoo.call<Channel>('mail.channel', 'channel_get_and_minimize', [[partnerId]], { context }),
    );
    if (data) await this.pages.push('CommunicationMessengerChatPage', { data });
  }
}
