import { type Area, form } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { parsed, visitor } from '../orm/list.ts';
import { readTree, type Tree } from '../orm/read.ts';
import type { Domain } from '../orm/registry.ts';

interface Asked {
  member?: string;
  fields?: string;
}

/** What belongs to a member, under whichever key its fields are asked for. */
function belongings(env: Env, model: string, { member, fields }: Asked, which: (partner: number) => Domain) {
  const all = visitor(env);
  const [partner] = all.search('res.partner', [['user_ids', 'in', [Number(member)]]]);
  const found = partner ? all.search(model, which(partner)) : [];
  return Object.fromEntries(
    Object.entries(parsed<Record<string, Tree>>('fields', fields, {})).map(([key, tree]) => [
      key,
      readTree(all, model, found, tree),
    ]),
  );
}

export default {
  routes: {
    '/app/member/services': form('public', (env, asked: Asked) =>
      belongings(env, 'product.product', asked, (partner) => [['lawyer_service_ids', 'in', [partner]]]),
    ),
    '/app/member/events': form('public', (env, asked: Asked) =>
      belongings(env, 'event.event', asked, (partner) => [
        ['website_published', '=', true],
        ['user_id.partner_id', '=', partner],
      ]),
    ),
  },
} satisfies Area;
