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
  phone: async () =>
    (await run('scripts/phone.mjs', ['--built'], { ORVANE_SERVER_URL: 'https://odoo.example.com/' })) ||
    run('scripts/check-phone.ts'),
  e2e: async () => (chosen.length && !chosen.includes('build') ? await build() : 0) || run('scripts/e2e.ts'),
};
// Steps of one stage run side by side. Tests that wait for something have the machine to themselves.
const stages = [['types', 'format', 'lint', 'texts', 'server', 'build'], ['sizes', 'phone', 'unit'], ['e2e']];

async function step(name) {
  const start = Date.now();
  const code = await (steps[name]?.() ?? 2);
  console.log(`${code ? 'FAILED' : 'ok'}  ${name}  ${((Date.now() - start) / 1000).toFixed(1)} s`);
  return code;
}

const chosen = process.argv.slice(2);
for (const stage of chosen.length ? chosen.map((name) => [name]) : stages) {
  const failed = (await Promise.all(stage.map(step))).find(Boolean);
  if (failed) process.exit(failed);
}
