import type { Page } from '@playwright/test';
import { choose, rows } from './office-steps.ts';
import { chooseIn, expect, signIn, test } from './test.ts';

const count = (page: Page) => page.locator('.count');
const total = (page: Page) => page.locator('ion-footer .amount').last();
const title = (page: Page, name: string) => page.getByRole('heading', { name, level: 1 });

async function open(page: Page, address: string, user?: string): Promise<void> {
  await signIn(page, user);
  await page.goto(address);
  await expect(rows(page).first()).toBeVisible();
}

test('opportunities are searched, ordered, filtered and read page by page', async ({ page, server }) => {
  test.slow();
  await open(page, '/crm-opportunity');
  await expect(count(page)).toHaveText(/1 - 25 \/ \d{3}/);
  await expect(rows(page).first()).not.toContainText('100 %');
  await choose(page, 'Ordenar', 'Mayor probabilidad'); // many tie: no page may bring one of them again
  await expect(rows(page).first()).toContainText('100 %');
  await expect(count(page)).toHaveText(/1 - 25 \/ \d{3}/); // the first rows are drawn before the rest
  await rows(page).last().scrollIntoViewIfNeeded();
  await expect(count(page)).toHaveText(/1 - 50 \/ \d{3}/);
  const all = await total(page).textContent();

  await choose(page, 'Ordenar', 'Mayor probabilidad', 'Mayor ingreso');
  const amounts = async () =>
    (await rows(page).locator('.amount').allTextContents()).map((text) => Number(text.replace(/[$,]/g, '')));
  const falling = (numbers: number[]) =>
    numbers.length > 1 && numbers.every((number, index) => !index || number <= numbers[index - 1]!);
  await expect.poll(async () => falling(await amounts())).toBe(true);

  await page.getByRole('searchbox').fill('marca');
  await expect(rows(page).first()).toContainText('Registro de marca');
  await expect(total(page)).not.toHaveText(all!);
  await choose(page, 'Filtrar', 'Mis oportunidades', 'Adjudicada');
  await page.getByRole('searchbox').fill('no existe');
  await expect(page.getByText('No se encontró nada.')).toBeVisible();
  await expect(page.getByText('Prueba con otra búsqueda o quita algún filtro.')).toBeVisible();
  await expect(total(page)).toHaveText('$0.00');
  await page.getByRole('searchbox').fill('');
  await choose(page, 'Filtrar', 'Mis oportunidades', 'Adjudicada');
  await expect(total(page)).toHaveText(all!);

  await server.control({ fail: 'close', only: '/web' });
  await page.reload();
  await page.goto('/crm-opportunity');
  await expect(page.getByRole('status')).toContainText('Sin actualizar desde');
  await expect(rows(page)).toHaveCount(25);
  await expect(page.getByRole('button', { name: 'Filtrar' })).toBeDisabled();
});

test('groups read their records when they are opened, and stay open behind a record', async ({ page }) => {
  await open(page, '/crm-opportunity');
  await choose(page, 'Agrupar', 'Equipo de ventas');
  const group = page.getByRole('button', { name: 'Ventas directas' });
  await expect(group).toContainText(/Probabilidad \d\d\.\d\d/);
  await expect(rows(page)).toHaveCount(0);
  await group.click();
  await expect(rows(page)).toHaveCount(25);
  const size = Number(/\((\d+)\)/.exec((await group.textContent())!)![1]);
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded();
    await expect(rows(page)).toHaveCount(size, { timeout: 500 });
  }).toPass();

  await rows(page).nth(1).click();
  await expect(page.locator('.pager')).toContainText(`2/${size}`);
  await page.getByRole('button', { name: 'Volver' }).last().click();
  await expect(rows(page)).toHaveCount(size);
});

test('an opportunity is read, edited, moved on, won and lost', async ({ page }) => {
  test.slow();
  await open(page, '/crm-opportunity');
  await page.getByRole('searchbox').fill('franquicia');
  await choose(page, 'Ordenar', 'Menor probabilidad');
  await expect(rows(page).first()).toContainText('Contrato de franquicia');
  await rows(page).first().click();
  const screen = page.locator('app-crm-opportunity-view');
  const head = screen.locator('.head');
  await expect(head).toContainText('Contrato de franquicia');
  const first = await head.textContent();
  await screen.getByRole('button', { name: 'Siguiente' }).click();
  await expect(head).not.toHaveText(first!);
  await screen.getByRole('button', { name: 'Anterior' }).click();
  await expect(head).toHaveText(first!);

  await screen.getByRole('button', { name: 'Editar' }).click();
  const editor = page.locator('app-crm-edit');
  await editor.getByLabel('Nombre').fill('');
  await editor.getByRole('button', { name: 'Guardar' }).click();
  await expect(editor.getByText('Este campo es necesario')).toBeVisible();
  await editor.getByLabel('Nombre').fill('Franquicia de cafeterías');
  await editor.getByLabel('Ingreso previsto').fill('4321');
  await editor.locator('input[type=date]').fill('2030-03-05');
  await chooseIn(editor, 'Cliente', 'Café Nómada');
  await editor.getByRole('button', { name: 'Guardar' }).click();
  await expect(head).toContainText('Franquicia de cafeterías');
  await expect(screen).toContainText('cafe.nomada@example.com'); // no more the former customer's
  await expect(head).toContainText('$4,321.00');
  await expect(screen).toContainText('05-03-2030');

  await screen.getByRole('button', { name: 'Más acciones' }).click();
  await page.getByText('Cambiar de etapa').click();
  await page.locator('ion-alert').getByText('Propuesta enviada').click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(head).toContainText('Propuesta enviada');
  await expect(head).toContainText('al 60 %');

  // the stage that it is in already is not written again: that would reset its probability
  const writes: string[] = [];
  page.on('request', (request) => request.postData()?.includes('"method":"write"') && writes.push(request.url()));
  await screen.getByRole('button', { name: 'Más acciones' }).click();
  await page.locator('ion-popover').getByText('Cambiar de etapa').click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();

  await screen.getByRole('button', { name: 'Ganada' }).click();
  await expect(head).toContainText('al 100 %');
  expect(writes).toEqual([]);
  await expect(screen.getByRole('button', { name: 'Editar' })).toHaveCount(0);

  await screen.getByRole('button', { name: 'Perdida' }).click();
  await page.locator('ion-alert').getByText('Demasiado caro').click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await expect(head).toContainText('al 0 %');
  await expect(head.locator('.state')).toHaveText('Perdida');
  await expect(screen.getByRole('button', { name: 'Presupuesto', exact: true })).toHaveCount(0);
});

