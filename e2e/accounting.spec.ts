/*
 * Walks through the accounting screens in a browser, from draft documents to posted entries and
 * the files printed from them. Each test signs in through `open`, then works on locators, which
 * are resolved anew at each use, so one constant such as `list` serves again after the page has
 * changed. Figures read early in a test are compared with later totals, so the steps within a test
 * cannot be reordered.
 */
import type { Locator, Page } from '@playwright/test';
import { acknowledge, downloaded, rows, tap } from './office-steps.ts';
import { expect, signIn, test, textOf } from './test.ts';

const totals = (list: Locator) => list.locator('ion-footer .amount');
const state = (record: Locator) => record.locator('.head .state');
/**
 * Whole cents make sums exact: "$1,234.56" gives 123456. The rounding is needed because a product
 * such as 1.15 * 100 falls just under 115 in floating point.
 */
const cents = (money: string) => Math.round(Number(money.replace(/[$,]/g, '')) * 100);

async function open(page: Page, address: string, ...tiles: string[]): Promise<void> {
  await signIn(page);
  await page.goto(address);
  for (const tile of tiles) await tap(page, tile);
}

/**
 * Waits until no modal is left on the page, so that the next step does not meet one that is still
 * closing. The field is found by part of its text, the option by its exact text.
 */
async function choose(form: Locator, field: string, option: string): Promise<void> {
  const window = form.page().locator('ion-modal');
  await form.locator('app-choice-field', { hasText: field }).click();
  await window.getByText(option, { exact: true }).click();
  await expect(window).toHaveCount(0);
}

test('an invoice is validated, its entry printed, and its journal refuses to cancel it', async ({ page }) => {
  await open(page, '/crm-module-dashboard', 'Facturas');
  const list = page.locator('app-invoices');
  // Read while the invoice is still a draft; after validation the total must have grown by exactly
  // its amount.
  const due = cents(await textOf(totals(list).first()));
  const amount = await textOf(rows(list).first().locator('.amount'));
  await rows(list).first().click();

  const invoice = page.locator('app-invoices-view');
  await tap(invoice, 'Validar');
  await expect(state(invoice)).toHaveText('Pendiente de pago');
  // Taken only after validation, and used below for the name of the printed file and to find the
  // invoice again under its client.
  const number = await textOf(invoice.locator('h1'));
  await invoice.getByRole('button', { name: 'Asiento contable' }).click();
  const entry = page.locator('app-journal-entries-view');
  const file = await downloaded(entry, 'Imprimir');
  expect(file.name).toBe(`${number.replace('/', '-')}.pdf`);
  // The first character, the currency sign, is cut off, so only the figure has to appear in the
  // printed text.
  expect(file.text).toContain(amount.slice(1));
  await tap(entry, 'Volver');

  await tap(invoice, 'Anular');
  await acknowledge(page, 'del diario «Facturas de clientes»');
  await expect(state(invoice)).toHaveText('Pendiente de pago');
  await tap(invoice, 'Volver');
  // Polled because the total is computed from text that may still be the old one just after going
  // back.
  await expect.poll(async () => cents(await textOf(totals(list).first()))).toBe(due + cents(amount));

  await page.goto('/client');
  await page.getByRole('searchbox').fill('Colegio Nuevo Mundo');
  await expect(rows(page.locator('app-client'))).toHaveCount(1);
  await rows(page.locator('app-client')).click();
  await page.getByRole('button', { name: 'Facturado' }).click();
  await expect(rows(list).first()).toContainText(number);
  // The line above has already waited for a row, so a count of zero here cannot come from a list
  // that is still empty.
  await expect(rows(list).filter({ hasNotText: 'Colegio Nuevo Mundo' })).toHaveCount(0);
});

