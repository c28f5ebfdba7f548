import type { Env } from './env.ts';
import type { Rule } from './registry.ts';

export const isStaff = (env: Env) => env.hasGroup('base.group_user');

/** The back office: what holds where a model has no rule of its own. */
export const staffOnly: Rule = (env) => isStaff(env) && [];

/** Everyone reads, guests included; the staff changes. */
export const shared: Rule = (env, mode) => (mode === 'read' || isStaff(env)) && [];

/** Only what the user made: wizards, mostly. */
export const ownRecords: Rule = (env) => !!env.uid && [['create_uid', '=', env.uid]];

/** Salesmen see their own documents, unless they may see all; clients see what was made for them. */
export const salesDocuments: Rule = (env, mode) => {
  if (env.hasGroup('sales_team.group_sale_manager') || env.hasGroup('sales_team.group_sale_salesman_all_leads'))
    return [];
  if (env.hasGroup('sales_team.group_sale_salesman')) return ['|', ['user_id', '=', env.uid], ['user_id', '=', false]];
  return !!env.uid && mode === 'read' && [['partner_id', '=', env.partner]];
};
