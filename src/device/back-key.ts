import type { BackButtonEvent } from '@ionic/core/components';
import { adorn } from './platform';

/** Above the priorities with which Ionic itself closes an overlay or the menu: it does not know what lies in front. */
const FIRST = 101;

/**
 * Android's Back key. Ionic takes it away from the web view, and knows of no page to go back to without a router.
 * When `back` has nothing to take back, the app steps aside as any other does.
 */
export function onBackKey(back: () => boolean): void {
  const leave = () => adorn('Back key', async () => (await import('@capacitor/app')).App.minimizeApp());
  document.addEventListener('ionBackButton', (event) => {
    (event as BackButtonEvent).detail.register(FIRST, () => (back() ? undefined : leave()));
  });
}
