// A browser that is as slow as a cheap phone on a poor line, and that tells what each wait consisted of.
import type { Browser, Locator, Page } from '@playwright/test';

const LINE = { latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8, offline: false };
const CPU_SLOWDOWN = 4;
/** How long the line is silent before the next tap: a person looks at a screen first. */
const PAUSE = 1000;

export interface Wait {
  readonly ms: number;
  /** The longest chain of requests of which each began after the one before had ended. */
  readonly trips: number;
  readonly requests: number;
  readonly scripts: number;
  readonly kib: number;
}

interface Transfer {
  readonly script: boolean;
  /** Nothing waits for a picture. */
  readonly picture: boolean;
  readonly start: number;
  /** From the browser's own clock to the time of day. */
  readonly clock: number;
  end?: number;
  bytes?: number;
}

export type SlowPhone = Awaited<ReturnType<typeof slowPhone>>;

export async function slowPhone(browser: Browser) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, locale: 'es-ES' });
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  await page.setExtraHTTPHeaders({ 'Accept-Encoding': 'gzip' }); // what every server can do
  await session.send('Network.emulateNetworkConditions', LINE);
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });

  const transfers = new Map<string, Transfer>();
  let busy = 0;
  session.on('Network.requestWillBeSent', ({ requestId, request, type, timestamp, wallTime }) => {
    if (!request.url.startsWith('http') || request.url.includes('/longpolling/')) return;
    busy = Date.now();
    const [start, clock] = [wallTime * 1000, (wallTime - timestamp) * 1000];
    const picture = type === 'Image' || request.url.includes('/web/image'); // the server's are fetched like answers
    transfers.set(requestId, { script: type === 'Script', picture, start, clock });
  });
  session.on('Network.dataReceived', () => (busy = Date.now()));
  session.on('Network.loadingFinished', ({ requestId, timestamp, encodedDataLength }) => {
    const transfer = transfers.get(requestId);
    if (transfer) Object.assign(transfer, { end: timestamp * 1000 + transfer.clock, bytes: encodedDataLength });
  });

  /** What went over the line between two moments; an answer from the cache has no bytes. */
  function between(from: number, to: number): Wait {
    const done = [...transfers.values()].filter(
      ({ start, end = Infinity, bytes }) => bytes && start >= from && end <= to,
    );
    let [trips, last] = [0, 0];
    for (const { start, end = 0, picture } of done.sort((a, b) => a.end! - b.end!)) {
      if (!picture && start >= last) [trips, last] = [trips + 1, end];
    }
    const kib = done.reduce((sum, { bytes = 0 }) => sum + bytes, 0) / 1024;
    return { ms: to - from, trips, requests: done.length, scripts: done.filter(({ script }) => script).length, kib };
  }

  async function pause(): Promise<void> {
    busy = Date.now();
    while (Date.now() - busy < PAUSE) await page.waitForTimeout(100);
  }

  return {
    page,
    pause,
    clearCache: () => session.send('Network.clearBrowserCache'),

    /** Starts the app: the waits until anything is painted, and until the goal is. */
    async start(url: string, goal: string): Promise<{ painted: Wait; usable: Wait }> {
      await page.goto('about:blank');
      await page.goto(url, { waitUntil: 'commit' });
      const end = await shown(page, goal);
      const [start, paint] = await page.evaluate(
        () => [performance.timeOrigin, performance.getEntriesByName('first-contentful-paint')[0]?.startTime] as const,
      );
      await pause();
      return { painted: between(start, paint ? start + paint : end), usable: between(start, end) };
    },

    /** The wait from a tap until the goal is painted. */
    async tap(target: Locator, goal: string): Promise<Wait> {
      await target.scrollIntoViewIfNeeded();
      const tapped = page.evaluate(
        () =>
          new Promise<number>((resolve) =>
            addEventListener('click', () => resolve(Date.now()), { capture: true, once: true }),
          ),
      );
      const [start, end] = await Promise.all([tapped, shown(page, goal), target.click()]);
      await pause();
      return between(start, end);
    },

    /** Flings a list until it shows so many rows: the wait is the longest task meanwhile, 0 when none took 50 ms. */
    async fling(rows: string, count: number): Promise<Wait> {
      const start = Date.now();
      const longest = await page.evaluate(flingTo, [rows, count] as const);
      return { ...between(start, Date.now()), ms: longest };
    },
  };
}

/** Runs in the page. */
async function flingTo([tag, count]: readonly [string, number]): Promise<number> {
  const PIXELS_A_FRAME = 120;
  const tasks = [0];
  const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries().map(({ duration }) => duration)));
  observer.observe({ type: 'longtask' });
  const rows = document.getElementsByTagName(tag);
  const scroller = rows[0]!.closest('ion-content')!.shadowRoot!.querySelector('[part~=scroll]')!;
  while (rows.length < count) {
    await new Promise(requestAnimationFrame);
    scroller.scrollTop += PIXELS_A_FRAME;
  }
  return Math.max(...tasks);
}

/** The moment of the first frame that shows what the selector finds. Playwright's own waiting looks too seldom. */
async function shown(page: Page, selector: string): Promise<number> {
  const moment = await page.waitForFunction(
    (selector) =>
      [...document.querySelectorAll(selector)].some((one) => one.checkVisibility({ opacityProperty: true })) &&
      Date.now(),
    selector,
    { timeout: 60_000 },
  );
  return (await moment.jsonValue()) as number;
}
