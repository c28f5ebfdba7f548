import type { Page } from '@playwright/test';
import { expect, openPage, signIn, test } from './test.ts';

async function addAccount(page: Page, name: string, server: string, user: string, password = 'demo'): Promise<void> {
  await page.getByRole('button', { name: 'Añadir una cuenta' }).click();
  const form = page.locator('app-add-instances');
  await form.getByLabel('Nombre').fill(name);
  await form.getByLabel('Servidor').fill(server);
  await form.getByLabel('Usuario').fill(user);
  await form.getByLabel('Contraseña', { exact: true }).fill(password);
  await form.getByRole('button', { name: 'Guardar' }).click();
}

async function expectUser(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.locator('ion-menu')).toContainText(name);
}

test('keep two server accounts and switch between them', async ({ page, server }) => {
  test.slow(); // three ways through the sign-in
  await signIn(page);
  await page.goto('/muti-instance');
  await addAccount(page, 'Ventas', `${server.url}/`, 'ventas@example.com');
  await addAccount(page, 'Cliente', `${server.url}/`, 'cliente@example.com');
  const accounts = page.locator('app-muti-instance ion-item');
  await expect(accounts).toContainText(['Cliente', 'Ventas']);

  // an account that its server refuses is not kept, and the present one goes on
  await addAccount(page, 'Falsa', `${server.url}/`, 'ventas@example.com', 'wrong');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await expect(accounts).toHaveCount(2);

  await accounts.filter({ hasText: 'Ventas' }).click();
  await expectUser(page, 'Tomás Ibarra');

  await page.goto('/muti-instance');
  await accounts.filter({ hasText: 'Ventas' }).click({ trial: true }); // the page has come to rest
  const ventas = (await accounts.filter({ hasText: 'Ventas' }).boundingBox())!;
  await page.mouse.move(ventas.x + 300, ventas.y + 30);
  await page.mouse.down();
  await page.mouse.move(ventas.x + 100, ventas.y + 30, { steps: 5 });
  await page.mouse.up();
  await page.getByRole('button', { name: 'Eliminar' }).click();
  await expect(accounts).toContainText(['Cliente']);
  await expect(accounts).toHaveCount(1);
  await accounts.click();
  await expectUser(page, 'Carlos Paredes');
});

test('write a message on a record to the people it suggests and one more', async ({ page }) => {
  await signIn(page);
  await page.goto('/crm-opportunity');
  await page.locator('app-crm-opportunity app-list-row').first().click();
  await page.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await page.getByRole('button', { name: 'Nuevo mensaje' }).click();

  const message = page.locator('app-add-new-message');
  const recipients = message.locator('app-choice-field');
  await expect(recipients).toContainText('@example.com');
  await recipients.click();
  const choice = page.locator('app-choice-window');
  await choice.getByRole('searchbox').pressSequentially('tomas ');
  await choice.getByRole('button', { name: 'Tomás Ibarra' }).click();
  await choice.getByRole('button', { name: 'Aceptar' }).click();
  await expect(recipients).toContainText('Tomás Ibarra');
  await message.getByLabel('Mensaje').fill('Si el plazo < 3 días:\nllámame');
  await message.getByRole('button', { name: 'Aceptar' }).click();

  await expect(message).toHaveCount(0);
  await expect(page.locator('app-record-messages')).toContainText('Si el plazo < 3 días:');
});

test('a click beside a window and Escape leave a half-written message alone', async ({ page }) => {
  await page.setViewportSize({ width: 1200, height: 900 });
  await signIn(page);
  await openPage(page, 'CrmOpportunityPage');
  await page.locator('app-crm-opportunity app-list-row').first().click();
  await page.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await page.getByRole('button', { name: 'Nuevo mensaje' }).click();
  const message = page.locator('app-add-new-message');
  const recipients = message.locator('app-choice-field');
  await message.getByLabel('Mensaje').click();
  await page.keyboard.type('Ya casi');
  await recipients.click();
  const choice = page.locator('app-choice-window');
  await choice.getByRole('button', { name: 'Tomás Ibarra' }).click();
  await page.keyboard.press('Escape');
  await page.mouse.click(30, 450);
  await choice.getByRole('button', { name: 'Aceptar' }).click();
  await expect(recipients).toContainText('Tomás Ibarra');
  await page.keyboard.press('Escape');
  await page.mouse.click(30, 450);
  await expect(message.getByLabel('Mensaje')).toHaveValue('Ya casi');
  await message.getByRole('button', { name: 'Cancelar' }).click();
  await expect(message).toHaveCount(0);
});
