// Adds texts to both languages at once: npx node scripts/add-texts.ts FILE [--folder NAME] [--force], where FILE holds
// {"KEY": ["español", "English"]}. With a folder of public/assets/i18n they go there, also those that stood elsewhere.
import { globSync, mkdirSync, readFileSync, rmdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { parseArgs } from 'node:util';

type Texts = Record<string, string>;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { folder: { type: 'string' }, force: { type: 'boolean' } },
});
const read = (path: string): unknown => JSON.parse(readFileSync(path, 'utf8'));
const added = read(positionals[0] ?? '') as Record<string, [string, string]>;
const root = 'public/assets/i18n';
const lock = 'node_modules/.texts-lock';
for (;;) {
  try {
    mkdirSync(lock);
    break;
  } catch {
    await setTimeout(50);
  }
}
try {
  for (const [index, lang] of ['es', 'en'].entries()) {
    const files = new Map(globSync(`${root}/**/${lang}.json`).map((path) => [path, read(path) as Texts]));
    const target = files.get(join(root, values.folder ?? '', `${lang}.json`));
    if (!target) throw new Error(`${root} has no folder ${values.folder}`);
    for (const [key, both] of Object.entries(added)) {
      const text = both[index] ?? '';
      const home = [...files.values()].find((texts) => key in texts) ?? target;
      const kept = values.force ? text : home[key] || text;
      if (kept !== text) console.error(`${key} stays "${kept}" (not "${text}"); --force replaces it`);
      delete home[key];
      (values.folder ? target : home)[key] = kept;
    }
    for (const [path, texts] of files) {
      const sorted = Object.fromEntries(Object.entries(texts).sort(([a], [b]) => (a < b ? -1 : 1)));
      writeFileSync(path, JSON.stringify(sorted, null, 2) + '\n');
    }
  }
} finally {
  rmdirSync(lock);
}
