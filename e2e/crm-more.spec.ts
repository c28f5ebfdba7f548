import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { acknowledge, rowsOf } from './office-steps.ts';
import { expect, signIn, test } from './test.ts';

async function openOpportunity(page: Page): Promise<void> {
  await signIn(page);
  await page.goto('/crm-opportunity');
  await rowsOf(page, 'crm-opportunity').first().click();
  await expect(page.locator('app-crm-opportunity-view h1')).toBeVisible();
}

test('files of an opportunity are opened, added and deleted; a failure is told', async ({ page, server }) => {
  await openOpportunity(page);
  await page.getByRole('button', { name: 'Más acciones' }).click();
  await page.getByText('Adjuntos').click();
  const window = page.locator('app-attachment-page-opportunity');
  const files = window.locator('ion-item');
  await expect(files).toHaveCount(4);
  /** A tap counts once the last one is done with. */
  const settled = () => expect(page.locator('ion-loading')).toHaveCount(0);
  const attach = async (name: string, text: string) => {
    await settled();
    const chooser = page.waitForEvent('filechooser');
    await window.getByRole('button', { name: 'Adjuntar un archivo' }).click();
    await (await chooser).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from(text) });
  };

  await page.context().route('https://files.example.com/**', (route) => route.fulfill({ body: 'Carpeta' }));
  const visit = page.context().waitForEvent('request', (request) => request.url().includes('files.example.com'));
  await window.getByRole('button', { name: /^Carpeta/ }).click();
  expect((await visit).isNavigationRequest()).toBe(true);
  expect((await visit).headers()).not.toHaveProperty('x-openerp-session-id');
  await page.bringToFront();

  await attach('Poder n.º 7/2026.txt', 'Firmado ante notario');
  await expect(files).toHaveCount(5);
  await settled();
  const download = page.waitForEvent('download');
  await window.getByRole('button', { name: /^Poder/ }).click();
  expect((await download).suggestedFilename()).toBe('Poder n.º 7-2026.txt');
  expect(await readFile(await (await download).path(), 'utf8')).toBe('Firmado ante notario');

  await server.control({ fail: 500, only: '/app_upload' });
  await attach('Otro.txt', 'x');
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await server.control();

  await window.getByRole('button', { name: 'Eliminar Poder' }).click();
  await acknowledge(page, 'El archivo se eliminó');
  await expect(files).toHaveCount(4);
  await window.getByRole('button', { name: 'Aceptar' }).click();
  await expect(window).toHaveCount(0);
  await expect(page.locator('ion-loading')).toHaveCount(0);
});

test('meetings and activities of an opportunity can be searched', async ({ page }) => {
  await openOpportunity(page);
  for (const [name, title, search, found] of [
    ['meeting', 'Reuniones', 'contrato', 'Revisión del contrato'],
    ['activity', 'Actividades', 'honorarios', 'Correo'],
  ] as const) {
    await page.getByRole('button', { name: title }).click();
    await expect(rowsOf(page, name)).toHaveCount(3);
    await page.locator(`app-${name} ion-searchbar input`).fill(search);
    await expect(rowsOf(page, name)).toHaveCount(1);
    await expect(rowsOf(page, name)).toContainText(found);
    await page.goBack();
    await expect(rowsOf(page, name)).toHaveCount(0);
  }
});

test('a firm sees who voted on its services and who looked at them', async ({ page }) => {
  await signIn(page);
  await page.goto('/crm-social');
  const people = rowsOf(page, 'crm-social');
  await expect(people.first()).toBeVisible();
  await page.getByRole('button', { name: 'Ordenar' }).click();
  await page.getByRole('checkbox', { name: 'Primero los «no me gusta»' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(people.first()).toContainText('Le gusta: No');

  const service = (await people.first().locator('p').textContent())!.split(':')[1]!.trim();
  await page.locator('ion-searchbar input').fill(service);
  await expect(people.filter({ hasNotText: service })).toHaveCount(0);
  await page.locator('ion-segment-button', { hasText: 'Visitas' }).click();
  await expect(people).toHaveCount(12);
  await expect(people.filter({ hasText: service })).toHaveCount(12);
  await page.locator('ion-segment-button', { hasText: 'Votos' }).click();
  await expect(people.first()).toContainText('Le gusta: No');
});

test('an opportunity that is lost can be neither lost again nor changed', async ({ page }) => {
  await signIn(page);
  await page.goto('/crm');
  await rowsOf(page, 'crm').first().click();
  const view = page.locator('app-crm-view');
  await view.getByRole('button', { name: 'Acciones' }).click();
  await page.getByRole('button', { name: 'Perdida' }).click();
  await page.getByRole('radio', { name: 'Demasiado caro' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(view).toContainText('al 0 %');
  await expect(view.getByRole('button', { name: /Acciones|Editar/ })).toHaveCount(0);
});
