// Adds texts to both languages at once: node scripts/add-texts.ts FILE [--force], where FILE holds {"KEY": ["español", "English"]}.
import { mkdirSync, readFileSync, rmdirSync, writeFileSync } from 'node:fs';
import { setTimeout } from 'node:timers/promises';

const [file = '', force] = process.argv.slice(2);
const added = JSON.parse(readFileSync(file, 'utf8')) as Record<string, [string, string]>;
const folder = 'public/assets/i18n/';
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
    const path = `${folder}${lang}.json`;
    const texts = JSON.parse(readFileSync(path, 'utf8')) as Record<string, string>;
    for (const [key, both] of Object.entries(added)) {
      const text = both[index] ?? '';
      if (texts[key] && texts[key] !== text && !force)
        console.error(`${key} stays "${texts[key]}" (not "${text}"); --force replaces it`);
      else texts[key] = text;
    }
    const sorted = Object.fromEntries(Object.entries(texts).sort(([a], [b]) => (a < b ? -1 : 1)));
    writeFileSync(path, JSON.stringify(sorted, null, 2) + '\n');
  }
} finally {
  rmdirSync(lock);
}
