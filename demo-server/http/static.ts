import { readFile, stat } from 'node:fs/promises';
import { extname, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { IncomingMessage } from 'node:http';
import type { Reply } from './reply.ts';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.xml': 'application/xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.webp': 'image/webp',
  '.gif': 'image/gif',
  '.ico': 'image/x-icon',
  '.pdf': 'application/pdf',
  '.csv': 'text/csv; charset=utf-8',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.wasm': 'application/wasm',
};
export const fileType = (name: string): string => TYPES[extname(name).toLowerCase()] ?? 'application/octet-stream';

const PACKED = /^(text\/|application\/(json|xml|manifest)|image\/svg)/;
/** What the build names after its content. The files of assets/ keep their names, however those look. */
const HASHED = /^\/(media\/)?[\w.-]+-[\w-]{8}\.\w+$/;
const NOT_BUILT =
  '<!doctype html><meta charset="utf-8"><title>Orvane</title><p>The server runs, but the app is not built yet.</p>';

const pack = { br: promisify(brotliCompress), gzip: promisify(gzip) };
const packed = new Map<string, Promise<Buffer>>();

/** A file of the built app, or its index.html for the addresses that the app itself knows. */
export async function serveApp(folder: string, path: string, message: IncomingMessage): Promise<Reply> {
  const root = resolve(folder);
  const name = decode(path);
  const wanted = name === undefined ? '' : resolve(root, `.${name}`);
  if (!wanted.startsWith(root + sep) && wanted !== root) return { status: 404 };
  const file = await found(wanted);
  if (file) return reply(wanted, file.mtimeMs, message, HASHED.test(path));
  // a missing picture or script must not come back as a page
  if (extname(wanted)) return { status: 404, headers: { 'Content-Type': 'text/plain' }, body: 'Not found' };
  const index = resolve(root, 'index.html');
  const start = await found(index);
  return start
    ? reply(index, start.mtimeMs, message)
    : { status: 503, headers: { 'Content-Type': TYPES['.html'] }, body: NOT_BUILT };
}

function decode(path: string): string | undefined {
  try {
    const name = decodeURIComponent(path);
    return name.includes('\0') ? undefined : name;
  } catch {
    return undefined;
  }
}

async function found(file: string) {
  const info = await stat(file).catch(() => undefined);
  return info?.isFile() ? info : undefined;
}

async function reply(file: string, changed: number, { headers }: IncomingMessage, hashed = false): Promise<Reply> {
  const type = fileType(file);
  const accepted = headers['accept-encoding'] ?? '';
  const encoding = !PACKED.test(type)
    ? undefined
    : /\bbr\b/.test(accepted)
      ? 'br'
      : /\bgzip\b/.test(accepted)
        ? 'gzip'
        : undefined;
  const tag = `"${Math.round(changed).toString(36)}${encoding ?? ''}"`;
  const common = {
    'Cache-Control': hashed ? 'public, max-age=31536000, immutable' : 'no-cache',
    ETag: tag,
    Vary: 'Accept-Encoding',
  };
  if (headers['if-none-match'] === tag) return { status: 304, headers: common };
  const body = encoding ? await compressed(file, changed, encoding) : await readFile(file);
  return { headers: { ...common, 'Content-Type': type, ...(encoding && { 'Content-Encoding': encoding }) }, body };
}

function compressed(file: string, changed: number, encoding: 'br' | 'gzip'): Promise<Buffer> {
  const key = `${file} ${changed} ${encoding}`;
  let body = packed.get(key);
  if (!body) {
    body = readFile(file).then((text) =>
      encoding === 'br' ? pack.br(text, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }) : pack.gzip(text),
    );
    packed.set(key, body);
  }
  return body;
}
