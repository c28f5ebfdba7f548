import type { Locator, Page } from '@playwright/test';
import { expect, signIn, test, textOf } from './test.ts';

const cards = (page: Page) => page.locator('app-event-card').locator('visible=true');
const like = (place: Locator) => place.getByRole('button', { name: /^Me gusta/ });

test('an event is found in the calendar on the day on which it takes place here', async ({ page, server }) => {
  await signIn(page, 'cliente@example.com');
  await server.control({ fail: 500, only: '/app/events', times: 1 });
  await page.goto('/myevents');
  await page.getByRole('button', { name: 'Intentar de nuevo' }).click();
  // on the first day with events one begins; a later one may only end what has begun before
  const day = page.locator('.day[aria-label*=": "]').first();
  const number = /\d+/.exec((await day.getAttribute('aria-label'))!)![0];
  await page.locator('.day').last().click();
  await expect(day).toHaveAttribute('aria-pressed', 'false');
  await day.click();
  await expect(day).toHaveAttribute('aria-pressed', 'true');
  const row = page.locator('app-event-calendar app-list-row').first();
  const name = await textOf(row.getByRole('heading'));
  await row.click();
  const event = page.locator('app-myevents-view');
  await expect(event.locator('.name').first()).toHaveText(name);
  await expect(event).toContainText(`Desde ${number.padStart(2, '0')}/`);
  await event.getByRole('button', { name: 'Siguiente' }).click();
  await expect(event.locator('.name').first()).not.toHaveText(name);
});

test('an event is found in the list, opened and liked, and the list knows', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await page.goto('/myevents');
  await page.locator('ion-segment-button', { hasText: 'Eventos' }).click();
  await expect(cards(page).nth(1)).toBeVisible();
  await page.getByRole('searchbox').fill('registrar tu marca');
  await page.getByRole('searchbox').press('Enter');
  await expect(cards(page)).toHaveCount(1);
  const liked = (await like(cards(page)).getAttribute('aria-pressed')) === 'true';
  await cards(page).getByRole('button', { name: 'Taller: cómo registrar tu marca' }).click();
  const event = page.locator('app-myevents-view');
  await expect(event).toContainText('Entrada general');
  await like(event).click();
  await expect(like(event)).toHaveAttribute('aria-pressed', String(!liked));
  await event.locator('ion-back-button').click();
  await expect(like(cards(page))).toHaveAttribute('aria-pressed', String(!liked));
});

test('the staff finds an event, renames it, calls it off and takes it from the public', async ({ page }) => {
  await signIn(page);
  await page.goto('/event');
  const row = page.locator('app-list-row', { hasText: 'Feria del Libro Jurídico' });
  await row.getByRole('button', { name: 'Dejar de publicar' }).click();
  await expect(row).toContainText('Sin publicar');
  await row.getByRole('heading').click();
  const event = page.locator('app-event-view');
  await expect(event).toContainText('Zona horaria');
  await event.getByRole('button', { name: 'Editar' }).click();
  const editor = page.locator('app-event-edit');
  await editor.getByLabel('Nombre').fill('Feria del Libro');
  await editor.getByRole('button', { name: 'Guardar' }).click();
  await expect(event.getByRole('heading', { name: 'Feria del Libro', exact: true })).toBeVisible();
  await expect(event).toContainText('Zona horaria');
  await expect(event).toContainText('Sin publicar');
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await event.getByRole('button', { name: 'Cancelar evento' }).click();
  await expect(event.locator('.state').first()).toHaveText('Cancelado');
  await expect(event.getByRole('button', { name: 'Volver a borrador' })).toBeVisible();
  await event.locator('ion-back-button').click();
  await expect(page.locator('app-list-row').first()).toBeVisible();
  await expect(page.locator('app-list-row', { hasText: 'Feria del Libro' })).toHaveCount(0);
});
