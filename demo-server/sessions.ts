import { randomUUID } from 'node:crypto';
import type { Context } from './orm/env.ts';

interface Session {
  uid: number;
  context: Context;
  used: number;
}

const LIFE = 7 * 24 * 3_600_000;

export const newSessionId = () => randomUUID().replaceAll('-', '');

export class Sessions {
  private readonly open = new Map<string, Session>();
  /** Whoever has signed in at some time. */
  readonly known = new Set<number>();

  start(uid: number, context: Context, id = newSessionId()): string {
    this.open.set(id, { uid, context, used: Date.now() });
    this.known.add(uid);
    return id;
  }

  find(id: string | undefined): Session | undefined {
    const session = id ? this.open.get(id) : undefined;
    if (!session) return undefined;
    if (Date.now() - session.used > LIFE) {
      this.open.delete(id!);
      return undefined;
    }
    session.used = Date.now();
    return session;
  }

  end(id: string | undefined) {
    if (id) this.open.delete(id);
  }

  endAllOf(uid: number) {
    for (const [id, session] of this.open) if (session.uid === uid) this.open.delete(id);
  }
}
