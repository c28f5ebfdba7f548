/*
 * Creates, changes and deletes records, and brings incoming values into the form that the tables
 * hold. Both create and write go through assign, which converts plain values, stores them in one
 * put and only then follows related fields and relation commands. Those reach other records
 * through the Env, so one call can set off further creates, writes and deletions. Errors are
 * thrown halfway through the work, and it is the store's transaction that takes back what was
 * already put.
 */
import { now } from './dates.ts';
import type { Env } from './env.ts';
import { refuse } from './errors.ts';
import { type Field, knownFields, type Written } from './registry.ts';
import type { Row } from './store.ts';
import { textOf } from './text.ts';

/**
 * The rule is asked twice: first without a record, then with the new id, once its values are there
 * for the rule's domain to look at.
 */
export function create(env: Env, model: string, values: Row): number {
  env.check(model, 'create');
  const { store } = env.world;
  const id = store.next(model);
  const stamp = now();
  const given = { ...defaults(env, model, values), ...own(env, values) };
  // The row must exist before assign runs, since computed fields and relation commands already
  // look it up by its id.
  store.put(model, id, {
    create_date: stamp,
    create_uid: env.uid || false,
    write_date: stamp,
    write_uid: env.uid || false,
  });
  assign(env, model, id, { ...given, ...env.model(model).complete?.(env, given) });
  demand(env, model, id, Object.keys(env.model(model).fields));
  env.check(model, 'create', [id]);
  return id;
}

/** The real server leaves this to its data base, and so says no more than that something is missing. */
function demand(env: Env, model: string, id: number, names: string[]) {
  // Only false counts as missing, so a required number that holds 0 passes. Tolerated names have
  // no field and are passed over.
  const { fields } = env.model(model);
  const missing = names.find((name) => fields[name]?.required && env.get(model, id, name) === false);
  if (missing)
    throw refuse.validation(
      `The operation cannot be completed: a mandatory field is not correctly set.\n\n[object with reference: ${missing}]`,
    );
}

/** The server alone says who wrote when. */
const own = (env: Env, values: Row): Row =>
  env.su
    ? values
    : Object.fromEntries(Object.entries(values).filter(([name]) => !/^(create|write)_(date|uid)$/.test(name)));

/** What a new record holds where the caller gives nothing: the context's default_... first, then the field's own. */
export function defaults(env: Env, model: string, given: Row = {}): Row {
  const found: Row = {};
  const { fields } = env.model(model);
  const asking = Object.keys(env.context).some((key) => key.startsWith('default_'));
  for (const name in fields) {
    // A given false is a choice and keeps the default out; only undefined lets it in.
    if (given[name] !== undefined) continue;
    const field = fields[name]!;
    const asked = asking ? env.context[`default_${name}`] : undefined;
    if (asked !== undefined && asked !== null) found[name] = asked;
    else if (field.default !== undefined)
      found[name] = typeof field.default === 'function' ? (field.default as (env: Env) => unknown)(env) : field.default;
    else if (name === 'active' && !field.compute) found[name] = true;
    // unlike a written value, a default may be a plain list of ids
    if (field.type === 'many2many' && isIds(found[name])) found[name] = [[6, 0, found[name]]];
  }
  return found;
}

/**
 * An empty list passes as well and becomes [[6, 0, []]]. A list of commands does not, as its items
 * are arrays, and so it stays as it is.
 */
const isIds = (value: unknown) => Array.isArray(value) && value.every((id) => typeof id === 'number');

/**
 * Only the names sent are tested for being required, so a record that already lacks another
 * required value can still be changed.
 */
export function write(env: Env, model: string, ids: number[], values: Row): true {
  env.check(model, 'write', ids);
  for (const id of ids) {
    env.model(model).guard?.(env, id, values);
    assign(env, model, id, { write_date: now(), write_uid: env.uid || false, ...own(env, values) });
    demand(env, model, id, Object.keys(values));
  }
  return true;
}

