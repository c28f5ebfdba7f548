import { type EnvironmentProviders, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken } from '@ionic/angular/common';
import { type IonicConfig, initialize } from '@ionic/core/components';

/** Sets Ionic up as `provideIonicAngular` does, but without the router and the overlays, which would weigh down the first load. */
export function provideIonic(settings: IonicConfig = {}): EnvironmentProviders {
  const config = { ...settings, useSetInputAPI: true }; // what a page is handed goes to its inputs
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    AngularDelegate,
    provideAppInitializer(() => {
      document.documentElement.classList.add('ion-ce'); // tells Ionic's styles that no lazy loader is at work
      initialize(config);
    }),
  ]);
}
