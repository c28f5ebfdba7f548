import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { answer } from './http/answer.ts';
import { Control } from './http/control.ts';
import { forward } from './http/forward.ts';
import { asJson, type Reply, send } from './http/reply.ts';
import { locate, receive, type Request } from './http/request.ts';
import { serveApp } from './http/static.ts';
import { World } from './world.ts';

export interface Options {
  /** 0 or nothing: any free port */
  port?: number;
  /** this machine alone, unless told otherwise: the passwords are no secret */
  host?: string;
  /** the built app */
  appDir?: string;
  /** a real server that answers in place of this one */
  odooUrl?: string;
  /** opens /demo/..., for tests only */
  control?: boolean;
}

/** The paths that are the server's; all others are the app's. */
export const ROUTES =
  /^\/(web|app|mail|longpolling|website\w*|votes|network|profile|report|l10n|app_upload|jsonrpc|xmlrpc|demo)\//;

/** Whether the server answers, or the app: its own addresses are read, never posted to. */
function isRoute(path: string, { method, headers }: IncomingMessage): boolean {
  const reading = method === 'GET' || method === 'HEAD';
  if (reading && path === '/web/reset_password' && headers.accept?.includes('text/html')) return false;
  return !reading || path.startsWith('//') || ROUTES.test(path);
}

/** Whoever tests must not take a command that nobody obeys for done. */
const CLOSED = asJson({ error: 'Open only with DEMO_CONTROL=1, and never in front of a real server' }, 403);

export type DemoServer = Awaited<ReturnType<typeof startServer>>;

export async function startServer({
  port = 0,
  host = '127.0.0.1',
  appDir = 'dist/orvane/browser',
  odooUrl,
  control: open = false,
}: Options = {}) {
  const target = odooUrl ? new URL(odooUrl) : undefined;
  const control = open && !target ? new Control() : undefined;
  let world = new World();

  async function handle(message: IncomingMessage, response: ServerResponse) {
    const { path } = locate(message.url);
    if (!control && path.startsWith('/demo/')) return send(response, CLOSED);
    const route = isRoute(path, message);
    if (route && target) return forward(target, path, message, response);
    const request = route ? await receive(message, response) : undefined;
    if (control && request?.path.startsWith('/demo/')) return send(response, command(control, request));
    if (control && request) control.record(request);
    const failure = await control?.disturb(path, route);
    if (failure === 'close') return response.destroy();
    if (failure) return send(response, { status: failure });
    return send(
      response,
      request ? await answer(world, request) : await serveApp(appDir, path, message),
      request?.cookies,
    );
  }

  function command(control: Control, { method, path, body }: Request): Reply {
    switch (`${method} ${path}`) {
      case 'POST /demo/control':
        control.set(JSON.parse(body.toString() || '{}') as Parameters<Control['set']>[0]);
        return asJson(true);
      case 'POST /demo/reset':
        world.bus.release();
        world = new World(world.url);
        control.set({});
        control.log.length = 0;
        return asJson(true);
      case 'GET /demo/log':
        return asJson(control.log);
      case 'GET /demo/mails':
        return asJson(world.mails);
      default:
        return asJson({ error: 'Unknown command' }, 404);
    }
  }

  const server = createServer((message, response) => {
    handle(message, response).catch((error: unknown) => {
      if (!response.destroyed) console.error(message.method, message.url, error);
      if (response.headersSent) response.destroy();
      else send(response, { status: error instanceof RangeError ? 413 : 500 });
    });
  });
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve));
  world.url = `http://localhost:${(server.address() as AddressInfo).port}`;

  return {
    url: world.url,
    close: async () => {
      world.bus.release();
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}
