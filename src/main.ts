import { bootstrapApplication } from '@angular/platform-browser';
import {
  type ApplicationConfig,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
  inject,
} from '@angular/core';
import { type FormFieldBinding, provideSignalFormsConfig } from '@angular/forms/signals';
import { iosTransitionAnimation, isPlatform, mdTransitionAnimation } from '@ionic/core/components';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { guardedStart } from './app/guarded-start';
import { MyApp, prepare, startPage } from './app/my-app';
import { PAGES } from './app/pages';
import { Texts, readTexts } from './app/texts';
import { PAGE_TABLE, type PageTable, START_PAGE } from './navigation/page-names';
import { provideIonic } from './navigation/provide-ionic';
import { LocalConfigProvider, shownLanguage, storageKeyLang, storageKeyUser } from './storage/local-config';

const ios = isPlatform('ios');
const invalid = (field: FormFieldBinding) => field.state().invalid();
const touched = (field: FormFieldBinding) => field.state().touched();

const config: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideIonic({
      mode: 'md',
      backButtonText: '',
      swipeBackEnabled: ios,
      // left to itself, Ionic would ask the server for the animation at the first tap
      navAnimation: ios ? iosTransitionAnimation : mdTransitionAnimation,
    }),
    // Ionic shows a field's error by these classes
    provideSignalFormsConfig({
      classes: { 'ng-invalid': invalid, 'ion-invalid': invalid, 'ng-touched': touched, 'ion-touched': touched },
    }),
    provideTranslateService({ loader: provideTranslateLoader(Texts) }),
    { provide: PAGE_TABLE, useValue: PAGES satisfies PageTable },
    { provide: START_PAGE, useFactory: () => startPage(inject(LocalConfigProvider)) },
    provideAppInitializer(prepare),
  ],
};

void guardedStart(() => {
  // What the first screen needs is asked for now, and arrives while the app is being set up.
  void readTexts(shownLanguage(localStorage.getItem(storageKeyLang) ?? ''));
  if (localStorage.getItem(storageKeyUser)) {
    for (const load of [PAGES.MenuPage, PAGES.TabsPage, PAGES.Tab1Page]) load().catch(() => undefined); // told when it opens
  }
  return bootstrapApplication(MyApp, config);
});
