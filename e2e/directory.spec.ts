import type { Page, Route } from '@playwright/test';
import { choose } from './office-steps.ts';
import { expect, signIn, stored, test, textOf } from './test.ts';

const cards = (page: Page) => page.locator('app-provider-card').locator('visible=true');
const names = (page: Page) => cards(page).locator('.name').allTextContents();
const again = (page: Page) => page.getByRole('button', { name: 'Intentar de nuevo' });
const count = (page: Page) => page.locator('.count').locator('visible=true');

async function openChoice(page: Page, field: string): Promise<void> {
  const choice = page.locator('app-choice-field', { hasText: field });
  await expect(choice.locator('ion-select')).not.toHaveClass(/select-disabled/); // its options may follow another choice
  await choice.click();
}

/** Chooses values of one field of the filter window. */
async function pick(page: Page, field: string, ...values: string[]): Promise<void> {
  await openChoice(page, field);
  for (const value of values)
    await page.locator('app-choice-window').getByRole('button', { name: value, exact: true }).click();
  await page.locator('app-choice-window').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('app-choice-window')).toHaveCount(0);
}

test('firms are read page by page, and are still there behind a record and another tab', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  await expect(count(page)).toHaveText(/1 - 10 \/ \d\d/);
  await cards(page).last().scrollIntoViewIfNeeded();
  await expect(count(page)).toHaveText(/1 - 20 \/ \d\d/);

  const asked: string[] = [];
  page.on('request', (request) => /step=10(&|$)/.test(request.postData() ?? '') && asked.push(request.url()));
  const [name = ''] = await names(page);
  await cards(page).first().getByRole('button', { name }).click();
  const firm = page.locator('app-lawfirm-view');
  await expect(firm.getByRole('heading', { name })).toBeVisible();
  await page.getByRole('tab', { name: 'Muro' }).click();
  await page.getByRole('tab', { name: 'Bufetes' }).dblclick(); // the second tap does not leave the record
  await expect(firm.getByRole('heading', { name })).toBeVisible();
  await firm.locator('ion-back-button').click();
  await expect(cards(page)).toHaveCount(20);
  expect(asked).toEqual([]);
});

test('professionals are searched, ordered and grouped', async ({ page }) => {
  await signIn(page);
  await page.goto('/lawyers');
  await choose(page, 'Ordenar', 'Nombre, de la Z a la A');
  await expect(async () => {
    const shown = await names(page);
    expect(shown.length).toBeGreaterThan(1);
    expect(shown).toEqual([...shown].sort((a, b) => b.localeCompare(a, 'es')));
  }).toPass();

  await page.getByRole('searchbox').pressSequentially('ibarra ');
  await page.getByRole('searchbox').press('Enter');
  await expect(cards(page).filter({ hasNotText: 'Ibarra' })).toHaveCount(0);
  await expect(cards(page).first()).toContainText('Ibarra');
  await expect(page.getByRole('searchbox')).toHaveValue('ibarra '); // for the next word
  await page.getByRole('searchbox').fill('nadie se llama así');
  await expect(page.getByText('Prueba con otra búsqueda o quita algún filtro.')).toBeVisible();
  await page.getByRole('button', { name: 'Borrar la búsqueda' }).click();

  await choose(page, 'Agrupar', 'Bufete');
  const groups = page.getByRole('heading', { level: 2, name: /\(\d+\)$/ });
  const firm = (await groups.first().locator('.text').textContent())!;
  await expect(cards(page).first()).toContainText(firm);
});

test('firms are filtered by place and speciality, and the choice is there again', async ({ page }) => {
  await signIn(page);
  await page.goto('/lawfirms');
  await expect(count(page)).toHaveText(/1 - 10 \/ \d\d/); // the first rows are drawn before the rest
  const all = (await count(page).textContent())!;
  const filter = page.getByRole('button', { name: /^Filtrar/ });
  const window = page.locator('app-list-filter');
  await filter.click();
  await pick(page, 'País', 'Costa Alta', 'Isla Calma');
  await openChoice(page, 'Estado');
  const state = page.locator('app-choice-window .option').first();
  const place = (await state.textContent())!.trim();
  await state.click();
  await page.locator('app-choice-window').getByRole('button', { name: 'Aceptar' }).click();
  await window.getByRole('button', { name: 'Filtrar' }).click();
  await expect(window).toHaveCount(0);
  await expect(count(page)).not.toHaveText(all);
  await expect(filter).toHaveText(/3/);

  await filter.click();
  await expect(window.locator('app-choice-field', { hasText: 'Estado' })).toContainText(place);
  await window.getByRole('button', { name: 'Limpiar' }).click();
  await expect(count(page)).toHaveText(all);
});

test('a like shows at once, and is taken back when it fails', async ({ page }) => {
  await signIn(page);
  await page.goto('/services');
  const like = cards(page)
    .first()
    .getByRole('button', { name: /^Me gusta/ });
  const likes = Number(await like.textContent());
  const saved = page.waitForResponse('**/votes/**');
  await like.click();
  await expect(like).toHaveText(String(likes + 1));
  await expect(like).toHaveAttribute('aria-pressed', 'true');
  await saved;

  const held = new Promise<Route>((resolve) => void page.route('**/votes/**', resolve));
  await like.click();
  await expect(like).toHaveText(String(likes));
  await (await held).fulfill({ status: 500 });
  await expect(like).toHaveText(String(likes + 1));
  await page.goto('/notary');
  await page.goto('/services');
  await expect(like).toHaveAttribute('aria-pressed', 'true');
});

test('without the server, lists show what was read before, and say so', async ({ page, server }) => {
  await signIn(page);
  await page.goto('/lawfirms');
  await expect(cards(page)).toHaveCount(10);
  await stored(page, await textOf(cards(page).first().locator('.name')));
  await server.control({ fail: 'close', only: '/app' });
  await page.goto('/notary-office');
  await expect(again(page)).toBeVisible();
  await page.goto('/lawfirms');
  await expect(cards(page)).toHaveCount(10);
  await expect(page.getByRole('status')).toContainText('Sin actualizar desde');
  await cards(page).last().scrollIntoViewIfNeeded();
  await expect(again(page)).toBeVisible();
  await server.control();
  await again(page).click();
  await expect(cards(page)).toHaveCount(20);
  await expect(page.getByRole('status')).toHaveCount(0);
});
