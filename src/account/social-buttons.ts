/*
 * Offers a sign-in through the social networks that the server lists. The parent calls
 * getLoginNetworks, which matches the server's providers to the known networks and keeps a state
 * for each; the template draws a button for every network that has one. A tap gets a token from
 * the network, trades it together with that state for the server's own credentials, and signs in
 * with these. Until a network is found, the component renders nothing.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { logoFacebook, logoGoogle } from '../navigation/first-icons';
import { type SocialNetwork, leftOut, socialAccessToken } from '../device/social-sign-in';
import { Loadings } from '../navigation/loadings';
import { OneAtATime } from '../navigation/one-at-a-time';
import { getDataSocialNetworks } from './get-data-social-networks';
import { SignIn } from '../session/sign-in';

/**
 * The id does three jobs: it is looked for in the provider names of the server, it keys the
 * states, and with 'logo-' before it, it names the icon. The text is a translation key.
 */
interface Network {
  readonly id: SocialNetwork;
  readonly text: string;
}

/**
 * The order here is the order of the buttons, whatever order the server answers in. A further
 * network also needs its icon registered in the constructor, under the name built from its id.
 */
const NETWORKS: readonly Network[] = [
  { id: 'facebook', text: 'LOGIN_BTN_FACEBOOK' },
  { id: 'google', text: 'LOGIN_BTN_GOOGLEPLUS' },
];

/** Buttons for the networks that the server accepts; the page asks for them each time it is shown. */
@Component({
  selector: 'app-social-buttons',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    @if (states().size) {
      <p class="or note">
        <span>{{ 'LOGIN_TEXT_NETWORKLOGIN' | translate }}</span>
      </p>
      <div class="networks">
        @for (network of networks; track network.id) {
          @if (states().has(network.id)) {
            <ion-button fill="outline" [disabled]="asking.busy()" (click)="onClick_Network(network.id)">
              <ion-icon slot="start" [name]="'logo-' + network.id" aria-hidden="true" />{{ network.text | translate }}
            </ion-button>
          }
        }
      </div>
    }
  `,
  styleUrl: './social-buttons.scss',
})
export class SocialButtons {
  protected readonly networks = NETWORKS;
  /** What the server wants back with the token, by network. */
  protected readonly states = signal<ReadonlyMap<SocialNetwork, unknown>>(new Map());
  /**
   * Its busy() disables all the buttons while one network is being asked, so two sign-ins cannot
   * be started side by side.
   */
  protected readonly asking = new OneAtATime();
  private readonly data = inject(getDataSocialNetworks);
  private readonly loadings = inject(Loadings);
  private readonly signIn = inject(SignIn);

  constructor() {
    addIcons({ logoFacebook, logoGoogle });
  }

  /** Buttons found before stay when the server does not answer now. */
  async getLoginNetworks(): Promise<void> {
    try {
      // A copy, for two reasons: networks found earlier are carried over, and the signal sees a
      // new object, without which the buttons would not be drawn again.
      const found = new Map(this.states());
      for (const { name, state } of await this.data.oauthProviders()) {
        // The id may stand anywhere in the provider's name and in any case: 'Google-Login' becomes
        // 'google-login', which contains 'google'. Providers without a name or without a known id
        // are skipped. If two match the same id, the state of the later one is kept.
        for (const { id } of NETWORKS)
          if (name && name.toLowerCase().includes(id) && !leftOut(id)) found.set(id, state);
      }
      // Set once, after the whole answer was worked through, so an error on the way leaves the
      // earlier buttons as they were.
      this.states.set(found);
    } catch (error) {
      console.warn('The social networks could not be read:', error);
    }
  }

  protected async onClick_Network(network: SocialNetwork): Promise<void> {
    // The account is undefined when the user got no token or the server gave no credentials.
    // askAccount has by then shown what there was to show, so nothing more happens here.
    const account = await this.asking.run(() => this.askAccount(network), { text: null });
    if (account) await this.signIn.signIn(account, { refresh: true });
  }

  /** The server's user name, and a token of the server's that serves as password. */
  private async askAccount(network: SocialNetwork): Promise<{ user: string; password: string } | undefined> {
    // A rejected request and an empty token are treated alike: both become the same message and no
    // sign-in.
    const token = await socialAccessToken(network).catch(() => null);
    if (!token) {
      await this.loadings.alert('LOGIN_NETWORK_LOADING_ERR', 'COMUN_DIALOG_ERROR_TITLE');
      return undefined;
    }
    // The state goes back to the server just as it came with the provider list; this component
    // does not look into it.
    const { login, access_token, error } = await this.data.oauthLogin(this.states().get(network), token);
    // Both parts are needed, the login as user and the token as password. With one of them
    // missing, the answer counts as a failure.
    if (login && access_token) return { user: login, password: access_token };
    // Without an error text in the answer no alert appears, and the tap ends with the buttons
    // enabled again.
    if (error) await this.loadings.alert(error, 'COMUN_DIALOG_ERROR_TITLE');
    return undefined;
  }
}
