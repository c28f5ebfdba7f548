import { enter, expect, openPage, sessionOf, signIn, stored, test, textOf } from './test.ts';

const SIGN_IN = '**/web/session/app/authenticate';

/** Asks as somebody who has got hold of the session id. */
async function ask(server: string, session: string, path: string): Promise<unknown> {
  const headers = { 'Content-Type': 'application/json', 'X-Openerp-Session-Id': session };
  const answer = await fetch(server + path, { method: 'POST', headers, body: '{}' });
  return ((await answer.json()) as { result?: unknown }).result;
}

test('a session that has ended is renewed: at the start before anything is asked, later unnoticed', async ({
  page,
  server,
}) => {
  await signIn(page);
  const ended = await sessionOf(page);
  await page.goto('about:blank'); // a running app would renew it at once
  await ask(server.url, ended, '/web/session/destroy');
  let signIns = 0;
  page.on('request', (request) => request.url().endsWith('/app/authenticate') && signIns++);
  await server.control({ only: '/web/session/app', delay: 700 });
  const poll = page.waitForRequest('**/longpolling/poll');
  await page.goto('/');
  await expect(page.locator('app-menu-button ion-badge')).toBeVisible();
  expect((await poll).headers()['x-openerp-session-id']).toBe(await sessionOf(page));
  expect(signIns).toBe(1);

  await server.control();
  await page.getByRole('button', { name: 'Menú' }).click();
  await ask(server.url, await sessionOf(page), '/web/session/destroy');
  await page.getByText('Mi perfil').click();
  await expect(page.locator('app-my-profile').getByRole('heading', { name: /Lucía/ })).toBeVisible();
  await expect.poll(async () => ask(server.url, await sessionOf(page), '/web/session/get_session_info')).toBeTruthy();
  expect(signIns).toBe(2);
});

test('the next user gets nothing of the former one, whose session is over', async ({ page, server }) => {
  await signIn(page);
  const former = await sessionOf(page);
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('button', { name: 'Salir' }).click();
  await expect.poll(() => ask(server.url, former, '/web/session/get_session_info')).toBeUndefined();

  const poll = page.waitForRequest('**/longpolling/poll');
  await enter(page, 'cliente@example.com');
  const own = (await poll).headers()['x-openerp-session-id']!;
  expect(await ask(server.url, own, '/web/session/get_session_info')).toMatchObject({
    username: 'cliente@example.com',
  });

  await page.evaluate((id) => (document.cookie = `session_id=${id}; path=/`), former); // as a late picture does
  const next = page.waitForRequest('**/app/business');
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  expect((await next).headers()['x-openerp-session-id']).toBe(own);
});

test('a sign-out or a switch reaches the other tabs, which keep nothing under the name of the next user', async ({
  page,
  context,
}) => {
  await signIn(page);
  const other = await context.newPage();
  await other.goto('/');
  await expect(other.getByRole('tab', { name: 'Muro' })).toBeVisible();
  const invoices = '**/web/dataset/search_read';
  let arrive = (): void => undefined;
  const late = new Promise<void>((resolve) => (arrive = resolve));
  await other.route(invoices, async (route) => {
    const response = await route.fetch();
    await late;
    await route.fulfill({ response });
  });
  const asked = other.waitForRequest(invoices);
  await openPage(other, 'InvoicePage');
  await asked;

  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('button', { name: 'Salir' }).click();
  await expect(other.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
  await enter(page, 'cliente@example.com');
  await expect(page.getByRole('tab', { name: 'Muro' })).toBeVisible();
  const arrived = other.waitForResponse(invoices);
  arrive();
  await arrived;

  const followed = page.waitForResponse(SIGN_IN);
  await enter(other, 'lucia@example.com');
  await followed;
  await expect(page.locator('ion-menu')).toHaveText([/Lucía Andrade/]); // until then the former user's stands there, too
  await page.getByRole('button', { name: 'Menú' }).click();
  await expect(page.getByRole('heading', { name: 'Lucía Andrade' })).toBeVisible();
  const owners = await page.evaluate(
    () =>
      new Promise<string[]>((resolve, reject) => {
        const open = indexedDB.open('orvanedb');
        open.onerror = () => reject(open.error!);
        open.onsuccess = () => {
          const all = open.result.transaction('odooData').objectStore('odooData').getAll();
          all.onsuccess = () => {
            const rows = all.result as { model: string; odooUser: string }[];
            resolve(rows.filter(({ model }) => model === 'account.invoice').map(({ odooUser }) => odooUser));
          };
          open.result.close();
        };
      }),
  );
  expect(owners).not.toContain('cliente@example.com');
});

test('a link waits for the sign-in and for the tabs, and one to nothing leaves no page behind', async ({
  page,
  server,
}) => {
  const link = '/wall/news/aviso-1';
  await page.goto(link);
  await enter(page, 'cliente@example.com');
  await expect(page.locator('app-tabs app-tab1')).toHaveCount(2);

  await server.control({ only: '/chunk-', delay: 100 });
  await page.goto('/law_firms/nadie-999999');
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('app-lawfirm-view')).toHaveCount(0);
  await expect(page.getByRole('tab', { name: 'Muro' })).toBeVisible();
});

test('a page opened by its address comes after the sign-in, unless it serves guests too', async ({ page }) => {
  await page.goto('/notary-office');
  await expect(page.locator('app-notary-office app-provider-card').first()).toBeVisible();

  await page.goto('/approval-dashboard');
  await enter(page, 'lucia@example.com', 'wrong');
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await enter(page, 'lucia@example.com');
  await expect(page.getByRole('button', { name: 'Solicitudes de aprobación' })).toBeVisible();
  await expect(page).toHaveURL('/approval-dashboard');
  await page.goBack();
  await expect(page).toHaveURL('/tab1');
});

test('a password that is refused at the start leads to the sign-in page, however late the menu comes', async ({
  page,
  server,
}) => {
  await signIn(page);
  await page.route(SIGN_IN, (route) => route.fulfill({ json: { result: { uid: false } } }));
  await server.control({ only: '/chunk-', delay: 100 });
  await page.goto('/');
  await page.waitForFunction(() => customElements.get('ion-menu')); // its code has come
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
  await expect(page.locator('app-menu')).toHaveCount(0);
});

test('pictures come with the session where there is no cookie, as on a phone, and stay when the server is gone', async ({
  page,
  context,
  server,
}) => {
  await signIn(page, 'cliente@example.com');
  await page.addInitScript(() => Object.defineProperty(document, 'cookie', { get: () => '', set: () => undefined }));
  await context.clearCookies();
  const picture = page.locator('app-lawfirms img').first();
  const startOnFirms = async () => {
    await page.reload();
    await page.getByRole('tab', { name: 'Bufetes' }).click();
  };

  await startOnFirms();
  await expect(picture).toHaveAttribute('src', /^data:image\/svg/);
  const shown = (await picture.getAttribute('src'))!;
  await stored(page, await textOf(page.locator('app-lawfirms .name').first()));
  await stored(page, shown, 'pictures');

  await server.control({ fail: 'close' });
  await startOnFirms();
  await expect(picture).toHaveAttribute('src', shown);
});
