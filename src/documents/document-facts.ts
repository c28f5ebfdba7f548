import { inject } from '@angular/core';
import { BaseOnClickEvents } from '../records/link-router';
import type { Many2one } from '../server/types';

/** The taps that lead from a document to the people and services it names. Call it where `inject` may be called. */
export function documentLinks() {
  const links = inject(BaseOnClickEvents);
  const onClick_Custom = (model: number) => (relation: Many2one | undefined) =>
    relation ? () => void links.onClick_Component({ model, id: relation[0] }) : undefined;
  return {
    partner: onClick_Custom(links.onClick_accioncommunity),
    service: onClick_Custom(links.onClick_accionservices),
  };
}
