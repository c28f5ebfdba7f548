/*
 * Builds the table of methods that a model answers to, with the model's name bound into each
 * handler. Handlers unpack the named arguments and hand the work to the Env, to readGroup or to
 * the functions below. Records go out through read or as [id, name] pairs, and come in through
 * create and write, which copy also uses so that its new record passes the usual steps.
 */
import { byName } from './domain.ts';
import type { Env } from './env.ts';
import { refuse } from './errors.ts';
import { type Grouping, readGroup } from './group.ts';
import { type Method, onModel, onRecords } from './methods.ts';
import { pair } from './read.ts';
import { type Domain, type Field, isOpen, knownFields } from './registry.ts';
import type { Row } from './store.ts';
import { defaults } from './write.ts';

/**
 * One shape serves several methods: search and search_count take their condition as args,
 * search_read as domain. What is left after unpacking, offset, limit and order, goes on as the
 * page.
 */
interface Search {
  domain?: Domain;
  args?: Domain;
  fields?: string[];
  offset?: number;
  limit?: number;
  order?: string;
}
export interface NameSearch {
  name?: string;
  args?: Domain;
  operator?: string;
  limit?: number;
}

/** Models whose search by name is their own on the real server, and has no default for the name. */
const NAME_NEEDED = new Set(['res.partner', 'res.partner.category', 'account.tax', 'account.analytic.account']);

/** The methods that every model has. An area's own method of the same name comes first and may call these. */
export const standard = (model: string): Record<string, Method> => ({
  search: onModel('args offset limit order count', (env, { args, count, ...page }: Search & { count?: boolean }) =>
    count ? env.count(model, args) : env.search(model, args, page),
  ),
  search_count: onModel('args', (env, { args }: Search) => env.count(model, args)),
  search_read: onModel('domain fields offset limit order', (env, { domain, fields, ...page }: Search) =>
    env.read(model, env.search(model, domain, page), fields),
  ),
  read: onRecords('fields load', (env, ids, { fields }: Search) =>
    env.read(
      model,
      ids.filter((id) => env.exists(model, id)),
      fields,
    ),
  ),
  read_group: onModel('domain fields groupby offset limit orderby lazy', (env, given: Grouping) =>
    readGroup(env, model, given),
  ),
  create: onModel('vals', (env, { vals = {} }: { vals?: Row }) => env.create(model, vals)),
  write: onRecords('vals', (env, ids, { vals = {} }: { vals?: Row }) => env.write(model, ids, vals)),
  unlink: onRecords('', (env, ids) => env.unlink(model, ids)),
  copy: onRecords('default', (env, ids, given: { default?: Row }) => copy(env, model, ids[0]!, given.default)),
  name_get: onRecords('', (env, ids) => {
    // The check has to stand here, since pair makes none of its own.
    env.check(model, 'read', ids);
    return ids.map((id) => pair(env, model, id));
  }),
  name_search: onModel('name args operator limit', (env, given: NameSearch) => nameSearch(env, model, given)),
  default_get: onModel('fields_list', (env, { fields_list: names = [] }: { fields_list?: string[] }) => {
    // Unknown names are refused here, while names that the model tolerates drop out. Without names
    // the answer is empty. A many2many default comes as a command, such as [[6, 0, [3]]].
    const asked = knownFields(env.model(model), names);
    return Object.fromEntries(Object.entries(defaults(env, model)).filter(([name]) => asked.includes(name)));
  }),
  fields_get: onModel(
    'allfields attributes',
    (env, { allfields, attributes }: { allfields?: string[]; attributes?: string[] }) => {
      // An empty allfields means no choice, so it gives all the open fields. A name that the model
      // lacks matches nothing and raises no error, unlike in default_get.
      const fields = Object.entries(env.model(model).fields).filter(
        ([name, field]) => isOpen(env, field) && (!allfields?.length || allfields.includes(name)),
      );
      return Object.fromEntries(fields.map(([name, field]) => [name, describe(name, field, attributes)]));
    },
  ),
});

export function nameSearch(
  env: Env,
  model: string,
  { name, args = [], operator = 'ilike', limit = model === 'account.tax' ? 80 : 100 }: NameSearch,
): [number, string][] {
  // Only a name left out is refused; an empty one passes and adds no condition, so that args alone
  // decide.
  if (name === undefined && NAME_NEEDED.has(model)) throw refuse.type('name_search() takes at least 2 arguments');
  const named = name ? [['id', 'in', byName(env, model, name, operator)]] : [];
  return env.search(model, [...named, ...args], { limit }).map((id) => pair(env, model, id));
}

function copy(env: Env, model: string, id: number, given: Row = {}): number {
  env.check(model, 'read', [id]);
  // Computed and related values have no place of their own to be copied to. One2many records stay
  // with the original, because each points back to a single record.
  const kept = Object.entries(env.model(model).fields).filter(
    ([name, field]) =>
      name !== 'id' &&
      !/^(create|write)_(date|uid)$/.test(name) &&
      !field.compute &&
      !field.related &&
      field.type !== 'one2many' &&
      name !== 'display_name',
  );
  // These are raw values, as create takes them: a many2one is its id, not a pair. Many2many ids
  // [4, 9] become [[6, 0, [4, 9]]], because a plain list is not a command.
  const values = Object.fromEntries(
    kept.map(([name, field]) => {
      const value = env.get(model, id, name);
      return [name, field.type === 'many2many' ? [[6, 0, value]] : value];
    }),
  );
  // 'Desk' becomes 'Desk (copy)', or 'Desk (copia)' in Spanish. A name in the given values still
  // wins, as they are spread last.
  if (typeof values.name === 'string') values.name = `${values.name} (${env.lang.startsWith('es') ? 'copia' : 'copy'})`;
  return env.create(model, { ...values, ...given });
}

/**
 * The label comes from the field's name: 'partner_id' gives 'Partner', 'tax_ids' gives 'Tax', and
 * 'id' stays 'Id' for want of an underscore.
 */
function describe(name: string, field: Field, attributes?: string[]): Row {
  const words = name
    .replace(/_ids?$/, '')
    .replaceAll('_', ' ')
    .trim();
  const all: Row = {
    type: field.type,
    string: words.charAt(0).toUpperCase() + words.slice(1),
    readonly: !!field.compute,
    required: !!field.required,
    store: field.stored ?? !field.related,
    ...(field.relation && { relation: field.relation }),
    ...(field.inverse && { relation_field: field.inverse }),
    ...(field.selection && { selection: field.selection.map((value) => [value, value]) }),
  };
  return attributes?.length ? Object.fromEntries(Object.entries(all).filter(([key]) => attributes.includes(key))) : all;
}
