// Finds the Chromium or Chrome of this machine, or lets Playwright install one.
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

export function findBrowser(): string {
  const folders = (process.env.PATH ?? '').split(path.delimiter);
  const places = [
    process.env.CHROMIUM ?? '',
    ...folders.flatMap((folder) => NAMES.map((name) => path.join(folder, name))),
    ...PLACES,
  ];
  const found = [...places, chromium.executablePath()].find((place) => place && existsSync(place));
  if (found) return found;
  console.log('No Chromium on this machine: Playwright installs one…');
  spawnSync(process.execPath, ['node_modules/@playwright/test/cli.js', 'install', 'chromium'], { stdio: 'inherit' });
  if (existsSync(chromium.executablePath())) return chromium.executablePath();
  console.error(
    'The browser tests need Chromium: install it (on Debian: apt-get install chromium) or name it in CHROMIUM.',
  );
  process.exit(1);
}
