import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';
import { PAGES } from '../src/app/pages.ts';
import { addressOf } from '../src/navigation/address.ts';
import { expect, signIn, test } from './test.ts';

const GROUPS = 8;
const names = Object.keys(PAGES);

/** Opens each page by its address and looks at what it leaves behind. */
async function visit(page: Page, group: number, troubles: string[]): Promise<void> {
  const found: string[] = [];
  for (const name of names.filter((_, index) => index % GROUPS === group)) {
    await page.goto(`/${addressOf(name)}`);
    await expect(page.locator('ion-nav > .ion-page:not(.ion-page-invisible)').first(), name).toBeAttached();
    await expect(page.locator('ion-loading'), `${name}: loading overlay`).toHaveCount(0);
    const { violations } = await new AxeBuilder({ page }).disableRules(['region', 'landmark-one-main']).analyze();
    for (const { id, impact, nodes } of violations) {
      if (impact === 'serious' || impact === 'critical') found.push(`${name}: ${id} at ${String(nodes[0]?.target)}`);
    }
    found.push(...troubles.splice(0).map((trouble) => `${name}: ${trouble}`));
  }
  expect(found).toEqual([]);
}

for (let group = 0; group < Math.min(GROUPS, names.length); group++) {
  test(`every page opens by its address, group ${group + 1}`, async ({ page, troubles }) => {
    test.setTimeout(120_000);
    await signIn(page);
    await visit(page, group, troubles);
  });

  test(`every page opens without the server, group ${group + 1}`, async ({ page, troubles }) => {
    test.setTimeout(120_000);
    await signIn(page);
    await page.route(
      (url) => !/^\/[\w-]*$|^\/assets\/|\.(js|css)$/.test(url.pathname),
      (route) => route.abort(),
    );
    await visit(page, group, troubles);
  });
}
