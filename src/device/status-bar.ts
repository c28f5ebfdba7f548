import { adorn } from './platform';

/** From this web view on, Android's shell lets the page reach the foot of the screen. */
const REACHES_FOOT = 140;

/** Light text on the colour that the page names for the browser's own bar, and paints under it. */
export const styleStatusBar = (): Promise<void> =>
  adorn('status bar', async () => {
    const { StatusBar, Style } = await import('@capacitor/status-bar');
    await StatusBar.setStyle({ style: Style.Dark });
    const color = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')?.content;
    if (color) await StatusBar.setBackgroundColor({ color });
    // Android's buttons lie on the page's light foot then, else on the shell's navy. An iPhone has none.
    if (Number(/Android.*Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) >= REACHES_FOOT) {
      const { SystemBarType, SystemBars, SystemBarsStyle } = await import('@capacitor/core');
      await SystemBars.setStyle({ style: SystemBarsStyle.Light, bar: SystemBarType.NavigationBar });
    }
  });
