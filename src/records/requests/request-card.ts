import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForwardOutline, clipboardOutline } from 'ionicons/icons';
import { Pages } from '../../navigation/pages';

/** The invitation to publish a request; on the home and the wall, nowhere else. */
@Component({
  selector: 'app-request-card',
  imports: [IonIcon, TranslatePipe],
  template: `
    <button type="button" class="plain" (click)="onClick_whatdoyouwant()">
      <ion-icon name="clipboard-outline" aria-hidden="true" />
      <span>{{ 'WALL_LABEL_WHATDOYOUWANT' | translate }}</span>
      <ion-icon name="arrow-forward-outline" class="go" aria-hidden="true" />
    </button>
  `,
  styles: `
    :host {
      display: block;
      padding: 12px 16px 8px;
    }
    .plain {
      display: flex;
      align-items: center;
      gap: 16px;
      padding: 16px;
      border-radius: var(--radius);
      background: var(--ion-color-primary);
      color: var(--ion-color-primary-contrast);
      font-weight: 600;
    }
    span {
      flex: 1;
    }
    ion-icon {
      flex: none;
      font-size: 1.5rem;
    }
    .go {
      padding: 8px;
      border-radius: 50%;
      background: var(--ion-color-secondary);
      color: var(--ion-color-primary);
      font-size: 1.25rem;
    }
  `,
})
export class RequestCard {
  private readonly pages = inject(Pages);

  constructor() {
    addIcons({ arrowForwardOutline, clipboardOutline });
  }

  protected onClick_whatdoyouwant(): void {
    void this.pages.push('MyNetworkOrdersAddPage');
  }
}
