import type { Env } from './env.ts';
import { refuse } from './errors.ts';
import { isOpen, knownFields } from './registry.ts';
import type { Row } from './store.ts';

/** A field name, or a relation with the fields wanted of its records. */
export type Tree = (string | Record<string, Tree>)[];

/** Records as a plain read gives them: [id, name] for a many2one, ids for the other relations, false for what is empty. */
export function read(env: Env, model: string, ids: number[], fields?: string[]): Row[] {
  const all = fields?.length ? knownFields(env.model(model), fields) : Object.keys(env.model(model).fields);
  const names = all.filter((name) => isOpen(env, env.field(model, name)));
  env.check(model, 'read', ids);
  if (fields?.length && ids.length && names.length < all.length) throw refuse.closed(model, 'read');
  return ids.map(
    (id) => Object.fromEntries([['id', id], ...names.map((name) => [name, value(env, model, id, name)])]) as Row,
  );
}

/** Records with those of their relations, nested as the tree says; a many2one asked with fields is a list of one. */
export function readTree(env: Env, model: string, ids: number[], tree: Tree): Row[] {
  return ids.map((id) => {
    const row: Row = { id };
    for (const entry of tree) {
      if (typeof entry === 'string') {
        if (!env.model(model).tolerated.includes(entry)) row[entry] = value(env, model, id, entry);
        continue;
      }
      for (const [name, fields] of Object.entries(entry)) {
        const related = [env.get<number | number[] | false>(model, id, name)].flat().filter((key) => key !== false);
        row[name] = readTree(env, env.field(model, name).relation!, related, fields);
      }
    }
    return row;
  });
}

function value(env: Env, model: string, id: number, name: string): unknown {
  const field = env.field(model, name);
  const found = env.get(model, id, name);
  if (field.type === 'many2one') return found && field.relation ? pair(env, field.relation, found as number) : false;
  if (field.type === 'binary' && env.context.bin_size && found) return size((found as string).length * 0.75);
  return found;
}

export const pair = (env: Env, model: string, id: number): [number, string] => [
  id,
  env.get<string>(model, id, 'display_name'),
];

function size(bytes: number): string {
  const unit = bytes < 1024 ? 0 : bytes < 1024 ** 2 ? 1 : 2;
  return `${(bytes / 1024 ** unit).toFixed(2)} ${['bytes', 'Kb', 'Mb'][unit]}`;
}
