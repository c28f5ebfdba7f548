import type { Locator, Page } from '@playwright/test';
import { rowsOf, tap } from './office-steps.ts';
import { expect, openPage, signIn, test } from './test.ts';

/** Gives Android's Back key. Ionic listens for it on a phone only, unless it is told to. */
async function backKey(page: Page): Promise<() => Promise<unknown>> {
  await page.addInitScript(() => Object.assign(window, { Ionic: { config: { hardwareBackButton: true } } }));
  return () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
}

const WAYS = {
  "the browser's Back": (page: Page) => Promise.resolve(() => page.goBack()),
  "Android's key": backKey,
};

for (const [name, way] of Object.entries(WAYS)) {
  test(`${name} closes what is in front, and nothing else`, async ({ page, server }) => {
    test.slow();
    const back = await way(page);
    const closes = async (front: Locator, beneath: Locator): Promise<void> => {
      await expect(front).toBeVisible();
      await back();
      await expect(front).toBeHidden();
      await expect(beneath).toBeVisible();
    };
    await signIn(page);
    const menu = page.locator('ion-menu');
    await page.getByRole('button', { name: 'Menú' }).click();
    await closes(menu, page.locator('app-post-card').first());
    await page.getByRole('button', { name: 'Menú' }).click();
    await tap(menu, 'Ajustes');
    await page.locator('app-config ion-select').click();
    await closes(page.locator('ion-popover'), page.locator('app-config'));
    await closes(page.locator('app-config'), menu);
    await closes(menu, page.locator('app-post-card').first());

    await page.getByRole('tab', { name: 'Bufetes' }).click();
    await tap(page, 'Filtrar');
    const filter = page.locator('app-list-filter');
    const choice = page.locator('app-choice-window');
    await filter.locator('app-choice-field').first().click();
    await closes(choice, filter);
    await filter.locator('app-choice-field').first().click();
    await expect(choice).toBeVisible();
    await back();
    await back();
    await expect(filter).toHaveCount(0);
    await expect(page.getByRole('tab', { name: 'Bufetes' })).toHaveAttribute('aria-selected', 'true');

    await openPage(page, 'ApprovalPage');
    const step = page.locator('app-approval-view');
    await rowsOf(page, 'approval').first().click();
    await tap(step, 'Rechazar');
    await closes(page.locator('ion-alert'), step);

    await openPage(page, 'CrmOrdersnetworkPage');
    const request = page.locator('app-crm-ordersnetwork-view');
    const requests = rowsOf(page, 'crm-ordersnetwork');
    await requests.first().click();
    await tap(request, 'Hacer una oferta');
    await closes(page.locator('ion-action-sheet'), request);
    await tap(request, 'Hacer una oferta');
    await expect(page.locator('ion-action-sheet')).toBeVisible();
    await openPage(page, 'TermPage');
    await expect(page.locator('ion-action-sheet'), 'nothing asks for a page that was left').toHaveCount(0);
    await closes(page.locator('app-term'), request);
    await server.control({ fail: 500 });
    await tap(request, 'Hacer una oferta');
    await tap(page.locator('ion-action-sheet'), 'Hacer una oferta');
    await closes(page.getByRole('alertdialog'), request);
    await server.control();
    await closes(request, requests.first());

    let answer = (): void => undefined;
    const held = new Promise<void>((resolve) => (answer = resolve));
    await page.route('**/call_kw**', (route) => held.then(() => route.continue()));
    await requests.first().click();
    await closes(page.locator('ion-loading'), requests.first());
    answer();
    await requests.nth(1).click();
    await closes(request, requests.first());
  });
}

test("Android's Back key takes back a popover, a page and a change of tab, one at a time", async ({ page }) => {
  const back = await backKey(page);
  await signIn(page);
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  await page.locator('app-provider-card .name').first().click();
  await expect(page).toHaveURL('/lawfirm-view');
  await page.locator('app-lawfirm-view').getByRole('button', { name: 'Compartir' }).click();
  await expect(page.locator('ion-popover')).toBeVisible();

  await back();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(page.locator('app-lawfirm-view')).toBeVisible();
  await back();
  await expect(page.locator('app-lawfirm-view')).toHaveCount(0);
  await back();
  await expect(page.locator('app-post-card').first()).toBeVisible();
});

