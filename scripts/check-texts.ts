// Every text key that the app uses stands in Spanish and in English.
import { globSync, readFileSync } from 'node:fs';

const KEY = /(['"`])([A-Z][A-Z0-9]*(?:_[A-Z0-9]+)+|[A-Z0-9_]+(?=\1 \| translate))\1/g;

function texts(lang: string): Map<string, string> {
  const all = new Map<string, string>();
  for (const file of globSync(`public/assets/i18n/**/${lang}.json`)) {
    for (const [key, text] of Object.entries(JSON.parse(readFileSync(file, 'utf8')) as Record<string, string>)) {
      if (all.has(key)) problems.push(`${key} stands twice, last in ${file}`);
      all.set(key, text);
    }
  }
  return all;
}

const problems: string[] = [];
const languages = { es: texts('es'), en: texts('en') };
const used = new Map<string, string>();
for (const file of globSync('src/**/*.{ts,html}')) {
  if (file.endsWith('.spec.ts')) continue;
  for (const match of readFileSync(file, 'utf8').matchAll(KEY)) used.set(match[2] ?? '', file);
}
for (const [lang, all] of Object.entries(languages)) {
  for (const [key, file] of used) if (!all.get(key)) problems.push(`${key} (${file}) has no text in "${lang}"`);
}
for (const key of new Set([...languages.es.keys(), ...languages.en.keys()])) {
  if (languages.es.has(key) !== languages.en.has(key)) problems.push(`${key} stands in one language only`);
}
if (problems.length) {
  console.error(problems.sort().join('\n'));
  process.exit(1);
}
console.log(`${used.size} text keys, all in Spanish and English`);
