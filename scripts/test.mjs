// Everything that must hold before a change lands. `npm test -- e2e` runs only the named steps.
import { build, install, run, tools } from './project.mjs';

install();
const steps = {
  types: async () =>
    (await run(tools.tsc, ['-p', 'tsconfig.node.json'])) || run(tools.tsc, ['-p', 'demo-server/tsconfig.json']),
  format: () => run(tools.prettier, ['--check', '--cache', '--log-level=warn', '.']),
  lint: () => run(tools.eslint, ['src', 'demo-server', 'e2e', 'scripts']),
  texts: () => run('scripts/check-texts.ts'),
  unit: () => run(tools.ng, ['test', '--no-watch']),
  server: () => run('--test', ['demo-server/**/*.spec.ts']),
  build,
  sizes: () => run('scripts/check-sizes.ts'),
  e2e: () => run('scripts/e2e.ts'),
};
const chosen = process.argv.slice(2);
for (const name of chosen.length ? chosen : Object.keys(steps)) {
  const start = Date.now();
  const code = await (steps[name]?.() ?? 2);
  console.log(`${code ? 'FAILED' : 'ok'}  ${name}  ${((Date.now() - start) / 1000).toFixed(1)} s`);
  if (code) process.exit(code);
}
