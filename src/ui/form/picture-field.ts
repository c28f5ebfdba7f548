import { Component, computed, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cameraOutline, closeOutline, imagesOutline } from 'ionicons/icons';
import { Picture } from '../page/picture';
import type { ChosenPictures } from './chosen-pictures';
import { PictureSource } from '../page/picture-source';

/** Replaces a picture of a record by one from the camera or the gallery. */
@Component({
  selector: 'app-picture-field',
  imports: [IonButton, IonIcon, Picture, PictureSource, TranslatePipe],
  template: `
    <h2 class="note">{{ label() | translate }}</h2>
    @let shown = image() ? 'data:image/jpeg;base64,' + image() : current();
    @if (wide()) {
      @if (shown) {
        <img class="wide" [appSrc]="shown" alt="" />
      }
    } @else {
      <app-picture size="large" [person]="true" [src]="shown" [name]="name()" />
    }
    <div class="ways">
      <ion-button fill="outline" size="small" (click)="picture().take()">
        <ion-icon slot="start" name="camera-outline" aria-hidden="true" />{{ 'WALL_PUBLISH_CAMERA' | translate }}
      </ion-button>
      <ion-button fill="outline" size="small" (click)="picture().pick()">
        <ion-icon slot="start" name="images-outline" aria-hidden="true" />{{ 'WALL_PUBLISH_GALERY' | translate }}
      </ion-button>
      @if (image()) {
        <ion-button fill="clear" size="small" (click)="picture().ready.set([])">
          <ion-icon slot="start" name="close-outline" aria-hidden="true" />{{ 'APPROVAL_DELETE' | translate }}
        </ion-button>
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: 8px;
    }
    .wide {
      width: 100%;
      height: 104px;
      border-radius: var(--radius);
      object-fit: cover;
      object-position: top;
    }
    .ways {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
  `,
})
export class PictureField {
  readonly label = input.required<string>();
  /** The picture that the server has. */
  readonly current = input<string>('');
  readonly name = input('');
  /** A cover instead of a face. */
  readonly wide = input(false);
  /** Empty while the server's picture stays. */
  readonly picture = input.required<ChosenPictures>();

  protected readonly image = computed(() => this.picture().ready()[0]);

  constructor() {
    addIcons({ cameraOutline, closeOutline, imagesOutline });
  }
}
