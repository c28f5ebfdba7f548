// Finds the Chromium or Chrome of this machine, or installs one.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import path from 'node:path';
import { chromium } from '@playwright/test';

// The first has no window of its own and costs half as much.
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome.exe',
];
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  `${process.env.PROGRAMFILES ?? ''}/Google/Chrome/Application/chrome.exe`,
];

/** Debian's package brings all that the browser needs. Elsewhere Playwright has one, and knows some systems' libraries. */
const INSTALLS = [
  'apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium-headless-shell fonts-liberation',
  ...['--with-deps', ''].map(
    (needs) => `"${process.execPath}" node_modules/@playwright/test/cli.js install --no-shell ${needs} chromium`,
  ),
];

function look(): string | undefined {
  const folders = (process.env.PATH ?? '').split(path.delimiter);
  const places = [
    process.env.CHROMIUM ?? '',
    ...folders.flatMap((folder) => NAMES.map((name) => path.join(folder, name))),
    ...PLACES,
  ];
  return [...places, chromium.executablePath()].find((place) => place && existsSync(place));
}

export function findBrowser(): string {
  const found = look();
  if (found) return found;
  console.log('No Chromium on this machine: installing one…');
  for (const command of INSTALLS) {
    spawnSync(command, { stdio: 'inherit', shell: true });
    const place = look();
    if (place) return place;
  }
  console.error(
    'The browser tests need Chromium: install it (on Debian: apt-get install chromium) or name it in CHROMIUM.',
  );
  process.exit(1);
}
