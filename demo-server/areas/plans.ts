import { type Area, form } from '../area.ts';
import { hoursAfter, today } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { parsed } from '../orm/list.ts';
import { readTree, type Tree } from '../orm/read.ts';
import type { Domain, Field } from '../orm/registry.ts';
import { Doc, nextName } from './trade/doc.ts';

const PLAN = 'subscription.plan';
const SUBSCRIPTION = 'subscription.subscription';
/** The marketplace's own orders: they are no part of any firm's books. */
const ORDER = 'subscription.order';

const PERIODS = {
  days: { label: 'Día', days: 1 },
  weeks: { label: 'Semana', days: 7 },
  months: { label: 'Mes', days: 30 },
  years: { label: 'Año', days: 365 },
};
const BEGUN = ['preview', 'register_data'];
const UNDER_WAY = [...BEGUN, 'wait_confirmation', 'payment', 'wait_pay_confirmation'];

const tree = (fields?: string) => parsed<{ plans?: Tree }>('fields', fields, {}).plans ?? ['display_name'];
const own = (env: Env, domain: Domain) => env.sudo().search(SUBSCRIPTION, [['user_id', '=', env.uid], ...domain]);
const ofPlan = (plan: string | undefined, states: string[]): Domain => [
  ['plan_id', '=', Number(plan)],
  ['state', 'in', states],
];

function planOf(env: Env, plan?: string): Doc {
  const [id] = env.sudo().search(PLAN, [['id', '=', Number(plan) || 0]]);
  if (!id) throw refuse.user('Ese plan ya no existe.');
  return new Doc(env.sudo(), PLAN, id);
}

/** The user's subscription that is ready for a step. */
function waiting(env: Env, domain: Domain): Doc {
  const [id] = own(env, domain);
  if (!id) throw refuse.user('No tienes una suscripción que espere este paso.');
  return new Doc(env.sudo(), SUBSCRIPTION, id);
}

/** A second start takes up the one that was begun; beside one that has got further, there is none. */
function start(env: Env, { plan }: { plan?: string }): boolean {
  const chosen = planOf(env, plan);
  if (own(env, ofPlan(plan, BEGUN)).length) return true;
  if (own(env, ofPlan(plan, [...UNDER_WAY, 'active'])).length) return false;
  env.sudo().create(SUBSCRIPTION, { plan_id: chosen.id, user_id: env.uid, type_day: chosen.get('type_day') });
  return true;
}

export function placeOrder(subscription: Doc): void {
  const { env } = subscription;
  subscription.write({ state: 'payment', order_id: env.create(ORDER, { name: nextName(env, 'SUS', 341) }) });
}

export function activate(subscription: Doc, start_date = today()): void {
  const days = PERIODS[subscription.get<keyof typeof PERIODS>('type_day')].days + subscription.get('free_days');
  const end_date = hoursAfter(`${start_date} 00:00:00`, days * 24).slice(0, 10);
  subscription.write({ state: 'active', start_date, end_date });
}

const step = (from: string[], take: (subscription: Doc) => void) =>
  form('user', (env, { plan }) => {
    take(waiting(env, ofPlan(plan, from)));
    return true;
  });

const PERIOD: Field = { type: 'selection', selection: Object.keys(PERIODS) };

export default {
  models: {
    [PLAN]: {
      order: 'list_price, id',
      fields: {
        name: { type: 'char' },
        subscription_type: { type: 'char', default: 'law_firm' },
        list_price: { type: 'float' },
        activation_price: { type: 'float' },
        website_revenue_percent: { type: 'float' },
        website_description: { type: 'html' },
        footer_description: { type: 'html' },
        type_day: PERIOD,
        image: { type: 'binary' },
      },
    },
    [SUBSCRIPTION]: {
      order: 'id desc',
      rule: () => false,
      fields: {
        user_id: { type: 'many2one', relation: 'res.users' },
        plan_id: { type: 'many2one', relation: PLAN },
        order_id: { type: 'many2one', relation: ORDER },
        transaction_id: { type: 'many2one', relation: 'payment.transaction' },
        state: { type: 'selection', selection: [...UNDER_WAY, 'active', 'canceled', 'expired'], default: 'preview' },
        start_date: { type: 'date' },
        end_date: { type: 'date' },
        free_days: { type: 'integer', default: 15 },
        amount_total: { type: 'float', related: 'plan_id.list_price' },
        type_day: PERIOD,
      },
    },
    [ORDER]: { rule: () => false, fields: { name: { type: 'char' } } },
    'payment.transaction': { fields: { acquirer_id: { type: 'many2one', relation: 'payment.acquirer' } } },
  },
  routes: {
    '/app/my/plans': form('user', (env, { filter, fields }) => {
      const ids = own(env, filter ? [['state', '=', filter]] : []);
      return {
        plans: readTree(env.sudo(), SUBSCRIPTION, ids, tree(fields)),
        pager: { total: ids.length, page_count: Math.min(ids.length, 1) },
      };
    }),
    '/app/subscription/plans': form('public', (env, { subscription_type = '', fields }) => {
      const ids = env.sudo().search(PLAN, [['subscription_type', '=', subscription_type]]);
      return { plans: ids.map((id) => readTree(env.sudo(), PLAN, [id], tree(fields))) };
    }),
    '/app/subscription/plan': form('user', (env, { plan }) => ({
      records: readTree(env.sudo(), PLAN, [planOf(env, plan).id], ['display_name', 'list_price', 'type_day']),
      type_days: Object.entries(PERIODS).map(([value, { label }]) => [value, label]),
    })),
    '/app/subscription/next': form('user', start),
    '/app/subscription/data': step(BEGUN, (subscription) => subscription.write({ state: 'register_data' })),
    '/app/subscription/confirmation': step(['register_data', 'wait_confirmation'], placeOrder),
    '/app/subscription/cancel': step(UNDER_WAY, (subscription) => subscription.write({ state: 'canceled' })),
    '/subscription/payment/transaction': form('user', (env, { acquirer_id }) => {
      const subscription = waiting(env, [['state', '=', 'payment']]);
      const tx_id = env
        .sudo()
        .create('payment.transaction', { acquirer_id: Number(acquirer_id), partner_id: env.partner });
      subscription.write({ state: 'wait_pay_confirmation', transaction_id: tx_id });
      return { so_id: subscription.get('order_id'), tx_id };
    }),
    '/app/subscription/payment/validate': form('user', (env, { so_id, tx_id }) => {
      const paid: Domain = [
        ['state', '=', 'wait_pay_confirmation'],
        ['order_id', '=', Number(so_id)],
        ['transaction_id', '=', Number(tx_id)],
      ];
      activate(waiting(env, paid));
      return true;
    }),
  },
} satisfies Area;
