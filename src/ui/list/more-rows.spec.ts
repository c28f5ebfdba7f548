import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { MoreRows } from './more-rows';
import { PagedRows } from './paged-rows';

it('reads the next page when the end is in view, also when a busy phone tells late that it was not before', async () => {
  let tell = (_: object[]): void => undefined;
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(callback: typeof tell) {
        tell = callback;
      }
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const list = new PagedRows<number>(({ page }) => Promise.resolve({ rows: [page], last: false }));
  await list.restart();
  const more = TestBed.createComponent(MoreRows);
  more.componentRef.setInput('list', list);
  await more.whenStable();
  tell([{ isIntersecting: true }, { isIntersecting: false }]);
  await more.whenStable();
  expect(list.rows()).toEqual([1]);
  tell([{ isIntersecting: false }, { isIntersecting: true }]);
  await vi.waitFor(() => expect(list.rows()).toEqual([1, 2]));
  vi.unstubAllGlobals();
});
