import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { MoreRows } from './more-rows';
import { ListTools } from './list-tools';
import { PagedRows } from './paged-rows';
import { eventually } from '../../testing/eventually';

it('reads the next page when the end is in view, also when a busy phone tells late that it was not before', async () => {
  // Does nothing until MoreRows builds its observer, which its effect does only once the list is
  // idle and fully drawn.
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
  // Each page holds just its own number, so the rows tell which pages were read.
  const list = new PagedRows<number>(({ page }) => Promise.resolve({ rows: [page], last: false }));
  await list.restart();
  const more = TestBed.createComponent(MoreRows);
  more.componentRef.setInput('list', list);
  await more.whenStable();
  // Both changes come in one call and the last says out of view, so page 2 must not be read.
  tell([{ isIntersecting: true }, { isIntersecting: false }]);
  await more.whenStable();
  expect(list.rows()).toEqual([1]);
  tell([{ isIntersecting: false }, { isIntersecting: true }]);
  await eventually(() => expect(list.rows()).toEqual([1, 2]));
  vi.unstubAllGlobals();
});

it('says at the top of the page that the rows could not be read anew, until they can', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const read = vi.fn().mockResolvedValue({ rows: [1, 2], last: true });
  const list = new PagedRows<number>(read);
  await list.restart();
  const more = TestBed.createComponent(MoreRows);
  more.componentRef.setInput('list', list);
  const content = document.createElement('ion-content');
  // The notice finds its place through the closest ion-content, so the host has to stand inside
  // one. The list before it proves that the notice moves to the very top.
  content.append(document.createElement('ul'), more.nativeElement as HTMLElement);
  // Fails one read only; the reload by the button gets the default answer again.
  read.mockRejectedValueOnce(new Error('gone'));
  await list.restart({ keep: true });
  await more.whenStable();
  expect(content.firstElementChild!.textContent).toContain('COMUN_NOT_REFRESHED');

  content.querySelector('ion-button')!.click();
  await more.whenStable();
  // The failed read kept both rows and their page count, so the retry still asks as a list on
  // screen.
  expect(read.mock.lastCall).toEqual([{ page: 1, offset: 0, shown: 2, pages: 1 }]);
  expect(content.querySelector('[role=alert]')).toBeNull();
});

it.each([
  ['without a total when the server tells none', 'shown', 10, '1 - 10'],
  ['an empty list when it is told to', 'countsNone', true, '1 - 0 / 0'],
])('counts %s', async (_, input, value, count) => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const tools = TestBed.createComponent(ListTools);
  tools.componentRef.setInput(input, value);
  await tools.whenStable();
  expect((tools.nativeElement as HTMLElement).querySelector('.count')!.textContent.trim()).toBe(count);
});

it('a search that is cleared before the pause is over does not come back', async () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const tools = TestBed.createComponent(ListTools);
  tools.componentRef.setInput('searchText', 'ana');
  const element = tools.nativeElement as HTMLElement;
  document.body.append(element);
  await tools.whenStable();
  const searched: string[] = [];
  tools.componentInstance.searched.subscribe((text) => searched.push(text));
  const bar = element.querySelector('ion-searchbar')!;
  const field = await bar.getInputElement();
  field.value = 'anab';
  field.dispatchEvent(new Event('input'));
  // Clearing reports the empty text at once. When the pause ends, typed() finds nothing new, so
  // exactly one search is expected and 'anab' is never sent.
  bar.querySelector<HTMLElement>('.searchbar-clear-button')!.click();
  await new Promise((resolve) => setTimeout(resolve, 500)); // longer than the pause
  expect([searched, bar.value]).toEqual([[''], '']);
});
