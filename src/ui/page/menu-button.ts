import { Component, inject, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { MenuController } from '@ionic/angular/menu-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { menuOutline } from 'ionicons/icons';
import { CommunicationProvider } from '../../session/communication-provider';

/** Opens the side menu and tells how much is unread; first in a page's bar, in `ion-buttons slot="start"`. */
@Component({
  selector: 'app-menu-button',
  imports: [IonBadge, IonIcon, TranslatePipe],
  template: `
    @let unread = count() ?? news().total;
    <button
      type="button"
      class="tap badged"
      [attr.aria-label]="('COMUN_MENU' | translate) + (unread ? ': ' + unread : '')"
      (click)="menus.toggle()"
    >
      <ion-icon name="menu-outline" aria-hidden="true" />
      @if (unread) {
        <ion-badge color="danger">{{ unread }}</ion-badge>
      }
    </button>
  `,
  // a page that stands alone has no menu beside it
  styles: `
    :host {
      display: none;
    }
    :host-context(app-menu) {
      display: block;
    }
    .tap {
      color: var(--ion-color-primary);
    }
    ion-icon {
      font-size: 1.625rem;
    }
  `,
})
export class MenuButton {
  /** In place of all that is unread. */
  readonly count = input<number>();
  protected readonly menus = inject(MenuController);
  protected readonly news = inject(CommunicationProvider).news;

  constructor() {
    addIcons({ menuOutline });
  }
}
