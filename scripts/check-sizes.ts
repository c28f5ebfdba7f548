// What a phone has to load stays small: the first load, and the code of each page.
import { globSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

const FIRST_LOAD = 250_000;
const PAGE = 50_000;

const compressed = (file: string) =>
  brotliCompressSync(readFileSync(file), { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }).length;

const folder = 'dist/orvane/browser';
const index = readFileSync(path.join(folder, 'index.html'), 'utf8');
const problems: string[] = [];
let first = 0;
for (const file of globSync('*.{js,css}', { cwd: folder })) {
  const size = compressed(path.join(folder, file));
  if (index.includes(file)) first += size;
  else if (size > PAGE) problems.push(`${file} has ${size} bytes compressed, more than ${PAGE}`);
}
if (first > FIRST_LOAD) problems.push(`The first load has ${first} bytes compressed, more than ${FIRST_LOAD}`);
if (problems.length) {
  console.error(problems.join('\n'));
  process.exit(1);
}
console.log(`First load: ${Math.round(first / 1000)} kB compressed`);
