import { readFile } from 'node:fs/promises';
import type { Locator, Page } from '@playwright/test';
import { pdfText } from '../demo-server/drawing/pdf.ts';
import { chooseIn, expect, openPage, signIn, test } from './test.ts';

const back = (screen: Locator) => screen.locator('ion-back-button').click();
const press = (screen: Locator, name: string) => screen.getByRole('button', { name, exact: true }).click();
const fact = (screen: Locator, label: string) => screen.locator('app-info-rows ion-item', { hasText: label });

async function filter(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Filtrar' }).click();
  await page.getByRole('checkbox', { name, exact: true }).click();
  await press(page.locator('ion-alert'), 'Aceptar');
}

test('a contract is made and taken through its states; another leads to its work and its money', async ({ page }) => {
  await signIn(page);
  await page.goto('/erp-dashboard');
  await page.getByRole('button', { name: 'Contratos' }).click();
  const [list, editor, view] = ['', '-edit', '-view'].map((end) => page.locator(`app-contract${end}`)) as [
    Locator,
    Locator,
    Locator,
  ];
  const rows = list.locator('app-list-row');
  await expect(rows).toHaveCount(7);

  await press(list, 'Nuevo');
  await press(editor, 'Guardar');
  await expect(editor.getByText('Este campo es necesario').locator('visible=true')).toHaveCount(5);
  await editor.locator('ion-input input').first().fill('Arbitraje comercial');
  await editor.getByLabel('Referencia').fill('CT-200');
  await chooseIn(editor, 'Cliente *', 'Agua Clara');
  await chooseIn(editor, 'Tipo de proyecto *', 'Litigio');
  await editor.locator('[type=date]').last().fill('2060-03-01');
  await editor.getByLabel('Horas contratadas').fill('10');
  await editor.getByLabel('Costo por hora').fill('42,5');
  await press(editor, 'Guardar');

  await rows.filter({ hasText: 'Arbitraje comercial' }).click();
  await expect(view).toContainText('01/03/2060');
  await expect(view).toContainText('$425.00');
  await press(view, 'Iniciar proyecto');
  await expect(view.locator('.head .state')).toHaveText('En curso');
  await press(view, 'Finalizado');
  await expect(view.locator('.head .state')).toHaveText('Finalizado');
  await expect(view.locator('.head ion-button')).toHaveCount(0);
  await back(view);

  await rows.first().click();
  await expect(fact(view, 'Horas ejecutadas')).toContainText('122.50');
  for (const [label, screen] of [
    ['Facturas', 'app-invoices'],
    ['Pagos', 'app-payment'],
  ] as const) {
    const count = Number(await fact(view, label).locator('ion-badge').textContent());
    await fact(view, label).click();
    const found = page.locator(`${screen} app-list-row`);
    await expect(found).toHaveCount(count);
    await expect(found.filter({ hasText: 'Imprenta Quitumbe' })).toHaveCount(count);
    await back(page.locator(screen));
  }
  await fact(view, 'Proyectos').click();
  await expect(page.locator('app-task')).toContainText('Contestar la oposición');
  await back(page.locator('app-task'));

  const download = page.waitForEvent('download');
  await press(view, 'Imprimir');
  expect(pdfText(await readFile(await (await download).path()))).toContain('Contrato CT-101');
});

test("a customer's invoice is cancelled, reset, edited and validated", async ({ page }) => {
  await signIn(page);
  await openPage(page, 'InvoicePage');
  const [list, editor, view] = ['', '-edit', '-view'].map((end) => page.locator(`app-invoice${end}`)) as [
    Locator,
    Locator,
    Locator,
  ];
  const rows = list.locator('app-list-row');
  await expect(rows).toHaveCount(25);
  await filter(page, 'Borrador');
  await expect(rows).not.toHaveCount(25);

  await rows.first().click();
  const state = view.locator('.head .state');
  await view.getByRole('button', { name: 'Cancelar' }).click();
  await expect(state).toHaveText('Anulada');
  await view.getByRole('button', { name: 'borrador' }).click();
  await expect(state).toHaveText('Borrador');

  await press(view, 'Editar');
  await chooseIn(editor, 'Vendedor', 'Rafael Vega');
  await press(editor, 'Guardar');
  await expect(fact(view, 'Vendedor')).toContainText('Rafael Vega');

  await press(view, 'Validar');
  await expect(state).toHaveText('Pendiente de pago');
  await expect(view.locator('ion-footer ion-button')).toHaveText([/Cancelar/]);
  const number = (await view.locator('h1').textContent())!.trim();
  await back(view);
  await filter(page, 'Borrador');
  await list.getByRole('searchbox').fill(number);
  await expect(rows).toHaveText([new RegExp(number)]);
});
