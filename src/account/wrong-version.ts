// No screen uses this yet: this build names no least version to the server.
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { openOutside } from '../device/outside';
import { injectOverlays } from '../navigation/inject-overlays';
import type { OdooError } from '../server/failures';

/** The server refused the sign-in because the app is too old. */
export function versionError(failure: unknown): boolean {
  return (failure as { fullTrace?: OdooError } | null)?.fullTrace?.data?.message?.startsWith('no_version') ?? false;
}

@Injectable({ providedIn: 'root' })
export class WrongVersion {
  private readonly overlays = injectOverlays();
  private readonly translate = inject(TranslateService);

  /** Asks the user to update, with a button for each store. */
  async showDialogWronVersion(iosStore: string, androidStore: string): Promise<void> {
    const { alerts } = await this.overlays();
    const alert = await alerts.create({
      header: this.translate.instant('COMUN_UPDATE') as string,
      message: this.translate.instant('COMUN_UPDATE_TEXT') as string,
      buttons: [
        { text: 'iOS', handler: () => void openOutside(iosStore) },
        { text: 'ANDROID', handler: () => void openOutside(androidStore) },
      ],
    });
    await alert.present();
  }
}
