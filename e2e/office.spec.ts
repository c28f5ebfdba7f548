import type { Page } from '@playwright/test';
import { choose, rows } from './office-steps.ts';
import { expect, signIn, test } from './test.ts';

const tiles = (page: Page) => page.locator('app-tile-hub').last().locator('.tile');

async function openOffice(page: Page, user?: string): Promise<void> {
  await signIn(page, user);
  await page.getByRole('button', { name: 'Menú' }).first().click();
  await page.locator('ion-menu').getByText('Gestión').click();
}

test('the tiles of the back office follow the groups, and lead on', async ({ page }) => {
  await openOffice(page);
  await expect(tiles(page)).toHaveText([
    'CRM y ventas',
    'Compras',
    'Soporte',
    'Inventario',
    'Proyectos',
    'Eventos',
    'Contratos',
  ]);
  await tiles(page).first().click();
  await expect(tiles(page)).toHaveCount(8);
  await tiles(page).filter({ hasText: 'Oportunidades' }).click();
  await expect(rows(page)).toHaveCount(25);
});

test('a salesman finds sales alone, a client no back office', async ({ page }) => {
  await openOffice(page, 'ventas@example.com');
  await expect(tiles(page)).toHaveText(['CRM y ventas']);
  await tiles(page).click();
  await expect(tiles(page)).toHaveText(['Iniciativas', 'Oportunidades', 'Presupuestos', 'Pedidos de venta']);

  await page.evaluate(() => localStorage.clear());
  await signIn(page, 'cliente@example.com');
  await page.getByRole('button', { name: 'Menú' }).first().click();
  await expect(page.locator('ion-menu')).toContainText('Solicitudes');
  await expect(page.locator('ion-menu')).not.toContainText('Gestión');
  await page.goto('/erp-dashboard');
  await expect(page.getByText('Aún no tienes acceso a ningún área')).toBeVisible();
});

test('an area opened by its address signs in first', async ({ page, server }) => {
  await signIn(page);
  await server.control({ fail: 'close', only: '/web' });
  await page.goto('/erp-dashboard');
  const again = page.getByRole('button', { name: 'Intentar de nuevo' });
  await expect(again).toBeVisible();
  await server.control();
  await again.click();
  await expect(tiles(page)).toHaveCount(7);

  await page.route('**/web/session/app/authenticate', (route) =>
    route.fulfill({ json: { jsonrpc: '2.0', result: { uid: false } } }),
  );
  for (const address of ['/client', '/erp-dashboard']) {
    await page.goto(address);
    await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
  }
});

test('customers are found, grouped and filtered; a card leads to its neighbours', async ({ page }) => {
  await signIn(page);
  await page.goto('/client');
  await expect(page.locator('.count')).toHaveText(/1 - 25 \/ \d\d/);
  await choose(page, 'Agrupar', 'Ciudad');
  await page.locator('app-group-title').getByRole('button', { name: 'Larkhaven' }).click();
  await expect(rows(page).first()).toContainText('Larkhaven, Northmark');
  await choose(page, 'Agrupar', 'Sin agrupar');
  await choose(page, 'Filtrar', 'Proveedores');
  await expect(rows(page).locator('.name')).toHaveText([
    'Ferretería Central',
    'Imprenta Quitumbe',
    'Transportes Cordillera',
  ]);

  await rows(page).first().click();
  const card = page.locator('app-client-view');
  await expect(card.locator('.head')).toContainText('Ferretería Central');
  await card.getByRole('button', { name: 'Siguiente' }).click();
  await expect(card.locator('.head')).toContainText('Imprenta Quitumbe');
  await expect(card.locator('.pager')).toContainText('2/3');
  await card.getByText('Oportunidades').click();
  await expect(page.locator('app-crm-opportunity app-list-row').first()).toContainText('Imprenta Quitumbe');
});

test('somebody on a card is called and written to', async ({ page }) => {
  await page.addInitScript(() => {
    window.open = (url) => {
      document.title = String(url);
      return null;
    };
  });
  await signIn(page);
  await page.goto('/client');
  await page.getByRole('searchbox').fill('Ferretería');
  await expect(rows(page).first()).toContainText('Ferretería');
  await rows(page).first().click();
  const card = page.locator('app-client-view');
  await card
    .getByRole('button', { name: /^[+\d ]+$/ })
    .first()
    .click();
  await expect(page).toHaveTitle(/^tel:\+?\d+$/);
  await card.getByRole('button', { name: 'WhatsApp' }).first().click();
  await expect(page).toHaveTitle(/phone=\d+$/);

  await card.locator('ion-segment-button', { hasText: 'Datos fiscales' }).click();
  await expect(card).toContainText('Registro fiscal');
  await card.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await card.getByRole('button', { name: 'Nuevo mensaje' }).click();
  const message = page.locator('app-add-new-message');
  await message.getByLabel('Asunto').fill('Factura');
  await message.getByLabel('Mensaje').fill('La factura va en camino.');
  await message.getByRole('button', { name: 'Aceptar' }).click();
  await expect(card.locator('app-record-messages')).toContainText('La factura va en camino.');
});
