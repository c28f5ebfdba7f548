import { adorn } from './platform';

/** Light text on the colour that the page names for the browser's own bar. */
export const styleStatusBar = (): Promise<void> =>
  adorn('status bar', async () => {
    const { StatusBar, Style } = await import('@capacitor/status-bar');
    await StatusBar.setStyle({ style: Style.Dark });
    const color = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]')?.content;
    if (color) await StatusBar.setBackgroundColor({ color });
  });
