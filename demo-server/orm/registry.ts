import { readFileSync } from 'node:fs';
import type { Env } from './env.ts';
import { refuse } from './errors.ts';
import type { Method } from './methods.ts';
import type { Row } from './store.ts';

export type FieldType =
  | 'boolean'
  | 'integer'
  | 'float'
  | 'monetary'
  | 'char'
  | 'text'
  | 'html'
  | 'date'
  | 'datetime'
  | 'selection'
  | 'binary'
  | 'many2one'
  | 'one2many'
  | 'many2many';

export interface Field {
  type: FieldType;
  relation?: string;
  selection?: string[];
  /** one2many: the field of the other model that points back */
  inverse?: string;
  /** one2many by model name and id, as messages and attachments hang on any record: the field with the model's name */
  owner?: string;
  /** a value that lives on a related record, read and written there: 'partner_id.name' */
  related?: string;
  compute?: (env: Env, id: number) => unknown;
  /** a computed value in a column: what a caller writes is stored, and stands until what it follows from changes */
  stands?: boolean;
  /** false: the real server has no column for it. Groups do not sum it, and a condition on it holds for every record */
  stored?: boolean;
  /** not stored, yet the real server can search by it */
  searchable?: boolean;
  /** neither a create nor a write may leave it empty */
  required?: boolean;
  default?: unknown; // a value, or a function of the Env
  /** what it reads as while nothing was ever stored: a drawn picture */
  empty?: (env: Env, id: number) => unknown;
  /** who may read it: for anybody else, a read that names it is refused as a whole */
  readers?: (env: Env) => boolean;
  /** only the server itself may write it */
  locked?: boolean;
  /** read_group: the mean of the group's records in place of their sum */
  average?: boolean;
  /** read_group: the ids that stand as groups even when empty */
  expand?: (env: Env, domain: Domain) => number[];
}

/** What was written over a computed value. */
export interface Written {
  sent: unknown;
  over: unknown;
}

export type Domain = unknown[];
export type Mode = 'read' | 'write' | 'create' | 'unlink';
/** Which records a user may use so: a domain, or false for none at all. */
export type Rule = (env: Env, mode: Mode) => Domain | false;

/** What an area says about a model; several areas may speak about one. */
export interface ModelPart {
  fields?: Record<string, Partial<Field>>;
  order?: string;
  /** the fields that a search by name looks at */
  names?: string[];
  /** fields that the app names and the model lacks: passed over in reads and writes, refused in domains and orders */
  tolerated?: string[];
  rule?: Rule;
  /** the values of a new record that follow from the given ones and the defaults, and take their place */
  complete?: (env: Env, values: Row) => Row;
  /** refuses what a record's state forbids: these values or, without any, its deletion */
  guard?: (env: Env, id: number, values?: Row) => void;
  methods?: Record<string, Method>;
}

export interface Model extends Pick<ModelPart, 'complete' | 'guard'> {
  name: string;
  fields: Record<string, Field>;
  order: string;
  names: string[];
  tolerated: string[];
  rule?: Rule;
  methods: Record<string, Method>;
}

export type Registry = Map<string, Model>;

const ALWAYS: Record<string, Field> = {
  id: { type: 'integer' },
  display_name: { type: 'char' },
  create_date: { type: 'datetime' },
  create_uid: { type: 'many2one', relation: 'res.users' },
  write_date: { type: 'datetime' },
  write_uid: { type: 'many2one', relation: 'res.users' },
  __last_update: { type: 'datetime', related: 'write_date' },
};
const OWNERS: Record<string, string> = {
  'mail.message': 'model',
  'mail.followers': 'res_model',
  'ir.attachment': 'res_model',
};
const KNOWN = JSON.parse(readFileSync(new URL('models.json', import.meta.url), 'utf8')) as Record<
  string,
  Record<string, Field>
>;

export function buildRegistry(parts: Record<string, ModelPart>[]): Registry {
  const registry: Registry = new Map();
  const model = (name: string) => {
    const known = registry.get(name);
    if (known) return known;
    const made: Model = {
      name,
      fields: structuredClone({ ...ALWAYS, ...KNOWN[name] }),
      order: 'id',
      names: [],
      tolerated: [],
      methods: {},
    };
    registry.set(name, made);
    return made;
  };
  for (const [name, fields] of Object.entries(KNOWN)) {
    model(name);
    for (const field of Object.values(fields)) if (field.relation) model(field.relation);
  }
  for (const part of parts) {
    for (const [name, { fields = {}, methods = {}, tolerated = [], ...rest }] of Object.entries(part)) {
      const target = Object.assign(model(name), rest);
      Object.assign(target.methods, methods);
      target.tolerated.push(...tolerated);
      for (const [key, field] of Object.entries(fields)) {
        const merged = { ...target.fields[key], ...field };
        if (!merged.type) throw new Error(`${name}.${key} needs a type`);
        target.fields[key] = merged as Field;
        if (field.relation) model(field.relation);
      }
    }
  }
  for (const made of registry.values()) {
    for (const name of made.tolerated) delete made.fields[name];
    if (!made.names.length) made.names = [made.fields.name ? 'name' : 'display_name'];
    for (const [name, field] of Object.entries(made.fields))
      if (field.type === 'one2many') pointBack(registry, made, name, field);
  }
  return registry;
}

/** A one2many holds nothing itself: find, or make, the field on the other side that does. */
function pointBack(registry: Registry, model: Model, name: string, field: Field) {
  const other = registry.get(field.relation ?? '');
  if (!other || field.compute || field.related) return;
  const owner = OWNERS[other.name];
  if (!field.inverse && owner && other !== model) {
    field.owner = owner;
    other.fields[owner] ??= { type: 'char' };
    other.fields.res_id ??= { type: 'integer' };
    return;
  }
  if (!field.inverse) {
    const candidates = Object.keys(other.fields).filter(
      (key) =>
        other.fields[key]!.type === 'many2one' && other.fields[key]!.relation === model.name && !key.endsWith('_uid'),
    );
    field.inverse = candidates.length === 1 ? candidates[0]! : `${name}_inverse_id`;
  }
  other.fields[field.inverse] ??= { type: 'many2one', relation: model.name };
}

/** The names without those that the model tolerates. Any other that it lacks is refused. */
export const knownFields = (model: Model, names: string[]): string[] =>
  names.filter((name) => !model.tolerated.includes(name) && fieldOf(model, name));

/** Whether the user's groups open the field. */
export const isOpen = (env: Env, { readers }: Field) => env.su || !readers || readers(env);

export function fieldOf(model: Model, name: string): Field {
  const field = Object.hasOwn(model.fields, name) ? model.fields[name] : undefined;
  if (!field) throw refuse.value(`Invalid field '${name}' on model '${model.name}'`);
  return field;
}
