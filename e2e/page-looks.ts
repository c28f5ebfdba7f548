import { createRequire } from 'node:module';
import type AxeBuilder from '@axe-core/playwright';
import type { JSHandle, Page } from '@playwright/test';

interface Watch {
  /** The page, window or popover in front. */
  front(): Element;
  /** All that is read or read out there: texts, values of fields, labels. */
  texts(node: Node): string[];
  /** What the screen is still waiting for; empty when nothing is. */
  waitsFor(place: Element): string;
}

declare const watch: Watch;
declare const Ionic: { config: { set(key: string, value: unknown): void } };
declare const axe: { run(place: Element, options: object): ReturnType<AxeBuilder['analyze']> };

/** A text key, or a value that was never meant to be read. */
const RAW = /\b[A-Z][A-Z\d]+(_[A-Z\d]+)+\b|\b(false|undefined|null|NaN|Invalid Date)\b|\[object |\{\{/;

/** Before the app loads. Axe goes into the page once: its builder would send it anew for every look. */
export async function startWatching(page: Page): Promise<void> {
  await page.addInitScript({ path: createRequire(import.meta.resolve('@axe-core/playwright')).resolve('axe-core') });
  await page.addInitScript(() => {
    const asked = new Set<{ address: string }>();
    const send = window.fetch.bind(window);
    window.fetch = (to, options) => {
      const request = { address: to instanceof Request ? to.url : String(to) };
      if (!request.address.includes('/longpolling/poll')) asked.add(request);
      return send(to, options).finally(() => asked.delete(request));
    };
    const seen = (within: ParentNode, selector: string) =>
      [...within.querySelectorAll(selector)].filter((element) => element.checkVisibility());
    const watch: Watch = {
      front: () => seen(document, 'ion-nav > .ion-page, ion-popover').at(-1)!,
      texts: (node) => {
        if (node instanceof Text) return node.data.trim() ? [node.data.trim()] : [];
        if (!(node instanceof HTMLElement) || node instanceof HTMLStyleElement) return [];
        const typed = node.matches('textarea, input:not([type=hidden], [type=checkbox], [type=radio])');
        return [
          typed ? (node as HTMLInputElement).value : '',
          ...['aria-label', 'placeholder', 'alt'].map((name) => node.getAttribute(name) ?? ''),
          ...[...node.childNodes, ...(node.shadowRoot?.childNodes ?? [])].flatMap((child) => watch.texts(child)),
        ].filter(Boolean);
      },
      waitsFor: (place) => {
        const loading =
          document.querySelector('ion-loading, .ion-page-invisible') ??
          seen(place, '[aria-busy=true], ion-skeleton-text')[0];
        if (asked.size || loading) return loading?.localName ?? [...asked][0]!.address;
        const fading = document
          .getAnimations()
          .some(({ playState, effect }) => playState === 'running' && effect?.getTiming().iterations === 1);
        if (fading) return 'an animation'; // colours that are half there have too little contrast
        return watch.texts(place.querySelector('ion-content') ?? place).length ? '' : 'something to show';
      },
    };
    Object.assign(window, { watch });
  });
}

/** Clock and gesture bar of a phone, in px. */
const SYSTEM_BARS = { top: 47, bottom: 48 };

/** The page reaches the screen's edges, as on a phone, whose own bars lie over it. */
export async function withSystemBars(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets: SYSTEM_BARS });
}

/** Hundreds of them would take longer than all the looking. */
export const withoutTransitions = (page: Page) => page.evaluate(() => Ionic.config.set('animated', false));

export const inFront = (page: Page) => page.evaluateHandle(() => watch.front());

/** Waits until another page than this one is in front. */
export const nextInFront = (page: Page, before: JSHandle<Element>) =>
  page.waitForFunction((before) => watch.front() !== before && watch.front(), before) as Promise<JSHandle<Element>>;

export const backInFront = (page: Page, place: JSHandle<Element>) =>
  page.waitForFunction((place) => watch.front() === place, place);

/** Waits for some frames in a row in which nothing is asked or loading, and answers what never came to an end. */
export const atRest = (place: JSHandle<Element>) =>
  place.evaluate(async (place) => {
    const end = performance.now() + 10_000;
    for (let calm = 0; calm < 4;) {
      await new Promise(requestAnimationFrame);
      const waitsFor = place.isConnected && watch.waitsFor(place);
      if (waitsFor && performance.now() > end) return [`still waits for ${waitsFor}`];
      calm = waitsFor ? 0 : calm + 1;
    }
    return [];
  });

/** Closes the alerts, and answers what they and the page's own notices of a failure have said. */
export const failuresTold = (place: JSHandle<Element>) =>
  place.evaluate(async (place) => {
    const alerts = [...document.querySelectorAll('ion-alert')];
    const told = [...alerts, ...place.querySelectorAll('.notice[role=alert]')].map(({ textContent }) => textContent);
    await Promise.all(alerts.map((alert) => alert.dismiss()));
    return told;
  });

export const rawAmong = (texts: string[]) => texts.filter((text) => RAW.test(text)).map((text) => `shows "${text}"`);

export const textsOf = (place: JSHandle<Element>) => place.evaluate((place) => [...new Set(watch.texts(place))]);

/** Controls that no scrolling brings out from under the phone's own bars. An empty one only catches taps beside. */
export const coveredControls = (place: JSHandle<Element>) =>
  place.evaluate((place, bars) => {
    const kinds = 'button, a, input, textarea, ion-button, ion-fab-button, ion-tab-button, ion-item[button]';
    const shown = { contentVisibilityAuto: true, opacityProperty: true, visibilityProperty: true };
    const covered = [...place.querySelectorAll(kinds)].filter((control) => {
      const { top, bottom, height } = control.getBoundingClientRect();
      if (!height || control.matches('button:empty') || !control.checkVisibility(shown)) return false;
      const content = control.closest('[slot=fixed]') ? null : control.closest('ion-content');
      const scroller = content?.shadowRoot?.querySelector('.inner-scroll');
      const above = scroller?.scrollTop ?? 0;
      const below = scroller ? scroller.scrollHeight - scroller.clientHeight - above : 0;
      return top + above < bars.top || bottom - below > innerHeight - bars.bottom;
    });
    return covered.map(({ outerHTML }) => `has under the phone's own bars ${outerHTML.slice(0, 200)}`);
  }, SYSTEM_BARS);

/** What a page of a stack was opened with. */
export const paramsOf = (place: JSHandle<Element>) =>
  place.evaluate(async (place) => (await place.closest('ion-nav')!.getActive())!.params as object);

export const accessibilityFaults = (place: JSHandle<Element>) =>
  place.evaluate(async (place) => {
    const { violations } = await axe.run(place, { resultTypes: ['violations'], preload: false, iframes: false });
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ id, nodes }) => `${id} at ${nodes[0]?.html.slice(0, 200)}: ${nodes[0]?.failureSummary}`);
  });
