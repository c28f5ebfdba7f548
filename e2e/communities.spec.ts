import { picture } from './office-steps.ts';
import { expect, signIn, test, textOf } from './test.ts';

test('the own profile is edited: what changed is sent, and shows', async ({ page, server }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByText('Mi perfil').click();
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
  for (const field of await editor.locator('app-picture-field').all()) {
    const chooser = page.waitForEvent('filechooser');
    await field.getByRole('button', { name: 'Galería' }).click();
    await (await chooser).setFiles(picture);
    await expect(field.locator('img')).toHaveAttribute('src', /^data:image\/jpeg/);
  }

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
    specialization_ids: [[6, false, [expect.any(Number), expect.any(Number)]]],
    image: expect.stringMatching(/^\/9j\//),
    background_image: expect.stringMatching(/^\/9j\//),
  });

  await expect(editor).toHaveCount(0);
  await expect(profile.getByText('Defiendo a quien alquila')).toBeVisible();
  await expect(profile.getByText('Herencias', { exact: true })).toBeVisible();
  await expect(profile.getByText('Teléfono')).toHaveCount(0);
  for (const place of ['app-my-profile .cover', 'app-my-profile app-profile-head app-picture', 'ion-menu .me']) {
    await expect(page.locator(`${place} img`)).toHaveAttribute('src', /base64,\/9j\//);
  }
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
  const followers = Number.parseInt(/\d+/.exec(await textOf(follow))![0]);
  await follow.click();
  await expect(cards.getByRole('button', { name: `Siguiendo (${followers + 1})` })).toBeVisible();

  const asked: string[] = [];
  page.on('request', (request) => asked.push(new URL(request.url()).pathname));
  await list.locator('ion-segment-button', { hasText: 'Siguiendo' }).click();
  await expect(cards).toHaveCount(1);
  await cards.getByRole('button', { name: 'Bennett Legal' }).click();
  const profile = page.locator('app-community-view');
  await expect(profile.getByRole('heading', { name: 'Bennett Legal Translations' })).toBeVisible();
  const wall = page.waitForRequest('**/app/wall');
  await profile.locator('ion-segment-button', { hasText: 'Muro' }).click();
  expect((await wall).postDataJSON()).toMatchObject({
    params: { page: 1, news: 'wall', wall_id: expect.any(Number) as unknown },
  });
  await profile.locator('ion-segment-button', { hasText: 'Información' }).click();
  await expect(profile.locator('wall-tab')).toBeHidden();
  await profile.locator('ion-segment-button', { hasText: 'Muro' }).click();
  await expect(profile.locator('wall-tab')).toBeVisible();
  expect(asked.filter((path) => /search\/follow|app\/wall/.test(path))).toEqual([
    '/website/app/search/follow',
    '/app/wall',
  ]);

  await page.getByRole('button', { name: 'Volver' }).last().click();
  await cards.getByRole('button', { name: /^Siguiendo/ }).click();
  await list.locator('ion-segment-button', { hasText: 'Siguiendo' }).click();
  await expect(cards).toHaveCount(0);
  await expect(list.getByText('No se encontró nada')).toBeVisible();
});

test('a lawyer is shared on the own wall, once', async ({ page, server }) => {
  await signIn(page, 'cliente@example.com');
  await page.goto('/lawyers');
  await page.locator('app-provider-card .plain').first().click();
  const name = await textOf(page.locator('app-lawyer-view').getByRole('heading', { level: 1 }));
  await page.locator('app-lawyer-view').getByRole('button', { name: 'Compartir' }).click();
  const own = page.getByRole('button', { name: 'En mi muro' });
  const alert = page.getByRole('alertdialog');

  await server.control({ fail: 500, only: '/website_wall/share' });
  await own.click();
  await expect(alert).toContainText('Puede que ya se haya guardado');
  await alert.getByRole('button', { name: 'OK' }).click();
  await expect(alert).toHaveCount(0);
  await server.control();
  await own.click();
  await expect(alert).toContainText('Ya está en tu muro');
  await alert.getByRole('button', { name: 'OK' }).click();

  await page.goto('/tab1');
  await expect(page.locator('app-tab1 app-post-card').first().locator('.body')).toContainText(name);
});

test('whom to follow is chosen in both lists and saved at once', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await page.goto('/tab3');
  const profile = page.locator('app-tab3');
  await profile.locator('ion-segment-button', { hasText: 'Siguiendo' }).click();
  const edit = profile.getByRole('button', { name: 'Editar' });
  await expect(edit).toBeVisible(); // until then the rows are those of the profile
  const before = await textOf(profile.locator('ion-item').first());
  await edit.click();

  const chooser = page.locator('app-orvane-community-select');
  const row = (name: string) => chooser.locator('button.plain', { hasText: name });
  await chooser.locator('ion-segment-button', { hasText: 'Siguiendo' }).click();
  await row(before).click();
  await expect(row(before)).toHaveAttribute('aria-pressed', 'false');
  await chooser.locator('ion-segment-button', { hasText: 'Comunidades' }).click();
  await chooser.getByRole('searchbox').fill('Bennett Legal Trans');
  await expect(chooser.locator('button.plain')).toHaveCount(1);
  await row('Bennett Legal').click();
  const sent = page.waitForRequest('**/website/app/toggle_follow');
  await chooser.getByRole('button', { name: 'Guardar' }).click();
  expect((await sent).postDataJSON()).toMatchObject({ params: { ids: [expect.any(Number), expect.any(Number)] } });
  await expect(chooser).toHaveCount(0);
  await expect(profile.locator('ion-item', { hasText: 'Bennett Legal' })).toBeVisible();
  await expect(profile.locator('ion-item', { hasText: before })).toHaveCount(0);

  const ids = Array.from({ length: 40 }, (_, index) => 150 + index); // more than the server gives at once
  await page.request.post('/website/app/toggle_follow', { data: { params: { ids } } });
  await page.goto('/tab3');
  await profile.locator('ion-segment-button', { hasText: 'Siguiendo' }).click();
  await expect(profile.locator('ion-item')).toHaveCount(20);
  await profile.locator('ion-item').last().scrollIntoViewIfNeeded();
  await expect(profile.locator('ion-item').nth(39)).toBeAttached();
});
