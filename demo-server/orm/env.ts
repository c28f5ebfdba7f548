/*
 * Answers for one user what a record holds, which records a search finds and whether an action is
 * allowed. `get` walks from field to field and asks no rule itself, while `search`, `count` and
 * `check` go through `test`, which compiles the model's rule and keeps the result for this Env.
 * Reading, creating, writing and unlinking are handed on to functions that take the Env as their
 * first argument. `sudo` and `with` change nothing in place: a new Env shares the world but starts
 * with no tests kept.
 */
import type { World } from '../world.ts';
import { compile, type Test } from './domain.ts';
import { refuse } from './errors.ts';
import { sorted } from './order.ts';
import { read } from './read.ts';
import { type Domain, type Field, fieldOf, type Mode, type Model, type Written } from './registry.ts';
import { staffOnly } from './rules.ts';
import type { Row } from './store.ts';
import { create, unlink, write } from './write.ts';

export type Context = Record<string, unknown>;
export interface Page {
  offset?: number;
  limit?: number;
  order?: string;
}

const NUMBERS = new Set(['integer', 'float', 'monetary']);

/** The data base as one user sees it, within one request. */
export class Env {
  readonly world: World;
  /** 0 for a guest */
  readonly uid: number;
  readonly context: Context;
  /** true for the server's own steps, which no rule holds back */
  readonly su: boolean;
  /**
   * Keyed by model and mode, such as 'project.task read'. `false` is a refusal already worked out;
   * a missing key means the rule has not been asked yet.
   */
  private readonly rules = new Map<string, Test | false>();

  constructor(world: World, uid = 0, context: Context = {}, su = false) {
    this.world = world;
    this.uid = uid;
    this.context = context;
    this.su = su;
  }

  sudo = () => (this.su ? this : new Env(this.world, this.uid, this.context, true));
  with = (context: Context) => new Env(this.world, this.uid, { ...this.context, ...context }, this.su);

  get lang(): string {
    return typeof this.context.lang === 'string' ? this.context.lang : 'es_ES';
  }
  get partner(): number {
    return this.uid ? this.get<number>('res.users', this.uid, 'partner_id') || 0 : 0;
  }
  /**
   * An unknown group name counts as not being a member, whereas `ref` throws for an unknown name.
   */
  hasGroup(name: string): boolean {
    const group = this.world.store.refs.get(name);
    return !!group && !!this.uid && this.get<number[]>('res.users', this.uid, 'groups_id').includes(group.id);
  }
  /** The record that programs know by a name, such as 'base.main_company'. */
  ref(name: string): number {
    const found = this.world.store.refs.get(name);
    if (!found) throw refuse.value(`External ID not found in the system: ${name}`);
    return found.id;
  }

  model(name: string): Model {
    const model = this.world.registry.get(name);
    if (!model) throw refuse.key(`'${name}'`);
    return model;
  }
  field = (model: string, name: string): Field => fieldOf(this.model(model), name);
  exists = (model: string, id: number) => this.world.store.table(model).has(id);

  /** A value as the tables hold it: an id or false for a many2one, ids for the other relations. Takes 'partner_id.name', too. */
  get<T = unknown>(model: string, id: number, path: string): T {
    const dot = path.indexOf('.');
    const name = dot < 0 ? path : path.slice(0, dot);
    const field = this.field(model, name);
    const value = this.plain(model, id, name, field);
    if (dot < 0) return value as T;
    // Of a list, the path follows the first id alone. An empty list or many2one ends the path in
    // false, even when the last field is a number that would read as 0 on its own.
    const next = Array.isArray(value) ? (value[0] as number | undefined) : (value as number | false);
    return (next ? this.get(field.relation!, next, path.slice(dot + 1)) : false) as T;
  }

  private plain(model: string, id: number, name: string, field: Field): unknown {
    if (name === 'id') return id;
    if (field.compute) {
      const value = field.compute(this, id);
      // A value written over a computed one holds only while the computation gives what it was
      // written over. With `over` 5 and `sent` 8, the field reads 8 as long as `compute` gives 5,
      // and 6 once it gives 6.
      const written = field.stands && (this.world.store.table(model).get(id)?.[name] as Written | undefined);
      return written && written.over === value ? written.sent : value;
    }
    if (field.related) return this.get(model, id, field.related);
    if (field.type === 'one2many') return this.active(field, this.children(model, id, field));
    // A record that is not in the table reads like an empty one here, so callers that must tell
    // the two apart need `exists` or `check`.
    const value = this.world.store.table(model).get(id)?.[name];
    if (field.type === 'many2many')
      return sorted(this, field.relation!, this.active(field, (value as number[] | undefined) ?? []));
    if (name === 'display_name') return this.displayName(model, id);
    if (value === undefined && field.empty) return field.empty(this, id);
    return value ?? (NUMBERS.has(field.type) ? 0 : false);
  }

