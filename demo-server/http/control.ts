import { setTimeout as wait } from 'node:timers/promises';
import type { Request } from './request.ts';

interface Orders {
  delay?: number;
  fail?: number | 'close';
  only?: string;
  times?: number;
}
interface Entry {
  method: string;
  path: string;
  params: unknown;
  headers: Request['headers'];
}

const SECRET = /pass|token/i;

/** Lets tests make the server slow, failing or silent, and see what it was asked. */
export class Control {
  readonly log: Entry[] = [];
  private orders: Orders = {};

  set(orders: Orders) {
    this.orders = orders;
  }

  record({ method, path, query, headers, body }: Request) {
    const text = body.toString();
    let params: unknown;
    try {
      params = (JSON.parse(text) as { params?: unknown }).params;
    } catch {
      params = Object.fromEntries([...query, ...new URLSearchParams(text)]);
    }
    this.log.push({ method, path, params: hide(params), headers });
  }

  /** Waits as told, and answers what to do in place of the usual. */
  async disturb(path: string, isRoute: boolean): Promise<Orders['fail']> {
    const { delay = 0, fail, only, times } = this.orders;
    if (only ? !path.startsWith(only) : !isRoute) return undefined;
    if (times !== undefined) this.orders = times > 1 ? { ...this.orders, times: times - 1 } : {};
    if (delay) await wait(delay);
    return fail;
  }
}

/** Passwords stay out of the log: only whether one was sent can be seen. */
function hide(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(hide);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, inner]) => [
      key,
      SECRET.test(key) && typeof inner === 'string' && inner ? '***' : hide(inner),
    ]),
  );
}
