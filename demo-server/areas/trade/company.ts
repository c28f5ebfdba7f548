import type { Env } from '../../orm/env.ts';
import type { Field, Rule } from '../../orm/registry.ts';
import { isStaff } from '../../orm/rules.ts';

export const companyOf = (env: Env) =>
  env.uid ? env.get<number>('res.users', env.uid, 'company_id') : env.ref('base.main_company');

/** The name of something that each company has one of: 'journal.sale', 'account.receivable', 'location.stock'. */
export const companyRef = (name: string, company: number) => `${name}@${company}`;
export const ofCompany = (env: Env, name: string, company: number) => env.ref(companyRef(name, company));

export const COMPANY: Partial<Field> = { type: 'many2one', relation: 'res.company', default: companyOf };
export const CURRENCY: Partial<Field> = { default: (env: Env) => env.ref('base.USD') };
export const RESPONSIBLE: Partial<Field> = { default: (env: Env) => env.uid || false };
export const NAMED = { fields: { name: { type: 'char' } } } as const;

export const inGroups =
  (...groups: string[]) =>
  (env: Env) =>
    groups.some((group) => env.hasGroup(group));

export const isAccountant = inGroups(
  'account.group_account_invoice',
  'account.group_account_user',
  'account.group_account_manager',
);
export const isSeller = inGroups(
  'sales_team.group_sale_salesman',
  'sales_team.group_sale_salesman_all_leads',
  'sales_team.group_sale_manager',
);
export const isBuyer = inGroups('project.group_purchase_user', 'project.group_purchase_manager');
const isStorekeeper = inGroups('stock.group_stock_user', 'stock.group_stock_manager');

export const accountants: Rule = (env) => isAccountant(env) && [];
export const storekeepers: Rule = (env, mode) => (mode === 'read' ? isStaff(env) : isStorekeeper(env)) && [];

/** Lines are open to those to whom their document is; making or deleting one changes the document. */
export const linesOf =
  (parent: string, rule: Rule): Rule =>
  (env, mode) => {
    const domain = rule(env, mode === 'read' ? 'read' : 'write');
    return (
      domain &&
      domain.map((term) => (Array.isArray(term) ? [`${parent}.${term[0] as string}`, term[1], term[2]] : term))
    );
  };
