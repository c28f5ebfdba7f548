/*
 * Draws one button for each of four social networks, and a tap opens the address through
 * `website`. `links` feeds `networks`, which the template loops over, so new links redraw the row
 * by themselves.
 */
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { logoFacebook, logoInstagram, logoLinkedin, logoTwitter } from 'ionicons/icons';
import { website } from '../../device/outside';

export type NetworkLinks = Readonly<Partial<Record<'facebook' | 'linkedin' | 'twitter' | 'instagram', string | false>>>;

/** Somebody's pages in social networks. */
@Component({
  selector: 'app-networks',
  imports: [IonIcon],
  template: `
    @for (network of networks(); track network[0]) {
      <button
        type="button"
        class="tap"
        [disabled]="!network[1]"
        [attr.aria-label]="network[0]"
        (click)="open(network[1] || '')"
      >
        <ion-icon [name]="'logo-' + network[0]" aria-hidden="true" />
      </button>
    }
  `,
  styles: ':host { display: flex; padding: 0 8px 16px } .tap { color: var(--ion-color-primary) }',
})
export class Networks {
  readonly links = input.required<NetworkLinks>();
  protected readonly open = website;
  /**
   * Naming the four keys fixes their order and keeps a network without a link: its value is
   * undefined or false, and the button shows but is disabled. Each key also makes an icon name, as
   * "facebook" gives "logo-facebook".
   */
  protected readonly networks = computed(() => {
    const { facebook, linkedin, twitter, instagram } = this.links();
    return Object.entries({ facebook, linkedin, twitter, instagram });
  });

  constructor() {
    // Ionicons finds an icon by name only after it is registered; `logoFacebook` answers to
    // "logo-facebook".
    addIcons({ logoFacebook, logoInstagram, logoLinkedin, logoTwitter });
  }
}
