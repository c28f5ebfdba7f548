// After the build: index.html asks for what the first screen needs while the app's own code is still on its way.
// The browser would learn of each of these files only from the one before it.
import { globSync, readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { BUILT, SIGNED_IN_CHUNKS } from './chunks.ts';

/** Runs in the page, before the app: it reads the two settings of storage/local-config.ts by itself. */
function preload(textFolders: string[], signedInChunks: string[]): void {
  const link = (values: Partial<HTMLLinkElement>) =>
    document.head.append(Object.assign(document.createElement('link'), values));
  const language = localStorage.getItem('lang') === 'en' ? 'en' : 'es';
  for (const folder of textFolders) {
    link({ rel: 'preload', as: 'fetch', crossOrigin: 'anonymous', href: `${folder}/${language}.json` });
  }
  if (localStorage.getItem('user')) for (const href of signedInChunks) link({ rel: 'modulepreload', href });
}

const textFolders = globSync('assets/i18n/**/es.json', { cwd: BUILT }).map((file) =>
  path.dirname(file).replaceAll(path.sep, '/'),
);
const call = `(${preload.toString()})(${JSON.stringify(textFolders)}, ${JSON.stringify(SIGNED_IN_CHUNKS)})`;
const script = `try { ${call} } catch {}`; // a storage that is denied is for the app to tell
const index = path.join(BUILT, 'index.html');
// last in the page, so that the app's own code is first in the line
writeFileSync(
  index,
  readFileSync(index, 'utf8').replace('</body>', () => `<script>${script.replace(/\s+/g, ' ')}</script></body>`),
);
