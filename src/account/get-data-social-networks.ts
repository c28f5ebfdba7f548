import { Injectable, inject } from '@angular/core';
import { OdooProvider } from '../server/odoo-provider';

interface SocialProvider {
  name?: string | false;
  /** Of the server's making; goes back unchanged. */
  state: unknown;
}

/** Which social networks the server accepts, and what it gives for their tokens. */
@Injectable({ providedIn: 'root' })
export class getDataSocialNetworks {
  private readonly odoo = inject(OdooProvider);

  async oauthProviders(): Promise<SocialProvider[]> {
    return (await this.odoo.sendRequest<SocialProvider[] | null>('/web/app/oauth/providers', {})) ?? [];
  }

  oauthLogin(state: unknown, access_token: string): Promise<{ login?: string; access_token?: string; error?: string }> {
    return this.odoo.sendRequest('/web/app/oauth/signin', { state, access_token });
  }
}
