// Lays out all code in the one way that `npm test` checks.
import { install, run, tools } from './project.mjs';

install();
process.exit(await run(tools.prettier, ['--write', '--cache', '--log-level=warn', '.']));
