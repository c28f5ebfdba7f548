import { type IncomingMessage, request as plain, type ServerResponse } from 'node:http';
import { request as secure } from 'node:https';

// what concerns one connection only, or would tell the other server of an address that is not its own
const KEPT_BACK = new Set([
  'connection',
  'keep-alive',
  'proxy-authenticate',
  'proxy-authorization',
  'te',
  'trailer',
  'transfer-encoding',
  'upgrade',
  'host',
  'origin',
  'referer',
]);

/** Cookies that the other server set: those of other programs on this machine are not its business. */
const cookies = new Set(['session_id']);

const passed = <T>(headers: Record<string, T>) =>
  Object.fromEntries(Object.entries(headers).filter(([name]) => !KEPT_BACK.has(name)));

/** What was last wrong with the other server: the app only says that there is no connection. */
let told = '';

/** Hands a request to the real server and its answer back, both as they come. */
export function forward(target: URL, path: string, message: IncomingMessage, response: ServerResponse) {
  const query = message.url?.split(/\?(.*)/s)[1];
  const url = new URL(target.href);
  url.pathname = target.pathname.replace(/\/$/, '') + path;
  url.search = query ? `?${query}` : '';
  const send = url.protocol === 'https:' ? secure : plain;
  const own = (message.headers.cookie ?? '').split(/;\s*/).filter((cookie) => cookies.has(cookie.split('=')[0]!));
  const fail = (error: NodeJS.ErrnoException) => {
    if (response.closed) return; // the browser has gone, not the server
    const text = `${target.host} does not answer: ${error.message || error.code}`; // tried at several addresses, it has no message
    if (text !== told) console.error(text);
    told = text;
    if (response.headersSent) response.destroy();
    else response.writeHead(502, 'Bad Gateway', { 'Content-Type': 'text/plain; charset=utf-8' }).end(text);
  };
  const outgoing = send(
    url,
    { method: message.method, headers: { ...passed(message.headers), cookie: own.join('; ') } },
    (answer) => {
      told = '';
      const headers = passed(answer.headers);
      if (answer.headers['set-cookie']) headers['set-cookie'] = answer.headers['set-cookie'].map(ownCookie);
      if (answer.headers.location) headers.location = answer.headers.location.replace(target.origin, '');
      try {
        response.writeHead(answer.statusCode ?? 502, answer.statusMessage, headers);
      } catch (error) {
        // Node reads status lines that it refuses to write
        answer.destroy();
        return fail(error as Error);
      }
      answer.on('error', () => response.destroy()).pipe(response);
    },
  );
  outgoing.on('error', fail);
  response.on('close', () => response.writableFinished || outgoing.destroy());
  message.pipe(outgoing);
}

/** The browser talks to this address, mostly without TLS: a cookie bound to the other server would be dropped. */
function ownCookie(cookie: string): string {
  cookies.add(cookie.split('=')[0]!);
  return cookie.replace(/;\s*(domain=[^;]*|secure|samesite=none)(?=;|$)/gi, '');
}
