// Builds the app and says how long a slow phone waits for it: npm run measure -- [another checkout, built] [--runs=3]
import { build, install, run } from './project.mjs';

install();
process.exit((await build()) || (await run('scripts/measure.ts', process.argv.slice(2))));
