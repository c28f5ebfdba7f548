import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { LocalConfigProvider } from '../../storage/local-config';
import { Written } from './written';

beforeEach(() => TestBed.configureTestingModule({ providers: [provideTranslateService()] }));

async function show(html: string | false) {
  const written = TestBed.createComponent(Written);
  written.componentRef.setInput('html', html);
  written.componentRef.setInput('routed', true);
  const links: string[] = [];
  written.componentInstance.link.subscribe((address) => links.push(address));
  await written.whenStable();
  return { box: written.nativeElement as HTMLElement, links };
}

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => undefined));

it.each([
  [
    '<a class="ion-page" id="main" style="inset: 0" href="https://example.com">x</a>',
    '<a href="https://example.com">x</a>',
  ],
  ['<p><b CLASS=card onclick="steal()">x</b></p><style>* { color: red }</style>', '<p><b>x</b></p>'],
  [false, ''],
] as const)('keeps the markup of %s, and none of its looks', async (html, shown) => {
  expect((await show(html)).box.innerHTML).toBe(shown);
});

it('asks the server for pictures and files only, never for what would sign the reader out', async () => {
  const files = ['/web/static/logo.png', '/logo.png', '/report/barcode/QR/7', '/assets/icon.svg'];
  const others = ['/web/image/7', ...files, 'https://example.com/web/session/logout'];
  const html = ['/web/session/logout', '/web/image/../session/logout', ...others].map((src) => `<img src="${src}">`);
  const more = '<img srcset="/web/session/logout"><video poster="/web/session/logout" src="/web/content/7"></video>';
  const { box } = await show(html.join('') + more);
  const sources = [...box.querySelectorAll('img')].map(({ src }) => src.replace(/^data:.*/, ''));
  expect(sources).toEqual(['', '', '', ...others.slice(1).map((address) => new URL(address, location.href).href), '']);
  expect(box.innerHTML).not.toContain(`${location.host}/web/session`);
  expect(box.querySelector('video')!.src).toBe(new URL('/web/content/7', location.href).href);
});

it('shows the pictures of texts that leave out the server, also on a phone, whose pages come from elsewhere', async () => {
  TestBed.inject(LocalConfigProvider).setServer('https://odoo.example.com/');
  const addresses = ['/logo.png', 'logo.png', '//cdn.example.com/logo.png', '/web/image/7', 'web/image/7'];
  const { box } = await show(addresses.map((src) => `<img src="${src}">`).join('') + '<video src="/web/content/7">');
  const sources = [...box.querySelectorAll('img, video')].map((shown) => shown.getAttribute('src')!);
  const [server, session] = ['https://odoo.example.com', 'comes with the session'];
  expect(sources.map((src) => src.replace(/^data:.*/, session))).toEqual([
    `${server}/logo.png`,
    `${server}/logo.png`,
    'https://cdn.example.com/logo.png',
    session,
    session,
    `${server}/web/content/7`,
  ]);
});

it('lets no link take the app away, not even one in a picture', async () => {
  const { box, links } = await show('<a href="/one"><b>x</b></a><map><area href="/two"></map>');
  const followed = [...box.querySelectorAll('b, area')].map((part) =>
    part.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true })),
  );
  expect([followed, links]).toEqual([
    [false, false],
    ['/one', '/two'],
  ]);
});
