import { adorn } from './platform';

export const hideSplashScreen = (): Promise<void> =>
  adorn('splash screen', async () => {
    const { SplashScreen } = await import('@capacitor/splash-screen');
    await SplashScreen.hide();
  });
