import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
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
