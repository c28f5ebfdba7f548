import type { Page, Route } from '@playwright/test';
import { enter, expect, sessionOf, signIn, test } from './test.ts';

const alert = (page: Page) => page.getByRole('alertdialog');

test('a refused password, a broken server and a missing one each have their own message', async ({ page, server }) => {
  await page.goto('/');
  const failures = [
    { text: 'El usuario o la contraseña no son correctos.', password: 'wrong' },
    { text: 'El servidor tuvo un problema.', control: { fail: 500 } },
    { text: 'No se pudo iniciar sesión.', control: { fail: 'close' as const } },
  ];
  for (const { text, password = 'demo', control } of failures) {
    await server.control({ ...control, only: '/web/session' });
    await enter(page, 'lucia@example.com', password);
    await expect(alert(page)).toContainText(text);
    await alert(page).getByRole('button', { name: 'OK' }).click();
  }
  await server.control();
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
});

test('signing out leads back to the sign-in page and leaves nothing readable behind', async ({ page }) => {
  await signIn(page);
  const session = await sessionOf(page);
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.getByRole('heading', { name: 'Lucía Andrade' })).toBeVisible();
  await page.getByRole('button', { name: 'Salir' }).click();
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
  const left = await page.evaluate(async () => {
    const rows: unknown[] = [document.cookie, { ...localStorage }];
    for (const { name = '' } of await indexedDB.databases()) {
      const db = await new Promise<IDBDatabase>((resolve, reject) => {
        const open = indexedDB.open(name);
        open.onsuccess = () => resolve(open.result);
        open.onerror = () => reject(open.error!);
      });
      for (const store of db.objectStoreNames) {
        const all = db.transaction(store).objectStore(store).getAll();
        rows.push(await new Promise((resolve) => (all.onsuccess = () => resolve(all.result))));
      }
    }
    return JSON.stringify(rows);
  });
  expect(left).not.toContain('demo"');
  expect(left).not.toContain('Andrade');
  expect(left).not.toContain(session);
  await page.reload();
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
});

test('a new client signs up, is signed in at once, and sees no back office', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Crear cuenta' }).click();
  const submit = page.locator('app-signup').getByRole('button', { name: 'Crear cuenta' });
  await page.getByLabel('Nombre y apellidos').fill('Rosa Peñaherrera');
  await page.locator('app-signup').getByLabel('Contraseña', { exact: true }).fill('una clave larga');
  await page.getByLabel('Correo electrónico').fill('rosa@example.com');
  await expect(submit).toBeDisabled();
  await page.locator('app-signup ion-checkbox').click();
  await submit.click();
  await expect(page.getByRole('tab', { name: 'Muro' })).toBeVisible();
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.getByRole('heading', { name: 'Rosa Peñaherrera' })).toBeVisible();
  await expect(page.getByText('Mi perfil')).toBeVisible();
  await expect(page.getByText('Gestión')).toBeHidden();
});

test('the link of a reset mail sets a new password, also for somebody signed in and after lost answers', async ({
  page,
  server,
}) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Olvidé mi contraseña' }).click();
  await page.getByLabel('Correo electrónico').fill('cliente@example.com');
  await page.route('**/web/app/reset_password', (route) => route.abort(), { times: 1 });
  const send = () => page.getByRole('button', { name: 'Enviar enlace' }).click();
  await send();
  await expect(alert(page)).toContainText('inténtalo de nuevo');
  await alert(page).getByRole('button', { name: 'OK' }).click();
  await send();
  await expect(alert(page)).toContainText('Te enviamos un correo');
  await alert(page).getByRole('button', { name: 'OK' }).click();
  const [mail] = await server.mails();
  await signIn(page, 'cliente@example.com');
  await server.control({ fail: 500, only: '/web/app/token_user', times: 1 });
  await page.goto(new URL(mail!.link, server.url).pathname + new URL(mail!.link, server.url).search);
  await alert(page).getByRole('button', { name: 'OK' }).click();
  await page.getByLabel('Contraseña', { exact: true }).last().fill('otra clave');
  await page.getByLabel('Repite la contraseña').fill('otra clave');
  const lose = (route: Route) => route.fetch().then(() => route.abort());
  await page.route('**/web/app/reset_password', lose, { times: 1 });
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('app-reset-password')).toHaveCount(0);
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByText('Mi perfil').click();
  await expect(page.locator('app-my-profile').getByRole('heading', { name: 'Carlos Paredes' })).toBeVisible();
});

test('a reset link that is worth nothing stays until its alert is answered', async ({ page }) => {
  await page.goto('/web/reset_password?token=old');
  await alert(page).getByRole('button', { name: 'OK' }).hover();
  await expect(page.locator('app-reset-password')).toBeVisible();
  await alert(page).getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('app-reset-password')).toHaveCount(0);
});

test('somebody enters with an account of a social network', async ({ page }) => {
  await page.route('**/oauth/providers', async (route) => {
    const { result } = (await (await route.fetch()).json()) as { result: object[] };
    await route.fulfill({ json: { result: [{ name: false }, ...result] } }); // a provider may lack its name
  });
  await page.addInitScript(() => Object.assign(window, { ORVANE_SOCIAL_APPS: { google: {} } }));
  await page.goto('/');
  const google = page.getByRole('button', { name: 'Google' });
  await google.waitFor();
  await expect(page.getByRole('button', { name: 'Facebook' })).toHaveCount(0); // the build lacks its ids
  // a phone's bridge, for as long as the network is asked
  await page.evaluate(() => {
    const methods = ['initialize', 'login'].map((name) => ({ name, rtype: 'promise' }));
    const nativePromise = (_plugin: string, method: string) => {
      if (method === 'login') Object.assign(window, { Capacitor: undefined });
      return Promise.resolve({ result: { responseType: 'online', accessToken: { token: 'demo-token' } } });
    };
    const Capacitor = {
      isNativePlatform: () => true,
      isPluginAvailable: () => false, // Ionic asks for the keyboard's, and may do so only now
      nativePromise,
      PluginHeaders: [{ name: 'SocialLogin', methods }],
    };
    Object.assign(window, { Capacitor, androidBridge: {} });
  });
  await google.click();
  await expect(page.getByRole('tab', { name: 'Muro' })).toBeVisible();
});

test('each tab keeps its pages, and Back takes back what was done last', async ({ page }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByText('Empresas', { exact: true }).click();
  await page.getByRole('button', { name: 'Bufetes' }).click();
  await expect(page.getByRole('tab', { name: 'Bufetes' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Servicios' }).click();
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Bufetes' })).toHaveAttribute('aria-selected', 'true');
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Muro' })).toHaveAttribute('aria-selected', 'true');
});

test('a page opened by its address has a way into the app', async ({ page }) => {
  await page.goto('/term');
  await page.getByRole('button', { name: 'Volver' }).click();
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
});
