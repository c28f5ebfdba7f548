import type { Env } from './orm/env.ts';
import type { ModelPart } from './orm/registry.ts';
import type { Request } from './http/request.ts';
import type { Reply } from './http/reply.ts';

/** What one area adds to the server. Every file in areas/ gives one as its default. */
export interface Area {
  models?: Record<string, ModelPart>;
  /** by path; a path that ends in "/*" takes everything below it */
  routes?: Record<string, Route>;
}

export interface Route {
  /** json: JSON-RPC; form: values from a form, or for guests from the address, without a CSRF token, answered with plain JSON; file: answers a Reply */
  kind: 'json' | 'form' | 'file';
  /** 'user' refuses guests */
  auth: 'user' | 'public';
  run: (env: Env, params: never, request: Request) => unknown;
}

type Run<P, R = unknown> = (env: Env, params: P, request: Request) => R;

export const json = <P = object>(auth: Route['auth'], run: Run<P>): Route => ({ kind: 'json', auth, run });
export const form = <P = Record<string, string | undefined>>(auth: Route['auth'], run: Run<P>): Route => ({
  kind: 'form',
  auth,
  run,
});
export const file = <P = Record<string, string | undefined>>(
  auth: Route['auth'],
  run: Run<P, Reply | Promise<Reply>>,
): Route => ({ kind: 'file', auth, run });
