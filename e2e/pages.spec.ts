import type { JSHandle, Page } from '@playwright/test';
import { addressOf } from '../src/navigation/address.ts';
import type { PageName } from '../src/navigation/page-names.ts';
import * as looks from './page-looks.ts';
import { type Demo, WAYS } from './page-ways.ts';
import { expect, openPage, signIn, test } from './test.ts';

const STAFF = 'lucia@example.com';
/** Pages that a group opens by name: few enough to share the workers evenly, enough to be worth a sign-in. */
const BEGINNINGS_A_GROUP = 10;

const names = Object.keys(WAYS) as PageName[];
const reachedFrom = (name?: PageName) => names.filter((other) => WAYS[other].from === name);
const userOf = (name: PageName) => WAYS[name].user ?? STAFF;

/** Goes through pages and those behind them in one running app, and notes what is wrong with each. */
class Walk {
  readonly found: string[] = [];
  serverGone = false;
  private readonly handed = new Map<PageName, object | undefined>();
  private readonly page: Page;
  private readonly demo: Demo;
  private readonly troubles: string[];

  constructor(page: Page, demo: Demo, troubles: string[]) {
    this.page = page;
    this.demo = demo;
    this.troubles = troubles;
  }

  async through(pages: PageName[]): Promise<void> {
    const below = await looks.inFront(this.page);
    for (const name of pages) {
      const title = this.serverGone ? `${name}, server gone` : name;
      await test.step(title, async () => {
        const place = await this.open(name, below);
        this.found.push(...(await this.faultsOf(place)).map((fault) => `${title}: ${fault}`));
        await this.through(reachedFrom(name));
        if (await place.evaluate((element) => element.isConnected)) await this.leave(name, below);
      });
    }
  }

  private async open(name: PageName, below: JSHandle<Element>): Promise<JSHandle<Element>> {
    const { page } = this;
    const { tapsNeedServer, as, params, frame } = WAYS[name];
    const taps = tapsNeedServer && this.serverGone ? undefined : WAYS[name].taps;
    for (const tap of taps ?? []) await page.locator(tap).filter({ visible: true }).first().click();
    if (frame) return page.locator(frame).evaluateHandle((element): Element => element);
    if (!taps) {
      if (!this.serverGone) this.handed.set(name, typeof params === 'function' ? await params(this.demo) : params);
      await openPage(page, name, this.handed.get(name), as);
    }
    const place = await looks.nextInFront(page, below);
    if (!(await place.evaluate((element) => element.matches('ion-popover')))) {
      await page.waitForFunction((address) => location.pathname === address, `/${addressOf(name)}`);
    }
    if (taps && tapsNeedServer) this.handed.set(name, await looks.paramsOf(place));
    return place;
  }

  private async faultsOf(place: JSHandle<Element>): Promise<string[]> {
    const unfinished = await looks.atRest(place);
    const told = await looks.failuresTold(place);
    if (!(await place.evaluate((element) => element.isConnected))) {
      return this.serverGone && told.length ? this.troubles.splice(0) : [`has closed itself, telling "${told.join()}"`];
    }
    return [
      ...unfinished,
      ...(this.serverGone ? [] : told.map((failure) => `tells "${failure}"`)),
      ...looks.rawAmong([...told, ...(await looks.textsOf(place))]),
      ...(await looks.coveredControls(place)),
      ...(await looks.accessibilityFaults(place)),
      ...this.troubles.splice(0),
    ];
  }

  private async leave(name: PageName, below: JSHandle<Element>): Promise<void> {
    if (WAYS[name].frame) await this.page.evaluate(() => document.querySelector('ion-menu')?.close(false));
    else await this.page.evaluate(() => history.back());
    await looks.backInFront(this.page, below);
    await looks.atRest(below); // it may read again, and fail
    await looks.failuresTold(below);
  }
}

function demoOf({ request }: Page, mails: () => Promise<{ link: string }[]>): Demo {
  const ask = async <T>(path: string, params: object) => {
    const answer = await request.post(path, { data: { jsonrpc: '2.0', params } });
    return ((await answer.json()) as { result?: T }).result;
  };
  return {
    read: async (model, domain = []) => {
      const params = { model, domain, fields: [], limit: 1 };
      const found = await ask<{ records: Record<string, unknown>[] }>('/web/dataset/search_read', params);
      expect(found?.records, `a record of ${model}`).toHaveLength(1);
      return found!.records[0]!;
    },
    resetToken: async () => {
      await ask('/web/app/reset_password', { login: STAFF });
      return new URL((await mails()).at(-1)!.link).searchParams.get('token');
    },
  };
}

for (const user of new Set(reachedFrom().map(userOf))) {
  const beginnings = reachedFrom().filter((name) => userOf(name) === user);
  const groups = Math.ceil(beginnings.length / BEGINNINGS_A_GROUP);
  for (let group = 0; group < groups; group++) {
    test(`pages of ${user} with the server and after it has gone, group ${group + 1}`, async ({
      page,
      server,
      troubles,
    }) => {
      test.setTimeout(300_000);
      page.setDefaultTimeout(20_000);

      const pages = beginnings.filter((_, index) => index % groups === group);
      const walk = new Walk(
        page,
        demoOf(page, () => server.mails()),
        troubles,
      );
      await looks.startWatching(page);
      await looks.withSystemBars(page);
      await signIn(page, user);
      await looks.withoutTransitions(page);
      await openPage(page, 'InfoPage'); // the wall would be read again after every page
      await walk.through(pages);
      await server.control({ fail: 'close' });
      walk.serverGone = true;
      await walk.through(pages);
      expect(walk.found).toEqual([]);
    });
  }
}

test('pages open by their address alone; one that needs a record leads into the app', async ({ page }) => {
  await looks.startWatching(page);
  await signIn(page);
  for (const name of ['ReceiptsPage', 'QuotationsEditPage', 'ConfigPage'] satisfies PageName[]) {
    const address = addressOf(name);
    await page.goto(`/${address}`);
    await expect(page.locator(`app-${address} ion-title`)).toBeVisible();
    const place = await looks.inFront(page);
    expect([...(await looks.atRest(place)), ...looks.rawAmong(await looks.textsOf(place))], name).toEqual([]);
  }
  await page.goto(`/${addressOf('TicketViewPage')}`);
  await expect(page.getByRole('tab', { name: 'Muro' })).toBeVisible();
});
