import { type Locator, type Page, test as base, expect } from '@playwright/test';
import { type DemoServer, startServer } from '../demo-server/server.ts';

interface Control {
  delay?: number;
  /** An HTTP status, or "close" for a connection that breaks off. */
  fail?: number | 'close';
  /** Only requests whose path begins so. */
  only?: string;
  times?: number;
}

export type Opening = 'push' | 'pushOverAll' | 'window';

interface Fixtures {
  /** Makes the server slow, failing or gone; without settings all is well again. */
  server: { url: string; control(settings?: Control): Promise<void>; mails(): Promise<{ to: string; link: string }[]> };
  /** What went wrong in the page without being caught. */
  troubles: string[];
}

type WatchedHistory = History & { hold?(): Promise<unknown> | undefined };

/**
 * A page that slides out steps back in the history afterwards, which would cancel a reload or the way to a new address.
 * `hold` waits for a step that is under way, and lets no other follow.
 */
function watchHistory(): void {
  const go = history.go.bind(history);
  let step: Promise<unknown> | undefined;
  history.go = (delta) => {
    step = new Promise((resolve) => addEventListener('popstate', resolve, { once: true }));
    go(delta);
  };
  (history as WatchedHistory).hold = () => {
    history.go = () => undefined;
    return step?.then(() => undefined);
  };
}

/** Each worker has a demo server of its own, as new before every test. */
export const test = base.extend<Fixtures, { demo: DemoServer }>({
  demo: [
    async ({}, use) => {
      const demo = await startServer({ port: 0, control: true });
      await use(demo);
      await demo.close();
    },
    { scope: 'worker' },
  ],
  page: async ({ page }, use) => {
    await page.addInitScript(watchHistory);
    const [goto, reload] = [page.goto.bind(page), page.reload.bind(page)];
    const holdHistory = () => page.evaluate(() => (history as WatchedHistory).hold?.());
    page.goto = (...args) => holdHistory().then(() => goto(...args));
    page.reload = (...args) => holdHistory().then(() => reload(...args));
    await use(page);
    await page.unrouteAll({ behavior: 'ignoreErrors' }); // a request that is still held fails no journey
  },
  baseURL: async ({ demo }, use) => use(demo.url),
  server: [
    async ({ demo, request }, use) => {
      const { url } = demo;
      await request.post(`${url}/demo/reset`);
      await use({
        url,
        control: async (settings = {}) => void (await request.post(`${url}/demo/control`, { data: settings })),
        mails: async () => (await request.get(`${url}/demo/mails`)).json() as Promise<{ to: string; link: string }[]>,
      });
    },
    { auto: true },
  ],
  troubles: [
    async ({ page }, use) => {
      const troubles: string[] = [];
      page.on('pageerror', (error) => troubles.push(error.stack ?? error.message));
      page.on('console', (message) => {
        if (message.type() === 'error' && /^(NG|ERROR)/.test(message.text())) troubles.push(message.text());
      });
      await use(troubles);
      expect(troubles, 'uncaught errors').toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };

/** Before it can be seen, the sign-in page writes the last user's name over whatever a test has typed. */
export async function enter(page: Page, user: string, password = 'demo'): Promise<void> {
  await page.locator('app-login:not(.ion-page-invisible)').getByLabel('Usuario').fill(user);
  await page.getByLabel('Contraseña', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Iniciar sesión' }).click();
}

export async function signIn(page: Page, user = 'lucia@example.com', password?: string): Promise<void> {
  await page.goto('/');
  await enter(page, user, password);
  await expect(page.getByRole('tab', { name: 'Muro' })).toBeVisible();
}

/**
 * Opens a page by its name on the stack in front, as the app's own code does: for pages that no control leads to.
 * The app holds no hook for this. Ionic leaves Angular's injector on each `ion-nav`, and `Pages` is known there by
 * its methods, whose names a production build keeps. The parameters must be plain data.
 */
export async function openPage(page: Page, name: string, params: object = {}, as: Opening = 'push'): Promise<void> {
  type Pages = Record<Opening, (name: string, params: object) => Promise<unknown>>;
  type Nav = Element & {
    delegate: { environmentInjector: { records: Map<unknown, { value?: Partial<Pages> } | null> } };
  };
  await expect(page.locator('ion-nav > .ion-page:not(.ion-page-invisible)').first()).toBeAttached();
  await page.keyboard.press('F9'); // somebody is there: without a touch since the last Back, no page gets an entry
  const opened = await page.evaluate(
    ([name, params, as]) => {
      const { records } = document.querySelector<Nav>('ion-nav')!.delegate.environmentInjector;
      const pages = [...records.values()].find((record) => record?.value?.pushOverAll)?.value as Pages | undefined;
      if (!pages) throw new Error('The injector holds no Pages');
      const opening = pages[as](name, params);
      return as === 'window' || opening; // a window answers only when it closes
    },
    [name, params, as] as const,
  );
  expect(opened, `${name} opens`).toBe(true);
}

/** Takes an option of the choice field with this label. */
export async function chooseIn(within: Locator, label: string, option: string): Promise<void> {
  const page = within.page();
  const field = within.locator('app-choice-field', { has: page.getByText(label, { exact: true }) });
  await expect(field.locator('ion-select')).not.toHaveClass(/select-disabled/);
  await field.click();
  await page.locator('ion-modal').getByRole('searchbox').fill(option); // a long list shows only its first page
  await page.locator('ion-modal').getByText(option, { exact: true }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
}

export const sessionOf = (page: Page) => page.evaluate(() => /session_id=(\w+)/.exec(document.cookie)![1]!);

/** Answers and pictures are stored on the phone after they have been shown: waits until one holds the text. */
export async function stored(page: Page, text: string, store: 'odooData' | 'pictures' = 'odooData'): Promise<void> {
  const holds = ({ text, store }: { text: string; store: string }) =>
    new Promise<boolean>((resolve, reject) => {
      const open = indexedDB.open('orvanedb');
      open.onerror = () => reject(open.error!);
      open.onsuccess = () => {
        const all = open.result.transaction(store).objectStore(store).getAll();
        all.onsuccess = () => resolve(JSON.stringify(all.result).includes(text));
        open.result.close();
      };
    });
  await expect.poll(() => page.evaluate(holds, { text, store })).toBe(true);
}

/** What stands there, also where it is not drawn yet because it is out of sight. */
export const textOf = async (place: Locator): Promise<string> => ((await place.textContent()) ?? '').trim();
