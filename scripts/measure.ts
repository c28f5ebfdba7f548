// What a slow phone waits for, with the build in dist/. A benchmark, not a test: times differ between machines, so
// name another checkout that is built, and both take turns in the same run, each behind its own demo server.
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import type { startServer } from '../demo-server/server.ts';
import { findBrowser } from './browser.ts';
import { type SlowPhone, type Wait, slowPhone } from './slow-phone.ts';

type Waits = Record<string, Wait>;

const POST = 'app-post-card';
const LONG_LIST = 500;

/** One user's way through the app, from the first visit on. */
async function walk(phone: SlowPhone, url: string): Promise<Waits> {
  const { page } = phone;
  const seen = (selector: string, hasText?: string) =>
    page.locator(selector, { hasText }).filter({ visible: true }).first();

  const first = await phone.start(url, 'ion-input input');
  await page.getByLabel('Usuario').fill('lucia@example.com');
  await page.getByLabel('Contraseña', { exact: true }).fill('demo');
  await phone.tap(page.getByRole('button', { name: 'Iniciar sesión' }), POST);

  await phone.clearCache();
  const cold = await phone.start(url, POST);
  const cached = await phone.start(url, POST);
  await phone.clearCache(); // the taps are those of somebody who has never been there
  await phone.start(url, POST);

  const firms = await phone.tap(page.getByRole('tab', { name: 'Bufetes' }), 'app-provider-card');
  const firm = await phone.tap(seen('app-provider-card .name'), 'app-lawfirm-view app-profile-head');
  await phone.tap(page.getByRole('tab', { name: 'Muro' }), POST);

  await phone.tap(seen('app-menu-button button'), 'ion-menu ion-item');
  const office = [
    await phone.tap(seen('ion-menu ion-item', 'Gestión'), 'app-erp-dashboard .tile'),
    await phone.tap(seen('.tile', 'CRM y ventas'), 'app-crm-module-dashboard .tile'),
    await phone.tap(seen('.tile', 'Oportunidades'), 'app-crm-opportunity app-list-row'),
  ];
  const record = await phone.tap(seen('app-list-row'), 'app-crm-opportunity-view ion-content');

  for (let made = 0; made < LONG_LIST; made++) {
    const values = { name: `Asesoría laboral ${made}`, type: 'opportunity', planned_revenue: made };
    const params = { model: 'crm.lead', method: 'create', args: [values], kwargs: {} };
    await page.request.post(`${url}/web/dataset/call_kw`, { data: { jsonrpc: '2.0', params }, failOnStatusCode: true });
  }
  await phone.start(`${url}/crm-opportunity`, 'app-list-row');
  const scrolled = await phone.fling('app-list-row', LONG_LIST);

  return {
    'First visit: something is painted': first.painted,
    'First visit: sign-in usable': first.usable,
    'Signed-in start to the first post, nothing cached': cold.usable,
    'The same, files cached': cached.usable,
    'Firms tab to its rows': firms,
    "A firm's row to the frame of its page": firm,
    'Menu, back office, opportunities': combine(office, sum),
    'Opportunity row to its record': record,
    [`Scrolling ${LONG_LIST} opportunities: the longest task`]: scrolled,
  };
}

const sum = (values: number[]) => values.reduce((a, b) => a + b);
const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]!;

function combine(waits: Wait[], by: (values: number[]) => number): Wait {
  const of = (key: keyof Wait) => by(waits.map((wait) => wait[key]));
  return { ms: of('ms'), trips: of('trips'), requests: of('requests'), scripts: of('scripts'), kib: of('kib') };
}

const told = ({ ms, trips, requests, scripts, kib }: Wait) =>
  `${(ms / 1000).toFixed(2)} s, ${trips} trips, ${requests} requests (${scripts} scripts), ${Math.round(kib)} KiB`;

async function measure(checkout: string): Promise<Waits> {
  const demo = (await import(pathToFileURL(path.resolve(checkout, 'demo-server/server.ts')).href)) as {
    startServer: typeof startServer;
  };
  const server = await demo.startServer({ appDir: path.resolve(checkout, 'dist/orvane/browser') });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    return await walk(await slowPhone(browser), server.url);
  } finally {
    await browser.close();
    await server.close();
  }
}

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { runs: { type: 'string', default: '3' } },
});
const [other] = positionals;
const ours: Waits[] = [];
const theirs: Waits[] = [];
for (let run = 1; run <= Number(values.runs); run++) {
  console.log(`Run ${run} of ${values.runs}…`);
  ours.push(await measure('.'));
  if (other) theirs.push(await measure(other));
}

const middle = (runs: Waits[], row: string) =>
  combine(
    runs.map((waits) => waits[row]!),
    median,
  );
for (const row of Object.keys(ours[0] ?? {})) {
  const wait = middle(ours, row);
  console.log(`\n${row}\n  this build   ${told(wait)}`);
  if (!other) continue;
  const before = middle(theirs, row);
  console.log(`  the other    ${told(before)}`);
  if (before.ms) console.log(`  share        ${(wait.ms / before.ms).toFixed(2)} of the other's time`); // 0: none is long
}
