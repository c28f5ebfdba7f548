import {
  Component,
  DestroyRef,
  type ElementRef,
  ViewEncapsulation,
  afterNextRender,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { locateOutline } from 'ionicons/icons';
import { config_kml } from '../config';
import { type Place, currentPosition } from '../device/position';
import { ThisPage } from '../navigation/this-page';
import { TryAgain } from '../navigation/try-again';
import { BackButton } from '../ui/page/back-button';
import { doGeocode, getPositionByAddress } from './geocoder';
import type { PlacesMap, Store } from './places-map';

/** One place, or several: the first that is given of `geo`, `address`, `showKML` and `liststores`, else where the phone is. */
@Component({
  selector: 'app-maps-view',
  imports: [
    BackButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-back-button [attr.aria-label]="'COMUN_BACK' | translate" /></ion-buttons>
        <ion-title>{{ 'MAPS_TITLE' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false">
      <div #map class="map"></div>
      <ion-fab slot="fixed" vertical="bottom" horizontal="end">
        <ion-fab-button color="light" [attr.aria-label]="'MAPS_MY_POSITION' | translate" (click)="onClick_MyPosition()">
          <ion-icon name="locate-outline" aria-hidden="true" />
        </ion-fab-button>
      </ion-fab>
    </ion-content>
  `,
  styleUrl: './maps-view.page.scss',
  encapsulation: ViewEncapsulation.None, // Leaflet makes its elements itself
})
export class MapsViewPage {
  readonly geo = input<Place>();
  readonly address = input('');
  readonly showKML = input(false);
  readonly liststores = input<readonly Store[]>([]);

  private readonly element = viewChild.required<ElementRef<HTMLElement>>('map');
  private readonly page = inject(ThisPage);
  private readonly tryAgain = inject(TryAgain);
  private map: PlacesMap | undefined;
  private left = false;

  constructor() {
    addIcons({ locateOutline });
    afterNextRender(() => this.loadMap().catch((error: unknown) => console.warn('MapsViewPage:', error)));
    inject(DestroyRef).onDestroy(() => {
      this.left = true;
      this.map?.remove();
    });
  }

  protected async onClick_MyPosition(): Promise<void> {
    const place = await this.getMyPosition();
    if (place && !this.left) this.map?.moveTo(place);
  }

  private async loadMap(): Promise<void> {
    const code = await this.tryAgain.open(() => import('./places-map'));
    if (!code) await this.page.close();
    if (!code || this.left) return;
    this.map = new code.PlacesMap(this.element().nativeElement);
    await this.checkMark(this.map);
  }

  private async checkMark(map: PlacesMap): Promise<void> {
    const here = this.getMyPosition();
    if (this.geo()) await this.showMark(map, this.geo());
    else if (this.address()) await this.showMark(map, await getPositionByAddress(this.address()));
    else if (this.showKML()) await this.addKMLMap(map);
    else if (this.liststores().length) await map.addCluster(this.liststores());
    else await this.showMark(map, await here);
  }

  /** The marker says where it is, once that is known. */
  private async showMark(map: PlacesMap, place: Place | undefined): Promise<void> {
    if (!place || this.left) return;
    const tell = map.mark(place);
    const title = (await doGeocode(place)) || this.address();
    if (title && !this.left) tell(title);
  }

  private async addKMLMap(map: PlacesMap): Promise<void> {
    const reply = config_kml && (await fetch(config_kml));
    if (reply && reply.ok && !this.left) map.addKML(await reply.text());
  }

  /** Shows it, too, when it is known. */
  private async getMyPosition(): Promise<Place | undefined> {
    const place = await currentPosition().catch(() => undefined);
    if (place && !this.left) this.map?.showHere(place);
    return place;
  }
}
