// The journeys of e2e/ in a real browser: npx node scripts/e2e.ts [what playwright test takes]
import { spawnSync } from 'node:child_process';
import { findBrowser } from './browser.ts';

const { status } = spawnSync(
  process.execPath,
  ['node_modules/@playwright/test/cli.js', 'test', ...process.argv.slice(2)],
  {
    stdio: 'inherit',
    // without a locale that the machine has, the browser names no download with an accent
    env: { ...process.env, LC_ALL: 'C.UTF-8', CHROMIUM: findBrowser() },
  },
);
process.exit(status ?? 1);
