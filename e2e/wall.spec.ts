import type { Locator, Page } from '@playwright/test';
import { picture } from './office-steps.ts';
import { expect, signIn, stored, test, textOf } from './test.ts';

const wall = (page: Page) => page.locator('app-tab1').last();
const posts = (page: Page) => wall(page).locator('app-post-card');
const comment = (where: Locator) => where.getByRole('textbox', { name: 'Escribe un comentario' });
const back = (page: Page) => page.getByRole('button', { name: 'Volver' }).last().click();

test('the wall opens first, reads on by itself, and its names lead to records and back to the same place', async ({
  page,
}) => {
  await signIn(page);
  await expect(posts(page)).toHaveCount(10);
  const deep = posts(page).nth(23);
  await expect(async () => {
    await posts(page).last().scrollIntoViewIfNeeded();
    await expect(deep).toBeAttached({ timeout: 500 });
  }).toPass();
  await deep.scrollIntoViewIfNeeded();
  const text = (await deep.locator('.body').textContent()) ?? '';

  await deep.getByRole('link').first().click();
  const author = page.locator('app-lawyer-view, app-lawfirm-view');
  await expect(author.getByRole('heading', { level: 1 })).toBeVisible();
  const read = page.waitForResponse('**/app/wall');
  await author.getByRole('button', { name: 'Volver' }).click();
  await read;
  await expect(deep.locator('.body')).toHaveText(text);
  await expect(deep.locator('.body')).toBeInViewport();
});

test('a post with text and pictures is published once and comes first', async ({ page, server }) => {
  await signIn(page, 'cliente@example.com');
  await wall(page).getByRole('button', { name: '¿Qué quieres compartir?' }).click();
  const send = page.getByRole('button', { name: 'Publicar' });
  await expect(send).toBeDisabled();
  await page.locator('app-wall-publish').getByRole('textbox').fill('Hoy firmé <mi> primer contrato\ny sigo en pie');
  for (const count of [1, 2]) {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Galería' }).click();
    await (await chooser).setFiles(picture);
    await expect(page.locator('app-wall-publish app-picture-strip img')).toHaveCount(count);
  }

  await server.control({ fail: 500, only: '/website_wall/wall/app/attachment/add' });
  await send.click();
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText('No se pudo subir una de las fotos');
  await alert.getByRole('button', { name: 'OK' }).click();
  await expect(alert).toHaveCount(0);
  await server.control();
  await send.click();

  const first = posts(page).first();
  await expect(first.locator('.body')).toHaveText('Hoy firmé <mi> primer contrato\ny sigo en pie', {
    useInnerText: true,
  });
  await expect(first.locator('app-picture-strip img')).toHaveCount(2);
  await expect(first.locator('app-picture-strip img').first()).toHaveAttribute('src', /^data:image\/jpeg/);

  await first.getByRole('button', { name: 'Opciones' }).click();
  await page.getByText('Eliminar publicación').click();
  await expect(posts(page).getByText('mi primer contrato')).toHaveCount(0);
  await expect(first.locator('.body')).toBeVisible();
});

test('comments and answers show on the post; what cannot be sent stays in the field', async ({ page, server }) => {
  await signIn(page);
  const post = posts(page).first();
  const counter = post.getByRole('button', { name: /^\d+ comentarios/i });
  const count = Number.parseInt(await textOf(counter));
  await server.control({ fail: 'close', only: '/website_mail' });
  await comment(post).fill('¿Puedo ir con mi hermana?');
  await comment(post).press('Enter');
  await expect(post.getByRole('alert')).toContainText('Puede que ya se haya guardado');
  await expect(comment(post)).toHaveValue('¿Puedo ir con mi hermana?');
  await server.control();
  await post.getByRole('button', { name: 'Enviar' }).click();
  await expect(comment(post)).toHaveValue('');
  await expect(counter).toHaveText(new RegExp(`^\\s*${count + 1}\\s`));
  await comment(post).press('Enter');

  await counter.click();
  const thread = page.locator('app-wall-comment');
  const mine = thread.locator('ion-content > ul > li').last();
  await expect(mine).toContainText('¿Puedo ir con mi hermana?');
  for (const [level, text] of ['Claro que sí', 'Allí estaremos'].entries()) {
    const at = level ? mine.locator('li') : mine;
    await at.getByRole('button', { name: 'Responder' }).first().click();
    await comment(at).fill(text);
    await comment(at).press('Enter');
    await expect(mine.locator('li').nth(level)).toContainText(text);
  }
  await expect(mine.locator('li li').getByRole('button')).toHaveCount(0);
  await back(page);
  await expect(counter).toHaveText(new RegExp(`^\\s*${count + 1}\\s`));
});

