import type { IncomingMessage, ServerResponse } from 'node:http';

const LARGEST = 64 * 1024 * 1024;

export interface Request {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  body: Buffer;
  /** the session that the caller names: by header first, by cookie else */
  session: string | undefined;
  byHeader: boolean;
  /** ends when the caller has gone */
  signal: AbortSignal;
  /** cookies to send back, "name=value; Path=/" */
  cookies: string[];
}

/** The address as path and query. Slashes stay as they come: the real server knows no "//web/…". */
export function locate(url = '/'): { path: string; query: URLSearchParams } {
  const [path = '/', query = ''] = url.split(/\?(.*)/s);
  return { path, query: new URLSearchParams(query) };
}

export async function receive(message: IncomingMessage, response: ServerResponse): Promise<Request> {
  const gone = new AbortController();
  response.on('close', () => gone.abort());
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of message as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > LARGEST) throw new RangeError('The request is too large');
    chunks.push(chunk);
  }
  const header = message.headers['x-openerp-session-id'];
  const cookie = /(?:^|;\s*)session_id=([^;]*)/.exec(message.headers.cookie ?? '')?.[1];
  return {
    method: message.method ?? 'GET',
    ...locate(message.url),
    headers: message.headers,
    body: Buffer.concat(chunks),
    session: (typeof header === 'string' && header) || cookie,
    byHeader: !!header,
    signal: gone.signal,
    cookies: [],
  };
}