test('messages on an opportunity are read and written', async ({ page }) => {
  await open(page, '/crm-opportunity');
  await rows(page).first().click();
  const screen = page.locator('app-crm-opportunity-view');
  await screen.locator('ion-segment-button', { hasText: 'Mensajes' }).click();
  await screen.getByRole('button', { name: 'Nuevo mensaje' }).click();
  const editor = page.locator('app-add-new-message');
  await expect(editor.getByLabel('Asunto')).not.toHaveValue(''); // the server's subject must not arrive amid the typing
  await editor.getByLabel('Asunto').fill('Documentos');
  await editor.getByLabel('Mensaje').fill('Falta <una> cédula');
  await editor.getByRole('button', { name: 'Aceptar' }).click();
  await expect(screen.locator('app-record-messages')).toContainText('Falta <una> cédula');

  const found = await page.request.post('/web/dataset/search_read', {
    data: { params: { model: 'mail.message', domain: [['subject', '=', 'Documentos']] } },
  });
  const { result } = (await found.json()) as { result: { records: [{ email_from: string; partner_ids: number[] }] } };
  expect.soft(result.records[0].email_from).toContain('lucia@example.com');
  expect(result.records[0].partner_ids).not.toEqual([]);
});

test('a new opportunity stands in the list that it was made in', async ({ page }) => {
  await open(page, '/crm-opportunity');
  await page.getByRole('button', { name: 'Nuevo', exact: true }).click();
  await page.getByLabel('Nombre').fill('Fusión de dos imprentas');
  await page.getByRole('button', { name: 'Guardar' }).click();
  await expect(rows(page).first()).toContainText('Fusión de dos imprentas');
});

test('a lead becomes an opportunity, which opens once', async ({ page }) => {
  await open(page, '/crm-lead');
  await page.getByRole('button', { name: 'Nuevo', exact: true }).click();
  await page.getByLabel('Nombre').fill('Herencia en el extranjero');
  await page.getByRole('button', { name: 'Guardar' }).click();
  await rows(page).filter({ hasText: 'Herencia en el extranjero' }).click();
  await expect(title(page, 'Herencia en el extranjero')).toBeVisible();
  await page.getByRole('button', { name: 'Convertir en oportunidad' }).click();

  await expect(page.locator('app-crm-opportunity-view')).toContainText('Herencia en el extranjero');
  await page.locator('app-crm-opportunity-view').getByRole('button', { name: 'Volver' }).click();
  await expect(page.locator('app-crm-opportunity-view')).toHaveCount(0);
  await expect(rows(page).first()).not.toContainText('Herencia en el extranjero');
});

test('a salesman sees the own opportunities', async ({ page }) => {
  await open(page, '/crm-opportunity', 'ventas@example.com');
  await expect(count(page)).toHaveText(/1 - 25 \/ \d\d$/);
  await choose(page, 'Agrupar', 'Vendedor');
  await expect(page.locator('app-group-title')).toHaveCount(1);
  await expect(page.locator('app-group-title')).toContainText('Tomás Ibarra');
});

test('customers and products open for a salesman, without the counts that are closed to him', async ({ page }) => {
  await open(page, '/client', 'ventas@example.com');
  await rows(page).first().click();
  const customer = page.locator('app-client-view');
  for (const own of [/^Oportunidades/, /^Ventas/])
    await expect(customer.getByRole('button', { name: own })).toBeVisible();
  await expect(customer.getByRole('button', { name: /^(Facturado|Compras)/ })).toHaveCount(0);

  await page.goto('/product');
  await rows(page).first().click();
  const product = page.locator('app-product-view');
  await expect(product.getByRole('button', { name: /^Ventas/ })).toBeVisible();
  await expect(product.getByRole('button', { name: /^Compras/ })).toHaveCount(0);
  await expect(page.locator('ion-alert')).toHaveCount(0);
});

test.describe('at a computer', () => {
  test.use({ hasTouch: false, locale: 'en-US' }); // whose own date fields begin with the month

  test('a date is typed with the day first, and one that does not exist is not saved', async ({ page }) => {
    await open(page, '/crm-opportunity');
    await rows(page).first().click();
    const screen = page.locator('app-crm-opportunity-view');
    await screen.getByRole('button', { name: 'Editar' }).click();
    const editor = page.locator('app-crm-edit');
    await editor.locator('app-date-field ion-input').click();
    await page.keyboard.press('Control+a');
    await page.keyboard.type('31/2/30');
    await editor.getByRole('button', { name: 'Guardar' }).click();
    await expect(editor.getByText('Escribe la fecha así')).toBeVisible();
    await editor.locator('app-date-field ion-input').click();
    await page.keyboard.press('Control+a');
    await page.keyboard.type('5/3/30');
    await editor.getByRole('button', { name: 'Guardar' }).click();
    await expect(screen).toContainText('05-03-2030');
  });
});
