import { Component, inject, input } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { Pages } from '../../navigation/pages';
import { ListState } from '../../ui/list/list-state';
import { OfflineBar } from '../../ui/page/offline-bar';
import { PageBar } from '../../ui/page/page-bar';
import type { Tile, TileHub } from './tile-hub';

@Component({
  selector: 'app-tile-hub',
  imports: [IonBadge, IonContent, IonHeader, IonIcon, ListState, OfflineBar, PageBar, TranslatePipe],
  template: `
    <ion-header>
      <app-page-bar [title]="hub().options.title" [menu]="true" />
      <app-offline-bar [syncdate]="hub().syncdate()" />
    </ion-header>
    <ion-content>
      <app-list-state [state]="hub().state()" empty="ERP_NO_AREAS" (again)="hub().load()" />
      <div class="tiles">
        @for (row of hub().rows(); track $index) {
          @for (tile of row; track tile.title) {
            <button type="button" class="plain card tile" [class.alone]="row.length === 1" (click)="open(tile)">
              <ion-icon [name]="tile.icon" aria-hidden="true" />
              {{ tile.title | translate }}
              @if (tile.count) {
                <ion-badge color="primary">{{ hub().counts()[tile.count] ?? 0 }}</ion-badge>
              }
            </button>
          }
        }
      </div>
    </ion-content>
  `,
  styleUrl: './tile-hub-screen.scss',
})
export class TileHubScreen {
  readonly hub = input.required<TileHub>();
  private readonly pages = inject(Pages);

  protected open({ page, params }: Tile): void {
    void this.pages.push(page, params);
  }
}
