import { type Signal, inject, signal } from '@angular/core';
import { User } from '../../session/user';

/** The signed-in user as a partner, by which registrations know people; 0 for nobody. Call it where `inject` may be called. */
export function ownPartner(): Signal<number> {
  const partner = signal(0);
  void inject(User)
    .loadLocalUserInfo()
    .catch(() => undefined)
    .then((row) => partner.set(row?.partner_id ?? 0));
  return partner;
}
