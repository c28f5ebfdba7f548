import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { provideIonic } from '../navigation/provide-ionic';
import { LocalConfigProvider } from '../storage/local-config';
import { eventually } from '../testing/eventually';
import { OrvaneCommunityShareSocialMenuPage } from './share-social-menu.page';

it.each([
  ['https://legal.example.com/', '/event/feria-12', 'https://legal.example.com/website/share/event/feria-12'],
  ['https://legal.example.com', 'lawyer/ana-7', 'https://legal.example.com/website/share/lawyer/ana-7'],
])('on %s, %s is shared as %s', async (server, website_url, link) => {
  TestBed.configureTestingModule({ providers: [provideIonic(), provideTranslateService()] });
  vi.spyOn(TestBed.inject(LocalConfigProvider), 'getServer').mockReturnValue(server);
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const fixture = TestBed.createComponent(OrvaneCommunityShareSocialMenuPage);
  fixture.componentRef.setInput('data', { id: 12, display_name: 'Feria & más', website_url });
  await fixture.whenStable();
  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-item')];
  rows.find(({ textContent }) => textContent.includes('Twitter'))!.click();
  await eventually(() => expect(open).toHaveBeenCalledOnce());
  const { searchParams } = new URL(open.mock.calls[0]![0] as string);
  expect(Object.fromEntries(searchParams)).toEqual({ text: 'Feria & más', url: link });
});

it.each([
  [{ id: 12, display_name: 'Feria', website_url: false }, ['WALL_VIEW_SHARE_WALL']],
  [undefined, ['COMUN_LABEL_NODATASHOW']],
])('offers no link to what has no page: %j', async (data, rows) => {
  TestBed.configureTestingModule({ providers: [provideIonic(), provideTranslateService()] });
  const fixture = TestBed.createComponent(OrvaneCommunityShareSocialMenuPage);
  fixture.componentRef.setInput('data', data);
  await fixture.whenStable();
  const items = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-item')];
  expect(items.map(({ textContent }) => textContent.trim())).toEqual(rows);
});
