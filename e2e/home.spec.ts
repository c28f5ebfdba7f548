import type { Page } from '@playwright/test';
import { expect, signIn, stored, test, textOf } from './test.ts';

const home = (page: Page) => page.locator('app-home');
const slides = (page: Page, title: string) => home(page).locator('app-slide-list', { hasText: title });
/** By the arrow of this page: while it slides in, that of the one beneath is still there. */
const back = (page: Page, name: string) => page.locator(`app-${name} ion-back-button`).click();

async function openHome(page: Page, user?: string): Promise<void> {
  await signIn(page, user);
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(slides(page, 'Bufetes más vistos').locator('app-provider-slide')).toHaveCount(5);
}

test('a card opens its record, which steps through the cards beside it', async ({ page }) => {
  await openHome(page);
  const lawyers = slides(page, 'Abogados más vistos').locator('app-provider-slide .name');
  await expect(lawyers).toHaveCount(5);
  const names = await lawyers.allTextContents();
  await slides(page, 'Abogados más vistos').getByText(names[1]!).click();
  await expect(page.getByRole('heading', { name: names[1], level: 1 })).toBeVisible();
  await expect(page.getByText('2/5')).toBeVisible();
  await page.getByRole('button', { name: 'Siguiente' }).click();
  await expect(page.getByRole('heading', { name: names[2], level: 1 })).toBeVisible();
  await back(page, 'lawyer-view');
  await expect(home(page)).toBeVisible();
});

test('the title and the last card lead to the whole list', async ({ page }) => {
  await openHome(page);
  const notaries = slides(page, 'Notarías más vistas');
  for (const way of [notaries.getByRole('heading'), notaries.getByRole('button', { name: 'Ver más' })]) {
    await way.click();
    await expect(page.locator('app-notary-office ion-title')).toBeVisible();
    await back(page, 'notary-office');
    await expect(page.locator('app-notary-office')).toHaveCount(0);
  }
});

test('coming events tell the day on the phone, and only those that have not begun', async ({ page }) => {
  await page.clock.setFixedTime(Date.now());
  await signIn(page);
  await page.route('**/app/events', async (route) => {
    const json = (await (await route.fetch()).json()) as { items: [{ date_begin: string }] };
    json.items[0].date_begin = '2031-01-01 02:30:00'; // on the phone, the evening before
    await route.fulfill({ json });
  });
  const asked = page.waitForRequest('**/app/events');
  await page.getByRole('tab', { name: 'Inicio' }).click();
  const search = new URLSearchParams((await asked).postData() ?? '').get('search');
  const now = await page.evaluate(() => new Date().toISOString().replace('T', ' ').slice(0, 19));
  expect(JSON.parse(search ?? '')).toEqual(['&', ['state', '!=', 'cancel'], ['date_begin', '>=', now]]);
  const days = slides(page, 'Próximos eventos').locator('app-event-slide .day');
  await expect(days).toHaveCount(4);
  await expect(days.first()).toHaveText(/^\s*31\s+dic\.? 2030\s*9:30 PM/);
});

test('a list that fails leaves the others; without the server all show what was read before', async ({
  page,
  server,
}) => {
  await signIn(page);
  await server.control({ fail: 500, only: '/app/professionals' });
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(slides(page, 'Bufetes más vistos').locator('app-provider-slide')).toHaveCount(5);
  await expect(home(page).getByRole('alert')).toBeVisible();
  await expect(slides(page, 'Notarios más vistos').locator('app-provider-slide')).toHaveCount(0);
  await server.control();
  await home(page).getByRole('button', { name: 'Intentar de nuevo' }).click();
  await expect(slides(page, 'Notarios más vistos').locator('app-provider-slide')).toHaveCount(5);
  await expect(home(page).getByRole('alert')).toHaveCount(0);
  await expect(home(page).locator('app-provider-slide')).toHaveCount(35);
  for (const name of await home(page).locator('app-provider-slide .name, app-event-slide .name').allTextContents())
    await stored(page, name.trim());

  await server.control({ fail: 'close' });
  await page.goto('/home');
  await expect(home(page).locator('app-offline-bar')).toContainText(/\d\d\/\d\d\/\d{4}/);
  await expect(home(page).locator('app-provider-slide')).toHaveCount(35);
  await expect(home(page).locator('app-event-slide')).toHaveCount(4);
});

test('the search box opens, closes and hands over what was typed', async ({ page }) => {
  await openHome(page);
  const box = home(page).getByRole('searchbox');
  const button = (name: string) => home(page).getByRole('search').getByRole('button', { name });
  await button('Buscar').click();
  await expect(box).toBeFocused();
  await page.keyboard.type('algo');
  await button('Cerrar').click();
  await expect(button('Buscar')).toBeVisible();
  await button('Buscar').click();
  await expect(box).toHaveValue('');
  await page.keyboard.type('santa ');
  await page.keyboard.press('Enter');
  await expect(page.locator('app-search').getByRole('searchbox')).toHaveValue('santa ');
});

