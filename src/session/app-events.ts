import { Injectable } from '@angular/core';

/** Says only that something may have changed: whoever listens reads it anew. */
interface Update {
  update: true;
}

export interface AppEventMap {
  /** Unread counts may have changed. */
  'notification:update': Update;
  'notification:update:menu': Update;
  'notification:update:msg': Update;
  /** Whoever was signed in has left, or made way for another account. */
  'session:ended': Update;
  /** The server has news: chats read their newer messages. */
  'communication:poll_update': Update;
}

type Name = keyof AppEventMap;
type Handler<N extends Name> = (payload: AppEventMap[N]) => unknown;

@Injectable({ providedIn: 'root' })
export class AppEvents {
  private readonly handlers = new Map<Name, Set<Handler<never>>>();

  /** Runs the handlers one after another, in the order in which they came. */
  publish<N extends Name>(name: N, payload: AppEventMap[N]): void {
    for (const handler of [...(this.handlers.get(name) ?? [])]) (handler as Handler<N>)(payload);
  }

  /** Gives the function that drops this handler and no other. */
  on<N extends Name>(name: N, handler: Handler<N>): () => void {
    const handlers = this.handlers.get(name) ?? new Set();
    this.handlers.set(name, handlers.add(handler));
    return () => void handlers.delete(handler);
  }
}
