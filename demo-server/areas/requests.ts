import { type Area, form, json } from '../area.ts';
import { now, today } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { listPage, type ListRequest, parsed } from '../orm/list.ts';
import { onModel } from '../orm/methods.ts';
import type { Tree } from '../orm/read.ts';
import { isStaff } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { defaults } from '../orm/write.ts';
import { paragraph } from './contact.ts';

const ORDER = 'network.order';
const SOLD = ['sale', 'done'];

export interface Wanted {
  description?: string;
  /** 0 for an urgent request, which has none */
  category_id?: number;
  specialization_ids?: number[];
  country_id?: number;
  conclusion_date?: string | false;
}

const words = (text: string) => new Set(text.toLowerCase().match(/\p{L}{6,}/gu));

/** Of each firm that works in the field, in the country where there is one, the service that the text speaks of, or else the best-liked. */
function matching(all: Env, { description = '', category_id, specialization_ids = [], country_id }: Wanted): number[] {
  const fields = specialization_ids.length
    ? specialization_ids
    : all.search('kexa.specialization', category_id ? [['id', 'child_of', category_id]] : []);
  const services = all.search(
    'product.product',
    [
      ['specialization_id', 'in', fields],
      ['law_firm_id', '!=', false],
      ...(country_id ? [['law_firm_id.country_id', '=', country_id]] : []),
    ],
    { order: 'likes desc' },
  );
  const said = words(description);
  const named = (service: number) =>
    [...words(all.get('product.product', service, 'name'))].filter((word) => said.has(word)).length;
  const firms = new Map<number, number>();
  for (const service of services.toSorted((a, b) => named(b) - named(a))) {
    const firm = all.get<number>('product.product', service, 'law_firm_id');
    if (!firms.has(firm)) firms.set(firm, service);
  }
  return [...firms.values()];
}

/** Publishes what a client looks for, and finds the services that fit. */
export function publishRequest(all: Env, partner_id: number, wanted: Wanted, more: Row = {}): number {
  if (!wanted.description?.trim()) throw refuse.user('Describe lo que necesitas.');
  const { category_id, specialization_ids = [], ...rest } = wanted;
  return all.create(ORDER, {
    ...rest,
    ...more,
    partner_id,
    description: paragraph(wanted.description),
    category_id: category_id || false,
    urgent: category_id === 0,
    specialization_ids: [[6, 0, specialization_ids]],
    match_product_ids: [[6, 0, matching(all, wanted)]],
  });
}

/** "12/31/2026", as the route takes it */
function dayOf(value = ''): string | false {
  if (!value) return false;
  const [, month, day, year] = /^(\d\d)\/(\d\d)\/(\d{4})$/.exec(value) ?? [];
  if (!year || !month || !day || Number(month) > 12) throw refuse.value(`Wrong date: '${value}'`);
  return `${year}-${month}-${day}`;
}

/** What clients read of services and offers where they name no fields. */
const USUAL: Record<string, Tree> = {
  match_product_ids: ['name', 'categ_id', 'lst_price'],
  offer_ids: ['name', 'date_order', 'amount_total', 'state'],
};
const withUsual = (tree: Tree): Tree =>
  tree.map((entry) =>
    typeof entry === 'string'
      ? entry
      : Object.fromEntries(
          Object.entries(entry).map(([name, fields]) => [name, fields.length ? fields : (USUAL[name] ?? [])]),
        ),
  );

function myRequests(env: Env, { fields, sorting = '', page }: ListRequest) {
  const tree = parsed<{ network_order?: Tree }>('fields', fields as string | undefined, {}).network_order ?? [
    'display_name',
  ];
  const newest = sorting === 'create_date' ? 'create_date_desc,id_desc' : sorting;
  const { items, pager } = listPage(env, ORDER, [['partner_id', '=', env.partner]], {
    fields: { items: withUsual(tree) },
    sorting: newest,
    page,
    step: 10,
  });
  return { network_order: items, pager };
}

/** A firm answers with the services of its own that fit. */
function newAnswer(env: Env, order: number): Row {
  const all = env.sudo();
  const services = all.search('product.product', [
    ['id', 'in', all.get<number[]>(ORDER, order, 'match_product_ids')],
    ['lawyer_service_ids.user_ids', 'in', [env.uid]],
  ]);
  return { state: 'offer', order_line: services.map((product_id) => [0, 0, { product_id }]) };
}

export default {
  models: {
    [ORDER]: {
      order: 'date desc, id desc',
      names: ['code'],
      fields: {
        code: { default: (env: Env) => `SR-${String(env.world.store.next('request')).padStart(4, '0')}` },
        display_name: { related: 'code' },
        date: { default: () => now() },
        offer_ids: { inverse: 'network_order_id' },
        offers: { compute: (env, id) => env.get<number[]>(ORDER, id, 'offer_ids').length },
        sale_orders: {
          compute: (env, id) =>
            env.sudo().search('sale.order', [
              ['network_order_id', '=', id],
              ['state', 'in', SOLD],
            ]),
        },
        winner_id: {
          type: 'many2one',
          relation: 'res.partner',
          compute: (env, id) => {
            const [won] = env.get<number[]>(ORDER, id, 'sale_orders');
            return won ? env.sudo().get('sale.order', won, 'user_id.partner_id') : false;
          },
        },
        withdrawn: { type: 'boolean' },
        state: {
          compute: (env, id) => {
            if (env.get(ORDER, id, 'withdrawn')) return 'cancel';
            if (env.get(ORDER, id, 'winner_id')) return 'won';
            return env.get(ORDER, id, 'offers') ? 'negotiation' : 'on_hold';
          },
        },
      },
      rule: (env, mode) => (isStaff(env) ? [] : !!env.uid && mode === 'read' && [['partner_id', '=', env.partner]]),
    },
    'product.product': { fields: { specialization_id: { type: 'many2one', relation: 'kexa.specialization' } } },
    'sale.order': {
      methods: {
        default_get: onModel('fields_list', (env, { fields_list: names = [] }: { fields_list?: string[] }) => {
          names.forEach((name) => env.field('sale.order', name));
          const { active_model, active_id } = env.context;
          const found = {
            ...defaults(env, 'sale.order'),
            ...(active_model === ORDER && newAnswer(env, active_id as number)),
          };
          return Object.fromEntries(Object.entries(found).filter(([name]) => names.includes(name)));
        }),
      },
    },
  },
  routes: {
    '/network/request': json('user', (env, { conclusion_date, ...wanted }: Wanted & { conclusion_date?: string }) =>
      publishRequest(env.sudo(), env.partner, { ...wanted, conclusion_date: dayOf(conclusion_date) || today() }),
    ),
    '/app/my/network/orders': form('user', myRequests),
  },
} satisfies Area;
