import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { config_inicial_server_url } from '../config';
import { dayjs } from '../dates';
import { START_PAGE } from '../navigation/page-names';
import { LocalConfigProvider } from '../storage/local-config';
import { MyApp, prepare, startPage } from './my-app';
import { StartUp } from './start-up';

const CHANGED = 'https://firm.example/';

it.each([
  ['the first start', { flagfirstrun: '0' }, config_inicial_server_url, 'LoginPage', 'es'],
  ['a start in English', { flagfirstrun: '1', lang: 'en' }, CHANGED, 'MenuPage', 'en'],
  ['a start in a language without texts', { flagfirstrun: '1', lang: 'fr' }, CHANGED, 'MenuPage', 'es'],
])('%s', async (_, stored, server, page, language) => {
  localStorage.clear();
  Object.entries({ ...stored, server: CHANGED, objectnumerviewads: '7', objectnumerviewbigads: '7' }).forEach((entry) =>
    localStorage.setItem(...entry),
  );
  const run = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: StartUp, useValue: { run } },
      { provide: START_PAGE, useFactory: startPage, deps: [LocalConfigProvider] },
    ],
  });
  TestBed.overrideComponent(MyApp, { set: { template: '{{ rootPage }}', imports: [] } });
  await TestBed.inject(LocalConfigProvider).setPass('secret');
  await TestBed.runInInjectionContext(prepare);

  const app = TestBed.createComponent(MyApp);
  await app.whenStable();
  expect((app.nativeElement as HTMLElement).textContent).toBe(page);
  expect(run).toHaveBeenCalledOnce();
  expect([TestBed.inject(TranslateService).getFallbackLang(), dayjs.locale()]).toEqual([language, language]);
  expect({ ...localStorage }).toMatchObject({
    flagfirstrun: '1',
    server,
    objectnumerdelayads: '0',
    objectnumerviewads: '0',
    objectnumerviewbigads: '7',
  });
});