  private displayName(model: string, id: number): string {
    const name = this.model(model).fields.name && this.get(model, id, 'name');
    return typeof name === 'string' && name ? name : `${model},${id}`;
  }

  private children(model: string, id: number, field: Field): number[] {
    const other = field.relation!;
    const found: number[] = [];
    for (const [key, row] of this.world.store.table(other)) {
      // With an owner field, the row names both the model and the id it belongs to. Both must fit,
      // since records of two models can have the same id.
      if (field.owner ? row.res_id === id && row[field.owner] === model : row[field.inverse!] === id) found.push(key);
    }
    return sorted(this, other, found);
  }

  private active(field: Field, ids: number[]): number[] {
    if (this.context.active_test === false || !field.relation || !this.model(field.relation).fields.active) return ids;
    // Only an explicit false hides a record; a row without a value for `active` stays.
    return ids.filter((id) => this.world.store.table(field.relation!).get(id)?.active !== false);
  }

  search(model: string, domain: Domain = [], { offset = 0, limit = 0, order = '' }: Page = {}): number[] {
    // a data base owes nobody the same order of ties from one page to the next
    const ties = limit && Math.floor(offset / limit) % 2 ? -1 : 1;
    // With a limit of 10, offset 0 is page 0 and ties go upwards, while offset 10 is page 1 and
    // they go downwards. Sorting comes before the cut, so the order covers the whole match.
    const ids = sorted(this, model, this.matching(model, domain), order, ties);
    return ids.slice(offset, limit ? offset + limit : undefined);
  }
  count = (model: string, domain: Domain = []) => this.matching(model, domain).length;

  matching(model: string, domain: Domain): number[] {
    const test = compile(this, model, domain);
    const allowed = this.test(model, 'read');
    // Only a term on 'active' itself brings in archived records; a path such as
    // 'project_id.active' does not.
    const named = domain.some((term) => Array.isArray(term) && term[0] === 'active');
    const all = named || this.context.active_test === false || !this.model(model).fields.active;
    const ids: number[] = [];
    for (const [id, row] of this.world.store.table(model)) {
      if ((all || row.active !== false) && test(id) && allowed(id)) ids.push(id);
    }
    return ids;
  }

  /** Refuses unless the user may do this with all these records. */
  check(model: string, mode: Mode, ids: number[] = []) {
    // Asked first, so a mode closed for the whole model is refused even with no ids. Missing
    // records are then reported before closed ones, and under `su`, too.
    const allowed = this.test(model, mode);
    if (ids.some((id) => !this.exists(model, id))) throw refuse.missing('Record does not exist or has been deleted.');
    if (!ids.every(allowed)) throw refuse.closed(model, mode);
  }

  private test(model: string, mode: Mode): Test {
    if (this.su) return () => true;
    const key = `${model} ${mode}`;
    let test = this.rules.get(key);
    if (test === undefined) {
      const { rule } = this.model(model);
      // Rule and compilation run as sudo: a rule that searched its own model as the user would
      // come back here before a result is kept, without end. An empty domain is truthy and so no
      // refusal.
      const domain = (rule ?? staffOnly)(this.sudo(), mode);
      test = domain && compile(this.sudo(), model, domain);
      this.rules.set(key, test);
    }
    if (!test)
      throw refuse.access(`Sorry, you are not allowed to ${mode} this kind of document. (Document model: ${model})`);
    return test;
  }

  /**
   * Inside these four, the bare name is the imported function, not the member of the same name.
   */
  read = (model: string, ids: number[], fields?: string[]): Row[] => read(this, model, ids, fields);
  create = (model: string, values: Row): number => create(this, model, values);
  write = (model: string, ids: number[], values: Row): true => write(this, model, ids, values);
  unlink = (model: string, ids: number[]): true => unlink(this, model, ids);
}
