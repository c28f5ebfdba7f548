import type { Page } from '@playwright/test';
import { acknowledge, rowsOf, tap } from './office-steps.ts';
import { expect, openPage, signIn, test, textOf } from './test.ts';

/** Taps a field, and a row of the page on which its record is picked. Answers the row's text. */
async function pick(page: Page, field: string, picker: 'client' | 'product', search?: string): Promise<string> {
  await page.locator('app-quotations-edit app-choice-field', { hasText: field }).click();
  const selector = page.locator(`app-selector-${picker}`);
  if (search) {
    await selector.locator('ion-searchbar input').fill(search);
    await selector.locator('ion-searchbar input').press('Enter');
  }
  const row = selector.locator('ion-item', { hasText: search }).first();
  const text = await textOf(row);
  await row.click();
  await expect(selector).toHaveCount(0);
  return text;
}

/** Without the wizard, which has a journey of its own. */
async function publishRequest(client: Page, category: string): Promise<void> {
  const post = async <T>(path: string, params: object): Promise<T> => {
    const reply = await client.request.post(path, { data: { jsonrpc: '2.0', method: 'call', params } });
    return ((await reply.json()) as { result: T }).result;
  };
  const search = { model: 'kexa.specialization', method: 'search', args: [[['name', '=', category]]], kwargs: {} };
  const ids = await post<number[]>('/web/dataset/call_kw', search);
  await post('/network/request', { description: 'Quiero adoptar.', category_id: ids[0], specialization_ids: ids });
}

test('a firm answers a request with an offer and reworks it; the client sees the new price', async ({
  page,
  browser,
  server,
}) => {
  test.slow();
  const client = await (await browser.newContext({ baseURL: server.url })).newPage();
  await signIn(client, 'cliente@example.com');
  await publishRequest(client, 'Derecho de familia');

  await page.bringToFront();
  await signIn(page);
  await page.goto('/crm-ordersnetwork');
  await rowsOf(page, 'crm-ordersnetwork').filter({ hasText: 'Carlos' }).first().click();
  await tap(page.locator('app-crm-ordersnetwork-view'), 'Hacer una oferta');
  await tap(page.locator('ion-action-sheet'), 'Hacer una oferta');

  const form = page.locator('app-quotations-renegotiate');
  await expect(form.getByRole('button', { name: 'Enviar la propuesta' })).toBeDisabled();
  await form
    .getByRole('button', { name: /^Editar: / })
    .first()
    .click();
  await form.getByLabel('Precio unitario').fill('777');
  await tap(form, 'Guardar');
  await form.getByRole('button', { name: 'Añadir una línea' }).click();
  await form.locator('app-choice-field', { hasText: 'Producto' }).click();
  await page.locator('ion-modal ion-searchbar input').fill('Café de altura');
  await page.locator('ion-modal').getByText('Café de altura').click();
  await form.getByLabel('Comentario para el cliente').fill('Incluye los gastos de notaría.');
  await tap(form, 'Enviar la propuesta');
  await expect(form).toHaveCount(0);

  const offer = page.locator('app-quotations-view');
  await offer.locator('ion-segment-button', { hasText: 'Productos' }).click();
  await expect(offer.locator('app-list-row').filter({ hasText: '$777.00' })).toHaveCount(1);
  await expect(offer.locator('app-list-row').filter({ hasText: 'Café' })).toContainText('kg');
  const name = await textOf(offer.locator('h1'));
  const total = await textOf(offer.locator('.head .amount'));

  await client.bringToFront();
  await client.goto('/my-offers');
  await expect(rowsOf(client, 'my-offers').filter({ hasText: name })).toContainText(total);
  await client.context().close();
});

