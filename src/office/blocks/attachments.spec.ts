import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { Pages } from '../../navigation/pages';
import { provideIonic } from '../../navigation/provide-ionic';
import { fakeServer, refusal, unreachable } from '../../testing/fake-server';
import { LocalConfigProvider } from '../../storage/local-config';
import { eventually } from '../../testing/eventually';
import { Attachments } from './attachments';

afterEach(() => vi.restoreAllMocks());

it.each([
  ['https://files.example.com/a', 'https://files.example.com/a'],
  ['/page/terms', 'https://one.example/page/terms'],
  ['tel:+593100555010', undefined],
  ['javascript:alert(1)', undefined],
])('never fetches the link %s, and hands it to the browser only as a web address', async (url, opened) => {
  const showError = vi.fn();
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue: { showError } },
      { provide: Pages, useValue: {} },
    ],
  });
  TestBed.inject(LocalConfigProvider).setServer('https://one.example/');
  const sent = fakeServer(() => [{ id: 1, name: 'Carpeta', type: 'url', url }]);
  const fixture = TestBed.createComponent(Attachments);
  for (const [name, value] of Object.entries({ model: 'crm.lead', record: { id: 5 }, deleted: '' }))
    fixture.componentRef.setInput(name, value);

  await eventually(() => (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('button.name')!.click());

  await eventually(() => expect(showError).toHaveBeenCalledTimes(opened ? 0 : 1));
  expect(open.mock.lastCall?.[0]).toBe(opened);
  expect(sent).toHaveLength(1);
});

it.each([
  ['nobody knows whether one was deleted', unreachable],
  ['a colleague has deleted the one that is to go', () => refusal({ message: 'Gone' })],
])('reads the files again when %s', async (_, answer) => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const showError = vi.fn();
  const useValue = { showError, showLoading: vi.fn(), dismissLoading: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      provideIonic(),
      provideTranslateService(),
      { provide: Loadings, useValue },
      { provide: Pages, useValue: {} },
    ],
  });
  const files = [{ id: 1, name: 'Contrato.pdf', type: 'binary' }];
  fakeServer(({ params }) => (params.method === 'unlink' ? (files.pop(), answer()) : files));
  const fixture = TestBed.createComponent(Attachments);
  for (const [name, value] of Object.entries({ model: 'crm.lead', record: { id: 5 }, deleted: '' }))
    fixture.componentRef.setInput(name, value);
  const element = fixture.nativeElement as HTMLElement;

  await eventually(() => element.querySelector<HTMLElement>('button.tap')!.click());

  await eventually(() => expect(showError).toHaveBeenCalledOnce());
  await eventually(() => expect(element.querySelector('button.name')).toBeNull());
});
