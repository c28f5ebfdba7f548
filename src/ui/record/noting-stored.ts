import { NoAnswer } from '../../server/failures';
import type { OdooProvider } from '../../server/odoo-provider';
import { type Answer, syncdateOf } from '../../server/types';

/**
 * The server client once more, which calls `stored` with each of its answers that comes from the phone. Whoever waits for
 * the answer gets it after that, or what `stored` throws in its place.
 */
export function notingStored(server: OdooProvider, stored: (answer: Answer<object>) => void): OdooProvider {
  const noted = (answer: unknown): unknown => {
    if (syncdateOf(answer)) stored(answer as Answer<object>);
    return answer;
  };
  return new Proxy(server, {
    get(target, name) {
      const member: unknown = Reflect.get(target, name);
      if (typeof member !== 'function') return member;
      return (...args: unknown[]): unknown => {
        const answer = Reflect.apply(member, target, args) as unknown;
        return answer instanceof Promise ? answer.then(noted) : answer;
      };
    },
  });
}

/** The server client once more, which fails where only the phone answers. A refusal is the server's own word. */
export const serverAlone = (server: OdooProvider): OdooProvider =>
  notingStored(server, ({ refused }) => {
    if (!refused) throw new NoAnswer('Only the phone has answered');
  });