export function unlink(env: Env, model: string, ids: number[]): true {
  env.check(model, 'unlink', ids);
  // Every guard speaks before the first change, so one refusal keeps all the records.
  for (const id of ids) env.model(model).guard?.(env, id);
  const { registry, store } = env.world;
  const gone = new Set(ids);
  // Clears what pointed to the deleted records: with 5 gone, a many2many [4, 5] becomes [4] and a
  // many2one 5 becomes false. A one2many needs nothing, as it holds no ids itself. Replacing a row
  // under its own key does not disturb the walk through the Map.
  for (const other of registry.values()) {
    for (const [name, field] of Object.entries(other.fields)) {
      if (field.relation !== model || field.compute || field.related || field.type === 'one2many') continue;
      for (const [id, row] of store.table(other.name)) {
        const value = row[name];
        if (Array.isArray(value) ? value.some((key) => gone.has(key as number)) : gone.has(value as number)) {
          const left = Array.isArray(value) ? value.filter((key) => !gone.has(key as number)) : false;
          store.put(other.name, id, { ...row, [name]: left });
        }
      }
    }
  }
  for (const id of ids) store.put(model, id, undefined);
  return true;
}

/**
 * Plain values are converted before the put, so a bad one stops the call with this row untouched.
 * Related fields and commands wait until after it: if partner_id and a field related through it
 * come together, the value must reach the new partner, not the old one.
 */
function assign(env: Env, model: string, id: number, values: Row) {
  const plain: Row = {};
  const later: (() => void)[] = [];
  for (const name of knownFields(env.model(model), Object.keys(values))) {
    const [field, value] = [env.field(model, name), values[name]];
    // The row keeps the sent value beside what the compute gives at this moment. The next line
    // then passes over the field, so this pair is all that is stored for it.
    if (field.compute && field.stands)
      plain[name] = { sent: convert(env, model, name, field, value), over: field.compute(env, id) } satisfies Written;
    if (name === 'id' || field.compute) continue; // the server ignores them, too
    if (field.locked && !env.su)
      throw refuse.access(`Sorry, you are not allowed to change '${name}'. (Document model: ${model})`);
    if (field.related) later.push(() => through(env, model, id, field.related!, value));
    else if (field.type.endsWith('2many')) later.push(() => commands(env, model, id, name, field, value));
    else plain[name] = convert(env, model, name, field, value);
  }
  env.world.store.put(model, id, { ...env.world.store.table(model).get(id), ...plain });
  for (const step of later) step();
}

/**
 * 'partner_id.name' is cut at its last dot: the record in partner_id gets the new name. A path
 * without a dot names another field of the same record. Where the link is empty, the value is
 * dropped without an error.
 */
function through(env: Env, model: string, id: number, path: string, value: unknown) {
  const dot = path.lastIndexOf('.');
  if (dot < 0) return assign(env, model, id, { [path]: value });
  const other = env.field(model, path.slice(0, dot)).relation!;
  const target = env.get<number | false>(model, id, path.slice(0, dot));
  if (target) env.sudo().write(other, [target], { [path.slice(dot + 1)]: value });
}

