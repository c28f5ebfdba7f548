// What the development server hands on to the demo server.
import { ROUTES } from '../demo-server/server.ts';

export default {
  [ROUTES.source]: {
    target: `http://127.0.0.1:${process.env.SERVER_PORT}`,
    // the link in a mail opens the app
    bypass: ({ method, url }) =>
      method === 'GET' && url.startsWith('/web/reset_password') ? '/index.html' : undefined,
  },
};