test('a like counts at once; a reported post is gone', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  const post = posts(page).nth(2);
  const text = await textOf(post.locator('.body'));
  const like = post.getByRole('button', { name: /^Me gusta/ });
  const [pressed, likes] = [await like.getAttribute('aria-pressed'), Number(await textOf(like))];
  await like.click();
  await expect(like).toHaveText(String(pressed === 'true' ? likes - 1 : likes + 1));

  const report = async () => {
    await post.getByRole('button', { name: 'Opciones' }).click();
    await page.getByText('Denunciar publicación').click();
  };
  const window = page.locator('app-wall-options-report');
  await report();
  await window.getByRole('button', { name: 'Cancelar' }).click();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(post.locator('.body')).toHaveText(text);
  await report();
  await expect(window.getByRole('button', { name: 'Enviar' })).toBeDisabled();
  await window.getByRole('button', { name: 'Información falsa' }).click();
  await window.getByRole('button', { name: 'Enviar' }).click();
  await expect(page.locator('ion-popover, ion-modal')).toHaveCount(0);
  await expect(wall(page).getByText(text)).toHaveCount(0);
});

test('without the server the wall shows what was read before, and says so', async ({ page, server }) => {
  await signIn(page);
  await expect(posts(page)).toHaveCount(10);
  await stored(page, '/app/wall');
  await server.control({ fail: 'close' });
  await page.reload();
  await expect(wall(page).getByRole('status')).toContainText('Sin actualizar desde');
  await expect(posts(page)).toHaveCount(10);
  await expect(wall(page).getByRole('button', { name: '¿Qué quieres compartir?' })).toBeVisible();

  await server.control();
  const signedIn = page.waitForResponse('**/authenticate');
  await page.getByRole('tab', { name: 'Inicio' }).click();
  await page.getByRole('tab', { name: 'Muro' }).click();
  expect((await signedIn).ok()).toBe(true);
  await expect(wall(page).getByRole('status')).toHaveCount(0);
});

test('a changed password ends at the sign-in page', async ({ page }) => {
  await signIn(page);
  await expect(posts(page)).toHaveCount(10);
  await page.route('**/web/session/app/authenticate', (route) =>
    route.fulfill({ json: { jsonrpc: '2.0', result: { uid: false } } }),
  );
  await page.reload();
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
});

test('a short request is sent with what was searched for and chosen', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await page.goto('/wall-whatdoyouwant');
  const form = page.locator('app-wall-whatdoyouwant');
  const send = form.getByRole('button', { name: 'Enviar' });
  await form.locator('app-choice-field', { hasText: 'Especialidades' }).click();
  const choices = page.locator('app-choice-window');
  await choices.getByRole('searchbox').fill('herenc');
  await choices.getByRole('button', { name: 'Herencias' }).click();
  await choices.getByRole('button', { name: 'Aceptar' }).click();
  await form.locator('app-choice-field', { hasText: 'Tipo de servicio' }).click();
  await choices.getByRole('button', { name: 'Contratos' }).click();
  await expect(send).toBeDisabled();
  await form.getByRole('textbox').fill('Quiero repartir la casa de mis abuelos');
  const sent = page.waitForRequest('**/network/order/');
  await send.click();
  const { params } = (await sent).postDataJSON() as { params: object };
  expect(params).toEqual({
    description: 'Quiero repartir la casa de mis abuelos',
    specialization_ids: [expect.any(Number)],
    service_id: expect.any(Number),
  });
  await expect(form).toHaveCount(0);
});
