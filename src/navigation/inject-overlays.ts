import { Injector, inject } from '@angular/core';
import type { Overlays } from './overlays';

/** Gives the overlays once their code is there. Unlike `injectAsync` it does not hold on to a load that failed. */
export function injectOverlays(): () => Promise<Overlays> {
  const injector = inject(Injector);
  return async () => injector.get((await import('./overlays')).Overlays);
}
