import type { Locator, Page } from '@playwright/test';
import { acknowledge, back, rows, segment, tap } from './office-steps.ts';
import { expect, signIn, stored, test, textOf } from './test.ts';

async function open(page: Page, tile: string): Promise<void> {
  await signIn(page);
  await page.goto('/purchases-dashboard');
  await page.getByRole('button', { name: tile }).click();
}

/** Fills the editor's vendor, user and planned date, and opens a line with a product that is counted in kilos. */
async function writeRequest(page: Page): Promise<Locator> {
  const editor = page.locator('app-quotations-purchases-edit');
  const choose = async (field: string, list: string, option: string) => {
    await editor.locator('app-choice-field', { hasText: field }).click();
    await page.locator(list).getByText(option).click();
    await expect(page.locator(list)).toHaveCount(0);
  };
  await tap(page.locator('app-quotations-purchases'), 'Nuevo');
  await choose('Proveedor', 'app-selector-client', 'Café de Altura');
  await choose('Asignado a', 'ion-modal', 'Aurelio Iturbe');
  await editor.getByLabel('Fecha prevista').first().fill('2040-03-05T21:30'); // the next day in UTC
  await tap(editor, 'Añadir una línea');
  await choose('Producto', 'app-selector-product', 'Café de altura en grano');
  return editor;
}

test('a request for quotation is written, changed, confirmed, locked, unlocked and cancelled', async ({ page }) => {
  await open(page, 'Solicitudes de presupuesto');
  const editor = await writeRequest(page);
  await editor.getByLabel('Cantidad').fill('2');
  await editor.getByLabel('Precio unitario').fill('53.5');
  await tap(editor.locator('ion-header'), 'Guardar');
  await expect(editor).toHaveCount(0);

  const requests = page.locator('app-quotations-purchases');
  await rows(requests).filter({ hasText: '$107.00' }).click();
  const request = page.locator('app-quotations-purchases-view');
  await expect(request).toContainText('2040-03-05 09:30 PM');
  await tap(request, 'Editar');
  await editor.getByRole('button', { name: /^Editar: Café/ }).click();
  await editor.getByLabel('Cantidad').fill('4');
  await tap(editor.locator('ion-header'), 'Guardar');
  await expect(request).toContainText('$214.00');
  await segment(request, 'Productos');
  await expect(rows(request)).toContainText('IVA 0 % en compras');
  await tap(request, 'Confirmar pedido');
  await expect(request.locator('.head')).toContainText('Pedido de compra');
  await expect(request).toContainText('Aurelio Iturbe');
  const name = await textOf(request.locator('h1'));

  await page.goto('/orders-purchases');
  await rows(page.locator('app-orders-purchases')).filter({ hasText: name }).click();
  const order = page.locator('app-orders-purchases-view');
  await tap(order, 'Bloquear');
  await expect(order.locator('.head')).toContainText('Finalizado');
  await expect(order.getByRole('button', { name: 'Editar' })).toHaveCount(0);
  await tap(order, 'Desbloquear');
  await tap(order, 'Anular');
  await expect(order.locator('.head')).toContainText('Cancelado');
});

test('a request written without the server waits on the phone, and arrives once', async ({ page, server }) => {
  await open(page, 'Solicitudes de presupuesto');
  await back(await writeRequest(page)); // the phone has seen vendors, users and products
  await stored(page, 'supplier_taxes_id');
  const list = page.locator('app-quotations-purchases');
  const before = Number((await textOf(list.locator('.count'))).split('/')[1]);

  await server.control({ fail: 'close', only: '/web/' });
  const editor = await writeRequest(page);
  await editor.getByLabel('Precio unitario').fill('214');
  await tap(editor.locator('ion-header'), 'Guardar');
  await acknowledge(page, 'esperan en este teléfono');
  await expect(list.locator('app-waiting-writes')).toContainText('1 cambio espera');

  await server.control();
  await page.goto('/orders-purchases');
  await tap(page.locator('app-waiting-writes'), 'Enviar');
  await expect(page.locator('app-waiting-writes')).toHaveText('');
  await page.goto('/quotations-purchases');
  await expect(list.locator('.count')).toContainText(`/ ${before + 1}`);
  await expect(rows(list).first()).toContainText('$214.00');
});

test('an order leads to its agreement and to its bills; agreements are browsed by their states', async ({ page }) => {
  await open(page, 'Acuerdos de compra');
  const agreements = page.locator('app-purchase-requisition');
  await expect(agreements.locator('h2.group').first()).toContainText('Confirmado');
  await rows(agreements).first().click();
  const agreement = page.locator('app-purchase-requisition-view');
  await expect(agreement).toContainText('Tipo de acuerdo');
  const name = await textOf(agreement.locator('h1'));
  await tap(agreement, 'Siguiente');
  await expect(agreement.locator('h1')).not.toHaveText(name);

  await page.goto('/orders-purchases');
  const orders = page.locator('app-orders-purchases');
  await rows(orders).first().click();
  const order = page.locator('app-orders-purchases-view');
  await order.getByRole('button', { name: 'Acuerdo de compra' }).click();
  await expect(agreement.locator('h1')).toHaveText(name);
  await segment(agreement, 'Productos');
  await expect(rows(agreement).first()).toContainText('Cantidad pedida: 8');
  await back(agreement);
  await back(order);

  await rows(orders).filter({ hasText: 'PRO-218' }).click(); // it comes in parts
  await order.getByRole('button', { name: 'Facturas 2' }).click();
  await expect(rows(page.locator('app-invoices'))).toHaveCount(2);
});

test('a product leads to its orders, stock and moves, and a link to the product', async ({ page }) => {
  await open(page, 'Productos');
  const products = page.locator('app-product');
  await products.getByRole('searchbox').fill('libro de actas');
  await expect(rows(products)).toHaveCount(1);
  await rows(products).click();
  const product = page.locator('app-product-view');
  const purchases = product.getByRole('button', { name: 'Compras' });
  const count = Number(await textOf(product.locator('ion-badge').first()));
  await purchases.click();
  await expect(rows(page.locator('app-orders-purchases'))).toHaveCount(count);
  await back(page.locator('app-orders-purchases'));
  for (const [row, list] of [
    ['Ventas', 'app-sales-orders'],
    ['Existencias', 'app-inventory-valuation'],
    ['Movimientos', 'app-stock-moves'],
  ] as const) {
    await product.getByRole('button', { name: row }).click();
    await expect(rows(page.locator(list)).first()).toBeVisible();
    await back(page.locator(list));
  }

  await page.goto('/communication-notification');
  await page.getByRole('button', { name: 'quedan pocas unidades' }).click();
  await expect(product.locator('h1')).toContainText('Tóner');
  await expect(product.locator('ion-badge').first()).toHaveText(/[1-9]/);
});
