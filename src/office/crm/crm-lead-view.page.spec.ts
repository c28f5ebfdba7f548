import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { ThisPage } from '../../navigation/this-page';
import { LocalConfigProvider, storageKeyObject_CRMLead_LoadOpportunity } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import { CrmLeadViewPage } from './crm-lead-view.page';
import { getDataCRM } from './get-data-crm';

it.each([
  ['is there for the list that comes into view', true, '7'],
  ['is not kept for later when the user went back before', false, null],
])('the opportunity that a lead has become %s', async (_, closes, opened) => {
  let found: unknown;
  const config = () => TestBed.inject(LocalConfigProvider);
  const close = vi.fn(() => {
    if (closes) found = config().getObject(storageKeyObject_CRMLead_LoadOpportunity);
    return Promise.resolve(closes);
  });
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: getDataCRM, useValue: { convert: () => Promise.resolve() } },
      { provide: Loadings, useValue: { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() } },
      { provide: Pages, useValue: { prepare: vi.fn() } },
      { provide: ThisPage, useValue: { close } },
    ],
  });
  const fixture = TestBed.createComponent(CrmLeadViewPage);
  fixture.componentRef.setInput('data', { id: 7, name: 'Herencia', message_ids: [] });
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  screen.dispatchEvent(new Event('ionViewWillEnter'));
  await eventually(() =>
    expect(screen.querySelector<HTMLIonButtonElement>('ion-footer ion-button')?.disabled).toBe(false),
  );
  screen.querySelector<HTMLIonButtonElement>('ion-footer ion-button')!.click();
  await eventually(() => expect(close).toHaveBeenCalledOnce());
  await fixture.whenStable();
  expect(found ?? null).toBe(opened);
  expect(config().getObject(storageKeyObject_CRMLead_LoadOpportunity)).toBeFalsy();
});
