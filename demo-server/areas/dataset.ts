import { type Area, json } from '../area.ts';
import type { Context, Env, Page } from '../orm/env.ts';
import { refuse } from '../orm/errors.ts';
import { callMethod } from '../orm/methods.ts';
import type { Domain } from '../orm/registry.ts';

interface Call {
  model: string;
  method: string;
  args?: unknown[];
  kwargs?: Record<string, unknown>;
}
interface Search {
  model: string;
  domain?: Domain;
  fields?: string[];
  sort?: string;
  offset?: number;
  limit?: number | false;
  context?: Context;
}

const READING = new Set([
  'read',
  'search',
  'search_read',
  'search_count',
  'name_search',
  'name_get',
  'read_group',
  'fields_get',
]);

function callKw(env: Env, { model, method, args, kwargs }: Call) {
  if (!args || !kwargs) throw refuse.type('call_kw() takes a model, a method, args and kwargs');
  return callMethod(env, model, method, args, kwargs);
}

const call = json('user', callKw);

export default {
  routes: {
    '/web/dataset/call_kw': call,
    '/web/dataset/call_kw/*': call,
    '/web/dataset/call_button': json<Call>('user', (env, { model, method, args }) => {
      const action = callMethod(env, model, method, args);
      return typeof action === 'object' && action && 'type' in action ? action : false;
    }),
    '/web/dataset/search_read': json<Search>('user', (env, { model, domain, fields, sort, offset, limit, context }) => {
      const asked = env.with(context ?? {});
      const page: Page = { offset: offset || 0, limit: limit || 0, order: sort || '' };
      const records = asked.read(model, asked.search(model, domain ?? [], page), fields);
      // a page past the end does not count what lies before it
      return { length: records.length && asked.count(model, domain ?? []), records };
    }),
    '/website_search/public/call_kw': json<Call>('public', (env, call) => {
      if (!READING.has(call.method)) throw refuse.access(`'${call.method}' is not open to the public.`);
      return callKw(env, call);
    }),
  },
} satisfies Area;
