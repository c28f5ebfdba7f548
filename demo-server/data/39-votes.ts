import type { Seed } from '../seed.ts';

const SHARE = { 'res.partner': 0.12, 'product.product': 0.08, 'event.event': 0.3 };

/** What the demo users liked and whom they follow; the records' counts hold them already. */
export default ((env, random) => {
  for (const partner_id of ['cliente', 'lucia'].map((name) => env.ref(`partner.${name}@example.com`))) {
    for (const [model, share] of Object.entries(SHARE)) {
      for (const res_id of env.search(model, [['likes', '>', 2]])) {
        if (random.chance(share))
          env.create('social.vote', {
            model,
            res_id,
            partner_id,
            type: random.chance(0.9) || !env.get(model, res_id, 'dislikes') ? 'like' : 'dislike',
          });
      }
    }
    for (const id of env.search('res.partner', [['follow_me_count', '>', 2]]))
      if (random.chance(0.08))
        env.write('res.partner', [id], {
          follower_ids: [[4, partner_id]],
          write_date: env.get('res.partner', id, 'write_date'),
        });
  }
}) satisfies Seed;
