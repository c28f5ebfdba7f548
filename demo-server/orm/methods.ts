import type { Context, Env } from './env.ts';
import { refuse } from './errors.ts';
import { standard } from './standard.ts';

export interface Method {
  /** the names of what it takes, in order, as in the server's own code */
  params: string[];
  /** true when it works on records, whose ids come first */
  records: boolean;
  run: (env: Env, ids: number[], params: never) => unknown;
}

/** A method of the model as a whole. `params`: the names of its arguments, with blanks between. */
export const onModel = <P = object>(params: string, run: (env: Env, params: P) => unknown): Method => ({
  params: params.split(' ').filter(Boolean),
  records: false,
  run: (env, _ids, given) => run(env, given),
});

/** A method of records, which a button may call, too. */
export const onRecords = <P = object>(
  params: string,
  run: (env: Env, ids: number[], params: P) => unknown,
): Method => ({ params: params.split(' ').filter(Boolean), records: true, run });

/** Calls a method as it came from outside, with arguments by place or by name. */
export function callMethod(
  env: Env,
  model: string,
  name: string,
  args: unknown[] = [],
  kwargs: Record<string, unknown> = {},
): unknown {
  const { methods } = env.model(model);
  if (name.startsWith('_')) throw refuse.access(`Private methods (such as ${name}) cannot be called remotely.`);
  const method = [methods, standard(model)].find((table) => Object.hasOwn(table, name))?.[name];
  if (!method) throw refuse.attribute(`'${model}' object has no attribute '${name}'`);

  const { context, ...named } = kwargs;
  const places = [...args];
  const ids = method.records ? idsOf(name, places.shift() ?? named.ids) : [];
  if (method.records) delete named.ids;
  // a record of settings behind the last argument is the context
  const extra = places.length > method.params.length ? places.splice(method.params.length) : [];
  if (extra.length > 1 || (extra.length && !isMap(extra[0]))) {
    throw refuse.type(
      `${name}() takes at most ${method.params.length + 1} arguments (${places.length + extra.length + 1} given)`,
    );
  }
  const unknown = Object.keys(named).find((key) => !method.params.includes(key));
  if (unknown) throw refuse.type(`${name}() got an unexpected keyword argument '${unknown}'`);

  const params: Record<string, unknown> = {};
  method.params.forEach((key, index) => {
    const value = index < places.length ? places[index] : named[key];
    if (value !== null && value !== undefined) params[key] = value;
  });
  return method.run(
    env.with({ ...(extra[0] as Context | undefined), ...(context as Context | undefined) }),
    ids,
    params as never,
  );
}

const isMap = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value);

function idsOf(method: string, value: unknown): number[] {
  const ids = [value ?? []].flat();
  if (!ids.every((id) => Number.isInteger(id)))
    throw refuse.type(`${method}() takes record ids first, not ${JSON.stringify(value)}`);
  return ids as number[];
}
