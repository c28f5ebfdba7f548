/// <reference types="@capacitor/push-notifications" />
/// <reference types="@capacitor/splash-screen" />
/// <reference types="@capacitor/status-bar" />
/// <reference types="@capawesome/capacitor-badge" />
import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'com.orvane.app',
  appName: 'Orvane',
  webDir: 'dist/phone',
  backgroundColor: '#1c2540',
  // The shell's log would show what goes through its bridge, the password among it.
  loggingBehavior: 'none',
  android: { minWebViewVersion: 119 },
  server: { errorPath: 'error.html' },
  plugins: {
    // Requests leave from the phone itself, so that any Odoo server answers them as it is.
    CapacitorHttp: { enabled: true },
    // The app shows a message that arrives while it is open; a banner as well would say it twice.
    PushNotifications: { presentationOptions: ['badge', 'sound'] },
    // The app hides the splash screen itself; this is the latest moment, should its start fail.
    SplashScreen: { launchAutoHide: true, launchShowDuration: 8000, backgroundColor: '#1c2540' },
    // Light signs on navy. An iPhone falls back to the second after the camera, Android to the first after a turn.
    SystemBars: { style: 'DARK' },
    StatusBar: { style: 'DARK' },
    Badge: { persist: true, autoClear: false },
    SocialLogin: { providers: { facebook: true, google: true, apple: false, twitter: false } },
  },
};

export default config;
