import type { BackButtonEvent } from '@ionic/core/components';
import { adorn } from './platform';

/** Below the priorities with which Ionic closes an alert or the menu. */
const LAST = 0;
/** Above them: a window would go with all the pages that it holds, and an open menu unseen, beneath a page over it. */
const FIRST = 101;

/**
 * Android's Back key. Ionic takes it away from the web view, and knows of no page to go back to without a router.
 * When `back` has nothing to take back, the app steps aside as any other does.
 */
export function onBackKey(back: () => boolean): void {
  const leave = () => adorn('Back key', async () => (await import('@capacitor/app')).App.minimizeApp());
  document.addEventListener('ionBackButton', (event) => {
    const seen = [...document.querySelectorAll('ion-menu, [id^=ion-overlay]')].filter((it) => it.checkVisibility());
    const onPage = (seen.at(-1)?.localName ?? 'ion-modal') === 'ion-modal';
    (event as BackButtonEvent).detail.register(onPage ? FIRST : LAST, () => (back() ? undefined : leave()));
  });
}
