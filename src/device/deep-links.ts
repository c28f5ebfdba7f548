import { onPhone } from './platform';

const START_SEEN = 'start-link-seen';

/** Hands over each link that reaches the app, also the one that started it; in a browser that is the address bar's. */
export async function onDeepLink(open: (link: URL) => void): Promise<void> {
  if (!onPhone()) {
    open(new URL(location.href));
    return;
  }
  const { App } = await import('@capacitor/app');
  const seen = new Set<string>();
  await App.addListener('appUrlOpen', ({ url }) => {
    seen.add(url);
    open(new URL(url));
  });
  // The starting link comes by the event as well on most phones. The shell goes on naming it when the page is
  // loaded anew, where it must not open a second time.
  const start = (await App.getLaunchUrl())?.url;
  const restarted = sessionStorage.getItem(START_SEEN) !== null;
  sessionStorage.setItem(START_SEEN, '1');
  if (start && !restarted && !seen.has(start)) open(new URL(start));
}
