import { inject } from '@angular/core';
import { BaseOnClickEvents } from '../records/link-router';
import type { Many2one } from '../server/types';

/** The taps that lead from a document to the people and services it names. Call it where `inject` may be called. */
export function documentLinks() {
  const links = inject(BaseOnClickEvents);
  return {
    partner: (partner?: Many2one) => links.tapOn(links.onClick_accioncommunity, partner),
    service: (service?: Many2one) => links.tapOn(links.onClick_accionservices, service),
  };
}
