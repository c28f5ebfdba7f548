import type { Page } from '@playwright/test';
import { expect, signIn, test, textOf } from './test.ts';

const firms = (page: Page) => page.locator('app-lawfirms app-provider-card');
const record = (page: Page, kind = 'lawfirm') => page.locator(`app-${kind}-view`);

/** Opens the first firm of the list and gives its name. */
async function openFirm(page: Page): Promise<string> {
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  const card = firms(page).first();
  const name = await textOf(card.locator('.name'));
  await card.locator('.plain').click();
  await expect(record(page).getByRole('heading', { level: 1 })).toHaveText(name);
  return name;
}

test('a firm opens with what its card showed, then fills, and leads to its neighbours', async ({ page, server }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  await firms(page).first().waitFor();
  let answer = (): void => undefined;
  const asked = new Promise<void>((resolve) => (answer = resolve));
  await page.route(/partner\/view$/, async (route) => {
    await asked;
    await route.continue();
  });
  const name = await openFirm(page);
  await expect(record(page).locator('[aria-busy]')).toBeVisible();
  answer();
  await expect(record(page).getByText('Fundado el')).toBeVisible();
  await expect(record(page).locator('.pager .note')).toHaveText(/^1\/\d\d$/);

  await server.control({ fail: 500, only: '/app/' });
  await record(page).getByRole('button', { name: 'Siguiente' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await expect(record(page).getByRole('heading', { level: 1 })).toHaveText(name);
  await expect(record(page).locator('.pager .note')).toHaveText(/^1\//);
  await server.control();
  await record(page).getByRole('button', { name: 'Siguiente' }).click();
  await expect(record(page).locator('.pager .note')).toHaveText(/^2\//);
  await expect(record(page).getByRole('heading', { level: 1 })).not.toHaveText(name);
});

test('a like on the record shows on its card, where it can be taken back', async ({ page }) => {
  await signIn(page);
  await openFirm(page);
  const like = (where = record(page)) => where.getByRole('button', { name: /^Me gusta/ }).first();
  const votes = async (button = like()) =>
    [await button.getAttribute('aria-pressed'), Number(await textOf(button))] as const;
  const [pressed, count] = await votes();
  const after = pressed === 'true' ? ['false', count - 1] : ['true', count + 1];
  await like().click();
  await expect.poll(() => votes()).toEqual(after);
  await record(page).getByRole('button', { name: 'Volver' }).click();
  const card = like(firms(page).first());
  await expect.poll(() => votes(card)).toEqual(after);

  const saved = page.waitForResponse(/set_vote/);
  await card.click();
  await saved;
  await openFirm(page);
  await expect(record(page).getByText('Fundado el')).toBeVisible();
  await expect.poll(() => votes()).toEqual([pressed, count]);
});

test('a professional is followed from a firm; the firm gets a message, a chat, and is found on a map', async ({
  page,
}) => {
  await signIn(page);
  const name = await openFirm(page);
  await record(page).locator('ion-segment-button', { hasText: 'Profesionales' }).click();
  await record(page).locator('app-provider-card .plain').first().click();
  const follow = record(page, 'lawyer').locator('button[app-follow]').first();
  await follow.click();
  await expect(follow).toHaveText(/Siguiendo \(\d+\)/);
  await record(page, 'lawyer').getByRole('button', { name: 'Volver' }).click();

  await record(page).getByRole('button', { name: 'Contactar' }).click();
  const form = page.locator('app-contact-form');
  await expect(form.getByText(name)).toBeVisible();
  const send = form.getByRole('button', { name: 'Enviar' });
  await expect(send).toBeDisabled();
  await form.getByLabel('Asunto').fill('Consulta sobre un contrato');
  await form.getByLabel('Correo electrónico').fill('lucia@example.com');
  await form.getByLabel('Mensaje').fill('¿Pueden revisarlo esta semana?');
  await send.click();
  const sent = page.getByRole('alertdialog');
  await expect(sent).toContainText('Tu mensaje ha sido enviado');
  await sent.getByRole('button', { name: 'OK' }).click();
  await expect(form).toHaveCount(0);

  await record(page).getByRole('button', { name: 'Chat' }).click();
  const chat = page.locator('app-communication-messenger-chat');
  await expect(chat.locator('ion-title')).toHaveText(/\w+/);
  await chat.getByRole('button', { name: 'Volver' }).click();

  await record(page).getByRole('button', { name: 'Mapa' }).click();
  await expect(page.locator('app-maps-view .leaflet-marker-icon')).toBeInViewport();
  await expect(page.locator('app-maps-view .leaflet-popup')).toHaveText(/\w+/);
});

test('a firm that was seen shows without the server, any other can be tried again', async ({ page, server }) => {
  await signIn(page);
  await openFirm(page);
  await expect(record(page).locator('.pager .note')).toBeVisible();
  await record(page).getByRole('button', { name: 'Volver' }).click();
  await server.control({ fail: 'close' });
  await openFirm(page);
  await expect(record(page).getByText('Fundado el')).toBeVisible();
  await expect(record(page).getByRole('status')).toContainText('Sin actualizar desde');
  await record(page).getByRole('button', { name: 'Volver' }).click();

  const other = firms(page).nth(1);
  const name = await textOf(other.locator('.name'));
  await other.locator('.plain').click();
  await expect(record(page).getByRole('heading', { level: 1 })).toHaveText(name);
  const again = record(page).getByRole('button', { name: 'Intentar de nuevo' });
  await expect(again).toBeVisible();
  await server.control();
  await again.click();
  await expect(record(page).getByText('Fundado el')).toBeVisible();
});

test('a client proposes another price for an offer, then accepts it', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await page.goto('/my-offers');
  await page.getByText('OF0001').click();
  const [offer, form] = [page.locator('app-my-offers-view'), page.locator('app-contact-offer')];
  const negotiate = () => offer.getByRole('button', { name: 'Negociar la oferta' }).click();
  await negotiate();
  await expect(form.getByRole('heading', { level: 1 })).toContainText('$63.00 USD');
  await form.getByRole('button', { name: 'Proponer otro precio' }).click();
  const send = form.getByRole('button', { name: 'Enviar la propuesta' });
  await form.getByLabel('USD').fill('');
  await expect(send).toBeDisabled();
  await form.getByLabel('USD').fill('50');
  await form.getByLabel('Comentario').fill('¿Puede ser por 50?');
  await send.click();
  await expect(offer.locator('.head')).toContainText('$50.00');

  await negotiate();
  await expect(form.getByText('¿Puede ser por 50?')).toBeVisible();
  await form.getByRole('button', { name: 'Aceptar la oferta' }).click();
  await expect(form).toHaveCount(0);
  await negotiate();
  await expect(form.getByRole('button', { name: 'Proponer otro precio' })).toBeVisible();
  await expect(form.getByRole('button', { name: 'Aceptar la oferta' })).toHaveCount(0);
});
