import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Loadings } from '../../navigation/loadings';
import { failureText } from '../../server/failures';
import { fakeServer } from '../../testing/fake-server';
import { Download } from './download';

const PDF = 'application/pdf';
const PAGE = 'text/html; charset=utf-8';

afterEach(() => vi.restoreAllMocks());

const report = (download: Download) => download.report('sale.report_saleorder', 7, 'SO/7');
const file = (name: string) => (download: Download) => download.file('/web/content/7', name);

it.each([
  ['a report', report, PDF, ['SO-7'], []],
  ['a sign-in page in place of a report', report, PAGE, [], ['FILE_NOT_EXPECTED']],
  ['a sign-in page in place of a file', file('Poder.doc'), PAGE, [], ['FILE_NOT_EXPECTED']],
  ['a page that was attached', file('Aviso.HTML'), PAGE, ['Aviso.HTML'], []],
  ['a file that cannot be kept', file('full'), PDF, [], ['FILE_NOT_SAVED']],
])('saves what was asked for, and says why not: %s', async (_, ask, type, names, failures) => {
  const saved: string[] = [];
  const told: string[] = [];
  vi.spyOn(console, 'warn').mockReturnValue();
  URL.createObjectURL = () => 'blob:1';
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    if (this.download === 'full') throw new Error('No space left');
    saved.push(this.download);
  });
  const loadings = {
    showLoading: vi.fn(),
    dismissLoading: vi.fn(),
    showError: (error: unknown) => told.push(failureText(error)),
  };
  TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: Loadings, useValue: loadings }] });
  fakeServer(() => new Response('x', { headers: { 'Content-Type': type } }));

  await ask(TestBed.runInInjectionContext(() => new Download()));
  expect([saved, told]).toEqual([names, failures]);
});
