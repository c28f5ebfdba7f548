import type { OdooProvider } from '../../server/odoo-provider';
import { syncdateOf } from '../../server/types';

/** The server client once more, which calls `stored` when one of its answers comes from the phone. */
export function notingStored(server: OdooProvider, stored: (syncdate: string) => void): OdooProvider {
  return new Proxy(server, {
    get(target, name) {
      const member: unknown = Reflect.get(target, name);
      if (typeof member !== 'function') return member;
      return (...args: unknown[]): unknown => {
        const answer = Reflect.apply(member, target, args) as unknown;
        const note = (given: unknown) => {
          const syncdate = syncdateOf(given);
          if (syncdate) stored(syncdate);
        };
        // before whoever waits for the answer goes on
        if (answer instanceof Promise) answer.then(note, () => undefined);
        return answer;
      };
    },
  });
}
