import { type Area, form, json } from '../area.ts';
import { qrImage } from '../drawing/pictures.ts';
import type { Env } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { listPage, type ListRequest, parsed, visitor } from '../orm/list.ts';
import { readTree, type Tree } from '../orm/read.ts';
import { type Domain } from '../orm/registry.ts';
import { shared } from '../orm/rules.ts';

const PUBLISHED: Domain = [['date_published', '!=', false]];
const FIRMS: Domain = [...PUBLISHED, ['law_firm', '=', true]];
const PROFESSIONALS: Domain = [...PUBLISHED, ['lawyer', '=', true]];
const SERVICES: Domain = [...PUBLISHED, ['type', '=', 'service']];

/** "/notary_office/notaria-salinas-12", as the website has it, and as links and QR codes name a record. */
export const address = (env: Env, model: string, id: number, kind: string | false) =>
  kind
    ? `/${kind}/${env
        .get<string>(model, id, 'name')
        .normalize('NFD')
        .replace(/\p{M}/gu, '')
        .toLowerCase()
        .replace(/[^a-z0-9]+/g, '-')}-${id}`
    : false;

const has = (env: Env, model: string, field: string, id: number | undefined) => ({
  state: env.count(model, id ? [[field, '=', id]] : []) > 0,
});

export default {
  models: {
    'res.partner': {
      fields: {
        office_ids: { inverse: 'law_firm_id' },
        service_ids: { inverse: 'law_firm_id' },
        qr_code: { empty: qrImage('res.partner') },
        lawyer_category_id: { relation: 'lawyer.category' },
        website_url: {
          compute: (env, id) =>
            address(
              env,
              'res.partner',
              id,
              env.get(
                'res.partner',
                id,
                env.get('res.partner', id, 'law_firm') ? 'law_firm_type' : 'professional_type',
              ),
            ),
        },
      },
    },
    'res.partner.office': {
      fields: { law_firm_id: { type: 'many2one', relation: 'res.partner' } },
      order: 'principal desc, id',
      rule: shared,
    },
    'lawyer.category': { fields: { name: { type: 'char' } }, order: 'name', rule: shared },
    'kexa.specialization': { order: 'name', rule: shared },
    'product.product': {
      order: 'name, id',
      fields: {
        qr_code: { empty: qrImage('product.product') },
        lst_price: { related: 'list_price' },
        website_price: { related: 'list_price' },
        office_ids: {
          compute: (env, id) => env.get<number[] | false>('product.product', id, 'law_firm_id.office_ids') || [],
        },
        website_url: { compute: (env, id) => address(env, 'product.product', id, 'services') },
      },
      rule: shared,
    },
  },
  routes: {
    '/app/business': form(
      'public',
      (env, { business_type = 'law_firm', ...asked }: ListRequest & { business_type?: string }) =>
        listPage(env, 'res.partner', [...FIRMS, ['law_firm_type', '=', business_type]], asked),
    ),
    '/app/professionals': form(
      'public',
      (env, { professional_type, ...asked }: ListRequest & { professional_type?: string }) =>
        listPage(
          env,
          'res.partner',
          [...PROFESSIONALS, ...(professional_type ? [['professional_type', '=', professional_type]] : [])],
          asked,
        ),
    ),
    '/app/services': form('public', (env, asked: ListRequest) =>
      listPage(env, 'product.product', SERVICES, asked, 'date_published_desc'),
    ),
    '/app/partner/view': form('public', (env, { business_id, fields }: { business_id?: string; fields?: string }) => {
      const all = visitor(env);
      const found = all.search('res.partner', [
        '|',
        ...['&', ...FIRMS],
        ...['&', ...PROFESSIONALS],
        ['id', '=', Number(business_id)],
      ]);
      return {
        item: readTree(
          all,
          'res.partner',
          found,
          parsed<{ item?: Tree }>('fields', fields, {}).item ?? ['display_name'],
        ),
      };
    }),
    '/website/app/service': json('public', (env, { id }: { id: number }) => {
      const [service] = env.search('product.product', [...SERVICES, ['id', '=', id]]);
      if (!service) throw refuse.missing('Record does not exist or has been deleted.');
      return env.read(
        'product.product',
        [service],
        ['name', 'display_name', 'lst_price', 'law_firm_id', 'currency_id'],
      )[0];
    }),
    '/profile/country/states': json('public', (env, { country_id }: { country_id?: number }) =>
      has(env, 'res.country.state', 'country_id', country_id),
    ),
    '/profile/state/cities': json('public', (env, { state_id }: { state_id?: number }) =>
      has(env, 'res.city', 'state_id', state_id),
    ),
  },
} satisfies Area;
