import { Injectable, inject } from '@angular/core';
import { Pages } from '../navigation/pages';
import { OdooProvider } from '../server/odoo-provider';
import { Loadings } from '../ui/loadings';

/** Opens the chat with one person, from wherever that person is shown. */
@Injectable({ providedIn: 'root' })
export class DirectChatHelper {
  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);
  private readonly pages = inject(Pages);

  async launchDirectChat(partnerId: number): Promise<void> {
    const overlay = await this.loadings.showLoading();
    try {
      const context = { perm_action: 'app_partner_chat' };
      const data = await this.odoo.call('mail.channel', 'channel_get_and_minimize', [[partnerId]], { context });
      await this.loadings.dismissLoading(overlay);
      await this.pages.push('CommunicationMessengerChatPage', { data });
    } catch (error) {
      await this.loadings.showError(error, overlay);
    }
  }
}
