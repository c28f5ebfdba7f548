import { DEMO_SIGN_INS } from './data/30-people.ts';
import { startServer } from './server.ts';

const { PORT, HOST, APP_DIR, APP_URL, ODOO_URL, DEMO_CONTROL } = process.env;

const { url } = await startServer({
  port: Number(PORT || 8069),
  host: HOST || undefined,
  appDir: APP_DIR || undefined,
  odooUrl: ODOO_URL || undefined,
  control: DEMO_CONTROL === '1',
});

console.log(`\n  Orvane: ${APP_URL || url}\n`);
if (ODOO_URL) console.log(`  Server: ${ODOO_URL}`);
else {
  for (const { login, password, about } of [{ login: 'user', password: 'password', about: '' }, ...DEMO_SIGN_INS]) {
    console.log(`  ${login.padEnd(22)} ${password.padEnd(10)} ${about}`.trimEnd());
  }
}
console.log('\n  Ctrl+C stops it.\n');
