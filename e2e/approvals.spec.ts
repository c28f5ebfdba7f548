import { back, choose, rows, tap } from './office-steps.ts';
import { expect, signIn, test, textOf } from './test.ts';

test('a request is filed, gets a file, and moves along its timeline', async ({ page }) => {
  test.slow();
  await signIn(page);
  await page.goto('/approval-dashboard');
  await page.getByRole('button', { name: 'Solicitudes de aprobación' }).click();
  const list = page.locator('app-approval-request');
  await tap(list, 'Nuevo');
  const editor = page.locator('app-approval-request-edit');
  await editor.locator('app-choice-field').click();
  await page.locator('ion-modal').getByText('Descuento de honorarios').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await editor.getByLabel('Descripción').fill('Un <b>10 %</b> por pronto pago');
  await tap(editor, 'Guardar');
  await expect(editor).toHaveCount(0);

  await expect(rows(list).first()).toContainText('Descuento de honorarios');
  await rows(list).first().click();
  const request = page.locator('app-approval-request-view');
  const timeline = request.locator('app-approval-timeline button');
  await expect(request).toContainText('Un <b>10 %</b> por pronto pago');
  await expect(timeline).toHaveText([/Lucía Andrade.*Pendiente/]);

  await tap(request, 'Más acciones');
  await page.getByText('Adjuntos').click();
  const files = page.locator('app-approval-attachment-page');
  const chooser = page.waitForEvent('filechooser');
  await tap(files, 'Adjuntar un archivo');
  await (await chooser).setFiles({ name: 'Carta.txt', mimeType: 'text/plain', buffer: Buffer.from('Estimada') });
  await expect(files.locator('ion-item')).toHaveText(['Carta.txt']);
  await tap(files, 'Aceptar');

  await timeline.click();
  await tap(page.locator('app-approval-view'), 'Aprobar');
  await expect(timeline).toHaveText([/Lucía Andrade.*Aprobad/, /Rafael Vega.*Pendiente/]);
});

test.describe('at a computer', () => {
  test.use({ hasTouch: false });

  test('an approver declines a step with a reason', async ({ page }) => {
    await signIn(page);
    await page.goto('/approval');
    const list = page.locator('app-approval');
    const step = page.locator('app-approval-view');
    const name = await textOf(rows(list).first().locator('h2'));
    await rows(list).first().click();
    await step.locator('app-approval-timeline button').first().click();
    await expect(step.nth(1)).toContainText('Control del presupuesto');
    await expect(step.nth(1).locator('ion-footer ion-button')).toHaveText(['Archivar']);
    await back(step.nth(1));

    await tap(step, 'Rechazar');
    await expect(page.getByRole('textbox', { name: 'Motivo del rechazo' })).toBeFocused();
    await page.keyboard.type('Dos días bastan');
    await tap(page.locator('ion-alert'), 'Confirmar');
    await expect(step).toHaveCount(0);
    await choose(page, 'Filtrar', 'Rechazada', 'Mis aprobaciones');
    await rows(list).filter({ hasText: name }).click();
    await expect(step).toContainText('Dos días bastan');
  });
});

test('a request is archived, restored, cancelled and deleted', async ({ page }) => {
  test.slow();
  await signIn(page);
  await page.goto('/approval-request');
  const list = page.locator('app-approval-request');
  const request = page.locator('app-approval-request-view');
  const row = rows(list).filter({ hasText: await textOf(rows(list).first().locator('.numbers .note')) });
  /** Each of them closes the request, and takes it out of the list as it is filtered. */
  const press = async (button: string, confirm?: string) => {
    await row.click();
    await tap(request, button);
    if (confirm) await tap(page.locator('ion-alert'), confirm);
    await expect(request).toHaveCount(0);
    await expect(row).toHaveCount(0);
  };

  await press('Archivar');
  await choose(page, 'Filtrar', 'Archivada');
  await press('Restaurar');
  await choose(page, 'Filtrar', 'Archivada');
  await press('Anular');
  await choose(page, 'Filtrar', 'Por aprobar', 'Cancelada');
  await press('Eliminar', 'Confirmar');
});
