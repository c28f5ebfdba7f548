import { install, run } from './project.mjs';

install();
process.exit(await run('scripts/measure.ts'));
