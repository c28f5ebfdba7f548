// Builds the app and serves it together with the demo server, or with a real one: ODOO_URL=https://… npm start
import { install, run, tools } from './project.mjs';

install();
const failed = await run(tools.ng, ['build']);
process.exit(failed || (await run('demo-server/main.ts')));