test('a page over all comes in front of a window and of its choices, and goes back to the window', async ({ page }) => {
  const back = await backKey(page);
  await page.addInitScript(() => Object.defineProperty(navigator, 'userAgent', { value: 'iPhone' }));
  await signIn(page);
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  await page.getByRole('button', { name: 'Filtrar' }).click();
  const country = page.locator('app-list-filter app-choice-field').first();
  const terms = page.locator('app-term');

  await country.click();
  await expect(page.locator('app-choice-window')).toBeVisible();
  await openPage(page, 'TermPage', {}, 'pushOverAll');
  await expect(page.locator('app-choice-window')).toHaveCount(0);
  await expect(terms).toBeVisible();
  await back();
  await expect(terms).toHaveCount(0);

  await openPage(page, 'TermPage', {}, 'pushOverAll');
  await page.mouse.move(5, 300);
  await page.mouse.down();
  await page.mouse.move(300, 300, { steps: 5 });
  await page.mouse.up();
  await expect(terms, 'an iPhone has no key, but a swipe').toHaveCount(0);
  await expect(country).toBeVisible();
  await back();
  await expect(country).toHaveCount(0);
  await expect(page.getByRole('tab', { name: 'Bufetes' })).toBeVisible();
});

test('the Back key closes a page over the open menu, and then the menu', async ({ page }) => {
  const back = await backKey(page);
  await signIn(page);
  await page.getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('button', { name: 'Información' }).click();
  await expect(page.locator('app-info')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Información' }), 'the page has slid over the menu').toBeHidden();
  await back();
  await expect(page.locator('app-info')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Información' })).toBeVisible();
  await back();
  await expect(page.getByRole('button', { name: 'Información' })).toBeHidden();
});

test("Android's Back key waits for a save: what was typed outlives its failure", async ({ page, server }) => {
  const back = await backKey(page);
  await signIn(page);
  await openPage(page, 'CrmOpportunityPage');
  await rowsOf(page, 'crm-opportunity').first().click();
  await tap(page.locator('app-crm-opportunity-view'), 'Editar');
  const name = page.locator('app-crm-edit ion-input input').first();
  await name.click();
  await page.keyboard.press('End');
  await page.keyboard.type(', segunda parte');
  await server.control({ fail: 500, delay: 1000, only: '/web/dataset' });
  await tap(page.locator('app-crm-edit'), 'Guardar');
  await expect(page.locator('ion-loading')).toBeVisible();
  const question = page.waitForEvent('dialog'); // the browser asks whoever closes its tab now
  await page.close({ runBeforeUnload: true });
  await (await question).dismiss();
  await back();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await back();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(name).toHaveValue(/, segunda parte$/);
  await back();
  await expect(name).toHaveCount(0);
});

test('what was asked for before Back does not open any more when its code comes late', async ({ page }) => {
  let arrive = (): void => undefined;
  const held = new Promise<void>((resolve) => (arrive = resolve));
  await page.addInitScript(() => (window.requestIdleCallback = () => 0)); // no code is loaded ahead
  await signIn(page);
  await page.getByRole('tab', { name: 'Bufetes' }).click();
  const firm = page.locator('app-lawfirm-view');
  await page.locator('app-provider-card .name').first().click();
  await expect(firm).toBeVisible();
  await page.route('**/*.js', (route) => held.then(() => route.continue()));
  const asked = page.waitForRequest('**/*.js');
  await tap(firm, 'Compartir');
  await asked;
  await page.goBack();
  await expect(firm).toHaveCount(0);
  await page.getByRole('button', { name: 'Filtrar' }).click();
  arrive();
  await expect(page.locator('app-list-filter'), 'and what is asked for later opens').toBeVisible();
  await expect(page.locator('ion-popover')).toHaveCount(0);
});

test('a stroke that begins on a text field leaves the page where it is, one from the edge leads back', async ({
  page,
}) => {
  await page.addInitScript(() => Object.defineProperty(navigator, 'userAgent', { value: 'iPhone' }));
  await signIn(page);
  await page.addStyleTag({ content: 'html { overscroll-behavior-x: none }' }); // a whole Chrome has a stroke of its own
  await openPage(page, 'SignupPage');
  const form = page.locator('app-signup');
  const { y } = (await form.locator('input').first().boundingBox())!;
  const finger = await page.context().newCDPSession(page);
  const stroke = async (from: number): Promise<void> => {
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) =>
      finger.send('Input.dispatchTouchEvent', { type, touchPoints: at.map((x) => ({ x, y: y + 10 })) });
    await touch('touchStart', from);
    for (const x of [150, 300]) await touch('touchMove', x);
    await touch('touchEnd');
  };
  await stroke(36);
  await openPage(page, 'TermPage'); // waits for a page that slides out
  await tap(page.locator('app-term'), 'Volver');
  await expect(page.locator('app-term')).toHaveCount(0);
  await expect(form).toBeVisible();
  await stroke(10);
  await expect(form).toHaveCount(0);
});
