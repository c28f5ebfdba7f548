import type { Page } from '@playwright/test';
import { enter, expect, openPage, signIn, test } from './test.ts';

const messenger = (page: Page) => page.locator('app-communication-messenger');
const segment = (page: Page, name: string) =>
  messenger(page).locator('ion-segment-button', { has: page.getByRole('tab', { name }) });
const row = (page: Page, name: string) => messenger(page).locator('ion-item', { hasText: name });
const chat = (page: Page) => page.locator('app-communication-messenger-chat');
const messages = (page: Page) => chat(page).locator('.message');
const line = (page: Page) => chat(page).getByRole('textbox', { name: 'Escribe un mensaje' });
const back = (page: Page) => page.getByRole('button', { name: 'Volver' }).last().click();

async function openMessenger(page: Page, user?: string): Promise<void> {
  await signIn(page, user);
  await page.getByRole('tab', { name: 'Mensajes' }).click();
  await expect(segment(page, 'Chats')).toBeVisible();
}

test('closing a search for somebody brings the other contacts back', async ({ page }) => {
  await openMessenger(page);
  await segment(page, 'Contactos').click();
  await messenger(page).getByRole('button', { name: 'Buscar' }).click();
  await page.getByRole('searchbox').fill('Paredes');
  await expect(messenger(page).locator('ion-item').filter({ hasNotText: 'Paredes' })).toHaveCount(0);
  await expect(row(page, 'Carlos Paredes')).toBeVisible();
  await messenger(page).getByRole('button', { name: 'Cerrar' }).click();
  await expect(messenger(page).locator('ion-item.row').filter({ hasNotText: 'Paredes' }).first()).toBeVisible();
});

test('two people talk, and what was read counts no more', async ({ page, browser, server }) => {
  test.slow();
  await openMessenger(page);
  await expect(row(page, 'Carlos Paredes')).toContainText('2');
  await expect(row(page, 'Carlos Paredes')).toContainText('Tengo la cédula');
  const menu = page.getByRole('button', { name: /^Menú/ }).locator('visible=true');
  await expect(menu).toHaveText('6');
  await row(page, 'Carlos Paredes').click();
  await expect(messages(page).last()).toContainText('Tengo la cédula');

  const other = await (await browser.newContext({ baseURL: server.url })).newPage();
  await openMessenger(other, 'cliente@example.com');
  await row(other, 'Lucía Andrade').click();
  await expect(messages(other)).toHaveCount(4);

  await line(page).fill('Traiga <ambos>, por favor');
  await chat(page).getByRole('button', { name: 'Emojis' }).click();
  await chat(page).getByRole('button', { name: '🤝' }).click();
  await line(page).press('Enter');
  await expect(line(page)).toHaveValue('');
  await expect(messages(other).last()).toContainText('Traiga <ambos>, por favor🤝');
  await line(other).fill('Así lo haré');
  await chat(other).getByRole('button', { name: 'Enviar' }).click();
  await expect(messages(page).last()).toContainText('Así lo haré');
  await expect(messages(page)).toHaveCount(6);
  await expect(messages(page).last()).toBeInViewport();

  await back(page);
  await expect(row(page, 'Carlos Paredes')).toContainText('Así lo haré');
  await expect(row(page, 'Carlos Paredes').locator('ion-badge')).toHaveCount(0);
  await expect(menu).toHaveText('4');
  await other.context().close();
});

test('the newest conversation stands first, but no row moves while the list is in view', async ({
  page,
  browser,
  server,
}) => {
  await page.route('**/mail/client_action', (route) => route.abort());
  await openMessenger(page);
  await expect(messenger(page)).toContainText('Revisa tu conexión');
  await page.unroute('**/mail/client_action');
  await messenger(page).getByRole('button', { name: 'Intentar de nuevo' }).click();
  const names = messenger(page).locator('app-chat-row .name');
  await expect(names).toHaveText(['Emma Bennett', 'Carlos Paredes', 'Rafael Vega', 'Rosario Cevallos']);

  const other = await (await browser.newContext({ baseURL: server.url })).newPage();
  await openMessenger(other, 'cliente@example.com');
  await row(other, 'Lucía Andrade').click();
  await line(other).fill('¿Me oye?');
  await line(other).press('Enter');
  await other.context().close();
  await expect(row(page, 'Carlos Paredes')).toContainText('¿Me oye?');
  await expect(names).toHaveText([/Emma/, /Carlos/, /Rafael/, /Rosario/]);

  await page.getByRole('tab', { name: 'Muro' }).click();
  await page.getByRole('tab', { name: 'Mensajes' }).click();
  await expect(names).toHaveText([/Carlos/, /Emma/, /Rafael/, /Rosario/]);
});

test('a conversation rests on its newest message, and older ones come in above', async ({ page }) => {
  await openMessenger(page);
  await row(page, 'Rafael Vega').click();
  await expect(messages(page).last()).toContainText('Sí, en la sala pequeña');
  await expect(messages(page).last()).toBeInViewport();
  await expect(messages(page)).toHaveCount(20);
  const shown = messages(page).filter({ hasText: '¿Y el hermano que no contestaba?' });
  await shown.scrollIntoViewIfNeeded();
  await expect(messages(page)).toHaveCount(34);
  await expect(shown).toBeInViewport();
  await expect(messages(page).first()).toContainText('entró un caso nuevo');

  await line(page).fill('Gracias');
  await line(page).press('Enter');
  await expect(messages(page).filter({ hasText: 'Con gusto. Quedo pendiente.' })).toBeInViewport();
});

