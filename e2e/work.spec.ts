import { readFile } from 'node:fs/promises';
import type { Locator, Page } from '@playwright/test';
import { acknowledge, rowsOf, segment } from './office-steps.ts';
import { expect, signIn, test } from './test.ts';

const screen = (page: Page, name: string) => page.locator(`app-${name}`);
const button = (place: Page | Locator, name: string) => place.getByRole('button', { name, exact: true });
const fact = (view: Locator, label: string) => view.locator('.pair', { hasText: label });

/** A tap counts once the last one is done with. */
async function tap(place: Locator, name: string): Promise<void> {
  await expect(place.page().locator('ion-loading')).toHaveCount(0);
  await button(place, name).and(place.locator(':not([disabled])')).click();
}

async function choose(form: Locator, label: string, options: string | string[]): Promise<void> {
  await form.locator('app-choice-field', { hasText: label }).locator('ion-select:not(.select-disabled)').click();
  const window = form.page().locator('app-choice-window');
  for (const option of [options].flat()) await button(window, option).click();
  if (Array.isArray(options)) await button(window, 'Aceptar').click();
  await expect(window).toHaveCount(0);
}

test('a new team gets a ticket, which is taken, led through its states and written on', async ({ page }) => {
  await signIn(page);
  await page.goto('/helpdesk');
  await tap(screen(page, 'helpdesk'), 'Nuevo');
  const team = screen(page, 'helpdesk-edit');
  await team.getByLabel('Equipo de soporte').fill('Cobranzas');
  await choose(team, 'Miembros', ['Camila Robles', 'Esteban Luna']);
  await tap(team, 'Guardar');
  await rowsOf(page, 'helpdesk').filter({ hasText: 'Cobranzas' }).click();

  await tap(screen(page, 'ticket'), 'Nuevo');
  const form = screen(page, 'ticket-edit');
  await form.getByLabel('Título').fill('Cuota de marzo');
  await choose(form, 'Equipo de soporte', 'Cobranzas');
  await choose(form, 'Responsable', 'Esteban Luna');
  await choose(form, 'Cliente', 'Ferretería Central');
  await tap(form, 'Guardar');
  await expect(rowsOf(page, 'ticket')).toHaveText([/Cuota de marzo \(#T\d+\).*Esteban Luna/]);
  await rowsOf(page, 'ticket').click();

  const ticket = screen(page, 'ticket-view');
  await tap(ticket, 'Tomar');
  await acknowledge(page, 'El ticket ahora es tuyo');
  await expect(fact(ticket, 'Responsable')).toContainText('Lucía Andrade');
  for (const [step, stage] of [
    ['Anular', 'Cancelado'],
    ['Volver a borrador', 'Nuevo'],
    ['Notificar', 'Abierto'],
    ['Revisar', 'En revisión'],
    ['Cerrar', 'Cerrado'],
    ['Reabrir', 'Abierto'],
  ] as const) {
    await tap(ticket, step);
    await expect(ticket.locator('.head .state')).toHaveText(stage);
  }

  await segment(ticket, 'Mensajes');
  await tap(ticket, 'Nuevo mensaje');
  const message = screen(page, 'add-new-message');
  await message.getByLabel('Mensaje').fill('Pagará el viernes');
  await tap(message, 'Aceptar');
  await expect(ticket.locator('app-record-messages')).toContainText('Pagará el viernes');
});

test('a project is made and gets its first task, which has no stage to go to', async ({ page }) => {
  await signIn(page);
  await page.goto('/project');
  await tap(screen(page, 'project'), 'Nuevo');
  const project = screen(page, 'project-edit');
  await project.getByLabel('Nombre del proyecto').fill('Compra del local');
  await project.getByLabel('Clave').fill('LOC');
  await choose(project, 'Tipo de proyecto', 'Interno');
  await choose(project, 'Supervisor', 'Camila Robles');
  await choose(project, 'Flujo de trabajo', 'Simple');
  await tap(project, 'Guardar');
  await rowsOf(page, 'project').filter({ hasText: 'Compra del local' }).click();

  await tap(screen(page, 'task'), 'Nuevo');
  const task = screen(page, 'task-edit');
  await task.getByLabel('Título').fill('Pedir el avalúo');
  await choose(task, 'Asignada a', 'Camila Robles');
  await tap(task, 'Guardar');
  await expect(rowsOf(page, 'task')).toHaveText([/LOC-1 Pedir el avalúo.*Camila Robles/]);
  await rowsOf(page, 'task').click();
  await tap(screen(page, 'task-view'), 'Cambiar etapa');
  const window = screen(page, 'task-change-state');
  await expect(window).toContainText('No hay etapas');
  await expect(button(window, 'Aceptar')).toBeDisabled();
});

test('a task is taken over, moved on, given a file and handed to a colleague', async ({ page }) => {
  await signIn(page);
  await page.goto('/project');
  await rowsOf(page, 'project').first().click();
  await rowsOf(page, 'task').first().click();
  const task = screen(page, 'task-view');
  await tap(task, 'Tomar');
  await acknowledge(page, 'La tarea ahora es tuya');
  await expect(task.locator('.head')).toContainText('Lucía Andrade');

  await tap(task, 'Cambiar etapa');
  await page.getByRole('radio', { name: 'En revisión' }).click();
  await tap(screen(page, 'task-change-state'), 'Aceptar');
  await expect(task.locator('.head .state')).toHaveText('En revisión');
  await expect(fact(task, 'Etiquetas').locator('.state')).toHaveText(['Societario', 'Con plazo legal']);

  await tap(task, 'Adjuntos');
  const files = screen(page, 'attachment-page');
  const chooser = page.waitForEvent('filechooser');
  await tap(files, 'Adjuntar un archivo');
  await (await chooser).setFiles({ name: 'Acta.txt', mimeType: 'text/plain', buffer: Buffer.from('Aprobado') });
  await expect(files.locator('ion-item')).toHaveCount(2);
  const download = page.waitForEvent('download');
  await tap(files, 'Acta.txt');
  expect(await readFile(await (await download).path(), 'utf8')).toBe('Aprobado');
  await tap(files, 'Aceptar');

  await tap(task, 'Reasignar');
  const window = screen(page, 'task-reassign');
  await choose(window, 'Responsable', 'Camila Robles');
  await window.getByLabel('Comentario').fill('Falta el anexo');
  await tap(window, 'Aceptar');
  await expect(task.locator('.head')).toContainText('Camila Robles');
  await segment(task, 'Mensajes');
  await expect(task.locator('app-record-messages')).toContainText('Falta el anexo');
});

test("tasks open from a ticket's link and from a customer's card", async ({ page }) => {
  await signIn(page);
  await page.goto('/helpdesk');
  await tap(screen(page, 'helpdesk'), 'Todos los tickets');
  await expect(screen(page, 'ticket').locator('.count')).toHaveText('1 - 25 / 28');
  await rowsOf(page, 'ticket').first().click();
  await fact(screen(page, 'ticket-view'), 'Fusión de Transportes').click();
  await expect(rowsOf(page, 'task')).toHaveCount(9);

  await page.goto('/client');
  await page.getByRole('searchbox').fill('Transportes Cordillera');
  await rowsOf(page, 'client').filter({ hasText: 'Transportes Cordillera' }).first().click();
  await fact(screen(page, 'client-view'), 'Tareas').click();
  await expect(rowsOf(page, 'task')).toHaveText([/FUS-4.*Lucía Andrade/, /FUS-8.*Lucía Andrade/]);
});

test('a project that was archived still opens from its task', async ({ page }) => {
  await signIn(page);
  const call = async (method: string, ...args: unknown[]) => {
    const data = { params: { model: 'project.project', method, args, kwargs: {} } };
    return ((await (await page.request.post('/web/dataset/call_kw', { data })).json()) as { result: unknown }).result;
  };
  const merger = await call('search', [['project_key', '=', 'FUS']]);
  expect(await call('write', merger, { active: false })).toBe(true);
  await page.goto('/task');
  await rowsOf(page, 'task').filter({ hasText: 'FUS-4' }).click();
  await fact(screen(page, 'task-view'), 'Proyecto').click();
  await expect(screen(page, 'project-edit').getByLabel('Nombre del proyecto')).toHaveValue(/Fusión/);
});

test('a user of projects sees those that are open to her, and of all tasks her own', async ({ page }) => {
  await signIn(page, 'camila.robles@example.com');
  await page.goto('/project');
  await expect(rowsOf(page, 'project')).toHaveCount(5);
  await expect(screen(page, 'project')).not.toContainText('Sucesión');
  await tap(screen(page, 'project'), 'Todas las tareas');
  await expect(rowsOf(page, 'task').first()).toBeVisible();
  await expect(rowsOf(page, 'task').filter({ hasNotText: 'Camila Robles' })).toHaveCount(0);
});
