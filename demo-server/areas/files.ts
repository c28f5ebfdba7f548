import { type Area, file } from '../area.ts';
import { drawn, drawnImage, placeholder } from '../drawing/pictures.ts';
import type { Reply } from '../http/reply.ts';
import { fileType } from '../http/static.ts';
import type { Env } from '../orm/env.ts';
import { OdooError, refuse } from '../orm/errors.ts';
import { staffOnly } from '../orm/rules.ts';

const LARGEST = 1024;
/** Their pictures need a session. */
const PEOPLE = ['res.partner', 'res.users'];

/** What users upload must not run as a page of this address. */
const HARMLESS = { 'Content-Security-Policy': 'sandbox', 'X-Content-Type-Options': 'nosniff' };

/** The pictures' own first bytes say what they are. */
const typeOf = (bytes: Buffer) =>
  bytes[0] === 0xff
    ? 'image/jpeg'
    : bytes[0] === 0x89
      ? 'image/png'
      : bytes.subarray(0, 3).toString() === 'GIF'
        ? 'image/gif'
        : 'application/octet-stream';

interface Asked {
  model?: string;
  id?: string;
  field?: string;
}

function image(env: Env, { model = '', id = '', field = 'image' }: Asked, size = ''): Reply {
  const key = Number.parseInt(id);
  if (!env.world.registry.get(model)?.fields[field] || !env.exists(model, key)) throw refuse.notFound();
  if (!env.uid && PEOPLE.includes(model)) throw refuse.access('Sign in to see this picture.');
  const [width = 0, height = 0] = size.split('x').map((part) => Math.min(Number.parseInt(part) || 0, LARGEST));
  // a drawn picture gives nothing away, so that guests may have it
  const own = mayRead(env, model, key) ? stored(env, model, key, field) : undefined;
  const { headers, body } =
    typeof own === 'string'
      ? upload(own)
      : own === undefined
        ? drawn(env.sudo(), model, key, field, width, height)
        : placeholder(width, height);
  return { headers: { ...headers, 'Cache-Control': 'private, max-age=60', ...HARMLESS }, body };
}

function upload(data: string): Reply {
  const body = Buffer.from(data, 'base64');
  return { headers: { 'Content-Type': typeOf(body) }, body };
}

function mayRead(env: Env, model: string, id: number): boolean {
  try {
    env.check(model, 'read', [id]);
    return true;
  } catch (error) {
    if (error instanceof OdooError && error.kind === 'access_error') return false;
    throw error;
  }
}

/** The picture that was stored, also when it lives on a related record: undefined if there never was one. */
function stored(env: Env, model: string, id: number, name: string): unknown {
  const { related } = env.field(model, name);
  if (!related) return env.world.store.table(model).get(id)?.[name];
  const dot = related.indexOf('.');
  if (dot < 0) return stored(env, model, id, related);
  const link = related.slice(0, dot);
  return stored(env, env.field(model, link).relation!, env.get(model, id, link), related.slice(dot + 1));
}

function content(
  env: Env,
  { model = 'ir.attachment', id = '', field = 'datas' }: Asked,
  name: string | undefined,
  download: boolean,
): Reply {
  const key = Number.parseInt(id);
  const { type } = env.field(model, field);
  if (!env.uid) throw refuse.notFound();
  const [row] = env.read(model, [key], [field]);
  if (model === 'ir.attachment' && env.get(model, key, 'type') === 'url')
    return { status: 301, headers: { Location: encodeURI(env.get(model, key, 'url')) } };
  const data = row?.[field];
  if (type !== 'binary' || typeof data !== 'string') throw refuse.notFound();
  const [mime, own] =
    model === 'ir.attachment' ? ['mimetype', 'name'].map((about) => env.get<string | false>(model, key, about)) : [];
  const filename = encodeURIComponent(name ?? (own || `${model}-${key}`));
  return {
    headers: {
      'Content-Type': mime || fileType(name ?? ''),
      'Content-Disposition': `${download ? 'attachment' : 'inline'}; filename*=UTF-8''${filename}`,
      ...HARMLESS,
    },
    body: Buffer.from(data, 'base64'),
  };
}

export default {
  models: {
    'product.product': {
      fields: { image: { empty: drawnImage('product.product') }, image_small: { related: 'image' } },
    },
    'project.project': {
      fields: { image: { empty: drawnImage('project.project') }, image_small: { related: 'image' } },
    },
    'ir.attachment': {
      order: 'id desc',
      fields: { name: { required: true } },
      rule: (env, mode) => {
        const own = ['create_uid', '=', env.uid];
        return (
          staffOnly(env, mode) || (mode === 'read' ? ['|', own, ['res_model', '=', 'wall.news']] : !!env.uid && [own])
        );
      },
    },
  },
  routes: {
    // ?model=…&id=…&field=…
    '/web/image': file<Asked & { width?: string; height?: string }>('public', (env, asked) =>
      image(env, asked, `${asked.width ?? ''}x${asked.height ?? ''}`),
    ),
    // /web/image/<model>/<id>/<field>[/<width>x<height>]
    '/web/image/*': file('public', (env, _query, { path }) => {
      const [, , , model, id, field, size] = path.split('/');
      return image(env, { model, id, field }, size);
    }),
    // /web/content/<id> or /web/content/<model>/<id>/<field>/<name>
    '/web/content/*': file('public', (env, { download }, { path }) => {
      const [, , , first = '', id, field, name] = path.split('/');
      return content(
        env,
        /^\d+$/.test(first) ? { id: first } : { model: first, id, field },
        name && decodeURIComponent(name),
        !!download,
      );
    }),
  },
} satisfies Area;
