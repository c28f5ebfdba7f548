import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';

/** Ionic's overlays. They weigh 31 KiB and the first screen shows none: take them with `injectOverlays`. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  readonly alerts = inject(AlertController);
  readonly loadings = inject(LoadingController);
  // these two do not provide themselves
  readonly modals = new ModalController();
  readonly popovers = new PopoverController();
}