test('a search finds records of all kinds, and stays as it was left', async ({ page }) => {
  await openHome(page, 'cliente@example.com');
  await home(page).getByRole('button', { name: 'Buscar' }).click();
  await page.keyboard.type('de');
  await page.keyboard.press('Enter');
  const search = page.locator('app-search');
  const sections = search.locator('h2');
  await expect(sections).toHaveText(['Bufetes', 'Abogados', 'Servicios', 'Eventos']);
  await search.locator('.hit').last().click();
  await expect(page.locator('app-myevents-view')).toBeVisible(); // not the staff's page, which can call the event off
  await back(page, 'myevents-view');

  await search.getByRole('searchbox').fill('santamar');
  await page.keyboard.press('Enter');
  await expect(search.locator('.hit .text').first()).toContainText('Santamar');
  const hit = search.locator('.hit').first();
  const name = await textOf(hit);
  await hit.click();
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
  await back(page, 'lawfirm-view');
  await expect(search.getByRole('searchbox')).toHaveValue('santamar');
  await expect(hit).toContainText(name);
});

test('a failed search shows nothing found earlier; one can look for some kinds only', async ({ page, server }) => {
  await signIn(page);
  await page.goto('/search');
  const search = page.locator('app-search');
  const sections = search.locator('h2');
  await search.getByRole('searchbox').fill('de');
  await page.keyboard.press('Enter');
  await expect(sections).toHaveCount(4);
  await search.locator('.hit').last().click();
  await expect(page.locator('app-event-view')).toBeVisible(); // who manages events finds those that are not public, too
  await back(page, 'event-view');
  await server.control({ fail: 500, only: '/app/services' });
  await search.getByRole('searchbox').fill('poder');
  await page.keyboard.press('Enter');
  await expect(search.getByRole('alert')).toBeVisible();
  await expect(sections).toHaveCount(0);
  await server.control();
  await page.keyboard.press('Enter'); // the same text is searched anew
  await expect(sections.filter({ hasText: 'Servicios' })).toBeVisible();
  await search.getByRole('button', { name: 'Filtrar' }).click();
  for (const kind of ['Bufetes', 'Abogados', 'Eventos']) await page.getByRole('checkbox', { name: kind }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(search.getByRole('button', { name: 'Filtrar' })).toHaveAttribute('aria-pressed', 'true');
  await expect(sections).toHaveText(['Servicios']);

  await search.getByRole('searchbox').fill('xyzxyz');
  await expect(sections).toHaveText(['Servicios']); // typing alone searches nothing
  await page.keyboard.press('Enter');
  await search.getByRole('button', { name: 'Cancelar' }).click();
  await expect(search.getByRole('searchbox')).toHaveValue('');
});

interface Firm {
  id: number;
  name: string;
  website_url: string;
}

async function aFirm(page: Page): Promise<Firm> {
  const form = { business_type: 'notary_office', step: '1', fields: '{"items":["name","website_url"]}' };
  return ((await (await page.request.post('/app/business', { form })).json()) as { items: [Firm] }).items[0];
}

test('a scanned code opens its record', async ({ page, baseURL }) => {
  const elsewhere: string[] = [];
  page.on(
    'request',
    (request) =>
      !request.url().startsWith(baseURL!) && request.url().startsWith('http') && elsewhere.push(request.url()),
  );
  await openHome(page);
  const { id, name } = await aFirm(page);
  // the camera sees an empty table, then the code that lies on it
  await page.evaluate(() => {
    const table = document.createElement('canvas').getContext('2d')!;
    Object.assign(table.canvas, { width: 480, height: 640 });
    const code = document.body.appendChild(new Image());
    code.id = 'code';
    setInterval(() => {
      table.fillStyle = '#9ab';
      table.fillRect(0, 0, 480, 640);
      if (code.naturalWidth) table.drawImage(code, 100, 180, 280, 280);
    }, 50);
    navigator.mediaDevices.getUserMedia = () => Promise.resolve(table.canvas.captureStream());
  });
  await home(page).getByRole('button', { name: 'Escanear código QR' }).click();
  await expect(page.getByText('Apunta la cámara')).toBeVisible();
  await expect(page.locator('body > video')).toBeVisible();
  await page.evaluate(
    (src) => Object.assign(document.getElementById('code')!, { src }),
    `/web/image/res.partner/${id}/qr_code/250x250`,
  );
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
  await expect(page.locator('app-qr-scan, body > video')).toHaveCount(0);
  await back(page, 'lawfirm-view');
  await expect(home(page)).toBeVisible();
  expect(elsewhere).toEqual([]);
});

test('without a camera the scanner says so', async ({ page }) => {
  await openHome(page);
  await home(page).getByRole('button', { name: 'Escanear código QR' }).click();
  await expect(page.getByText('No podemos usar la cámara')).toBeVisible();
  await back(page, 'qr-scan');
  await expect(home(page)).toBeVisible();
});

test('a link to a record opens it over the app', async ({ page }) => {
  await signIn(page);
  const { name, website_url } = await aFirm(page);
  await page.goto(website_url);
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
  await back(page, 'lawfirm-view');
  await expect(page.getByRole('tab', { name: 'Inicio' })).toBeVisible();
});