test('a bill is validated, cancelled and reset; a payment to its vendor is recorded and posted', async ({ page }) => {
  await open(page, '/purchases-dashboard', 'Facturas de proveedor');
  const bills = page.locator('app-invoices');
  await expect(bills.locator('ion-footer')).toContainText(/A pagar\s*\$[1-9]/);
  await rows(bills).first().click();
  const bill = page.locator('app-invoices-view');
  // Each button is pressed in the state that the one before it produced, so the bill ends as a
  // draft again.
  for (const [button, after] of [
    ['Validar', 'Pendiente de pago'],
    ['Anular', 'Anulada'],
    ['Volver a borrador', 'Borrador'],
  ] as const) {
    await tap(bill, button);
    await expect(state(bill)).toHaveText(after);
  }
  await tap(bill, 'Volver');
  await tap(bills, 'Volver');

  await tap(page, 'Pagos a proveedores');
  await tap(page, 'Nuevo');
  const editor = page.locator('app-payment-edit');
  await choose(editor, 'Proveedor', 'Archivos Seguros');
  await choose(editor, 'Diario', 'Caja');
  await editor.getByLabel('Importe').fill('77.7');
  // The date also serves as the mark by which the new payment is picked out of the list below.
  await editor.getByLabel('Fecha del pago').first().fill('2040-03-05');
  await tap(editor, 'Guardar');
  await rows(page.locator('app-payment')).filter({ hasText: '2040-03-05' }).click();
  const payment = page.locator('app-payment-view');
  await tap(payment, 'Editar');
  await editor.getByLabel('Importe').fill('80');
  await tap(editor, 'Guardar');
  await expect(payment).toContainText('$80.00');
  await tap(payment, 'Validar');
  await expect(payment.locator('.head')).toContainText(/Contabilizado\s*PAGO\//);
  await expect(payment).toContainText('2040-03-05');
  // Once posted, the payment no longer offers the button that was used to change its amount above.
  await expect(payment.getByRole('button', { name: 'Editar' })).toHaveCount(0);
});

test('the dashboards lead to the books, and an entry that is posted shows in the reports', async ({ page }) => {
  test.slow();
  await open(page, '/accounting-dashboard');
  for (const [tile, dashboard, payments] of [
    ['CRM y ventas', 'app-accounting-sales-dashboard', 'Pagos de clientes'],
    ['Compras', 'app-accounting-purchases-dashboard', 'Pagos a proveedores'],
  ] as const) {
    await tap(page, tile);
    await tap(page.locator(dashboard), payments);
    await expect(page.locator('app-payment ion-title')).toHaveText(payments);
    await tap(page.locator('app-payment'), 'Volver');
    await tap(page.locator(dashboard), 'Volver');
  }
  await tap(page, 'Asientos contables');
  await rows(page.locator('app-journal-entries')).filter({ hasText: '$410.00' }).first().click();
  const entry = page.locator('app-journal-entries-view');
  await tap(entry, 'Contabilizar');
  await expect(state(entry)).toHaveText('Contabilizado');
  // The general ledger below is searched for this number, with 410.00 at the start of the line
  // after it.
  const number = await textOf(entry.locator('h1'));

  await page.goto('/financial-report-dashboard');
  // fourteen months of provisions, the last of them just posted
  const provisions = /Beneficios sociales[^]*5,740\.00/;
  for (const [tile, figures, chosen] of [
    ['Libro mayor', new RegExp(`${number}.*\\n\\$?410\\.00`)],
    ['Balance de comprobación', provisions],
    ['Balance general', provisions],
    ['Estado de resultados', provisions],
    ['Informe financiero', /Bancos\n\$?[1-9]/, 'Efectivo y cartera'],
  ] as const) {
    await tap(page, tile);
    const form = page.locator('app-office-editor');
    // Only the last report has a choice to make, and its file is then named after the chosen
    // option instead of the tile.
    if (chosen) await choose(form, tile, chosen);
    await form.getByLabel('Fecha de inicio').first().fill('2000-01-01');
    await form.getByLabel('Fecha de fin').first().fill('2100-01-01');
    const file = await downloaded(form, 'Descargar');
    expect(file.name).toBe(`${chosen ?? tile}.pdf`);
    expect(file.text).toMatch(figures);
    await tap(form, 'Volver');
    // The same locator serves for each report, so the old form has to be gone before the next tile
    // is tapped.
    await expect(form).toHaveCount(0);
  }
});
