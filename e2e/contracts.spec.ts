import type { Locator } from '@playwright/test';
import { back, choose, downloaded, tap } from './office-steps.ts';
import { chooseIn, expect, openPage, signIn, test } from './test.ts';

const fact = (screen: Locator, label: string) => screen.locator('app-info-rows ion-item', { hasText: label });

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
  await expect(rows.first()).not.toContainText(/\d:\d\d/); // its days have no time

  await tap(list, 'Nuevo');
  await tap(editor, 'Guardar');
  await expect(editor.getByText('Este campo es necesario').locator('visible=true')).toHaveCount(5);
  await editor.locator('ion-input input').first().fill('Arbitraje comercial');
  await editor.getByLabel('Referencia').fill('CT-200');
  await chooseIn(editor, 'Cliente *', 'Agua Clara');
  await chooseIn(editor, 'Tipo de proyecto *', 'Litigio');
  await editor.locator('[type=date]').last().fill('2060-03-01');
  await editor.getByLabel('Horas contratadas').fill('10');
  await editor.getByLabel('Costo por hora').fill('42,5');
  await tap(editor, 'Guardar');

  await rows.filter({ hasText: 'Arbitraje comercial' }).click();
  await expect(view).toContainText('01/03/2060');
  await expect(view).toContainText('$425.00');
  await tap(view, 'Iniciar proyecto');
  await expect(view.locator('.head .state')).toHaveText('En curso');
  await tap(view, 'Finalizar');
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

  expect((await downloaded(view, 'Imprimir')).text).toContain('Contrato CT-101');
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
  await choose(page, 'Filtrar', 'Borrador');
  await expect(rows).not.toHaveCount(25);

  await rows.first().click();
  const state = view.locator('.head .state');
  await view.getByRole('button', { name: 'Anular' }).click();
  await expect(state).toHaveText('Anulada');
  await view.getByRole('button', { name: 'borrador' }).click();
  await expect(state).toHaveText('Borrador');

  await tap(view, 'Editar');
  await chooseIn(editor, 'Vendedor', 'Rafael Vega');
  await tap(editor, 'Guardar');
  await expect(fact(view, 'Vendedor')).toContainText('Rafael Vega');

  await tap(view, 'Validar');
  await expect(state).toHaveText('Pendiente de pago');
  await expect(view.locator('ion-footer ion-button')).toHaveText([/Anular/]);
  const number = (await view.locator('h1').textContent())!.trim();
  await back(view);
  await choose(page, 'Filtrar', 'Borrador');
  await list.getByRole('searchbox').fill(number);
  await expect(rows).toHaveText([new RegExp(number)]);
});