/** Relation commands: [0, _, values] creates, [1, id, values] changes, [2, id] deletes, [3, id] and [5] take out, [4, id] and [6, _, ids] put in. */
function commands(env: Env, model: string, id: number, name: string, field: Field, value: unknown) {
  const other = field.relation;
  if (value === false || value === null) return;
  if (!Array.isArray(value) || !other) throw wrong(model, name, value);
  const many = field.type === 'many2many';
  // A one2many is changed from the other side: putting record 7 into record 3 writes 3 into the
  // inverse field of 7, and taking it out writes false. With an owner the link is the model's name
  // and res_id, and res_id 0 undoes it.
  const back: Row = field.owner ? { [field.owner]: model, res_id: id } : { [field.inverse ?? '']: id };
  const out: Row = field.owner ? { res_id: 0 } : { [field.inverse ?? '']: false };
  // Archived records must count here, because set replaces the whole list: a many2many would
  // otherwise lose its archived ids with the next command.
  const held = () => env.with({ active_test: false }).get<number[]>(model, id, name);
  const set = (ids: number[]) => {
    env.world.store.put(model, id, { ...env.world.store.table(model).get(id), [name]: [...new Set(ids)] });
  };
  const add = (ids: number[]) => {
    for (const key of ids)
      if (!env.exists(other, key)) throw refuse.missing('Record does not exist or has been deleted.');
    if (many) set([...held(), ...ids]);
    else for (const key of ids) env.write(other, [key], back);
  };
  const remove = (ids: number[]) => {
    if (many) set(held().filter((key) => !ids.includes(key)));
    else for (const key of ids) env.write(other, [key], out);
  };
  for (const command of value as unknown[]) {
    // Plain ids serve the server's own steps. From a caller they get lost without a word, or fail in a one2many.
    if (!Array.isArray(command) && !env.su) {
      if (many) continue;
      throw wrong(model, name, value);
    }
    // A bare 7 is read as [4, 7]. Anything else that is no array leaves the code undefined and
    // ends in the error below.
    const [code, key, last] =
      typeof command === 'number' ? [4, command] : Array.isArray(command) ? (command as unknown[]) : [];
    const target = key as number;
    // A one2many record is born with its link back, so its own checks already see it; a many2many
    // record is made first and put into the list afterwards.
    if (code === 0) {
      const made = env.create(other, many ? (last as Row) : { ...(last as Row), ...back });
      if (many) add([made]);
    } else if (code === 1) env.write(other, [target], last as Row);
    else if (code === 2) env.unlink(other, [target]);
    else if (code === 3) remove([target]);
    else if (code === 4) add([target]);
    else if (code === 5) remove(held());
    else if (code === 6 && Array.isArray(last)) {
      // With [1, 2, 3] held and [2, 4] wanted, 1 and 3 are taken out, then 2 and 4 are put in; set
      // drops the second 2.
      const wanted = last as number[];
      remove(held().filter((held) => !wanted.includes(held)));
      add(wanted);
    } else throw wrong(model, name, value);
  }
}

const wrong = (model: string, name: string, value: unknown) =>
  refuse.value(`Wrong value for ${model}.${name}: ${JSON.stringify(value)}`);

const unfit = (name: string, value: unknown) =>
  refuse.database(`invalid input for column "${name}": ${JSON.stringify(value)}`);

/**
 * Empty input becomes 0 for numbers and false for the other types, which is the false that demand
 * looks for.
 */
function convert(env: Env, model: string, name: string, field: Field, value: unknown): unknown {
  if (field.type === 'boolean') return !!value;
  const number = ['integer', 'float', 'monetary'].includes(field.type);
  if (value === false || value === null || value === undefined) return number ? 0 : false;
  // Objects and arrays turn into an empty text, which the number and date cases refuse, as does a
  // selection whose options do not include it. The default case tests for them itself.
  const text = typeof value === 'object' ? '' : textOf(value);
  switch (field.type) {
    case 'integer':
    case 'float':
    case 'monetary': {
      // Number('') would be 0, so an empty text is turned into NaN and refused. For an integer,
      // '12.7' is cut to 12 and '-12.7' to -12.
      const amount = Number(text || NaN);
      if (Number.isNaN(amount)) throw wrong(model, name, value);
      return field.type === 'integer' ? Math.trunc(amount) : amount;
    }
    case 'many2one':
      if (typeof value !== 'number' || !field.relation) throw unfit(name, value);
      // An id of 0 skips the lookup and is stored as false, an empty link.
      if (value && !env.exists(field.relation, value))
        throw refuse.missing('Record does not exist or has been deleted.');
      return value || false;
    case 'selection':
      if (field.selection && !field.selection.includes(text)) throw wrong(model, name, value);
      return text;
    case 'date':
    case 'datetime': {
      // '2024-05-01T08:30:00Z' gives '2024-05-01 08:30:00' for a datetime and '2024-05-01' for a
      // date; what follows the seconds is ignored. A day alone gets midnight. Without a match the
      // day stays empty, which Date.parse cannot read, and so it is refused.
      const [, day = '', time = '00:00:00'] = /^(\d{4}-\d\d-\d\d)(?:[ T](\d\d:\d\d:\d\d))?/.exec(text) ?? [];
      if (Number.isNaN(Date.parse(day))) throw unfit(name, value);
      return field.type === 'date' ? day : `${day} ${time}`;
    }
    default:
      if (typeof value === 'object') throw wrong(model, name, value);
      return text;
  }
}
