import { inject } from '@angular/core';
import { Pages } from '../../navigation/pages';
import { OdooProvider } from '../../server/odoo-provider';
import { OneAtATime } from '../../navigation/one-at-a-time';
import type { Channel } from '../../session/user';

/** Opens the chat with one person, from wherever that person is shown. Make one where `inject` may be called. */
export class DirectChatHelper {
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);
  private readonly opening = new OneAtATime();

  async launchDirectChat(partnerId: number): Promise<void> {
    const context = { perm_action: 'app_partner_chat' };
    const ask = () => this.odoo.call<Channel>('mail.channel', 'channel_get_and_minimize', [[partnerId]], { context });
    await this.opening.run(ask, {
      next: (data) => data && this.pages.push('CommunicationMessengerChatPage', { data }),
    });
  }
}
