import type { OutgoingHttpHeaders, ServerResponse } from 'node:http';

export interface Reply {
  status?: number;
  headers?: OutgoingHttpHeaders;
  body?: Buffer | string;
}

export const asJson = (value: unknown, status = 200): Reply => ({
  status,
  headers: { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' },
  body: JSON.stringify(value),
});

export function send(
  response: ServerResponse,
  { status = 200, headers = {}, body = '' }: Reply,
  cookies: string[] = [],
) {
  if (response.destroyed) return;
  const length = status === 304 ? {} : { 'Content-Length': Buffer.byteLength(body) };
  response.writeHead(status, { ...headers, ...length, ...(cookies.length && { 'Set-Cookie': cookies }) });
  response.end(response.req.method === 'HEAD' ? undefined : body);
}
