// What every command of the project starts with: the packages are there, and the pinned Node runs the rest.
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { copyFileSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import path from 'node:path';

export const root = fileURLToPath(new URL('..', import.meta.url));
const bin = (name) => path.join(root, 'node_modules', ...name.split('/'));
const node = bin(process.platform === 'win32' ? 'node/bin/node.exe' : 'node/bin/node');
const env = { ...process.env, PATH: path.dirname(node) + path.delimiter + process.env.PATH };

/** Installs when something is missing or the list of packages has changed since. */
export function install() {
  const stamp = bin('.installed');
  const wanted = createHash('sha256')
    .update(readFileSync(path.join(root, 'package-lock.json')))
    .digest('hex');
  if (existsSync(node) && existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  console.log('Installing packages: about a minute, the first time only…');
  const { status } = spawnSync('npm ci --no-audit --no-fund --loglevel=error', {
    cwd: root,
    stdio: 'inherit',
    shell: true,
  });
  if (status) process.exit(status);
  writeFileSync(stamp, wanted);
}

/** Runs a script or a package's command on the pinned Node; resolves with its exit code. */
export function run(script, args = [], extra = {}) {
  return new Promise((resolve) => {
    const child = spawn(node, [script, ...args], { cwd: root, stdio: 'inherit', env: { ...env, ...extra } });
    for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => child.kill(signal));
    child.on('exit', (code, signal) => resolve(signal ? 1 : code));
  });
}

/** Builds the app, and shows what the compiler says only when that fails; gives its exit code. */
export async function build(args = []) {
  console.log('Building the app: about half a minute…');
  const { status, stdout, stderr } = spawnSync(node, [tools.ng, 'build', '--stats-json', ...args], {
    cwd: root,
    env,
    encoding: 'utf8',
  });
  if (status === 0) {
    const built = path.join(root, 'dist/orvane');
    copyFileSync(path.join(built, '3rdpartylicenses.txt'), path.join(built, 'browser/licenses.txt')); // go with every copy
    return run('scripts/add-preloads.ts');
  }
  console.error(stdout, stderr);
  return status ?? 1;
}

export const tools = {
  ng: bin('@angular/cli/bin/ng.js'),
  eslint: bin('eslint/bin/eslint.js'),
  prettier: bin('prettier/bin/prettier.cjs'),
  tsc: bin('typescript/bin/tsc'),
  cap: bin('@capacitor/cli/bin/capacitor'),
  playwright: bin('@playwright/test/cli.js'),
};
