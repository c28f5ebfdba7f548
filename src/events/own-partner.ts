import { type Signal, inject, signal } from '@angular/core';
import { User } from '../session/user';
import { onEnter } from '../navigation/on-enter';

/** The signed-in user as a partner, by which registrations know people; 0 for nobody. Call it where a page is made. */
export function ownPartner(): Signal<number> {
  const account = inject(User);
  const partner = signal(0);
  onEnter(async () => {
    const row = await account.loadLocalUserInfo().catch(() => undefined);
    partner.set(row?.partner_id ?? 0);
  });
  return partner;
}
