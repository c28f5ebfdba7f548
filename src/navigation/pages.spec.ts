/*
 * Drives `Pages.popover` with a hand-made page table and overlay controller, so that the test
 * itself decides when the page's code arrives.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlays } from './overlays';
import { PAGE_TABLE } from './page-names';
import { Pages } from './pages';

it('a popover that is tapped twice while its code is loading opens once, and again after it was closed', async () => {
  let loaded: (page: unknown) => void = () => undefined;
  // Each call puts a new resolver into `loaded`, so every load has to be ended by a call of its
  // own.
  const load = () => new Promise((resolve) => (loaded = resolve));
  const create = vi.fn(() =>
    Promise.resolve({
      present: () => Promise.resolve(),
      onDidDismiss: () => Promise.resolve({ data: 'chosen' }),
    }),
  );
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: PAGE_TABLE, useValue: { WallItemOptionPage: load } },
      { provide: Overlays, useValue: { popovers: { create } } },
    ],
  });
  const tap = () => TestBed.inject(Pages).popover('WallItemOptionPage', new Event('click'));
  // Both taps come before the code does: the second finds the name still in `opening` and gets
  // undefined.
  const [first, second] = [tap(), tap()];
  loaded(class {});
  expect([await first, await second]).toEqual(['chosen', undefined]);
  expect(create).toHaveBeenCalledOnce();

  const third = tap();
  loaded(class {});
  expect(await third).toBe('chosen');
});
