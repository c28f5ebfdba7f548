import type { Env } from '../../orm/env.ts';
import { type Method, onRecords } from '../../orm/methods.ts';
import type { Field } from '../../orm/registry.ts';
import type { Row } from '../../orm/store.ts';

/** One record in hand, for the steps of a business that go from document to document. */
export class Doc {
  readonly env: Env;
  readonly model: string;
  readonly id: number;

  constructor(env: Env, model: string, id: number) {
    this.env = env;
    this.model = model;
    this.id = id;
  }

  static create = (env: Env, model: string, values: Row) => new Doc(env, model, env.create(model, values));

  get<T = number>(path: string): T {
    return this.env.get<T>(this.model, this.id, path);
  }
  text(path: string): string {
    return this.get<string | false>(path) || '';
  }
  is(path: string, ...values: unknown[]): boolean {
    return values.includes(this.get(path));
  }
  /** The records of a relation: of a many2one, one or none. */
  list(name: string): Doc[] {
    const { relation = '' } = this.env.field(this.model, name);
    const ids = this.get<number[] | number | false>(name) || [];
    return (Array.isArray(ids) ? ids : [ids]).map((id) => new Doc(this.env, relation, id));
  }
  /** These fields as values for another record. */
  values(...names: string[]): Row {
    return Object.fromEntries(names.map((name) => [name, this.get(name)]));
  }
  write(values: Row): void {
    this.env.write(this.model, [this.id], values);
  }
}

/** A field that follows from others. */
export const derived = (model: string, run: (doc: Doc) => unknown, more: Partial<Field> = {}): Partial<Field> => ({
  ...more,
  compute: (env, id) => run(new Doc(env.sudo(), model, id)),
});

/** A button for whoever may change the records. What follows from it is the server's own work, which no rule holds back. */
export const button = (model: string, step: (doc: Doc) => void, answer?: unknown): Method =>
  onRecords('', (env, ids) => {
    env.check(model, 'write', ids);
    for (const id of ids) step(new Doc(env.sudo(), model, id));
    return answer;
  });

/** A button of one record that answers what to show next. */
export const action = (model: string, run: (doc: Doc) => unknown, mode: 'read' | 'write' = 'read'): Method =>
  onRecords('', (env, [id = 0]) => {
    env.check(model, mode, [id]);
    return run(new Doc(env.sudo(), model, id));
  });

export const CLOSE = { type: 'ir.actions.act_window_close' };
export const window = (res_model: string, more: Row) => ({
  type: 'ir.actions.act_window',
  res_model,
  res_id: 0,
  ...more,
});

/** Relation commands: exactly these records, and new ones. */
export const only = (ids: number[]) => [[6, 0, ids]];
export const created = (rows: Row[]) => rows.map((row) => [0, 0, row]);

/** The next name of a series: "SO0012". */
export const nextName = (env: Env, prefix: string, first = 1) =>
  prefix + String(env.world.store.next(`series ${prefix}`) + first - 1).padStart(4, '0');
