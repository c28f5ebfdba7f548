import type { Page } from '@playwright/test';
import { expect, openPage, signIn, test } from './test.ts';

test('before the app has come, its name shows, and the texts and the wall are on their way', async ({ page }) => {
  await signIn(page);
  await page.goto('about:blank');
  const asked: string[] = [];
  page.on('request', (request) => asked.push(new URL(request.url()).pathname));
  const texts = () => asked.filter((path) => path === '/assets/i18n/es.json');
  let release: () => void = () => undefined;
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route('/main*.js', (route) => held.then(() => route.continue()));

  await page.goto('/', { waitUntil: 'commit' });
  await expect(page.getByText('Orvane')).toBeVisible();
  await expect.poll(texts).toHaveLength(1);
  await expect.poll(() => asked.filter((path) => path.startsWith('/chunk-'))).not.toEqual([]);

  release();
  await expect(page.locator('app-post-card').first()).toBeVisible();
  expect(texts(), 'the app takes the texts that were loaded for it').toHaveLength(1);
});

/** Gives Android's Back key. Ionic listens for it on a phone only, unless it is told to. */
async function backKey(page: Page): Promise<() => Promise<unknown>> {
  await page.addInitScript(() => Object.assign(window, { Ionic: { config: { hardwareBackButton: true } } }));
  return () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
}

test("Android's Back key takes back a popover, a page and a change of tab, one at a time", async ({ page }) => {
  const back = await backKey(page);
  await signIn(page);
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  await page.locator('app-provider-card .name').first().click();
  await expect(page).toHaveURL('/lawfirm-view');
  await page.locator('app-lawfirm-view').getByRole('button', { name: 'Compartir' }).click();
  await expect(page.locator('ion-popover')).toBeVisible();

  await back();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(page.locator('app-lawfirm-view')).toBeVisible();
  await back();
  await expect(page.locator('app-lawfirm-view')).toHaveCount(0);
  await back();
  await expect(page.locator('app-post-card').first()).toBeVisible();
});

test("Android's larger letters keep to the room that the tabs have", async ({ page }) => {
  const enlarged = '<style>body > span { font-size: 130px !important }</style>'; // where the app measures 100px
  await page.addInitScript((style) => {
    addEventListener('DOMContentLoaded', () => document.head.insertAdjacentHTML('beforeend', style));
  }, enlarged);
  await signIn(page);
  await expect(page.getByRole('tab', { name: 'Mensajes' })).toHaveCSS('font-size', '10px'); // 13px, as it is drawn
});

test('a page over all comes in front of a window and of its choices, and goes back to the window', async ({ page }) => {
  const back = await backKey(page);
  await page.addInitScript(() => Object.defineProperty(navigator, 'userAgent', { value: 'iPhone' }));
  await signIn(page);
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  await page.getByRole('button', { name: 'Filtrar' }).click();
  const country = page.locator('app-list-filter app-choice-field').first();
  const terms = page.locator('app-term');

  await country.click();
  await expect(page.locator('app-choice-window')).toBeVisible();
  await openPage(page, 'TermPage', {}, 'pushOverAll');
  await expect(page.locator('app-choice-window')).toHaveCount(0);
  await expect(terms).toBeVisible();
  await back();
  await expect(terms).toHaveCount(0);

  await openPage(page, 'TermPage', {}, 'pushOverAll');
  await page.mouse.move(5, 300);
  await page.mouse.down();
  await page.mouse.move(300, 300, { steps: 5 });
  await page.mouse.up();
  await expect(terms, 'an iPhone has no key, but a swipe').toHaveCount(0);
  await expect(country).toBeVisible();
  await back();
  await expect(country).toHaveCount(0);
  await expect(page.getByRole('tab', { name: 'Bufetes' })).toBeVisible();
});

test('the Back key closes a page over the open menu, and then the menu', async ({ page }) => {
  const back = await backKey(page);
  await signIn(page);
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('button', { name: 'Información' }).click();
  await expect(page.locator('app-info')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Información' }), 'the page has slid over the menu').toBeHidden();
  await back();
  await expect(page.locator('app-info')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Información' })).toBeVisible();
  await back();
  await expect(page.getByRole('button', { name: 'Información' })).toBeHidden();
});
