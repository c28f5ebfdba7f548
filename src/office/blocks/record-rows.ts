import { computed } from '@angular/core';
import type { OdooProvider } from '../../server/odoo-provider';
import { type Domain, syncdateOf, type Values } from '../../server/types';
import { PagedRows, steady } from '../../ui/list/paged-rows';

export const PAGE_SIZE = 25;

/** Which records, in which order. */
export interface Query {
  readonly model: string;
  readonly domain: Domain;
  readonly sort?: string;
  readonly context?: Values;
}

export interface Read {
  readonly fields: readonly string[];
  readonly pageSize?: number;
  /** What is read of every match beside its id; without it, nothing is. */
  readonly summed?: readonly string[];
}

/** The records of a query: their pages, and all matches at once with no more than their ids and what is summed. */
export class RecordRows<Row extends { id: number }> {
  readonly pages: PagedRows<Row>;
  readonly matches: PagedRows<Row>;
  /** The server has answered with the pages alone: what is known of all matches is older than they are. */
  readonly matchesOlder = computed(() => {
    const { matches, pages } = this;
    return (matches.failed() || !!matches.syncdate()) && !pages.failed() && !pages.syncdate();
  });

  constructor(odoo: OdooProvider, query: () => Promise<Query>, { fields, pageSize = PAGE_SIZE, summed }: Read) {
    const search = async (names: readonly string[], offset: number, limit: number) => {
      const { model, domain, context, sort = '' } = await query();
      return odoo.searchRead4List<Row>(model, domain, names, { ...context }, steady(sort), offset, limit);
    };
    this.pages = new PagedRows<Row>(async ({ offset, shown = 0 }) => {
      const page = () => search(fields, offset, pageSize);
      // The phone keeps answers by what was asked: without the server, the first page stands in for all that was shown.
      const answer = shown > pageSize ? search(fields, 0, shown).catch(page) : page();
      if (!offset && summed) void this.matches.restart({ keep: shown > 0 });
      const { records, length, syncdate } = await answer;
      return { rows: records, total: length, last: !records.length || offset + records.length >= length, syncdate };
    });
    this.matches = new PagedRows<Row>(async () => {
      const answer = await search(['id', ...(summed ?? [])], 0, 0);
      return { rows: answer.records, last: true, syncdate: syncdateOf(answer) };
    }, Infinity); // never drawn
  }
}
