import { type Area, form, json } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { parsed } from '../orm/list.ts';
import { pair, readTree, type Tree } from '../orm/read.ts';
import type { Domain, Rule } from '../orm/registry.ts';
import { isStaff, shared } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';

interface Kind {
  model: string;
  domain: Domain;
  fields: Tree;
}
interface Asked {
  domain?: Domain;
  page?: number;
  sort?: string;
}

const STEP = 10;
const SALE = ['name', 'amount_total', 'date_order'];
const LEAD = ['name', 'create_date', 'product_name', 'vendor_name'];

/** What the client has, by the names that the app's lists look for. */
const KINDS = {
  quotations: { model: 'sale.order', domain: [['state', 'in', ['sent', 'cancel']]], fields: SALE },
  orders: { model: 'sale.order', domain: [['state', 'in', ['sale', 'done']]], fields: SALE },
  offers: { model: 'sale.order', domain: [['state', 'in', ['offer', 'offer_confirm']]], fields: SALE },
  invoices: {
    model: 'account.invoice',
    domain: [
      ['type', 'in', ['out_invoice', 'out_refund']],
      ['state', 'in', ['open', 'paid', 'cancel']],
    ],
    fields: ['name', 'amount_total', 'date_invoice', 'partner_id', 'stage_id', { order_id: ['name'] }],
  },
  leads: { model: 'crm.lead', domain: [['type', '=', 'lead']], fields: LEAD },
  opportunities: { model: 'crm.lead', domain: [['type', '=', 'opportunity']], fields: [...LEAD, 'planned_revenue'] },
} satisfies Record<string, Kind>;
const COUNTS = {
  invoice: 'invoices',
  lead: 'leads',
  offer: 'offers',
  opportunity: 'opportunities',
  order: 'orders',
  quotation: 'quotations',
} as const;

const own = (env: Env, domain: Domain): Domain => [['partner_id', '=', env.partner], ...domain];

function pageOf(env: Env, { model, domain, fields }: Kind, { domain: search = [], page = 1, sort }: Asked) {
  const all = env.sudo();
  const ids = all.search(model, [...own(env, domain), ...search], { order: sort });
  const shown = ids.slice((page - 1) * STEP, page * STEP);
  return {
    rows: readTree(all, model, shown, fields),
    pager: { total: ids.length, page_count: Math.ceil(ids.length / STEP) },
  };
}

const list = (key: keyof typeof KINDS) =>
  json('user', (env, asked: Asked) => {
    const { rows, pager } = pageOf(env, KINDS[key], asked);
    const first = (row: Row) => ('order_id' in row ? { ...row, order_id: (row.order_id as Row[])[0] ?? false } : row);
    return { [key]: rows.map(first), pager };
  });

/** The taxes of the lines come with their names. */
function orders(env: Env, domain: Domain, { fields, page }: { fields?: string; page?: string }) {
  const { sale_orders: tree = ['display_name'] } = parsed<{ sale_orders?: Tree }>('fields', fields, {});
  const { rows, pager } = pageOf(env, { model: 'sale.order', domain, fields: tree }, { page: Number(page) || 1 });
  for (const line of rows.flatMap((row) => (row.order_line as Row[] | undefined) ?? [])) {
    if (line.tax_id) line.tax_id = (line.tax_id as number[]).map((tax) => pair(env, 'account.tax', tax));
  }
  return { sale_orders: rows, pager };
}

const customers: Rule = (env, mode) =>
  isStaff(env) ? [] : !!env.uid && mode === 'read' && [['partner_id', '=', env.partner]];

export default {
  models: {
    'crm.lead': {
      fields: {
        product_name: { related: 'product_id.name' },
        vendor_name: { related: 'user_id.name' },
        list_price: { related: 'product_id.list_price' },
      },
    },
    'payment.acquirer': { rule: shared },
    'payment.transaction': {
      fields: { partner_id: { type: 'many2one', relation: 'res.partner' } },
      rule: customers,
    },
  },
  routes: {
    '/app/my/home': json('user', (env) => ({
      ...Object.fromEntries(
        Object.entries(COUNTS).map(([name, key]) => [
          `${name}_count`,
          env.sudo().count(KINDS[key].model, own(env, KINDS[key].domain)),
        ]),
      ),
      network_order_count: env.sudo().count('network.order', own(env, [])),
    })),
    '/app/my/quotes': list('quotations'),
    '/app/my/orders': list('orders'),
    '/app/my/offers': list('offers'),
    '/app/my/invoices': list('invoices'),
    '/app/my/leads': list('leads'),
    '/app/my/opportunities': list('opportunities'),
    '/app/my/procedures': form('user', (env, asked) =>
      orders(env, [['state', 'in', ['sale', 'done', 'wait_confirmation']]], asked),
    ),
    '/app/quote': form('user', (env, asked) => orders(env, KINDS.quotations.domain, asked)),
  },
} satisfies Area;
