import { type Signal, type WritableSignal, inject, signal } from '@angular/core';
import { Loadings } from '../navigation/loadings';
import { OdooProvider } from '../server/odoo-provider';
import type { Option } from '../ui/form/choice-window';
import { PagedRows } from '../ui/list/paged-rows';

export type Chosen = Option[0] | false;

const STATES = { within: 'country_id', route: '/profile/country/states', model: 'res.country.state' };
const CITIES = { within: 'state_id', route: '/profile/state/cities', model: 'res.city' };

/** All countries, for every address of a page; `restart` reads them. Call it where `inject` may be called. */
export function countryList(): PagedRows<Option> {
  const odoo = inject(OdooProvider);
  return new PagedRows(async () => ({
    rows: await odoo.call<Option[]>('res.country', 'name_search', [], { limit: 0 }),
    last: true,
  }));
}

/**
 * Country, state and city of one address, with what can be chosen for each. Another choice clears what depended on it.
 * Make one where `inject` may be called, and show it with `<app-place-chooser [place]="place" />`.
 */
export class Place {
  readonly country_id = signal<Chosen>(false);
  readonly state_id = signal<Chosen>(false);
  readonly city_id = signal<Chosen>(false);
  readonly state_ids = signal<readonly Option[]>([]);
  readonly city_ids = signal<readonly Option[]>([]);

  private readonly loadings = inject(Loadings);
  private readonly odoo = inject(OdooProvider);

  constructor(readonly country_ids: Signal<readonly Option[]>) {}

  async onClic_Country(country: Chosen): Promise<void> {
    if (country !== this.country_id()) {
      this.country_id.set(country);
      this.state_ids.set([]);
      void this.onClic_State(false);
    }
    await this.offer(STATES, this.country_id, this.state_ids);
  }

  async onClic_State(state: Chosen): Promise<void> {
    if (state !== this.state_id()) {
      this.state_id.set(state);
      this.city_ids.set([]);
      this.city_id.set(false);
    }
    await this.offer(CITIES, this.state_id, this.city_ids);
  }

  /** The route tells whether there are any. What comes for a choice that has changed since is dropped. */
  private async offer(
    { within, route, model }: typeof STATES,
    chosen: Signal<Chosen>,
    list: WritableSignal<readonly Option[]>,
  ): Promise<void> {
    const id = chosen();
    if (!id) return;
    const any = await this.odoo
      .sendRequest<{ state?: boolean } | undefined>(route, { [within]: id })
      .catch(async (error: unknown) => {
        if (chosen() === id) await this.loadings.showError(error);
        return undefined;
      });
    if (!any?.state || chosen() !== id) return;
    try {
      const options = await this.odoo.call<Option[]>(model, 'name_search', ['', [[within, '=', id]]], { limit: 0 });
      if (chosen() === id) list.set(options);
    } catch (error) {
      console.warn(`${model}:`, error); // neither state nor city is ever required
    }
  }
}
