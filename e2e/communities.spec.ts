import { expect, signIn, test } from './test.ts';

/** A picture of one colour, as somebody's gallery would hold it. */
const picture = { name: 'foto.png', mimeType: 'image/png', buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64') };

test('the own profile is edited: what changed is sent, and shows', async ({ page, server }) => {
  await signIn(page);
  await page.goto('/my-profile');
  const profile = page.locator('app-my-profile');
  await expect(profile.getByRole('heading', { name: 'Lucía Andrade' })).toBeVisible();
  await profile.getByRole('button', { name: 'Editar' }).click();

  const editor = page.locator('app-my-profile-edit');
  await editor.getByRole('textbox', { name: 'Descripción' }).fill('Defiendo a quien alquila');
  await editor.locator('ion-toggle', { hasText: 'Mostrar mi teléfono' }).click();
  await editor.locator('app-choice-field').click();
  const choices = page.locator('app-choice-window');
  await choices.getByRole('button', { name: 'Herencias' }).click();
  await choices.getByRole('button', { name: 'Aceptar' }).click();
  await expect(choices).toHaveCount(0);
  const cover = editor.locator('app-picture-field').last();
  const chooser = page.waitForEvent('filechooser');
  await cover.getByRole('button', { name: 'Galería' }).click();
  await (await chooser).setFiles(picture);
  await expect(cover.locator('img')).toHaveAttribute('src', /^data:image/);

  await server.control({ fail: 500, only: '/web/dataset' });
  const save = editor.getByRole('button', { name: 'Guardar' });
  await save.click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await server.control();
  const write = page.waitForRequest((request) => !!request.postData()?.includes('"write"'));
  await save.click();
  const { params } = (await write).postDataJSON() as { params: { args: [number[], object] } };
  expect(params.args[1]).toEqual({
    id: params.args[0][0],
    comment: 'Defiendo a quien alquila',
    visible_phone: false,
    specialization_ids: [[6, false, [expect.any(Number)]]],
    background_image: expect.stringMatching(/^\/9j\//),
  });

  await expect(editor).toHaveCount(0);
  await expect(profile.getByText('Defiendo a quien alquila')).toBeVisible();
  await expect(profile.getByText('Herencias', { exact: true })).toBeVisible();
  await expect(profile.getByText('Teléfono')).toHaveCount(0);
  await expect(profile.locator('app-profile-head .cover img')).toHaveAttribute('src', /background_image/);
});

test('a community is found, followed and opened; the followed ones have a list of their own', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await page.goto('/community');
  const list = page.locator('app-orvane-community');
  const cards = list.locator('app-community-card');
  await expect(cards).toHaveCount(20);
  await list.getByRole('searchbox').fill('Bennett Legal');
  await expect(cards).toHaveCount(1);
  const follow = cards.getByRole('button', { name: /^Seguir \(/ });
  const followers = Number.parseInt(/\d+/.exec(await follow.innerText())![0]);
  await follow.click();
  await expect(cards.getByRole('button', { name: `Siguiendo (${followers + 1})` })).toBeVisible();

  await list.locator('ion-segment-button', { hasText: 'Siguiendo' }).click();
  await expect(cards).toHaveCount(1);
  await cards.getByRole('button', { name: 'Bennett Legal' }).click();
  const profile = page.locator('app-community-view');
  await expect(profile.getByRole('heading', { name: 'Bennett Legal Translations' })).toBeVisible();
  const wall = page.waitForRequest('**/app/wall');
  await profile.locator('ion-segment-button', { hasText: 'Muro' }).click();
  expect((await wall).postDataJSON()).toMatchObject({ params: { page: 1, news: 'wall', wall_id: expect.any(Number) as number } });

  await page.getByRole('button', { name: 'Volver' }).last().click();
  await cards.getByRole('button', { name: /^Siguiendo/ }).click();
  await list.locator('ion-segment-button', { hasText: 'Siguiendo' }).click();
  await expect(cards).toHaveCount(0);
  await expect(list.getByText('No hay nada que mostrar')).toBeVisible();
});
