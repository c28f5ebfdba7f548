import { type Area, json } from '../area.ts';
import { now } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import type { Domain } from '../orm/registry.ts';
import { isStaff, shared } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { post } from './chatter.ts';
import { paragraph } from './contact.ts';
import { address } from './directory.ts';
import { publishRequest, type Wanted } from './requests.ts';
import { voted } from './votes.ts';

const POST = 'wall.news';
const SIZE = 10;

const link = (env: Env, partner: number) => {
  const [url, name] = ['website_url', 'name'].map((field) => env.get<string | false>('res.partner', partner, field));
  return `<a href="${url || address(env, 'res.partner', partner, 'partners')}">${(name || '').replaceAll('&', '&amp;')}</a>`;
};

/** "Ana Ruiz en Notaría Ruiz" */
function titleOf(env: Env, id: number): string {
  const author = env.get<number>(POST, id, 'author_id');
  const firm = env.get<number | false>('res.partner', author, 'parent_id');
  return [author, firm].flatMap((partner) => (partner ? link(env, partner) : [])).join(' en ');
}

const picture = (partner: number) => `/web/image/res.partner/${partner}/image_small/48x48`;

function comment(env: Env, id: number) {
  const author = env.get<number>('mail.message', id, 'author_id');
  const [body, date] = ['body', 'date'].map((field) => env.get<string>('mail.message', id, field));
  return { id, body, date, author: { id: author, name: env.get<string>('res.partner', author, 'name') } };
}

/** The comments of a post, oldest first, each with the answers to it. */
function thread(all: Env, post: number): Row[] {
  const ids = all.search(
    'mail.message',
    [
      ['model', '=', POST],
      ['res_id', '=', post],
    ],
    { order: 'date, id' },
  );
  const under = (parent: number | false): Row[] =>
    ids
      .filter((id) => all.get('mail.message', id, 'parent_id') === parent)
      .map((id) => ({ ...comment(all, id), children: under(id) }));
  return under(false);
}

interface Asked {
  page?: number;
  news?: 'news' | 'wall';
  wall_id?: number | false;
  extra_domain?: Domain;
}

/** Private posts are on their author's own wall alone. */
function wall(env: Env, { page = 1, news = 'news', wall_id, extra_domain = [] }: Asked) {
  const published = ['website_published', '=', true];
  const which: Domain =
    news === 'wall' ? [['author_id', '=', wall_id], ...(wall_id === env.partner ? [] : [published])] : [published];
  const ids = env.search(POST, [...which, ['hidden_for_ids', 'not in', [env.partner]], ...extra_domain]);
  const all = env.sudo();
  const posts = ids.slice((page - 1) * SIZE, page * SIZE).map((id) => {
    const [row] = env.read(POST, [id], ['title', 'date', 'content', 'likes', 'dislikes', 'im_like', 'im_dislike']);
    const images_urls = all
      .get<number[]>(POST, id, 'attachments')
      .toSorted((a, b) => a - b)
      .map((image) => `/web/image/ir.attachment/${image}/datas`);
    return { ...row, author_id: env.get(POST, id, 'author_id'), images_urls, messages: thread(all, id) };
  });
  return { news: posts, pager: { total: ids.length, page_count: Math.ceil(ids.length / SIZE) } };
}

function publish(env: Env, content: string, pictures: number[] = []): number {
  const id = env.create(POST, {
    content,
    author_id: env.partner,
    date: now(),
    website_published: true,
    attachments: [[6, 0, pictures]],
  });
  env.write('ir.attachment', pictures, { res_model: POST, res_id: id });
  return id;
}

interface Comment {
  res_id: number;
  res_model: string;
  message?: string;
  parent_id?: number;
}

/** Whoever wrote the post, or the comment that this one answers, hears of it. */
function say(env: Env, { res_id, res_model, message = '', parent_id }: Comment) {
  if (res_model !== POST) throw refuse.value(`Nobody can comment on '${res_model}'`);
  const all = env.sudo();
  const reader = parent_id
    ? all.get<number>('mail.message', parent_id, 'author_id')
    : all.get<number>(POST, res_id, 'author_id');
  const id = post(env, POST, res_id, {
    body: paragraph(message),
    parent_id,
    subtype: 'website_social_notification.mt_social_notify',
    partner_ids: reader === env.partner ? [] : [reader],
  });
  const { author, ...rest } = comment(all, id);
  return { ...rest, author: author.name, author_id: author.id, image_url: picture(author.id) };
}

const about: Record<string, string> = {
  'res.partner': 'website_short_description',
  'product.product': 'law_firm_id.name',
  'event.event': 'website_short_description',
};

