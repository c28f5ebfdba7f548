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
