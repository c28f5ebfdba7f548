import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { syncOutline } from 'ionicons/icons';

/** In place of a date: a search went through all that the phone has stored, whenever that was. */
export const SEARCHED_ON_PHONE = 'COMUN_SEARCHED_ON_PHONE';

/** Last in a page's header: what stands below was read earlier and comes from the phone. */
@Component({
  selector: 'app-offline-bar',
  imports: [IonIcon, TranslatePipe],
  template: `
    @if (syncdate()) {
      <p class="offline" role="status">
        <ion-icon name="sync-outline" aria-hidden="true" />
        <span>{{
          syncdate() === onPhone ? (onPhone | translate) : ('COMUN_SYNC' | translate) + ': ' + syncdate()
        }}</span>
      </p>
    }
  `,
})
export class OfflineBar {
  readonly syncdate = input<string | undefined>('');
  protected readonly onPhone = SEARCHED_ON_PHONE;

  constructor() {
    addIcons({ syncOutline });
  }
}
