// What a phone waits for: bytes loaded and the time until the sign-in page can be used, for the build in dist/.
import { chromium } from '@playwright/test';
import { startServer } from '../demo-server/server.ts';
import { findBrowser } from './browser.ts';

const PHONE = { latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8, offline: false };
const CPU_SLOWDOWN = 4;

const server = await startServer({ port: 0 });
const browser = await chromium.launch({ executablePath: findBrowser() });
try {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 });
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', PHONE);
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
  let bytes = 0;
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
  const start = Date.now();
  await page.goto(server.url, { waitUntil: 'commit' });
  await page.getByLabel('Usuario').fill('lucia');
  const time = Date.now() - start;
  console.log(`Sign-in page usable after ${(time / 1000).toFixed(2)} s, ${Math.round(bytes / 1000)} kB loaded`);
} finally {
  await browser.close();
  await server.close();
}
