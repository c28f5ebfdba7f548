import type { BackButtonEvent } from '@ionic/core/components';
import { adorn } from './platform';

/** Below the priorities with which Ionic closes an alert or the menu first. */
const LAST = 0;
/** Above the one with which it closes an overlay: a window would go with all the pages that it holds. */
const BEFORE_WINDOWS = 101;

/**
 * Android's Back key. Ionic takes it away from the web view, and knows of no page to go back to without a router.
 * When `back` has nothing to take back, the app steps aside as any other does.
 */
export function onBackKey(back: () => boolean): void {
  const leave = () => adorn('Back key', async () => (await import('@capacitor/app')).App.minimizeApp());
  document.addEventListener('ionBackButton', (event) => {
    const overlays = document.querySelectorAll('[id^=ion-overlay]:not(.overlay-hidden)');
    const inWindow = [...overlays].at(-1)?.localName === 'ion-modal';
    (event as BackButtonEvent).detail.register(inWindow ? BEFORE_WINDOWS : LAST, () => (back() ? undefined : leave()));
  });
}
