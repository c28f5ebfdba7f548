import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Pages } from '../navigation/pages';
import { ThisPage } from '../navigation/this-page';
import { fakeServer, unreachable } from '../testing/fake-server';
import { LocalConfigProvider } from '../storage/local-config';
import { AdsControl } from '../session/ads-control';
import { AdsPage } from './ads.page';

const ad = { id: 4, display_name: 'Café de la Plaza', url: 'https://example.com/cafe' };
const pages = { window: vi.fn() };
const thisPage = { close: vi.fn() };

beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Pages, useValue: pages },
      { provide: ThisPage, useValue: thisPage },
    ],
  });
});

describe('AdsControl', () => {
  it('asks for a small ad at every second chance, fifty times at most, and whenever it must', async () => {
    const sent = fakeServer(() => [ad]);
    const ads = TestBed.inject(AdsControl);
    expect([await ads.createAds(), await ads.createAds(), await ads.createAds()]).toEqual([null, ad, null]);
    for (let chance = 0; chance < 200; chance++) await ads.createAds();
    expect(sent).toHaveLength(50);
    expect(await ads.createAds(true)).toEqual(ad);
    expect(sent.every(({ params }) => params.show_in === 'app_small')).toBe(true);
  });

  it('lets as many chances pass as the threshold says', async () => {
    const sent = fakeServer(() => []);
    TestBed.inject(LocalConfigProvider).setObject('objectnumerdelayadsmax', 3);
    for (let chance = 0; chance < 8; chance++) await TestBed.inject(AdsControl).createAds();
    expect(sent).toHaveLength(2);
  });

  it.each([
    ['a whole ad', () => [ad, { id: 5 }], 1],
    ['no ads', () => [], 0],
    ['an ad without a link', () => [{ ...ad, url: false }], 0],
    ['no answer', unreachable, 0],
  ])('opens the big ad only for a whole one: %s', async (_, answer, opened) => {
    fakeServer(answer);
    const ads = TestBed.inject(AdsControl);
    await ads.createBigAds();
    await ads.createBigAds();
    expect(pages.window.mock.calls).toEqual(opened ? [['AdsPage', { adsData: ad }]] : []);
  });
});

describe('AdsPage', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);

  it.each([
    ['https://example.com/cafe', 1],
    ['javascript:alert(1)', 0],
    ['tel:+593100555010', 0],
  ])(
    'a double tap reports one click, opens web addresses alone and closes without waiting: %s',
    async (url, opened) => {
      thisPage.close.mockReturnValueOnce(new Promise(() => undefined)); // still sliding out
      const sent = fakeServer(() => new Promise(() => undefined));
      const fixture = TestBed.createComponent(AdsPage);
      fixture.componentRef.setInput('adsData', { ...ad, url });
      fixture.detectChanges();
      (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.card')?.click();
      await new Promise((resolve) => setTimeout(resolve));
      (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.card')?.click();
      expect(open).toHaveBeenCalledTimes(opened);
      expect(sent.map(({ params }) => params)).toEqual([{ ad_id: 4 }]);
      expect(thisPage.close).toHaveBeenCalledOnce();
    },
  );

  it('closes at once without an ad', () => {
    TestBed.createComponent(AdsPage).componentInstance.ionViewDidEnter();
    expect(thisPage.close).toHaveBeenCalledOnce();
  });
});
