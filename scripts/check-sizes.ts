// What a phone has to load stays small: the first load, the way to the first post, and the code of each page.
import { globSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';
import { BUILT, FIRST_CHUNKS, SIGNED_IN_CHUNKS } from './chunks.ts';

const FIRST_LOAD = 188_000;
const SIGNED_IN = 99_000;
const PAGE = 50_000;

const compressed = (file: string) =>
  brotliCompressSync(readFileSync(path.join(BUILT, file)), { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }).length;

/** Gives the size of the files together, and fails the run when that is over the budget. */
function check(what: string, files: string[], budget: number): string {
  const size = files.reduce((sum, file) => sum + compressed(file), 0);
  if (size > budget) {
    console.error(`${what} has ${size} bytes compressed, more than ${budget}`);
    process.exitCode = 1;
  }
  return `${what}: ${Math.round(size / 1000)} kB compressed`;
}

console.log(check('The first load', [...FIRST_CHUNKS, ...globSync('styles*.css', { cwd: BUILT })], FIRST_LOAD));
console.log(check('The code of menu, tabs and wall', SIGNED_IN_CHUNKS, SIGNED_IN));
for (const file of globSync('*.js', { cwd: BUILT })) if (!FIRST_CHUNKS.includes(file)) check(file, [file], PAGE);
