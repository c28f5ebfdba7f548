// Builds the app and serves it together with the demo server, or with a real one: ODOO_URL=https://… npm start
import { build, install, run } from './project.mjs';

install();
process.exit((await build()) || (await run('demo-server/main.ts')));
