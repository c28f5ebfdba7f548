// The README's strip of screens, from the last build and a demo server of its own: npx node scripts/screens.ts
import { type Page, chromium } from '@playwright/test';
import { startServer } from '../demo-server/server.ts';
import { findBrowser } from './browser.ts';

const PHONE = { width: 390, height: 780 };
const SCREENS = [
  { user: 'cliente@example.com', address: '/' },
  { user: 'cliente@example.com', address: '/lawfirms' },
  { user: 'cliente@example.com', address: '/my-network-orders' },
  { user: 'lucia@example.com', address: '/erp-dashboard' },
  { user: 'lucia@example.com', address: '/invoices' },
];

const server = await startServer({ port: 0 });
const browser = await chromium.launch({ executablePath: findBrowser() });

async function signedIn(user: string): Promise<Page> {
  const page = await browser.newPage({ baseURL: server.url, viewport: PHONE, reducedMotion: 'reduce' });
  await page.goto('/');
  await page.getByLabel('Usuario').fill(user);
  await page.getByLabel('Contraseña', { exact: true }).fill('demo');
  await page.getByRole('button', { name: 'Iniciar sesión' }).click();
  await page.locator('ion-tab-bar').waitFor();
  return page;
}

const pictures: string[] = [];
for (const { user, address } of SCREENS) {
  const page = await signedIn(user);
  await page.goto(address);
  await page.waitForTimeout(4000); // the line never falls idle: the app keeps one request open for news
  pictures.push((await page.screenshot()).toString('base64'));
  await page.close();
}

const strip = await browser.newPage({ viewport: { width: 1760, height: 700 } });
await strip.setContent(`
  <style>
    body { display: flex; gap: 20px; margin: 0; padding: 20px; background: #e9ebf1 }
    img { flex: 1; min-width: 0; border-radius: 18px; box-shadow: 0 2px 10px #1c254040 }
  </style>
  ${pictures.map((picture) => `<img src="data:image/png;base64,${picture}">`).join('')}`);
await strip.locator('body').screenshot({ path: 'docs/screens.jpg', quality: 80 });
await browser.close();
await server.close();