test('a message whose answer was lost is not sent twice; one that was not sent can be sent again', async ({ page }) => {
  await openMessenger(page);
  await row(page, 'Carlos Paredes').click();
  await expect(messages(page)).toHaveCount(4);
  let lost: 'the message' | 'the answer' | undefined = 'the message';
  await page.route('**/web/dataset/call_kw*', async (route) => {
    if (!lost || !route.request().postData()?.includes('message_post')) return route.fallback();
    if (lost === 'the answer') await route.fetch();
    await route.abort();
  });
  const write = async (text: string) => {
    await line(page).fill(text);
    await line(page).press('Enter');
  };
  const again = chat(page).getByRole('button', { name: 'Intentar de nuevo' });
  await write('Mejor no');
  await expect(again).toBeVisible();
  lost = undefined;
  await chat(page).getByRole('button', { name: 'Eliminar' }).click();
  await expect(again).toHaveCount(0);
  lost = 'the message';
  await write('Voy ahora');
  await expect(again).toBeVisible();
  lost = 'the answer';
  const broken = page.waitForEvent('requestfailed', (request) => !!request.postData()?.includes('Llamo luego'));
  await write('Llamo luego');
  await broken;
  await expect(messages(page).filter({ hasText: 'Llamo luego' })).toHaveCount(1);
  lost = undefined;
  await again.first().click();
  await expect(again).toHaveCount(0);
  await expect(chat(page).getByLabel('Enviando')).toHaveCount(0);

  await back(page);
  await row(page, 'Carlos Paredes').click();
  await expect(messages(page)).toHaveCount(6);
  await expect(messages(page).last()).toContainText('Voy ahora');
});

test('what could not be sent is still there after the app was closed, and goes with the sign-out', async ({ page }) => {
  await openMessenger(page);
  await row(page, 'Carlos Paredes').click();
  await page.route('**/web/dataset/call_kw*', (route) =>
    route.request().postData()?.includes('message_post') ? route.abort() : route.fallback(),
  );
  const again = chat(page).getByRole('button', { name: 'Intentar de nuevo' });
  for (const text of ['Voy ahora', 'Llamo luego']) {
    await line(page).fill(text);
    await line(page).press('Enter');
  }
  await expect(again).toHaveCount(2);

  await page.reload();
  await page.getByRole('tab', { name: 'Mensajes' }).click();
  await row(page, 'Carlos Paredes').click();
  await expect(again).toHaveCount(2);
  await page.unroute('**/web/dataset/call_kw*');
  await again.last().click();
  await expect(again).toHaveCount(1);
  await expect(messages(page)).toHaveText([/./, /./, /./, /./, /Llamo luego/, /Voy ahora/]);

  await back(page);
  await page.getByRole('button', { name: /^Menú/ }).locator('visible=true').click();
  await page.getByRole('button', { name: 'Salir' }).click();
  await enter(page, 'lucia@example.com');
  await page.getByRole('tab', { name: 'Mensajes' }).click();
  await row(page, 'Carlos Paredes').click();
  await expect(messages(page)).toHaveText([/./, /./, /./, /./, /Llamo luego/]);
});

test('a channel is made, and others are invited, found out and taken out', async ({ page }) => {
  await openMessenger(page);
  await segment(page, 'Canales').click();
  await messenger(page).getByRole('button', { name: 'Nuevo canal' }).click();
  const window = page.locator('app-channel-create-modal');
  await expect(window.getByRole('button', { name: 'Crear' })).toBeDisabled();
  await window.getByLabel('Nombre del canal').fill('Licitación del puerto');
  await window.getByRole('button', { name: 'Crear' }).click();
  await expect(chat(page).getByText('Aún no hay mensajes')).toBeVisible();

  const members = page.locator('app-channel-add-members');
  await chat(page).getByRole('button', { name: 'Miembros' }).click();
  await expect(members.locator('ion-item')).toHaveText(['Lucía Andrade']);
  await members.locator('app-choice-field').click();
  await page.getByRole('searchbox').fill('ines');
  await page.getByRole('button', { name: 'Inés Villacís' }).click();
  await page.locator('app-choice-window').getByRole('button', { name: 'Aceptar' }).click();
  await members.getByRole('button', { name: 'Confirmar' }).click();
  await expect(members).toHaveCount(0);

  await chat(page).getByRole('button', { name: 'Miembros' }).click();
  const guest = members.locator('ion-item-sliding', { hasText: 'Inés Villacís' });
  await guest.evaluate((sliding: HTMLIonItemSlidingElement) => sliding.open('end'));
  await guest.getByText('Eliminar').click();
  await expect(members.locator('ion-item')).toHaveText(['Lucía Andrade']);
  await members.getByRole('button', { name: 'Cancelar' }).click();

  await back(page);
  await expect(row(page, 'Licitación del puerto')).toBeVisible();
  await messenger(page).getByRole('button', { name: 'Buscar' }).click();
  await expect(page.getByRole('searchbox')).toBeFocused();
  await page.keyboard.type('english');
  await expect(messenger(page).locator('ion-item')).toHaveText([/Legal English/]);
  await row(page, 'Legal English').click();
  await expect(messages(page)).toHaveCount(1);
});

