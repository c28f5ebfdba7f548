import { type Area, json } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { onRecords } from '../orm/methods.ts';
import { isStaff, shared } from '../orm/rules.ts';
import type { Domain } from '../orm/registry.ts';
import { isAccountant, isBuyer, isSeller } from './trade/company.ts';

/** What the staff may see of a model for the partner and its contacts. */
const related =
  (model: string, more: Domain = [], field = 'partner_id') =>
  (env: Env, id: number) =>
    isStaff(env) ? env.search(model, [...more, [field, 'child_of', id]]) : [];
const counted = (...about: Parameters<typeof related>) => ({
  stored: false,
  compute: (env: Env, id: number) => related(...about)(env, id).length,
});

const SOLD: Domain = [['type', 'in', ['out_invoice', 'out_refund']]];
const invoiced = related('account.invoice', [...SOLD, ['state', 'not in', ['draft', 'cancel']]]);

export default {
  models: {
    'res.partner': {
      fields: {
        opportunity_count: { ...counted('crm.lead', [['type', '=', 'opportunity']]), readers: isSeller },
        meeting_count: counted('calendar.event', [], 'partner_ids'),
        activities_count: counted('crm.activity.report'),
        sale_order_count: { ...counted('sale.order'), readers: isSeller },
        purchase_order_count: { ...counted('purchase.order'), readers: isBuyer },
        supplier_invoice_count: { ...counted('account.invoice', [['type', '=', 'in_invoice']]), readers: isBuyer },
        task_count: counted('project.task'),
        total_invoiced: {
          readers: isAccountant,
          compute: (env, id) =>
            invoiced(env, id).reduce(
              (sum, invoice) => sum + env.get<number>('account.invoice', invoice, 'amount_total_signed'),
              0,
            ),
        },
      },
      methods: {
        open_partner_history: onRecords('', (_env, ids) => ({
          type: 'ir.actions.act_window',
          res_model: 'account.invoice',
          domain: [...SOLD, ['partner_id', 'child_of', ids]],
        })),
      },
    },
    'res.partner.category': { order: 'name', rule: shared },
    'account.fiscal.position': { order: 'name', fields: { name: { type: 'char' } } },
  },
  routes: {
    '/l10n/get/partner_fields': json('user', () => ({
      fields: [
        'tipoprov_ext',
        'parterel',
        'partner_ec_type',
        'identification_type',
        'property_account_position_id',
        'vat',
      ],
    })),
  },
} satisfies Area;
