import { type Area, file } from '../area.ts';
import { picture } from '../drawing/pictures.ts';
import type { Reply } from '../http/reply.ts';
import type { Env } from '../orm/env.ts';
import { OdooError, refuse } from '../orm/errors.ts';
import { staffOnly } from '../orm/rules.ts';

const LARGEST = 1024;

/** The pictures' own first bytes say what they are. */
const typeOf = (bytes: Buffer) =>
  bytes[0] === 0xff ? 'image/jpeg' : bytes[0] === 0x89 ? 'image/png' : bytes.subarray(0, 3).toString() === 'GIF' ? 'image/gif' : 'application/octet-stream';

interface Asked { model?: string; id?: string; field?: string }

function image(env: Env, { model = '', id = '', field = 'image' }: Asked, size: string | undefined): Reply {
  const key = Number.parseInt(id);
  const [width = 0, height = 0] = (size ?? '').split('x').map((part) => Math.min(Number.parseInt(part) || 0, LARGEST));
  const stored = mayRead(env, model, key, field) && env.world.store.table(model).get(key)?.[field.startsWith('image') ? 'image' : field];
  const body = stored
    ? Buffer.from(stored as string, 'base64')
    : picture(env.sudo(), model, key, field, width || height || 256, height || width || 256);
  return { headers: { 'Content-Type': typeOf(body), 'Cache-Control': 'private, max-age=60' }, body };
}

function mayRead(env: Env, model: string, id: number, field: string): boolean {
  env.field(model, field);
  if (!env.exists(model, id)) throw refuse.notFound();
  try {
    env.check(model, 'read', [id]);
    return true;
  } catch (error) {
    if (error instanceof OdooError && error.kind === 'access_error') return false; // a drawn picture gives nothing away
    throw error;
  }
}

function content(env: Env, { model = 'ir.attachment', id = '', field = 'datas' }: Asked, name: string | undefined, download: boolean): Reply {
  const key = Number.parseInt(id);
  const { type } = env.field(model, field);
  const [row] = env.read(model, [key], [field]);
  const data = row?.[field];
  if (type !== 'binary' || typeof data !== 'string') throw refuse.notFound();
  const [mime, own] = model === 'ir.attachment' ? ['mimetype', 'name'].map((about) => env.get<string | false>(model, key, about)) : [];
  const filename = encodeURIComponent(name ?? (own || `${model}-${key}`));
  return {
    headers: {
      'Content-Type': mime || 'application/octet-stream',
      'Content-Disposition': `${download ? 'attachment' : 'inline'}; filename*=UTF-8''${filename}`,
      // what users upload must not run as a page of this address
      'Content-Security-Policy': 'sandbox',
      'X-Content-Type-Options': 'nosniff',
    },
    body: Buffer.from(data, 'base64'),
  };
}

export default {
  models: {
    'ir.attachment': { order: 'id desc', rule: (env, mode) => staffOnly(env, mode) || (!!env.uid && [['create_uid', '=', env.uid]]) },
  },
  routes: {
    // ?model=…&id=…&field=…
    '/web/image': file<Asked & { width?: string; height?: string }>('public', (env, asked) => image(env, asked, `${asked.width ?? ''}x${asked.height ?? ''}`)),
    // /web/image/<model>/<id>/<field>[/<width>x<height>]
    '/web/image/*': file('public', (env, _query, { path }) => {
      const [, , , model, id, field, size] = path.split('/');
      return image(env, { model, id, field }, size);
    }),
    // /web/content/<id> or /web/content/<model>/<id>/<field>/<name>
    '/web/content/*': file('user', (env, { download }, { path }) => {
      const [, , , first = '', id, field, name] = path.split('/');
      return content(env, /^\d+$/.test(first) ? { id: first } : { model: first, id, field }, name && decodeURIComponent(name), !!download);
    }),
  },
} satisfies Area;
