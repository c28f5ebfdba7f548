import type { Page } from '@playwright/test';
import { expect, signIn, test } from './test.ts';

async function chooseEnglish(page: Page): Promise<void> {
  await page.locator('ion-select', { hasText: 'Español' }).click();
  await page.getByRole('radio', { name: 'English' }).click();
  await expect(page.locator('ion-title')).toHaveText('Settings');
}

test('a language chosen before signing in shows at once and stays', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Ajustes' }).click();
  await chooseEnglish(page);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
});

test('a language chosen by somebody signed in follows them to other phones', async ({ page, request }) => {
  await signIn(page);
  await page.goto('/config');
  await chooseEnglish(page);
  const params = { login: 'lucia@example.com', password: 'demo' };
  const language = async () => {
    const reply = await request.post('/web/session/app/authenticate', {
      data: { jsonrpc: '2.0', method: 'call', params },
    });
    return ((await reply.json()) as { result: { user_context: { lang: string } } }).result.user_context.lang;
  };
  await expect.poll(language).toBe('en_US');
});

test('the terms show in the language of the app, and in Spanish where it has none', async ({ page }) => {
  await page.goto('/term');
  await expect(page.getByText('Aceptas estos términos')).toBeVisible();
  for (const [lang, text] of [
    ['en', 'You accept these terms'],
    ['fr', 'Aceptas estos términos'],
  ] as const) {
    await page.evaluate((code) => localStorage.setItem('lang', code), lang);
    await page.goto('/term');
    await expect(page.getByText(text)).toBeVisible();
  }
});

test('the app can be recommended, and says so when a network is not here', async ({ page, context }) => {
  await page.addInitScript(() => delete (Navigator.prototype as Partial<Navigator>).share);
  await context.route(/whatsapp/, (route) => route.fulfill({ body: 'ok' }));
  await page.goto('/info');
  const share = async (network: string) => {
    await page.getByRole('button', { name: 'Compartir' }).click();
    await page.locator('ion-fab-list').getByRole('button', { name: network }).click();
  };
  const opened = context.waitForEvent('page');
  await share('WhatsApp');
  expect(decodeURIComponent((await opened).url())).toContain('Te recomiendo Orvane');
  await expect(page.locator('ion-loading')).toHaveCount(0);

  await share('Facebook'); // takes a text through the phone alone
  await expect(page.getByRole('alertdialog')).toContainText('No se pudo compartir');
  await expect(page.locator('ion-loading')).toHaveCount(0);
});
