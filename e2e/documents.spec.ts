import type { Page } from '@playwright/test';
import { choose, downloaded } from './office-steps.ts';
import { expect, signIn, test } from './test.ts';

const rows = (page: Page) => page.locator('app-list-row').locator('visible=true');

async function open(page: Page, address: string): Promise<void> {
  await signIn(page, 'cliente@example.com');
  await page.goto(address);
}

test('a client finds an offer among his documents and accepts it', async ({ page }) => {
  await open(page, '/myaccount');
  await page.locator('app-info-rows ion-item', { hasText: 'Ofertas' }).click();
  await choose(page, 'Ordenar', 'Mayor total');
  const amounts = async () =>
    (await rows(page).locator('.amount').allTextContents()).map((text) => Number(text.replace(/[$,]/g, '')));
  await expect
    .poll(
      async () =>
        (await amounts()).length > 1 &&
        (await amounts()).every((amount, index, all) => !index || amount <= all[index - 1]!),
    )
    .toBe(true);

  await rows(page).first().click();
  const card = page.locator('app-my-offers-view');
  await expect(card.locator('.head')).toContainText('Oferta');
  await card.getByRole('button', { name: 'Negociar la oferta' }).click();
  await page.locator('app-contact-offer').getByRole('button', { name: 'Aceptar la oferta' }).click();
  await expect(card.locator('.head')).toContainText('Oferta aceptada');
});

test('a client searches his invoices and reads one', async ({ page }) => {
  await open(page, '/my-invoices');
  await expect(rows(page).nth(2)).toBeVisible();
  await page.getByRole('searchbox').fill('1012');
  await expect(rows(page)).toHaveCount(1);
  await rows(page).click();
  const card = page.locator('app-my-invoices-view');
  await expect(card.locator('.head')).toContainText('SO0012');
  await expect(card.locator('.head')).toContainText('Pagada');
  await expect(card.locator('app-list-row').first()).toContainText('Impuestos: IVA 15 %');
  await card.getByRole('button', { name: 'Volver' }).click();
  await expect(rows(page)).toHaveCount(1);
  await page.getByRole('searchbox').fill('SO0003');
  await expect(rows(page)).toContainText(['FAC/1003']);
  await page.getByRole('searchbox').fill('no existe');
  await expect(page.getByText('Prueba con otra búsqueda o quita algún filtro.')).toBeVisible();
});

test('a client follows a procedure and prints it; without the server, what was read can still be read', async ({
  page,
  server,
}) => {
  await signIn(page, 'cliente@example.com');
  await page.locator('app-menu-button').locator('visible=true').click();
  await page.locator('ion-menu').getByText('Mis trámites').click();
  await rows(page).filter({ hasText: 'SO0030' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0); // as it goes, it takes focus and list back to the tapped row
  await expect(page.locator('.count').locator('visible=true')).toHaveText(/1 - 10 \/ \d\d/);
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(page.locator('.count').locator('visible=true')).toHaveText(/1 - 20 \/ \d\d/);

  await rows(page).filter({ hasText: 'SO0021' }).click();
  const card = page.locator('app-my-orders-view');
  await expect(card.locator('.head')).toContainText('Pedido SO0021');
  await card.locator('ion-segment-button', { hasText: 'Productos' }).click();
  await expect(card.locator('app-list-row').first()).toContainText('Impuestos: - IVA 15 %');
  const file = await downloaded(card, 'Imprimir');
  expect(file.name).toBe('SO0021.pdf');
  expect(file.text).toContain('Pedido SO0021');
  await card.getByRole('button', { name: 'Volver' }).click();
  await expect(rows(page)).toHaveCount(20);

  await page.goto('/my-orders');
  await rows(page).filter({ hasText: 'SO0021' }).click();
  await expect(card.locator('.head')).toContainText('Pedido SO0021');
  await card.getByRole('button', { name: 'Volver' }).click();
  await server.control({ fail: 'close' });
  await expect(page.getByRole('button', { name: 'Ordenar' })).toBeVisible();
  await rows(page).filter({ hasText: 'SO0021' }).click();
  await expect(card.getByRole('status')).toContainText('Sin actualizar desde');
  await expect(card).toContainText('Facturar a');
  await card.getByRole('button', { name: 'Imprimir' }).click();
  await expect(page.locator('ion-alert')).toContainText('No se pudo completar');
});

test('a notification leads to the own order', async ({ page }) => {
  await open(page, '/communication-notification');
  await page.getByRole('button', { name: /confirmó tu pedido/ }).click();
  await expect(page.locator('app-my-orders-view .head')).toContainText('Pedido SO0024');
});
