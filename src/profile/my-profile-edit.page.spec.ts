import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { fakeServer } from '../server/fake-server';
import { Loadings } from '../navigation/loadings';
import { MyProfileEditPage } from './my-profile-edit.page';

const thisPage = { close: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };

it.each([true, false])('the page closes only when the server has saved: %s', async (saved) => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Pages, useValue: {} },
      { provide: ThisPage, useValue: thisPage },
      { provide: Loadings, useValue: loadings },
    ],
  });
  const sent = fakeServer(({ params }) => (params.method === 'write' ? saved : { length: 0, records: [] }));
  const fixture = TestBed.createComponent(MyProfileEditPage);
  fixture.componentRef.setInput('data', {
    id: 5,
    name: 'Ana',
    surname: false,
    visible_phone: true,
    specialization_ids: [3, 4],
  });
  await fixture.whenStable();
  const save = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('ion-footer ion-button:last-of-type')!;
  save.click();
  save.click();
  await vi.waitFor(() => expect(saved ? thisPage.close : loadings.showError).toHaveBeenCalledOnce());
  expect(sent.filter(({ params }) => params.method === 'write').map(({ params }) => params.args)).toEqual([
    [[5], { id: 5 }],
  ]);
  expect(thisPage.close).toHaveBeenCalledTimes(saved ? 1 : 0);
});
