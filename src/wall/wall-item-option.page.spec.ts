import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../navigation/loadings';
import { Pages } from '../navigation/pages';
import { provideIonic } from '../navigation/provide-ionic';
import { ThisPage } from '../navigation/this-page';
import { getDataWall } from '../records/posts/get-data-wall';
import { HttpFailure } from '../server/failures';
import { WallItemOptionPage } from './wall-item-option.page';

it.each([
  ['was done', () => Promise.resolve(), 1],
  ['may have been done', () => Promise.reject(Object.assign(new HttpFailure('/', 0, ''), { writeSent: true })), 1],
  ['was refused', () => Promise.reject(new Error('No')), 0],
])('the wall reads a post again when something %s to it', async (_, setPrivate, closed) => {
  const close = vi.fn();
  const showError = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: getDataWall, useValue: { setPrivate } },
      { provide: Loadings, useValue: { showError, showLoading: vi.fn(), dismissLoading: vi.fn() } },
      { provide: Pages, useValue: {} },
      { provide: ThisPage, useValue: { close } },
    ],
  });
  const fixture = TestBed.createComponent(WallItemOptionPage);
  fixture.componentRef.setInput('dataid', 7);
  fixture.componentRef.setInput('iamautor', true);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('ion-item')!.click();
  await new Promise((resolve) => setTimeout(resolve));
  expect(close.mock.calls).toEqual(Array(closed).fill([true]));
});
