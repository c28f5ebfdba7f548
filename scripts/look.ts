// Pictures of running screens at phone size: npx node scripts/look.ts FOLDER ADDRESS... [--user=lucia@example.com] [--en] [--small] [--bars]
// Needs a server at URL (default http://localhost:8069). A step after an address taps what bears that text: "/lawfirms>Filtrar".
import { chromium } from '@playwright/test';
import { findBrowser } from './browser.ts';

const args = process.argv.slice(2);
const flag = (name: string) =>
  args.find((arg) => arg.startsWith(`--${name}`))?.split('=')[1] ?? (args.includes(`--${name}`) ? 'yes' : '');
const [folder = '.', ...addresses] = args.filter((arg) => !arg.startsWith('--'));
const url = process.env.URL ?? 'http://localhost:8069';

const browser = await chromium.launch({ executablePath: findBrowser() });
const page = await browser.newPage({
  viewport: flag('small') ? { width: 360, height: 640 } : { width: 390, height: 844 },
  deviceScaleFactor: 1.5,
  hasTouch: true,
});
if (flag('bars')) {
  // clock and gesture bar, as on a phone, whose page reaches the screen's edges
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 47, bottom: 48 } });
}
page.on('pageerror', (error) => console.error(error.stack));
page.on('console', (message) => {
  if (message.type() === 'error') console.error(message.text());
});
await page.addInitScript(
  ([lang, small]) => {
    if (lang) localStorage.setItem('lang', 'en');
    if (small) addEventListener('DOMContentLoaded', () => (document.documentElement.style.fontSize = '130%'));
  },
  [flag('en'), flag('small')] as const,
);
const user = flag('user');
if (user) {
  // Signing in takes over the language of the server's user, so the answer has to name the one that is wanted.
  await page.route('**/authenticate', async (route) => {
    const response = await route.fetch();
    const json = (await response.json()) as { result?: { user_context?: { lang: string } } };
    if (json.result?.user_context) json.result.user_context.lang = flag('en') ? 'en_US' : 'es_ES';
    await route.fulfill({ response, json });
  });
  await page.goto(`${url}/login`);
  await page.locator('input').first().fill(user);
  await page.locator('input[type=password]').fill('demo');
  await page.locator('ion-button[type=submit]').click();
  await page.locator('ion-tab-bar').waitFor();
}
for (const address of addresses) {
  const [path = '/', ...taps] = address.split('>');
  await page.goto(url + path);
  await page.waitForTimeout(1500);
  for (const tap of taps) {
    await page.getByText(tap).or(page.getByLabel(tap)).locator('visible=true').first().click({ force: true }); // a label may lie under its button's own surface
    await page.waitForTimeout(900);
  }
  const file = `${folder}/${address.replace(/\W+/g, '-').replace(/^-/, '') || 'start'}.png`;
  await page.screenshot({ path: file });
  console.log(file);
}
await browser.close();
