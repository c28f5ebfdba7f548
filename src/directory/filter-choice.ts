import { type Signal, type WritableSignal, computed, inject, linkedSignal, resource } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OdooProvider } from '../server/odoo-provider';
import type { Filter, Option } from './filter-kinds';

type Ids = readonly Option[0][];

const same = (a: Ids, b: Ids): boolean => a.length === b.length && a.every((id, index) => id === b[index]);

/** One field of the filter window: what can be chosen, and what is. */
export class FilterChoice {
  /** Undefined while they are not known. */
  readonly options: Signal<readonly (readonly [value: Option[0], text: string])[] | undefined>;
  /** What was chosen earlier stays until the choices are there; then what is not among them goes. */
  readonly chosen: WritableSignal<Ids> = linkedSignal<Ids | undefined, Ids>({
    source: () => this.options()?.map(([id]) => id) ?? this.stillSure(),
    computation: (allowed, before) => {
      const chosen = before?.value ?? this.restored;
      const known = new Set(allowed);
      return allowed ? chosen.filter((id) => known.has(id)) : chosen;
    },
    equal: same,
  });
  /** What the choices stand for. */
  readonly meant = computed(() => {
    const all = new Map(this.found()?.map(([id, , all]) => [id, all]));
    return this.chosen().flatMap((id) => all.get(id) ?? id);
  });
  readonly loading = computed(() => this.reading.isLoading());
  readonly failed = computed(() => this.reading.status() === 'error');

  private readonly reading;
  private readonly found = computed(() => (this.reading.hasValue() ? this.reading.value() : undefined));

  constructor(
    readonly filter: Filter,
    private readonly restored: Ids,
    private readonly around?: FilterChoice,
  ) {
    const odoo = inject(OdooProvider);
    const translate = inject(TranslateService);
    this.reading = resource({
      params: () => around?.chosen() ?? [],
      loader: async ({ params }): Promise<readonly Option[]> => {
        if (around && !params.length) return [];
        return 'read' in filter
          ? filter.read(odoo, params)
          : filter.fixed.map(([id, text]) => [id, translate.instant(text) as string]);
      },
    });
    this.options = computed(() => this.found()?.map(([id, text]) => [id, text]));
  }

  again(): void {
    this.reading.reload();
  }

  /** Without choices to look at, places are sure only if they came with the same places around them. */
  private stillSure(): Ids | undefined {
    if (!this.around || !this.failed()) return undefined;
    return same(this.around.chosen(), this.around.restored) ? this.restored : [];
  }
}
