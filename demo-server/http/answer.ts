import type { Route } from '../area.ts';
import { Env } from '../orm/env.ts';
import { OdooError, refuse } from '../orm/errors.ts';
import { newSessionId } from '../sessions.ts';
import { routes, type World } from '../world.ts';
import { asJson, type Reply } from './reply.ts';
import type { Request } from './request.ts';

/** Answers a route of the server, in the form that its kind of request expects. */
export async function answer(world: World, request: Request): Promise<Reply> {
  const reply = await run(world, request);
  // as the real server does: in every answer, pictures too, unless the caller names its session by header
  if (!request.byHeader) {
    request.cookies.push(`session_id=${request.session || newSessionId()}; Max-Age=7776000; Path=/; SameSite=Lax`);
  }
  return reply;
}

async function run(world: World, request: Request): Promise<Reply> {
  const rpc = request.headers['content-type']?.startsWith('application/json') && request.method === 'POST';
  try {
    const route = find(request.path);
    if (!route || (route.kind === 'json') !== !!rpc) throw refuse.notFound();
    if (route.kind === 'form' && route.auth === 'user' && request.method !== 'POST')
      return { status: 405, body: 'Method Not Allowed' };
    if (route.kind === 'file' && request.method === 'POST') return { status: 400, body: 'Invalid CSRF token' };
    const session = world.sessions.find(request.session);
    if (!session && route.auth === 'user') throw refuse.expired();
    const env = new Env(world, session?.uid, session?.context);
    const params = rpc ? rpcParams(request) : formParams(request);
    const result = await world.store.transaction(() => route.run(env, params as never, request));
    if (route.kind === 'file') return result as Reply;
    // where there is nothing to answer, the reply has no result at all
    return asJson(rpc ? { jsonrpc: '2.0', id: null, result: result ?? undefined } : result);
  } catch (error) {
    if (!(error instanceof OdooError)) console.error(request.method, request.path, error);
    const failure = error instanceof OdooError ? error : new OdooError('exceptions.Exception', String(error));
    return rpc ? asJson({ jsonrpc: '2.0', id: null, error: describe(failure) }) : page(failure, request);
  }
}

function find(path: string): Route | undefined {
  const plain = path.replace(/(.)\/$/, '$1');
  const exact = [plain, `${plain}/`].find((key) => Object.hasOwn(routes, key));
  if (exact) return routes[exact];
  for (let end = plain.lastIndexOf('/'); end > 0; end = plain.lastIndexOf('/', end - 1)) {
    const key = `${plain.slice(0, end)}/*`;
    if (Object.hasOwn(routes, key)) return routes[key];
  }
  return undefined;
}

function rpcParams(request: Request): unknown {
  let call: unknown;
  try {
    call = JSON.parse(request.body.toString());
  } catch {
    throw refuse.value('Invalid JSON data');
  }
  return (call as { params?: unknown } | null)?.params ?? {};
}

function formParams(request: Request): Record<string, string> {
  const posted = request.headers['content-type']?.startsWith('application/x-www-form-urlencoded')
    ? request.body.toString()
    : '';
  return Object.fromEntries([...request.query, ...new URLSearchParams(posted)]);
}

/** These errors have a second argument, which the real server prints on a line below the text. */
const SECOND_ARGUMENT: Record<string, '' | null> = {
  user_error: '',
  validation_error: null,
  access_error: null,
  missing_error: null,
};

function describe({ code, title, type, kind, message: text }: OdooError) {
  const second = SECOND_ARGUMENT[kind];
  const all = second === undefined ? [text] : [text, second];
  const message = all.map((argument) => argument ?? 'None').join('\n');
  const debug = `Traceback (most recent call last):\n${type}: ${text}\n`;
  return { code, message: title, data: { name: type, debug, message, arguments: all, exception_type: kind } };
}

function page(failure: OdooError, request: Request): Reply {
  if (failure.title === 'Odoo Session Expired') {
    return { status: 303, headers: { Location: `/web/login?redirect=${encodeURIComponent(request.path)}` } };
  }
  const status =
    failure.type.endsWith('NotFound') || failure.kind === 'missing_error'
      ? 404
      : failure.kind === 'access_error'
        ? 403
        : 500;
  return { status, headers: { 'Content-Type': 'text/plain; charset=utf-8' }, body: failure.message };
}
