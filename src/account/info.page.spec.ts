import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { fakePhone } from '../testing/fake-phone';
import { InfoPage } from './info.page';

const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), alert: vi.fn() };
afterEach(() => vi.unstubAllGlobals());

it('sharing by text message closes its overlay, and tells when no contact can be picked', async () => {
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: Loadings, useValue: loadings }],
  });
  const page = TestBed.runInInjectionContext(() => new InfoPage());
  await page.onClick_shareSms();
  expect(loadings.alert).toHaveBeenCalledExactlyOnceWith('WALL_VIEW_SHARE_WALL_ERROR', 'COMUN_DIALOG_ERROR_TITLE');

  fakePhone({ Contacts: { pickContact: () => ({ contact: { contactId: '1' } }) } });
  await page.onClick_shareSms();
  expect(loadings.alert).toHaveBeenCalledOnce();
  expect(loadings.dismissLoading).toHaveBeenCalledTimes(2);
});
