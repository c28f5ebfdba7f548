/*
 * Creates one group record per name and uses the name as its ref too, which lets the people seed
 * turn group names into ids.
 */
import { add, type Seed } from '../seed.ts';

/** The groups that open parts of the back office. */
export const OFFICE_GROUPS = [
  'sales_team.group_sale_salesman_all_leads',
  'sales_team.group_sale_salesman',
  'sales_team.group_sale_manager',
  'event.group_event_user',
  'event.group_event_manager',
  'helpdesk.group_helpdesk_user',
  'helpdesk.group_helpdesk_user_your_documents',
  'helpdesk.group_helpdesk_manager',
  'stock.group_stock_user',
  'stock.group_stock_manager',
  'project.group_project_user',
  'project.group_project_manager',
  'multi_project.group_project_manager_yourdocs',
  'project.group_purchase_user',
  'project.group_purchase_manager',
  'website_subscription_plans.group_plans_admin',
  'account.group_account_manager',
  'analytic.group_analytic_accounting',
  'sale.group_analytic_accounting',
  'account.group_account_user',
  'account.group_account_invoice',
];

export default ((env) => {
  // A group given to somebody in the people seed has to be in this list, since it is looked up
  // there with env.ref. OFFICE_GROUPS is spread in here and into one person's groups, so a name
  // added to it reaches both.
  for (const name of [
    'base.group_user',
    'base.group_portal',
    'plexan.group_law_firm',
    'crm.group_use_lead',
    ...OFFICE_GROUPS,
  ])
    add(env, 'res.groups', { name }, name);
}) satisfies Seed;
