import type { Page } from '@playwright/test';
import { expect, signIn, test } from './test.ts';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
const button = (page: Page, name: string) => page.getByRole('button', { name });
const firm = (page: Page) => page.locator('app-lawfirms app-provider-card .plain').first();

test('a slow answer closes nothing once its page has been left', async ({ page }) => {
  await signIn(page, 'cliente@example.com');
  await tab(page, 'Bufetes').click();
  await firm(page).click();
  await button(page, 'Contactar').click();
  const form = page.locator('app-contact-form');
  for (const label of ['Asunto', 'Correo', 'Mensaje']) await form.getByLabel(label).fill('a@example.com');

  const request = new Promise<() => Promise<void>>((held) => {
    void page.route('**/crm/contact', (route) => held(() => route.continue()));
  });
  await form.getByRole('button', { name: 'Enviar' }).click();
  const answer = await request;
  await page.goBack();
  await expect(form).toHaveCount(0);
  await answer();
  await page.getByRole('alertdialog').getByRole('button').click();
  await expect(page.locator('ion-alert')).toHaveCount(0);

  await button(page, 'Contactar').click();
  await expect(form).toBeVisible();
  await expect(page.locator('app-lawfirm-view')).toBeAttached();
});

test('the address names what is in front, and a tab is at its address', async ({ page }) => {
  await signIn(page);
  await page.goto('/home');
  await expect(tab(page, 'Inicio')).toHaveAttribute('aria-selected', 'true');
  await tab(page, 'Bufetes').click();
  await firm(page).click();
  await expect(page).toHaveURL('/lawfirm-view');
  await tab(page, 'Inicio').click();
  await expect(page).toHaveURL('/home');
  for (const address of ['/lawfirm-view', '/lawfirms', '/home']) {
    await page.goBack();
    await expect(page).toHaveURL(address);
  }

  await tab(page, 'Bufetes').click();
  await page.locator('app-lawfirms').getByRole('button', { name: 'Menú' }).click();
  await button(page, 'Salir').click();
  await expect(page).toHaveURL('/login');
});

test('a page opened by its address keeps its way out after a visit to another', async ({ page }) => {
  await page.goto('/signup');
  await page.locator('app-signup').getByText('términos').click();
  await page.locator('app-term').getByRole('button', { name: 'Volver' }).click();
  await expect(page.locator('app-term')).toHaveCount(0);
  await button(page, 'Volver').click();
  await expect(button(page, 'Iniciar sesión')).toBeVisible();
});

test('the app begins anew where the browser comes back to a record, which it no longer has', async ({ page }) => {
  await signIn(page);
  await page.goto('/crm-opportunity');
  await page.locator('app-crm-opportunity app-list-row').first().click();
  await expect(page).toHaveURL('/crm-opportunity-view');
  await page.goto('about:blank');
  await page.goBack();
  await expect(tab(page, 'Muro')).toHaveAttribute('aria-selected', 'true');
});

test('the keyboard changes tabs, and keeps its place over pages', async ({ page }) => {
  await signIn(page);
  await tab(page, 'Muro').focus();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  await expect(tab(page, 'Bufetes')).toHaveAttribute('aria-selected', 'true');

  await firm(page).press('Enter');
  await expect(page.locator('app-lawfirm-view')).toBeFocused();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter'); // the arrow
  await expect(firm(page)).toBeFocused();
});

test('a phone on its side has its tabs, but while something is typed; the tap that ends that counts', async ({
  page,
}) => {
  await signIn(page);
  await page.setViewportSize({ width: 667, height: 280 });
  await tab(page, 'Bufetes').click();
  await page.getByRole('searchbox').click();
  await expect(tab(page, 'Bufetes')).toBeHidden();
  await page.touchscreen.tap(200, 235); // where the tabs will be
  await expect(page).toHaveURL('/lawfirm-view');
  await expect(tab(page, 'Bufetes')).toBeVisible();
});