/** A record on one's own wall: its name leads to it. */
function share(
  env: Env,
  { res_id, res_model, comment: said }: { res_id: number; res_model: string; comment?: string },
) {
  if (!about[res_model]) throw refuse.value(`'${res_model}' cannot be shared`);
  const [name, url, text] = ['display_name', 'website_url', about[res_model]].map((field) =>
    env.get<string | false>(res_model, res_id, field),
  );
  const safe = (value: string | false | undefined) => (value ? paragraph(value) : '');
  return publish(env, `${safe(said)}<p><a href="${url || ''}"><b>${safe(name).slice(3, -4)}</b></a></p>${safe(text)}`);
}

/** Something only its author may do, or, with `others`, anybody who sees the post. */
const onPost = (run: (all: Env, id: number, partner: number) => unknown, others = false) =>
  json('user', (env, { id }: { id: number }) => {
    env.check(POST, others ? 'read' : 'write', [id]);
    run(env.sudo(), id, env.partner);
    return true;
  });

export default {
  models: {
    [POST]: {
      order: 'date desc, id desc',
      fields: {
        ...voted(POST, 'im').fields,
        title: { compute: (env, id) => titleOf(env.sudo(), id) },
        display_name: { compute: (env, id) => env.sudo().get<string>(POST, id, 'author_id.name') },
        hidden_for_ids: { type: 'many2many', relation: 'res.partner' },
        follower_ids: { type: 'many2many', relation: 'res.partner' },
      },
      rule: (env, mode) =>
        mode === 'read'
          ? ['|', ['website_published', '=', true], ['author_id', '=', env.partner]]
          : !!env.uid && [['author_id', '=', env.partner]],
    },
    'denounce.reason': { rule: shared },
    denounce: {
      fields: {
        news_id: { type: 'many2one', relation: POST },
        reason_ids: { type: 'many2many', relation: 'denounce.reason' },
        comment: { type: 'text' },
      },
      rule: (env) => isStaff(env) && [],
    },
    'product.category': { rule: shared },
    'network.order': { fields: { service_id: { type: 'many2one', relation: 'product.category' } } },
  },
  routes: {
    '/app/wall': json('public', wall),
    '/website_mail/post/json': json('user', say),
    '/website_wall/wall/app/attachment/add': json(
      'user',
      (env, { upload: datas, filename: name }: { upload?: string; filename?: string }) => {
        if (!datas || !name || !/^[A-Za-z0-9+/]+=*$/.test(datas))
          throw refuse.value('A picture has a name and Base64 content');
        return env.create('ir.attachment', { name, datas, mimetype: 'image/jpeg', type: 'binary' });
      },
    ),
    '/website_wall/wall/post': json(
      'user',
      (env, { content, attachments = [] }: { content?: string; attachments?: { id: number }[] }) =>
        publish(
          env,
          content ? paragraph(content) : '',
          attachments.map(({ id }) => id),
        ),
    ),
    '/website_wall/share/wall': json('user', share),
    '/website/publish': onPost((all, id) =>
      all.write(POST, [id], { website_published: !all.get(POST, id, 'website_published') }),
    ),
    '/website_wall/wall/remove': onPost((all, id) => all.unlink(POST, [id])),
    '/website_wall/wall/hide': onPost(
      (all, id, partner) => all.write(POST, [id], { hidden_for_ids: [[4, partner]] }),
      true,
    ),
    '/website_wall/wall/news/toggle_follow': onPost((all, id, partner) => {
      const follows = all.get<number[]>(POST, id, 'follower_ids').includes(partner);
      all.write(POST, [id], { follower_ids: [[follows ? 3 : 4, partner]] });
    }, true),
    /** What somebody reported, they need not see again. */
    '/website_wall/wall/denounce': json(
      'user',
      (
        env,
        { news_id, reason_ids = [], comment: told = '' }: { news_id: number; reason_ids?: number[]; comment?: string },
      ) => {
        env.check(POST, 'read', [news_id]);
        if (!reason_ids.length && !told) throw refuse.user('Elige un motivo o escribe un comentario.');
        const all = env.sudo();
        all.create('denounce', { news_id, comment: told, reason_ids: [[6, 0, reason_ids]] });
        return all.write(POST, [news_id], { hidden_for_ids: [[4, env.partner]] });
      },
    ),
    '/network/order': json('user', (env, { service_id, ...wanted }: Wanted & { service_id?: number }) =>
      publishRequest(env.sudo(), env.partner, wanted, { service_id }),
    ),
  },
} satisfies Area;