test('a channel that was made and not joined is not made again; one that may have been joined is listed', async ({
  page,
}) => {
  await openMessenger(page);
  await segment(page, 'Canales').click();
  let lost: 'the request' | 'the answer' | undefined = 'the request';
  await page.route('**/web/dataset/call_kw*', async (route) => {
    if (!lost || !route.request().postData()?.includes('channel_join')) return route.fallback();
    if (lost === 'the answer') await route.fetch();
    lost = undefined;
    await route.abort();
  });
  const ok = page.getByRole('alertdialog').getByRole('button', { name: 'OK' });
  const create = page.locator('app-channel-create-modal').getByRole('button', { name: 'Crear' });
  const begin = () => messenger(page).getByRole('button', { name: 'Nuevo canal' }).click();
  await begin();
  await page.getByLabel('Nombre del canal').fill('Licitación del puerto');
  await create.click();
  await ok.click();
  await begin();
  await expect(page.getByLabel('Nombre del canal')).toHaveValue('Licitación del puerto');
  await create.click();
  await expect(chat(page).getByText('Aún no hay mensajes')).toBeVisible();
  await back(page);
  await expect(row(page, 'Licitación del puerto')).toHaveCount(1);

  lost = 'the answer';
  await messenger(page).getByRole('button', { name: 'Buscar' }).click();
  await row(page, 'Legal English').click();
  await ok.click();
  await expect(messenger(page).getByRole('heading', { name: 'Canales' })).toBeVisible();
  await expect(row(page, 'Legal English')).toBeVisible();
});

test('the older messenger begins a chat, and finds it though the answer was lost', async ({ page }) => {
  await signIn(page);
  await page.goto('/messenge');
  await page.locator('ion-segment-button', { has: page.getByRole('tab', { name: 'Chats' }) }).click();
  await page.getByRole('button', { name: 'Nuevo mensaje' }).click();
  await page.getByRole('searchbox').fill('Camila');
  await page.route('**/web/dataset/call_kw*', async (route) => {
    if (!route.request().postData()?.includes('"method":"create"')) return route.fallback();
    await route.fetch();
    await route.abort();
  });
  await page.locator('app-selector-client').getByText('Camila Robles').first().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await page.getByText('Camila Robles, Lucía Andrade').click();
  await page.getByRole('textbox', { name: 'Escribe un mensaje' }).fill('¿Tienes un momento?');
  await page.keyboard.press('Enter');
  await expect(page.locator('app-message .message.mine')).toContainText('¿Tienes un momento?');
});

test('a notification opens its record and is read then', async ({ page }) => {
  await signIn(page);
  await page.getByRole('button', { name: /^Menú/ }).locator('visible=true').click();
  const bell = page.getByRole('button', { name: /^Notificaciones/ });
  await expect(bell).toHaveText('3');
  await bell.click();
  const list = page.locator('app-communication-notification');
  await expect(list.locator('ion-item')).toHaveCount(25);
  const words = list.locator('app-written', { hasText: 'Valentina' }).first();
  await words.click({ trial: true }); // the page has come to rest
  const { x, y } = (await words.boundingBox())!;
  await page.mouse.move(x + 1, y + 10);
  await page.mouse.down();
  await page.mouse.move(x + 99, y + 10);
  await page.mouse.up();
  expect(await page.evaluate(() => getSelection()?.toString())).toContain('Valentina'); // to be copied: the row stays closed
  await words.click();
  const firm = page.locator('app-lawfirm-view');
  await expect(firm.getByRole('heading', { name: 'Andrade & Vega Abogados' })).toBeVisible();
  await firm.getByRole('button', { name: 'Volver' }).click();
  await expect(list.getByRole('button', { name: /^No leída/ })).toHaveCount(2);
  await list.locator('ion-item').last().scrollIntoViewIfNeeded();
  await expect(list.locator('ion-item')).toHaveCount(36);

  await list.getByRole('button', { name: 'Marcar como leídas' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(list.getByRole('button', { name: /^No leída/ })).toHaveCount(0);
});

test('a firm’s record and its service lead to a chat with those who run it', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await page.goto('/lawfirms');
  await page.locator('app-provider-card .name').first().click();
  await page.locator('app-lawfirm-view').getByRole('button', { name: 'Chat' }).click();
  await line(page).fill('Hola');
  await line(page).press('Enter');
  await expect(messages(page)).toHaveCount(2);

  await openPage(page, 'ServiceViewPage', { data: { id: 1 } });
  await page.locator('app-service-view').getByRole('button', { name: 'Chat' }).click();
  await expect(chat(page).locator('ion-title').last()).toHaveText('Lucía Andrade'); // nobody reads for her firm
});
