import type { Page } from '@playwright/test';
import { acknowledge, back, choose, rows, segment, tap } from './office-steps.ts';
import { expect, signIn, test, textOf } from './test.ts';

const tile = (page: Page, name: string) => page.locator('app-inventory').getByRole('button', { name });

test('the dashboard counts what its lists show as ready; a transfer is cancelled', async ({ page }) => {
  test.slow();
  await signIn(page);
  await page.goto('/inventory');
  for (const [name, address] of [
    ['Recepciones', 'receipts'],
    ['Órdenes de entrega', 'delivery-orders'],
    ['Transferencias internas', 'all-transfers'],
  ] as const) {
    await expect(tile(page, name).locator('ion-badge')).not.toHaveText('0');
    const ready = await textOf(tile(page, name).locator('ion-badge'));
    await tile(page, name).click();
    const list = page.locator(`app-${address}`);
    await choose(page, 'Filtrar', 'Lista');
    await expect(list.locator('.count')).toHaveText(new RegExp(`/ ${ready}\\s*$`));
    await back(list);
  }

  const all = await textOf(tile(page, 'Todas').locator('ion-badge'));
  await tile(page, 'Todas').click();
  const list = page.locator('app-all-transfers');
  await expect(list.locator('.count')).toContainText(`/ ${all}`);
  await choose(page, 'Filtrar', 'Borrador');
  await expect(rows(list)).toHaveCount(3);
  await rows(list).filter({ hasText: 'Muestras' }).click();
  const transfer = page.locator('app-inventory-view');
  await tap(transfer, 'Anular');
  await expect(transfer.locator('.head')).toContainText('Cancelada');
  await expect(transfer.locator('ion-footer')).toHaveCount(0);
  await back(transfer);
  await expect(rows(list)).toHaveCount(2);
});

test("a confirmed order's receipt is validated, and its goods are in stock; a partial one is left alone", async ({
  page,
}) => {
  test.slow();
  await signIn(page);
  await page.goto('/quotations-purchases');
  await rows(page.locator('app-quotations-purchases')).first().click();
  const order = page.locator('app-quotations-purchases-view');
  await tap(order, 'Confirmar pedido');
  await expect(order.locator('.head')).toContainText('Pedido de compra');
  const orderName = await textOf(order.locator('h1'));

  await page.goto('/inventory');
  const stock = page.locator('app-inventory-valuation');
  const value = async () => {
    await tile(page, 'Existencias').click();
    const total = await textOf(stock.locator('ion-footer .amount').nth(1));
    await back(stock);
    return Number(total.replace(/[$,]/g, ''));
  };
  const before = await value();

  await tile(page, 'Recepciones').click();
  const receipts = page.locator('app-receipts');
  const transfer = page.locator('app-inventory-view');
  await rows(receipts).filter({ hasText: 'Servidores del Valle' }).filter({ hasText: 'Disponible' }).first().click();
  await tap(transfer, 'Validar');
  await acknowledge(page, 'transferencia parcial');
  await expect(transfer.locator('.head')).toContainText('Disponible');
  await back(transfer);

  await rows(receipts).filter({ hasText: orderName }).click();
  await segment(transfer, 'Operaciones');
  await expect(rows(transfer).first()).toContainText('Hecho: --');
  await tap(transfer, 'Validar');
  await expect(transfer.locator('.head')).toContainText('Realizada');
  await expect(rows(transfer).first()).toContainText(/Hecho: \d/);
  const name = await textOf(transfer.locator('h1'));
  await back(transfer);
  await back(receipts);
  expect(await value()).toBeGreaterThan(before);

  await tile(page, 'Movimientos').click();
  await rows(page.locator('app-stock-moves')).first().click();
  await expect(page.locator('app-stock-moves-view')).toContainText(name);
  await expect(page.locator('app-stock-moves-view .head')).toContainText('Realizado');
});

test('a manager goes from the stock to its moves, and from a move to its stock', async ({ page }) => {
  await signIn(page);
  await page.goto('/inventory-valuation');
  const stock = page.locator('app-inventory-valuation');
  const total = await textOf(stock.locator('ion-footer .amount').nth(1));
  await choose(page, 'Agrupar', 'Ubicación');
  await expect(stock.locator('ion-footer .amount').nth(1)).toHaveText(total);
  const place = stock.getByRole('button', { name: 'Bodega/Recepción' });
  await expect(place).toContainText(/Cantidad [\d,]+\s*Valor \$/);
  await place.click();
  await rows(stock).first().click();
  const quant = page.locator('app-inventory-valuation-view');
  const name = await textOf(quant.locator('h1'));
  await segment(quant, 'Historial');
  await rows(quant).first().click();

  const move = page.locator('app-stock-moves-view');
  await expect(move).toContainText('Reposición de recepción');
  await segment(move, 'Existencias movidas');
  await rows(move).first().click();
  await expect(quant.nth(1).locator('h1')).toContainText(name.split(':')[0]!);
  await quant
    .nth(1)
    .getByRole('button', { name: /^Producto/ })
    .click();
  await expect(page.locator('app-product-view h1')).toContainText(name.split(':')[0]!);
});
