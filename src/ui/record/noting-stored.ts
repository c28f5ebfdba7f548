import type { OdooProvider } from '../../server/odoo-provider';
import { type Answer, syncdateOf } from '../../server/types';

/** The server client once more, which calls `stored` with each of its answers that comes from the phone. */
export function notingStored(server: OdooProvider, stored: (answer: Answer<object>) => void): OdooProvider {
  return new Proxy(server, {
    get(target, name) {
      const member: unknown = Reflect.get(target, name);
      if (typeof member !== 'function') return member;
      return (...args: unknown[]): unknown => {
        const answer = Reflect.apply(member, target, args) as unknown;
        const note = (given: unknown) => {
          if (syncdateOf(given)) stored(given as Answer<object>);
        };
        // before whoever waits for the answer goes on
        if (answer instanceof Promise) answer.then(note, () => undefined);
        return answer;
      };
    },
  });
}
