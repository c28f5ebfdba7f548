// Builds the app for a phone and copies it into the native projects.
import { build, install, run, tools } from './project.mjs';

const server = process.env.ORVANE_SERVER_URL;
if (!server || !/^https?:\/\/.+\/$/.test(server)) {
  console.error('Say which server the phone talks to: ORVANE_SERVER_URL=https://odoo.example.com/ npm run phone');
  process.exit(1);
}
install();
const failed = await build(['--define', `ORVANE_SERVER_URL=${JSON.stringify(server)}`]);
process.exit(failed || (await run(tools.cap, ['sync'])));
