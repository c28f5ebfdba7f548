import { expect, signIn, test } from './test.ts';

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

test("Android's larger letters keep to the tabs' room, and widen the cards of the first page", async ({ page }) => {
  const enlarged = '<style>body > span { font-size: 130px !important }</style>'; // where the app measures 100px
  await page.addInitScript((style) => {
    addEventListener('DOMContentLoaded', () => document.head.insertAdjacentHTML('beforeend', style));
  }, enlarged);
  await signIn(page);
  await expect(page.getByRole('tab', { name: 'Mensajes' })).toHaveCSS('font-size', '10px'); // 13px, as it is drawn
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page.locator('app-provider-slide').first()).toHaveCSS('width', '208px'); // at least 160px else
});
