// Builds the app and hands it to the native projects, for one server and with the owner's keys: docs/phone.md.
// With --built it takes the build that stands.
import { copyFileSync, cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { build, install, root, run, tools } from './project.mjs';

const KEYS = 'phone-keys';
const WEB = 'dist/phone';
/** Where each system looks for its key file of push messages. */
const PUSH_FILES = {
  android: 'android/app/google-services.json',
  ios: 'ios/App/App/keys/GoogleService-Info.plist',
};
const SOCIAL_IDS = { facebook: ['appId', 'clientToken'], google: ['webClientId', 'iOSClientId'] };

function fail(message) {
  console.error(message);
  process.exit(1);
}

function readSocialApps() {
  const file = `${KEYS}/social.json`;
  const apps = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
  for (const [network, ids] of Object.entries(apps)) {
    const needed = SOCIAL_IDS[network] ?? fail(`${file}: there is no sign-in with "${network}".`);
    for (const id of needed) if (typeof ids[id] !== 'string' || !ids[id]) fail(`${file}: ${network} lacks "${id}".`);
  }
  return apps;
}

/** Gives the systems that have a key file. One that the owner took away goes from the project too. */
function placePushFiles() {
  return Object.entries(PUSH_FILES).flatMap(([system, target]) => {
    const source = path.join(KEYS, path.basename(target));
    mkdirSync(path.dirname(target), { recursive: true });
    rmSync(target, { force: true });
    if (!existsSync(source)) return [];
    copyFileSync(source, target);
    return system;
  });
}

/** The phone runs the very code that the journeys test; what differs stands in its page. */
function copyApp(globals) {
  rmSync(WEB, { recursive: true, force: true });
  cpSync('dist/orvane/browser', WEB, { recursive: true });
  const index = `${WEB}/index.html`;
  const script = `<script>Object.assign(window, ${JSON.stringify(globals).replaceAll('<', '\\u003c')})</script>`;
  writeFileSync(
    index,
    readFileSync(index, 'utf8').replace('</head>', () => `${script}</head>`),
  );
}

function writeSettings(file, settings) {
  const lines = Object.entries(settings).map(([name, value]) => `${name} = ${value}\n`);
  writeFileSync(file, lines.join(''));
}

function writeNativeSettings(host, { facebook, google }) {
  writeSettings('android/owner.properties', { serverHost: host });
  // The store refuses an empty scheme.
  const unused = '$(PRODUCT_BUNDLE_IDENTIFIER)';
  writeSettings('ios/App/Owner.xcconfig', {
    SERVER_HOST: host,
    FACEBOOK_APP_ID: facebook?.appId ?? '',
    FACEBOOK_CLIENT_TOKEN: facebook?.clientToken ?? '',
    FACEBOOK_URL_SCHEME: facebook ? `fb${facebook.appId}` : `${unused}.facebook`,
    GOOGLE_URL_SCHEME: google?.iOSClientId.split('.').reverse().join('.') ?? `${unused}.google`,
  });
}

process.chdir(root);
const server = process.env.ORVANE_SERVER_URL ?? '';
if (!/^https:\/\/.+\/$/.test(server) || !URL.canParse(server)) {
  fail('Say which server the phone talks to, by https: ORVANE_SERVER_URL=https://odoo.example.com/ npm run phone');
}
const socialApps = readSocialApps();
install();
const failed = !process.argv.includes('--built') && (await build());
if (failed) process.exit(failed);

const pushSystems = placePushFiles();
copyApp({ ORVANE_SERVER_URL: server, ORVANE_PUSH_SYSTEMS: pushSystems, ORVANE_SOCIAL_APPS: socialApps });
writeNativeSettings(new URL(server).hostname, socialApps);
const code = await run(tools.cap, ['sync']);
const listed = (names) => names.join(', ') || 'left out';
console.log(`Server: ${server}  Push: ${listed(pushSystems)}  Social sign-in: ${listed(Object.keys(socialApps))}`);
process.exit(code);