test('code that does not load is told, and trying again leads on', async ({ page, context }) => {
  await page.route('**/app/wall', () => undefined); // once the wall is read, the other tabs' code is loaded, too
  await signIn(page);
  await button(page, 'Menú').click();
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Eventos' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('No se pudo abrir esta pantalla');
  await button(page, 'Cancelar').click();

  await tab(page, 'Servicios').click();
  const again = page.locator('app-not-opened').getByRole('button', { name: 'Intentar de nuevo' });
  const tapped = await again.elementHandle();
  await again.click();
  await tapped.waitForElementState('hidden'); // a new stand-in takes its place: for a moment there are two
  await expect(again).toBeEnabled(); // no reload without a connection
  await context.setOffline(false);
  await again.click();
  await expect(page.locator('app-services')).toBeVisible();
});

test("others' markup stays in its box, and a very long word pushes nothing sideways", async ({ page }) => {
  await signIn(page);
  const post = page.locator('app-post-card app-written.body').first();
  await post.evaluate((box) => {
    box.appendChild(document.createElement('aside')).style.cssText = 'position: fixed; inset: 0';
  });
  expect(await post.locator('aside').boundingBox()).toEqual(await post.boundingBox());

  await tab(page, 'Bufetes').click();
  const right = await firm(page)
    .locator('.name')
    .evaluate((name) => {
      name.textContent = 'X1'.repeat(60);
      const text = new Range();
      text.selectNodeContents(name);
      return text.getBoundingClientRect().right;
    });
  expect(right).toBeLessThanOrEqual(page.viewportSize()!.width);
});

/** What a start says of it. */
const BROKEN_STORAGE = {
  'no puede guardar datos': () =>
    Object.defineProperty(window, 'localStorage', {
      get() {
        throw new DOMException('Denied', 'SecurityError');
      },
    }),
  'no responden': () => {
    indexedDB.open = () => Object.setPrototypeOf({ addEventListener: () => undefined }, IDBRequest.prototype) as never;
  },
};

for (const [told, damage] of Object.entries(BROKEN_STORAGE)) {
  test(`a start with broken storage says "${told}"`, async ({ page }) => {
    await page.clock.install();
    await page.addInitScript(damage);
    await page.goto('/');
    await page.clock.fastForward(10_000);
    await expect(page.getByRole('alert')).toContainText(told);
    await expect(page.locator('app-root')).toBeHidden();
  });
}

test('a phone without room goes on, also when the session has ended, but takes nobody new', async ({ page }) => {
  await signIn(page);
  await page.addInitScript(() => {
    IDBObjectStore.prototype.add = IDBObjectStore.prototype.put = () => {
      throw new DOMException('Full', 'QuotaExceededError');
    };
  });
  await page.context().clearCookies();
  await page.goto('/crm-opportunity');
  await expect(page.locator('app-list-row').first()).toBeVisible();

  await page.goto('/');
  await button(page, 'Menú').click();
  await button(page, 'Salir').click();
  await page.getByLabel('Usuario').fill('lucia@example.com');
  await page.getByLabel('Contraseña', { exact: true }).fill('demo');
  await button(page, 'Iniciar sesión').click();
  await expect(page.locator('ion-alert')).toContainText('no puede guardar datos');
});

test('the menu goes also when an entry is tapped while it is still sliding in', async ({ page }) => {
  await signIn(page);
  const menu = page.locator('ion-menu');
  await menu.locator('ion-item', { hasText: 'Gestión' }).evaluate((entry: HTMLElement) => {
    const tap = () => requestAnimationFrame(() => entry.click());
    entry.closest('ion-menu')!.addEventListener('ionWillOpen', tap, { once: true });
  });
  await button(page, 'Menú').click();
  await expect(page.locator('app-erp-dashboard')).toBeAttached();
  await expect(menu).toBeHidden();

  await button(page, 'Volver').click();
  await expect(page.locator('app-erp-dashboard')).toHaveCount(0);
  await button(page, 'Menú').click();
  await expect.poll(() => menu.evaluate((open: HTMLIonMenuElement) => open.isOpen())).toBe(true);
  await menu.getByText('Ajustes').click(); // the next time it stays
  await expect(page.locator('app-config')).toBeVisible();
});
