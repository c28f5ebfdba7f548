import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { fakeServer } from '../testing/fake-server';
import { Loadings } from '../navigation/loadings';
import { eventually } from '../testing/eventually';
import { chooseFiles, holdEncoding, jpegFile } from '../testing/gallery';
import { MyProfileEditPage } from './my-profile-edit.page';

const thisPage = { close: vi.fn() };
const loadings = { showLoading: vi.fn(), dismissLoading: vi.fn(), showError: vi.fn() };

async function open(saved: boolean) {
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
  const element = fixture.nativeElement as HTMLElement;
  return {
    galleries: element.querySelectorAll<HTMLElement>('app-picture-field ion-button:nth-of-type(2)'),
    save: element.querySelector<HTMLElement>('ion-footer ion-button:last-of-type')!,
    written: () => sent.filter(({ params }) => params.method === 'write').map(({ params }) => params.args),
  };
}

it.each([true, false])('the page closes only when the server has saved: %s', async (saved) => {
  const { save, written } = await open(saved);
  save.click();
  save.click();
  await eventually(() => expect(saved ? thisPage.close : loadings.showError).toHaveBeenCalledOnce());
  expect(written()).toEqual([[[5], { id: 5 }]]);
  expect(thisPage.close).toHaveBeenCalledTimes(saved ? 1 : 0);
});

it('the save waits for pictures that are still being encoded', async () => {
  const { galleries, save, written } = await open(true);
  const encode = holdEncoding();
  for (const [index, gallery] of galleries.entries()) {
    gallery.click();
    chooseFiles(jpegFile(index + 1));
    await new Promise((resolve) => setTimeout(resolve));
  }
  save.click();
  await eventually(() => expect(loadings.showLoading).toHaveBeenCalled());
  encode();
  await eventually(() =>
    expect(written()).toEqual([[[5], { id: 5, image: '/9j/AQ==', background_image: '/9j/Ag==' }]]),
  );
});
