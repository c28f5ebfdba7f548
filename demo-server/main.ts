import { DEMO_SIGN_INS } from './data/30-people.ts';
import { startServer } from './server.ts';

const { PORT, HOST, APP_DIR, APP_URL, ODOO_URL, DEMO_CONTROL } = process.env;

if (ODOO_URL && !/^https?:$/.test(URL.parse(ODOO_URL)?.protocol ?? '')) {
  console.error(`\n  ODOO_URL must begin with https:// or http://, unlike ${ODOO_URL}\n`);
  process.exit(1);
}

/** Whoever asks for no port gets the next one that is free. */
async function start(port: number): Promise<string> {
  try {
    const { url } = await startServer({
      port,
      host: HOST || undefined,
      appDir: APP_DIR || undefined,
      odooUrl: ODOO_URL || undefined,
      control: DEMO_CONTROL === '1',
    });
    return url;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
    if (!PORT) return start(port + 1);
    console.error(`\n  Port ${PORT} is taken. PORT chooses another.\n`);
    process.exit(1);
  }
}

// an Odoo on this machine has the usual port itself, or will have it once it runs
const url = await start(Number(PORT || (ODOO_URL ? 8070 : 8069)));

console.log(`\n  Orvane: ${APP_URL || url}\n`);
if (ODOO_URL) console.log(`  Server: ${ODOO_URL}`);
else {
  for (const { login, password, about } of [{ login: 'user', password: 'password', about: '' }, ...DEMO_SIGN_INS]) {
    console.log(`  ${login.padEnd(22)} ${password.padEnd(10)} ${about}`.trimEnd());
  }
}
console.log('\n  Ctrl+C stops it.\n');
