// After `npm run phone`: the native projects declare what the plugins in use need. Nothing here compiles them, and a
// missing permission or reason would otherwise show only as a crash on somebody's phone.
import { existsSync, globSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import config from '../capacitor.config.ts';

interface Needs {
  /** Android's permissions. */
  readonly permissions?: readonly string[];
  /** The reasons that an iPhone shows: "Camera" for NSCameraUsageDescription. */
  readonly reasons?: readonly string[];
  /** What else must stand in a file. */
  readonly texts?: Readonly<Record<string, readonly string[]>>;
}

const ACTIVITY = 'android/app/src/main/java/com/orvane/app/MainActivity.java';
const MANIFEST = 'android/app/src/main/AndroidManifest.xml';
const INFO = 'ios/App/App/Info.plist';
const ENTITLEMENTS = 'ios/App/App/App.entitlements';
const PRIVACY = 'ios/App/App/PrivacyInfo.xcprivacy';

const faults: string[] = [];
const read = (file: string) => readFileSync(file, 'utf8').replace(/<!--.*?-->/gs, '');
const found = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map((match) => match[1] ?? '');

const recordLinks = found(read('src/records/link-router.ts'), /^\s+'(\/[^']+)': this\./gm);
if (!recordLinks.length) faults.push('No links to records were found in the link router');

const NEEDS: Record<string, Needs> = {
  '@aparajita/capacitor-secure-storage': { texts: { [MANIFEST]: ['allowBackup="false"'] } }, // its key is never restored
  '@capacitor-community/contacts': { permissions: ['READ_CONTACTS', 'WRITE_CONTACTS'], reasons: ['Contacts'] },
  '@capacitor-community/file-opener': {
    texts: {
      'node_modules/@capacitor-community/file-opener/android/src/main/AndroidManifest.xml': ['.file.opener.provider'],
    },
  },
  '@capacitor-mlkit/barcode-scanning': {
    permissions: ['CAMERA'],
    reasons: ['Camera'],
    texts: { [MANIFEST]: ['com.google.mlkit.vision.DEPENDENCIES'] },
  },
  '@capacitor/app': {
    texts: {
      [MANIFEST]: [
        'host="${serverHost}"',
        'path="/web/reset_password"',
        ...recordLinks.map((link) => `pathPrefix="${link}"`),
      ],
      [ENTITLEMENTS]: ['applinks:$(SERVER_HOST)'],
    },
  },
  '@capacitor/app-launcher': {
    texts: { [MANIFEST]: ['scheme="mailto"', 'scheme="tel"'], [INFO]: ['>mailto<', '>tel<'] },
  },
  '@capacitor/camera': { reasons: ['Camera', 'PhotoLibrary', 'PhotoLibraryAdd'] },
  '@capacitor/filesystem': { texts: { [PRIVACY]: ['CategoryFileTimestamp'] } },
  '@capacitor/geolocation': {
    permissions: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
    reasons: ['LocationWhenInUse', 'LocationAlwaysAndWhenInUse'],
  },
  '@capacitor/push-notifications': {
    permissions: ['POST_NOTIFICATIONS'],
    texts: {
      [ENTITLEMENTS]: ['aps-environment'],
      'ios/App/Podfile': ['FirebaseMessaging'],
      'ios/App/App/AppDelegate.swift': ['.capacitorDidRegisterForRemoteNotifications'],
    },
  },
  '@capacitor/share': { texts: { [MANIFEST]: ['.fileprovider', 'action.SEND'] } },
  '@capacitor/splash-screen': {},
  '@capacitor/status-bar': {
    texts: {
      [INFO]: ['UIViewControllerBasedStatusBarAppearance'],
      'android/app/src/main/res/values/styles.xml': ['windowBackground">@color/navy'],
    },
  },
  '@capawesome/capacitor-badge': { texts: { [PRIVACY]: ['CategoryUserDefaults'] } },
  '@capgo/capacitor-social-login': {
    texts: {
      [INFO]: ['$(FACEBOOK_APP_ID)', '$(FACEBOOK_URL_SCHEME)', '$(GOOGLE_URL_SCHEME)'],
      [ACTIVITY]: ['.handleGoogleLoginIntent('],
    },
  },
};

