import { type Area, json } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { listPage, type ListRequest } from '../orm/list.ts';
import { onRecords } from '../orm/methods.ts';
import type { Domain, ModelPart } from '../orm/registry.ts';

type Vote = 'like' | 'dislike';
interface Voted {
  object_id: number;
  object_model: string;
  type: Vote;
}

const COUNTER = { like: 'likes', dislike: 'dislikes' } as const;
const SERVICE = 'product.product';
const OTHER = { like: 'dislike', dislike: 'like' } as const;

function ownVote(env: Env, model: string, id: number) {
  const all = env.sudo();
  const [vote] = env.uid
    ? all.search('social.vote', [
        ['model', '=', model],
        ['res_id', '=', id],
        ['partner_id', '=', env.partner],
      ])
    : [];
  return { vote, type: vote ? all.get<Vote>('social.vote', vote, 'type') : undefined };
}

/** For a model whose records can be liked: the reader's own vote. Posts name it "im_like", all others "iam_like". */
export const voted = (model: string, word = 'iam'): ModelPart => ({
  fields: {
    likes: { type: 'integer' },
    dislikes: { type: 'integer' },
    [`${word}_like`]: { type: 'boolean', compute: (env, id) => ownVote(env, model, id).type === 'like' },
    [`${word}_dislike`]: { type: 'boolean', compute: (env, id) => ownVote(env, model, id).type === 'dislike' },
  },
});

/** Counting is no change of the record: its date stays. */
const add = (env: Env, model: string, id: number, field: string, change: number) =>
  env.write(model, [id], {
    [field]: Math.max(0, env.get<number>(model, id, field) + change),
    write_date: env.get(model, id, 'write_date'),
  });

/** Firms look up the votes on their services, and who viewed them, in tables of their own. */
function tellFirm(all: Env, partner_id: number, product_id: number, is_like?: boolean) {
  const known = all.search('user.vote', [
    ['product_id', '=', product_id],
    ['partner_id', '=', partner_id],
  ]);
  all.unlink('user.vote', known);
  if (is_like !== undefined) all.create('user.vote', { product_id, partner_id, is_like });
}

function countView(all: Env, partner_id: number, product_id: number) {
  const [known] = all.search('user.viewed', [
    ['product_id', '=', product_id],
    ['partner_id', '=', partner_id],
  ]);
  if (known) add(all, 'user.viewed', known, 'count', 1);
  else all.create('user.viewed', { product_id, partner_id, count: 1 });
}

/** The same vote again takes it back; the other one takes its place. */
function setVote(env: Env, { object_id: id, object_model: model, type }: Voted) {
  if (!COUNTER[type] || !env.field(model, 'likes')) throw refuse.value(`Nobody can vote '${type}' on '${model}'`);
  env.check(model, 'read', [id]);
  const all = env.sudo();
  const { vote, type: before } = ownVote(env, model, id);
  if (before) add(all, model, id, COUNTER[before], -1);
  if (before === type) all.unlink('social.vote', [vote!]);
  else {
    add(all, model, id, COUNTER[type], 1);
    if (before === OTHER[type]) all.write('social.vote', [vote!], { type });
    else all.create('social.vote', { model, res_id: id, partner_id: env.partner, type });
  }
  if (model === SERVICE) tellFirm(all, env.partner, id, before === type ? undefined : type === 'like');
  return { likes: all.get<number>(model, id, 'likes'), dislikes: all.get<number>(model, id, 'dislikes') };
}

/** Opening a record in the app counts as a view, also for those who may change nothing. */
const viewed = (model: string): ModelPart => ({
  fields: { views: { type: 'integer' } },
  methods: {
    set_app_viewed: onRecords('', (env, ids) => {
      env.check(model, 'read', ids);
      for (const id of ids) {
        add(env.sudo(), model, id, 'views', 1);
        if (model === SERVICE && env.uid) countView(env.sudo(), env.partner, id);
      }
      return true;
    }),
  },
});

function toggleFollow(env: Env, ids: number[]) {
  env.check('res.partner', 'read', ids);
  const all = env.sudo();
  for (const id of ids) {
    const follows = all.get<number[]>('res.partner', id, 'follower_ids').includes(env.partner);
    add(all, 'res.partner', id, 'follow_me_count', follows ? -1 : 1);
    all.write('res.partner', [id], {
      follower_ids: [[follows ? 3 : 4, env.partner]],
      write_date: all.get('res.partner', id, 'write_date'),
    });
  }
  return true;
}

const follow: ModelPart['fields'] = {
  follower_ids: { type: 'many2many', relation: 'res.partner' },
  follow_me: {
    type: 'boolean',
    compute: (env, id) =>
      !!env.uid && env.sudo().get<number[]>('res.partner', id, 'follower_ids').includes(env.partner),
  },
  follow_me_count: { type: 'integer' },
};

/** Partners with their followers: all of them, or those that the reader follows. */
function community(
  env: Env,
  {
    name,
    follow,
    fields = { items: ['display_name', 'follow_me', 'follow_me_count', 'views'] },
    ...asked
  }: ListRequest & { name?: string; follow?: boolean },
) {
  const named: Domain = name ? [['name', 'ilike', name]] : [];
  const followed: Domain = follow ? [['follower_ids', 'in', [env.partner]]] : [];
  return listPage(env, 'res.partner', [...named, ...followed], { fields, ...asked });
}

const MODELS = ['res.partner', 'product.product', 'event.event'];

export default {
  models: {
    'social.vote': {
      fields: {
        model: { type: 'char' },
        res_id: { type: 'integer' },
        partner_id: { type: 'many2one', relation: 'res.partner' },
        type: { type: 'selection', selection: ['like', 'dislike'] },
      },
      rule: () => false,
    },
    ...Object.fromEntries(
      MODELS.map((model) => {
        const [votes, views] = [voted(model), viewed(model)];
        return [
          model,
          {
            fields: { ...votes.fields, ...views.fields, ...(model === 'res.partner' && follow) },
            methods: views.methods,
          },
        ];
      }),
    ),
  },
  routes: {
    '/votes/set_vote': json('user', setVote),
    '/website_wall/wall/toggle_follow': json('user', (env, { id }: { id: number }) => toggleFollow(env, [id])),
    '/website/app/search/follow': json('user', community),
    '/website/app/toggle_follow': json('user', (env, { ids }: { ids: number[] }) => toggleFollow(env, ids)),
  },
} satisfies Area;