test('a quotation of an opportunity is written, confirmed, invoiced and locked', async ({ page }) => {
  await signIn(page);
  await page.goto('/crm-opportunity');
  await rowsOf(page, 'crm-opportunity').first().click();
  const opportunity = page.locator('app-crm-opportunity-view');
  await tap(opportunity, 'Presupuesto');

  const editor = page.locator('app-quotations-edit');
  const customer = await pick(page, 'Cliente', 'client');
  await editor.locator('input[type=date]').fill('2040-03-05');
  await tap(editor, 'Añadir una línea');
  await pick(page, 'Producto', 'product', 'Bolígrafos');
  await editor.getByLabel('Cantidad').fill('2');
  await editor.getByLabel('Precio unitario').fill('50');
  await editor.getByLabel('Descuento').fill('10');
  await tap(editor.locator('app-line-editor'), 'Guardar');
  await expect(editor.locator('tbody')).toContainText('$90.00');
  await tap(editor, 'Añadir una línea'); // left untouched, it sells nothing
  await tap(editor.locator('ion-header'), 'Guardar');
  await expect(editor).toHaveCount(0);

  await opportunity.getByRole('button', { name: 'Presupuestos' }).click();
  await rowsOf(page, 'quotations').filter({ hasText: customer }).first().click();
  const quotation = page.locator('app-quotations-view');
  await expect(quotation).toContainText('05/03/2040');
  await expect(quotation).toContainText('$103.50'); // taxed by its own company only
  await tap(quotation, 'Anular');
  await expect(quotation.locator('.head')).toContainText('Cancelado');
  await tap(quotation, 'Volver a borrador');
  await tap(quotation, 'Confirmar');

  const order = page.locator('app-sales-orders-view');
  await tap(order, 'Facturar');
  await order.getByRole('button', { name: 'Facturas' }).click();
  await expect(rowsOf(page, 'invoices')).toHaveCount(1);
  await rowsOf(page, 'invoices').click();
  await expect(page.locator('app-invoices-view')).toContainText(customer);
  await expect(page.locator('app-invoices-view')).toContainText('$90.00');
  for (const name of ['app-invoices-view', 'app-invoices']) {
    await page.goBack();
    await expect(page.locator(name)).toHaveCount(0);
  }
  await expect(order.getByRole('button', { name: 'Facturar' })).toHaveCount(0);
  await tap(order, 'Bloquear');
  await expect(order.locator('.head')).toContainText('Finalizado');
  await expect(order.getByRole('button', { name: /Editar|Cancelar/ })).toHaveCount(0);
});

test('a quotation saved without the server waits through a new start, and arrives once; so does a change of it', async ({
  page,
  server,
}) => {
  await signIn(page);
  await page.goto('/quotations');
  const list = page.locator('app-quotations');
  const count = list.locator('.count');
  await expect(count).toContainText('/');
  const before = Number((await textOf(count)).split('/')[1]);
  await list.locator('app-page-bar ion-button').last().click();
  const customer = await pick(page, 'Cliente', 'client');

  await server.control({ fail: 'close', only: '/web/' });
  await tap(page.locator('app-quotations-edit ion-header'), 'Guardar');
  await acknowledge(page, 'esperan en este teléfono');
  await expect(page.locator('app-quotations-edit')).toHaveCount(0);

  await page.goto('/quotations');
  await expect(list.locator('app-waiting-writes')).toContainText('1 cambio espera');
  await server.control();
  await tap(list, 'Enviar');
  await expect(list.locator('app-waiting-writes')).toHaveText('');
  await expect(count).toContainText(`/ ${before + 1}`);
  await expect(rowsOf(page, 'quotations').first()).toContainText(customer);

  await rowsOf(page, 'quotations').first().click();
  const quotation = page.locator('app-quotations-view');
  await tap(quotation, 'Editar');
  await expect(page.locator('app-quotations-edit')).toContainText(customer);
  await server.control({ fail: 'close', only: '/web/' });
  await tap(page.locator('app-quotations-edit ion-header'), 'Guardar');
  await acknowledge(page, 'esperan en este teléfono');
  await tap(quotation, 'Confirmar');
  await acknowledge(page, 'sigue esperando');
  await server.control();
  await tap(quotation, 'Enviar');
  await expect(quotation.locator('app-waiting-writes')).toHaveText('');
});

test('a quotation can be edited without the server after something else was saved in another tab', async ({
  page,
  server,
}) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(page.getByRole('tab', { name: 'Inicio' })).toHaveAttribute('aria-selected', 'true');
  await openPage(page, 'QuotationsPage');
  await rowsOf(page, 'quotations').first().click();
  const quotation = page.locator('app-quotations-view');
  await expect(quotation.getByRole('button', { name: 'Editar' })).toBeEnabled();
  await page.getByRole('tab', { name: 'Muro' }).click();
  const comment = page.getByLabel('Escribe un comentario').first();
  await comment.fill('Gracias');
  await comment.press('Enter');
  await expect(comment).toHaveValue('');
  await server.control({ fail: 'close', only: '/web/' });
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await expect(quotation).toContainText('Sin actualizar desde');
  await tap(quotation, 'Editar');
  await expect(page.locator('app-quotations-edit')).toBeVisible();
});