function need(file: string, text: string, who: string): void {
  if (!existsSync(file) || !read(file).includes(text)) faults.push(`${file} lacks ${text} (${who})`);
}

const packageAt = (folder: string) =>
  JSON.parse(read(`${folder}/package.json`)) as { version: string; dependencies: object; capacitor?: object };
const plugins = Object.keys(packageAt('.').dependencies).filter((name) => packageAt(`node_modules/${name}`).capacitor);
const deviceCode = globSync('src/device/*.ts').map(read).join('\n');

for (const plugin of plugins) {
  if (!NEEDS[plugin]) faults.push(`${plugin} is new: say in this check what it needs`);
  if (!deviceCode.includes(`import('${plugin}')`)) faults.push(`${plugin} is installed and not used`);
  need('android/capacitor.settings.gradle', `'../node_modules/${plugin}/android'`, plugin);
  need('ios/App/Podfile', `'../../node_modules/${plugin}'`, plugin);

  const { permissions = [], reasons = [], texts = {} } = NEEDS[plugin] ?? {};
  for (const permission of permissions) need(MANIFEST, `"android.permission.${permission}"`, plugin);
  for (const key of reasons.map((reason) => `NS${reason}UsageDescription`)) {
    need(INFO, `<key>${key}</key>`, plugin);
    for (const language of ['es', 'en']) need(`ios/App/App/${language}.lproj/InfoPlist.strings`, `"${key}"`, plugin);
  }
  for (const [file, wanted] of Object.entries(texts)) for (const text of wanted) need(file, text, plugin);
}

const needed = ['INTERNET', ...plugins.flatMap((plugin) => NEEDS[plugin]?.permissions ?? [])];
for (const permission of found(read(MANIFEST), /"android\.permission\.(\w+)"/g)) {
  if (!needed.includes(permission)) faults.push(`No plugin needs the permission ${permission}`);
}

// The oldest phones that a store offers the app to are those that it was built for.
const angular = createRequire(import.meta.url)(
  path.resolve('node_modules/@angular/build/src/utils/supported-browsers.js'),
) as { getSupportedBrowsers(root: string, logger: Pick<Console, 'warn'>): string[] };
const browsers = angular.getSupportedBrowsers(path.resolve('.'), console);
const oldest = (browser: string) =>
  Math.min(
    ...browsers.flatMap((name) => (name.startsWith(`${browser} `) ? parseFloat(name.slice(browser.length)) : [])),
  );
const [ios, webView] = [oldest('ios_saf').toFixed(1), oldest('chrome')];
need('ios/App/Podfile', `platform :ios, '${ios}'`, 'Angular');
for (const target of found(read('ios/App/App.xcodeproj/project.pbxproj'), /IPHONEOS_DEPLOYMENT_TARGET = ([\d.]+)/g)) {
  if (target !== ios) faults.push(`The Xcode project admits iOS ${target}, Angular builds for ${ios}`);
}
need('docs/phone.md', `iOS ${ios} or newer`, 'Angular');
need('docs/phone.md', `web view ${webView} or newer`, 'Angular');
if (config.android?.minWebViewVersion !== webView) faults.push(`Angular builds for web view ${webView}`);

const versions = ['core', 'cli', 'android', 'ios'].map((name) => packageAt(`node_modules/@capacitor/${name}`).version);
if (new Set(versions).size > 1) faults.push(`Capacitor's own packages differ in version: ${versions.join(', ')}`);

for (const folder of ['android/app/src/main/assets/public', 'ios/App/App/public']) {
  need(`${folder}/${config.server?.errorPath}`, '<body>', 'the shell, when the app cannot open');
}
for (const page of ['android/app/src/main/assets/public/index.html', 'ios/App/App/public/index.html']) {
  need(page, '"ORVANE_SERVER_URL":"https://', 'npm run phone');
}

for (const fault of faults) console.error(fault);
process.exit(faults.length ? 1 : 0);
