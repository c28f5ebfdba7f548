import { bootstrapApplication } from '@angular/platform-browser';
import { provideAppInitializer, provideBrowserGlobalErrorListeners, inject } from '@angular/core';
import { type FormFieldBinding, provideSignalFormsConfig } from '@angular/forms/signals';
import { provideIonicAngular } from '@ionic/angular/provide';
import { iosTransitionAnimation, isPlatform } from '@ionic/core/components';
import { provideTranslateService } from '@ngx-translate/core';
import { MyApp, startPage } from './app/my-app';
import { PAGES } from './app/pages';
import { Texts } from './app/texts';
import { PAGE_TABLE, START_PAGE } from './navigation/page-names';
import { LocalConfigProvider } from './storage/local-config';

const ios = isPlatform('ios');
const invalid = (field: FormFieldBinding) => field.state().invalid();
const touched = (field: FormFieldBinding) => field.state().touched();

void bootstrapApplication(MyApp, {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideIonicAngular({
      mode: 'md',
      backButtonText: '',
      useSetInputAPI: true,
      swipeBackEnabled: ios,
      ...(ios && { navAnimation: iosTransitionAnimation }),
    }),
    // Ionic shows a field's error by these classes
    provideSignalFormsConfig({ classes: { 'ng-invalid': invalid, 'ion-invalid': invalid, 'ng-touched': touched, 'ion-touched': touched } }),
    provideTranslateService({ loader: Texts }),
    { provide: PAGE_TABLE, useValue: PAGES },
    { provide: START_PAGE, useFactory: () => startPage(inject(LocalConfigProvider)) },
    provideAppInitializer(() => inject(LocalConfigProvider).load()),
  ],
});
