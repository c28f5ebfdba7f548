import type { Area } from '../area.ts';
import type { Env } from '../orm/env.ts';
import { hoursAfter } from '../orm/dates.ts';
import { onModel, onRecords } from '../orm/methods.ts';
import { ownRecords, salesDocuments, shared } from '../orm/rules.ts';
import type { Row } from '../orm/store.ts';
import { defaults } from '../orm/write.ts';
import { track } from './chatter.ts';

const counted = (model: string, more: unknown[] = []) => ({
  stored: false,
  compute: (env: Env, id: number) => env.sudo().count(model, [['opportunity_id', '=', id], ...more]),
});
const stages = (env: Env, domain: unknown[] = []) => env.sudo().search('crm.stage', domain);
const activeIds = (env: Env) => (env.context.active_ids ?? []) as number[];

/** A stage brings its own probability; whoever follows the lead can read the change. */
function write(env: Env, ids: number[], { vals = {} }: { vals?: Row }) {
  const before = ids.map((id) => env.get<number | false>('crm.lead', id, 'stage_id'));
  const { stage_id: stage } = vals;
  const probability =
    stage && !('probability' in vals)
      ? { probability: env.sudo().get('crm.stage', stage as number, 'probability') }
      : {};
  env.write('crm.lead', ids, { ...vals, ...probability });
  ids.forEach(
    (id, index) =>
      stage && stage !== before[index] && track(env, 'crm.lead', id, 'stage_id', 'Etapa', before[index] ?? false),
  );
  return true;
}

export default {
  models: {
    'crm.lead': {
      order: 'id desc',
      rule: salesDocuments,
      fields: {
        active: { type: 'boolean' },
        name: { required: true },
        type: { required: true, default: (env: Env) => (env.hasGroup('crm.group_use_lead') ? 'lead' : 'opportunity') },
        priority: { default: '0' },
        probability: { average: true },
        user_id: { default: (env: Env) => env.uid || false },
        company_id: { default: (env: Env) => (env.uid ? env.sudo().get('res.users', env.uid, 'company_id') : false) },
        stage_id: { default: (env: Env) => stages(env)[0] ?? false, expand: (env) => stages(env) },
        user_email: { related: 'user_id.login' },
        meeting_count: counted('calendar.event'),
        activity_count: counted('crm.activity.report'),
        sale_number: counted('sale.order', [['state', 'in', ['draft', 'sent', 'cancel']]]),
        sale_order_number: counted('sale.order', [['state', 'in', ['sale', 'done']]]),
      },
      methods: {
        write: onRecords('vals', write),
        action_set_won: onRecords('', (env, ids) =>
          write(env, ids, { vals: { stage_id: stages(env, [['probability', '=', 100]])[0] } }),
        ),
      },
    },
    'crm.stage': { order: 'sequence, name', fields: { sequence: { type: 'integer' } } },
    'res.partner': { fields: { company_id: { default: (env: Env) => env.ref('base.main_company') } } },
    'crm.lead.tag': { order: 'name', rule: shared, fields: { name: { type: 'char' } } },
    'calendar.event': {
      order: 'start desc',
      fields: {
        stop: {
          compute: (env, id) =>
            hoursAfter(env.get('calendar.event', id, 'start'), env.get('calendar.event', id, 'duration')),
        },
      },
    },
    'crm.activity.report': { order: 'date desc' },
    'crm.activity': { order: 'name', fields: { name: { type: 'char' } } },
    'utm.campaign': { order: 'name', fields: { name: { type: 'char' } } },
    'utm.medium': { order: 'name', fields: { name: { type: 'char' } } },
    'utm.source': { order: 'name', fields: { name: { type: 'char' } } },
    'crm.lead.lost': {
      rule: ownRecords,
      methods: {
        action_lost_reason_apply: onRecords('', (env, ids) =>
          env.write('crm.lead', activeIds(env), {
            active: false,
            probability: 0,
            lost_reason: env.get('crm.lead.lost', ids[0]!, 'lost_reason_id'),
          }),
        ),
      },
    },
    'crm.lead2opportunity.partner': {
      rule: ownRecords,
      fields: { name: { default: 'convert' } },
      methods: {
        default_get: onModel('fields_list', (env, { fields_list: names = [] }: { fields_list?: string[] }) => {
          const [lead] = activeIds(env);
          const [record] = lead ? env.read('crm.lead', [lead], ['user_id', 'team_id', 'partner_id']) : [];
          const id = (value: unknown) => (Array.isArray(value) ? (value[0] as number) : false);
          const found = {
            user_id: id(record?.user_id),
            team_id: id(record?.team_id),
            partner_id: id(record?.partner_id),
            action: record?.partner_id ? 'exist' : 'create',
            opportunity_ids: activeIds(env),
          };
          const all: Row = { ...defaults(env, 'crm.lead2opportunity.partner'), ...found };
          return Object.fromEntries(names.filter((name) => name in all).map((name) => [name, all[name]]));
        }),
        action_apply: onRecords('', (env, ids) => {
          const [wizard] = env.read('crm.lead2opportunity.partner', ids, [
            'user_id',
            'team_id',
            'partner_id',
            'action',
          ]);
          const given = Object.fromEntries(
            ['user_id', 'team_id', 'partner_id'].flatMap((name) =>
              Array.isArray(wizard![name]) ? [[name, (wizard![name] as unknown[])[0]]] : [],
            ),
          );
          for (const lead of activeIds(env)) {
            if (env.get('crm.lead', lead, 'type') === 'opportunity') continue; // a colleague was quicker
            const name = env.get<string>('crm.lead', lead, 'contact_name') || env.get<string>('crm.lead', lead, 'name');
            const partner =
              wizard!.action === 'create'
                ? {
                    partner_id: env.create('res.partner', {
                      name,
                      customer: true,
                      email: env.get('crm.lead', lead, 'email_from'),
                    }),
                  }
                : {};
            write(env, [lead], { vals: { ...given, ...partner, type: 'opportunity', stage_id: stages(env)[0] } });
          }
        }),
      },
    },
  },
} satisfies Area;
